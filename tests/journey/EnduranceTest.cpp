// Level after level in one process, with a look at the map's screens after each.
// For a long run: TESSARINE_ENDURANCE_LEVELS=200 journey_tests ...

#include "engine/platform/Diagnostics.h"
#include "level/autoplay/AutoPlay.h"
#include "profile/IMetagame.h"
#include "support/MapTest.h"
#include "support/SavedPlayer.h"
#include "support/engine/Environment.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"

namespace Testing {
namespace {

using Tessarine::AutoPlay;

class EnduranceTest : public MapTest {
protected:
    static constexpr int DIFFERENT_LEVELS = 20;

    static void LeaveScreen()
    {
        PressBack();
        // The sky holds its visitor until the prizes of waiting stars have been taken.
        AutoPlay::EnableAutoPlay(false);
        while (!WaitUntil([] { return SceneName() == "IslandMapMain"; }, 5)) {
            PressBack();
        }
        AutoPlay::DisableAutoPlay();
    }

    static void VisitScreens()
    {
        for (const char* button : {"MapSettingsButton", "ConstellationsButton", "CraftingButton", "DailyButton",
                                   "CharmsButton", "AddCoinsButton"}) {
            TapNamed(button);
            StepSeconds(3);
            Screenshot(button);
            LeaveScreen();
            WaitForMap();
        }
    }

    /// From the map to the map, won or lost.
    static void PlayLevel(int index)
    {
        Metagame().GainLife(1);
        Metagame().EnterLevel(Metagame().DescriptionFromIndex(index));
        WaitForScene("GameScene");
        AutoPlay::EnableAutoPlay(false);
        ASSERT_TRUE(WaitUntil([] { return SceneName() == "IslandMapMain"; }, 1800)) << "level " << index;
        AutoPlay::DisableAutoPlay();
        WaitForMap();
        VisitScreens();
    }

    static size_t CountComponents()
    {
        return Engine::Stage().FindAllInChildren<Engine::Component>(Engine::Inactive::Include).size();
    }

    static double ResidentMegabytes()
    {
        return static_cast<double>(Engine::Diagnostics::MeasureMemory().resident >> 20);
    }
};

TEST_F(EnduranceTest, LevelsLeaveNothingBehind)
{
    constexpr size_t PASSING_COMPONENTS = 10;
    const int levels = FromEnvironment("TESSARINE_ENDURANCE_LEVELS", 4);

    ContinueAs("finishedCampaign");
    // None of these wins is a first one, so the map always shows the same island.
    OpenMapHavingWon(DIFFERENT_LEVELS);
    PlayLevel(1);
    const size_t components = CountComponents();
    double warmMegabytes = 0;
    for (int played = 1; played < levels && !HasFailure(); ++played) {
        if (played == DIFFERENT_LEVELS) {
            warmMegabytes = ResidentMegabytes();
        }
        PlayLevel(1 + played % DIFFERENT_LEVELS);
    }

    EXPECT_LE(CountComponents(), components + PASSING_COMPONENTS);
    if (warmMegabytes > 0) {
        fmt::print("{} MB after one round of the levels, {} MB at the end\n", warmMegabytes, ResidentMegabytes());
        EXPECT_LE(ResidentMegabytes(), warmMegabytes * 1.05);
    }
}

} // namespace
} // namespace Testing
