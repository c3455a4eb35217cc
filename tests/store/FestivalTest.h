#pragma once

#include "app/App.h"
#include "app/IPlayer.h"
#include "content/maps/Currencies.h"
#include "engine/io/Settings.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "support/MapTest.h"
#include "support/engine/Finger.h"
#include "ui/dialogs/DialogManager.h"

#include <unistd.h>

namespace Testing {

/// The map of a player who meets the default server's live event and offers once level 26 is won.
class FestivalTest : public MapTest {
protected:
    static constexpr int FIRST_LEVEL = 26;

    FestivalTest() { Engine::Settings::Set("server.promotions", "LanternFestival"); }

    /// Plays this in a process of its own, which is then killed. Call it before the launch.
    static void PlayAndDie(const std::function<void()>& play)
    {
        const auto run = [&] {
            play();
            _exit(HasFailure() ? 1 : 0);
        };
        ASSERT_EXIT(run(), testing::ExitedWithCode(0), "");
    }

    static int Coins() { return Metagame().PlayerInventory().QuantityInInventory(Tessarine::Currencies::Gold()); }
    static size_t OpenDialogs() { return Tessarine::DialogManager::Instance()->ActiveDialogs().size(); }
    static bool IsShowing(std::string_view path) { return static_cast<bool>(Engine::FindObject(path)); }

    /// Steps until the object is there and its dialog has popped in. Throws if it never is.
    static void WaitFor(std::string_view path)
    {
        if (!WaitUntil([&] { return IsShowing(path); })) {
            throw std::runtime_error(std::string(path) + " never came");
        }
        StepSeconds(0.5);
    }
};

} // namespace Testing
