/*
 * Gives the hub tests a player's moves and a few readings of the screen. A test arrives on the map
 * once, then opens the hub, moves between pages and closes it. The moves include their own waits,
 * so a check can follow directly.
 */
#pragma once

#include "engine/time/Clock.h"
#include "features/RewardsTest.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"
#include "features/rewards/screens/DailyFeatures.h"
#include "features/rewards/screens/hub/HorizontalScrollSnap.h"
#include "features/rewards/screens/hub/LiveHub.h"
#include "tutorial/DialogSequences.h"
#include "ui/dialogs/DialogManager.h"

namespace Testing {

/// A player who has met the daily features of their level, and goes about the hub with the finger.
class DailyHubTest : public RewardsTest {
protected:
    // The values double as child indexes under the nav buttons and as screen numbers of the
    // scroller, so their order must match the scene.
    enum Page { ChickenPage, QuestionPage, ChallengePage };

    void ArriveHavingWon(int highestIndex)
    {
        BootHavingWon(highestIndex);
        // Processes the unlocks up to the given index: 24 gives the chicken and the challenges but
        // not the question. This comes before Play, so the map loads with them in place.
        for (const auto& [level, lesson] : {std::pair{20, "Map_Unlock_SurpriseChicken"},
                                            {24, "Map_Unlock_DailyChallenges"},
                                            {34, "Map_Unlock_QuestionOfTheDay"}}) {
            if (level <= highestIndex) {
                Tessarine::DialogSequences::FromKey(lesson)->ProcessUnlocks();
            }
        }
        if (options.offline) {
            // The title says that there is no connection.
            StepSeconds(3);
            Tessarine::DialogManager::Instance()->CloseAllDialogs();
        }
        TapNamed("PlayButton");
        WaitForMap();
    }

    static void OpenHub()
    {
        TapNamed("DailyButton");
        StepSeconds(1.5);
    }

    static void OpenHubAt(Page page)
    {
        OpenHub();
        Tap(*NavButton(page));
        StepSeconds(1.5);
    }

    // Expects a single back key to be enough, so a dialog left on top fails here.
    static void CloseHub()
    {
        PressBack();
        StepSeconds(0.5);
        EXPECT_FALSE(Tessarine::LiveHub::Instance());
    }

    static Engine::Handle<Engine::SceneObject> NavButton(Page page)
    {
        return Engine::FindObject("NavButtons")->Child(page);
    }
    static bool HasBadge(Page page) { return NavButton(page)->FindDescendant("Badge")->IsActiveSelf(); }

    static int PageOnShow()
    {
        return Tessarine::LiveHub::Instance()
            ->Owner()
            .FindInChildren<Tessarine::HorizontalScrollSnap>()
            ->GetCurrentScreen();
    }

    // Counts the cells whose stamp is switched on; each cell must have a child named Stamp.
    static int StampsOn(std::string_view card)
    {
        const auto cells = Engine::FindObject(card)->FindDescendant("Stamps")->Children();
        return static_cast<int>(
            std::ranges::count_if(cells, [](const auto& cell) { return cell->FindChild("Stamp")->IsActiveSelf(); }));
    }

    // Jumps the clock, then runs a little over two seconds for the game to notice.
    static void PassHours(double hours)
    {
        Engine::Clock::SetUtcNow(Engine::Clock::UtcNow() + Engine::TimeSpan::FromHours(hours));
        StepSeconds(2.1);
    }
};

} // namespace Testing
