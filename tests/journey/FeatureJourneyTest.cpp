// An old player returns, and is led through the features that the levels have earned meanwhile: each lesson, and each
// main road to its reward. Only the pointer acts, and only on what it can reach. The levels are really played, though
// their goal is one that a swap or two reach.

#include <filesystem>

#include "app/flow/IGameStateProvider.h"
#include "content/levels/GoalDescription.h"
#include "content/levels/LevelDescription.h"
#include "engine/io/Files.h"
#include "engine/io/Settings.h"
#include "engine/ui/controls/Button.h"
#include "features/rewards/screens/DailyFeatures.h"
#include "level/boosts/Boosts.h"
#include "profile/player/InventoryData.h"
#include "profile/save/GamePersistableManager.h"
#include "support/TutorialTest.h"
#include "support/engine/Child.h"

namespace Tessarine {
namespace {

using Testing::Child;
using Testing::Screenshot;

// The steps share one save and one map, so their order matters: EarnTheNextFeature plays the level
// after the highest one won, and what a lesson introduces depends on the wins before it. GoOnUntil
// is the engine beneath them. It answers remarks and dialogs until a condition holds, so that a
// step need not know how many of them stand in the way.
class FeatureJourneyTest : public TutorialTest {
protected:
    // Save, clock and promotion are all set here, before BootToTitle starts the game on them. The
    // clock begins at noon UTC on 4 January, so the twenty hours that the test adds later lead to
    // 08:00 on 5 January, which is another day for the daily features.
    FeatureJourneyTest()
    {
        namespace fs = std::filesystem;
        // canonical resolves links as well as "..", so where assets is itself a link, the parent
        // is taken from the link's target. It throws if assets does not exist.
        const fs::path project = fs::canonical(Engine::Files::ProgramDirectory() + "/../assets").parent_path();
        // Without the recursive option this copies only the files that lie directly in
        // earlierSave. A file that is already there makes it throw.
        fs::copy(project / "tests/journey/earlierSave", Testing::ScratchDirectory() + "/data");
        Engine::Clock::Simulate({2027, 1, 4, 12, 0, 0, Engine::DateTimeKind::Utc});
        Engine::Settings::Set("server.promotions", "LanternFestival");
    }

    // What the player sees and does.

    static bool CanReach(const Engine::SceneObject& object)
    {
        // Only the centre is tried, so an object that is covered there cannot be reached even if
        // its edges show. A hit on something inside the object counts too, such as the label on a
        // button.
        const auto top = Engine::EventSystem::HitTop(Engine::ScreenCenterOf(object));
        return top && top->IsWithin(object);
    }

    static bool CanPress(std::string_view path)
    {
        // An object that does not exist yet is merely not pressable, so this can be polled while a
        // scene is still being built.
        const auto object = Engine::FindObject(path);
        return object && CanReach(*object);
    }

    static void Press(std::string_view path)
    {
        // A throw ends the whole journey, whereas a failed ASSERT would only leave this helper and
        // let the next step run.
        if (!WaitUntil([&] { return CanPress(path); })) {
            throw std::runtime_error(fmt::format("{} cannot be pressed", path));
        }
        Testing::TapNamed(path);
    }

    /// Hears a remark out, or presses on in a dialog.
    static void GoOn()
    {
        // A running tutorial takes precedence. The buttons are tried only when nobody speaks.
        if (Running()) {
            FollowTutorial(1);
            return;
        }
        // The order is a priority: one call taps the first button that can be pressed and no
        // other. If none can, nothing happens, and the caller simply looks again later.
        for (const char* path : {"Choices/CollectButton", "CollectButton", "Nest5", "OkButton", "OnwardButton",
                                 "OpenButton", "DoneButton"}) {
            if (CanPress(path)) {
                Testing::Tap(*Engine::FindObject(path));
                return;
            }
        }
    }

    /// Goes on until that is so, and stays so while nobody speaks.
    static void GoOnUntil(const std::function<bool()>& isSo)
    {
        // At half a second after each look this is about 200 seconds, besides the time that the
        // tutorials take themselves.
        constexpr int PATIENCE = 400;
        // One calm look could fall into the gap between two remarks. After three calm looks and
        // one remark the count is back at 0, and four more are needed.
        constexpr int CALM_LOOKS = 4;
        int calmLooks = 0;
        for (int looks = 0; calmLooks < CALM_LOOKS; ++looks) {
            if (looks == PATIENCE) {
                Screenshot("Stuck");
                throw std::runtime_error("The player does not know how to go on in " + SceneName());
            }
            const bool isCalm = !Running() && isSo();
            calmLooks = isCalm ? calmLooks + 1 : 0;
            if (!isCalm) {
                // Nothing is pressed while the condition holds, as that could lead away from the
                // very state that is awaited.
                GoOn();
            }
            StepSeconds(0.5);
        }
    }

    static Engine::Handle<Engine::Button> CloseButton()
    {
        // Several dialogs may have a button of this name, so those that are covered are passed
        // over. The result is null when none can be reached, which GoOnAndClose uses as its
        // condition.
        for (const auto& button : Engine::Stage().FindAllInChildren<Engine::Button>()) {
            if (button->Owner().Name() == "CloseButton" && CanReach(button->Owner())) {
                return button;
            }
        }
        return nullptr;
    }

    static void GoOnAndClose()
    {
        GoOnUntil([] { return static_cast<bool>(CloseButton()); });
        Testing::Tap(CloseButton()->Owner());
        StepSeconds(2);
    }

    // The way from feature to feature.

    void ReturnToTheMap()
    {
        // Both the first sitting and the second begin here, each in its own process.
        BootToTitle();
        StepSeconds(4);
        Press("PlayButton");
        WaitForScene("IslandMapMain");
    }

    static void MakeEasy(LevelDescription& level)
    {
        // One point is enough, so the first swap that scores meets the goal. The description
        // itself is changed, so this is called before PlayToTheWin starts the level.
        level.Goals = {{&Engine::Resources::Get<GoalDescription>("ReachScore"), 1}};
        level.DisableLastHurrah = true;
    }

    /// Follows the hints, and hears the remarks on the way.
    static void PlayToTheWin()
    {
        Press("Content/PlayButton");
        WaitForScene("GameScene");
        StepSeconds(4);
        while (!App::GameState().GameOver()) {
            const auto isHinted = [] { return Board().IsAtRest() && Board().CurrentHint.first; };
            // A turn begins when the level is over, a remark is made, or the board is at rest with
            // a hint. If none of these comes, the assertion leaves only this method, and the
            // failure is recorded for HasFailure.
            ASSERT_TRUE(StepUntil([&] { return App::GameState().GameOver() || Running() || isHinted(); }));
            if (Running()) {
                FollowTutorial();
            } else if (!App::GameState().GameOver()) {
                // The wait has ended with neither a remark nor the end of the level, so there is a
                // hint and both its cells can be read.
                const auto [from, to] = Board().CurrentHint;
                Drag({from->X, from->Y}, {to->X, to->Y});
                // This gives the swap time to get under way, so that the next turn does not find
                // the board at rest with the hint just played.
                StepSeconds(1);
            }
        }
    }

    static void LearnTheNextFeature()
    {
        GoOnUntil([] { return FUEHelper::Instance()->HasIntroducedFeature(); });
    }

    /// Each win brings one.
    static void EarnTheNextFeature()
    {
        const int next = App::LocalPlayer().Metagame().GetHighestLevelCompleted(&Saga()) + 1;
        MakeEasy(*Saga().LevelDescriptionFromIndex(next));
        // The number is padded to four digits: level 7 has the node MapNode_0007.
        const auto node = Engine::FindObject(fmt::format("MapNode_{:04}", next));
        // The node stands in the world and not in the interface, so the camera has to tell where
        // on the screen it is.
        Testing::Tap(Engine::Vec2(Engine::Camera::Main()->WorldToScreen(node->Position())));
        PlayToTheWin();
        Press("NextButton");
        WaitForScene("IslandMapMain");
        LearnTheNextFeature();
    }

    // The features. Each begins and ends on the map.

    static void FillTheSky()
    {
        LearnTheNextFeature();
        // The lesson may lead away from the map, and the step is over only when the map is back
        // and nobody speaks.
        GoOnUntil([] { return SceneName() == "IslandMapMain"; });
        EXPECT_TRUE(Inventory().IsUnlocked(Boosts::FromKey("BlazingSteed")));
    }

    static void OpenTheFirstChest()
    {
        EarnTheNextFeature();
        Press("ChestAnchor");
        GoOnAndClose();
        // The line break belongs to the check: without it, a count of 10 would pass for 1.
        EXPECT_THAT(Belongings(), testing::HasSubstr("animalsea_1_whale: 1\n"));
    }

    // Starts the hammer that CollectTheCraft fetches in the second sitting, after the clock has
    // moved on.
    static void BeginACraft()
    {
        EarnTheNextFeature();
        Press("CraftingButton");
        Press("Formula_List_Hammer");
        Press("ActiveCreateButton");
        StepSeconds(4);
        Press("CraftingCloseButton");
        WaitForMap();
    }

    static void CollectTheCraft()
    {
        // The save may hold hammers already, so only the difference is checked.
        const int hammers = Inventory().QuantityInInventory(Boosts::Hammer());
        Press("CraftingButton");
        Press("CraftingCollectButton");
        StepSeconds(4);
        Screenshot("Collected");
        Press("CraftingCloseButton");
        WaitForMap();
        EXPECT_EQ(Inventory().QuantityInInventory(Boosts::Hammer()), hammers + 1);
    }

    static void FeedTheChicken()
    {
        const std::string before = Belongings();
        EarnTheNextFeature();
        GoOnAndClose();
        EXPECT_NE(Belongings(), before);
    }

    static void WinTheDailyChallenge()
    {
        LearnTheNextFeature();
        // Today's level is fetched from the daily features, as it is not reached through a node on
        // the map.
        MakeEasy(*DailyFeatures::TodaysLevel());
        PlayToTheWin();
        Press("ClaimButton");
        // The win has earned the gifts' lesson too.
        LearnTheNextFeature();
        EXPECT_EQ(DailyFeatures::ChallengeStamps(), 1);
    }

    // Gives a line for each item, such as "animalsea_1_whale: 1". As the text is compared between
    // two processes, the items have to be listed in the same order in both.
    static std::string Belongings()
    {
        std::string list;
        for (const auto& [item, count] :
             Persistence::GamePersistableManager::GetPersistable<Meta::InventoryData>()->InventoryMap) {
            list += fmt::format("{}: {}\n", item, count);
        }
        return list;
    }
};

TEST_F(FeatureJourneyTest, LeadsAnOldPlayerFromFeatureToFeature)
{
    const std::string list = Testing::ScratchDirectory() + "/belongings";
    // The first sitting runs in a child process, so the second can share nothing with it but
    // files.
    const Child firstSitting([&] {
        ReturnToTheMap();
        FillTheSky();
        OpenTheFirstChest();
        BeginACraft();
        FeedTheChicken();
        // Written before the child reports, so the file is complete when the parent reads it.
        Engine::Files::Write(list, Belongings());
        // Failed checks in the child are not seen by the parent's test, so this word carries the
        // result across.
        Child::Say(HasFailure() ? "failed" : "done");
        // SIGKILL cannot be caught, so nothing can be saved on the way out. What the second
        // sitting finds was saved during play.
        std::raise(SIGKILL);
    });
    ASSERT_EQ(firstSitting.ReadLine(), "done");
    // The empty line means that the child's output has closed. The second sitting must not start
    // on the same save while the first still runs.
    ASSERT_EQ(firstSitting.ReadLine(), "") << "it has ended";

    Engine::Clock::Advance(Engine::TimeSpan::FromHours(20));
    ReturnToTheMap();
    // Compared before anything else is played, since the steps that follow change the belongings.
    EXPECT_EQ(Belongings(), Engine::Files::Read(list));
    WinTheDailyChallenge();
    CollectTheCraft();
}

} // namespace
} // namespace Tessarine
