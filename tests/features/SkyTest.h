/*
 * Puts a running game at a chosen point of constellation progress, leads the player from the map
 * into the constellations and back, and presses through the dialogs there. A test calls OpenMapAt
 * first, because it boots the game and writes the progress before the map is entered, then
 * OpenSky, and CloseSky to return. The helpers work on the game's own persisted record and
 * controller, so a test reads its results from the same place where it wrote the start.
 */
#pragma once

#include "RewardsTest.h"
#include "engine/ui/ScreenSpace.h"
#include "features/constellations/ConstellationData.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/constellations/Constellations.h"
#include "features/constellations/ConstellationsController.h"
#include "features/constellations/screens/panel/ConstellationsHUD.h"
#include "profile/save/GamePersistableManager.h"
#include "shell/hud/Hud.h"
#include "tutorial/FUEHelper.h"

namespace Testing {

/// The running game, and a player who visits the constellations from the map.
class SkyTest : public RewardsTest {
protected:
    using State = Tessarine::ConstellationsHUD::State;

    static Tessarine::ConstellationsController& Sky() { return Tessarine::LocalConstellations(); }
    static Engine::Handle<Tessarine::ConstellationsHUD> Panel()
    {
        return Tessarine::Hud::Instance()->GetConstellations();
    }
    static Tessarine::Meta::ConstellationData& Record()
    {
        return *Tessarine::Persistence::GamePersistableManager::GetPersistable<Tessarine::Meta::ConstellationData>();
    }
    /// The constellation, the ring, its stars, and the pending stars.
    static std::array<int, 4> Saved()
    {
        return {Record().CurrentConstellationIndex, Record().CurrentSubConstellationIndex, Record().CurrentStarCount,
                Record().PendingStars};
    }
    static Tessarine::ConstellationDescription& Constellation(int position)
    {
        return *Tessarine::Constellations::All()->Items().at(static_cast<std::size_t>(position));
    }

    /// With the unlocks of the constellations before it.
    static void SetProgress(int constellation, int ring, int stars, int pending)
    {
        // The record is written behind the controller's back, so the controller is synchronized
        // from the profile before it is asked to grant unlocks.
        Record().CurrentConstellationIndex = constellation;
        Record().CurrentSubConstellationIndex = ring;
        Record().CurrentStarCount = stars;
        Record().PendingStars = pending;
        Sky().SynchronizeFromData(&Profile());
        // Constellations below the current one count as finished: a progress of 2 grants the
        // unlocks of 0 and 1, and a progress of 0 grants none.
        for (int position = 0; position < constellation; ++position) {
            Sky().GrantConstellationUnlocks(position);
        }
    }

    void OpenMapAt(int constellation, int ring, int stars, int pending)
    {
        BootHavingWon(7);
        Inventory().Unlock(Tessarine::ConstellationUnlockables::ConstellationsFeatureUnlock());
        SetProgress(constellation, ring, stars, pending);
        TapNamed("PlayButton");
        WaitForMap();
    }

    static void OpenSky()
    {
        TapNamed("ConstellationsButton");
        WaitForScene("ConstellationsScene");
        StepSeconds(0.8);
    }

    static void CloseSky()
    {
        TapNamed("SkyTab");
        WaitForMap();
    }

    static void WaitFor(std::string_view path)
    {
        // A fatal assertion leaves only this helper, so the calling test runs on after a timeout.
        ASSERT_TRUE(StepUntil([&] { return IsShowing(path); })) << path;
        StepSeconds(0.7);
    }

    static bool IsAtRest() { return Panel()->allowInput(); }

    /// Presses whatever leads on, if there is anything.
    static void PressOn()
    {
        // The order matters when several are present: the first one found gets the only tap of
        // this call.
        for (const char* path : {"Choices/CollectButton", "Nest5", "OkButton", "TapTarget", "OnwardButton"}) {
            if (const auto button = Engine::FindObject(path)) {
                Tap(*button);
                return;
            }
        }
    }

    /// Goes through every dialog until the panel takes input again.
    static void WatchToTheEnd()
    {
        // The bound turns a stuck panel into a failure instead of an endless loop: 1500 rounds of
        // 0.25 seconds are at least 375 seconds of game time. A panel already at rest is not
        // pressed at all.
        constexpr int PATIENCE = 1500;
        for (int presses = 0; presses < PATIENCE && !IsAtRest(); ++presses) {
            PressOn();
            StepSeconds(0.25);
        }
        ASSERT_TRUE(IsAtRest());
    }
};

} // namespace Testing
