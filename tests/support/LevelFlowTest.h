#pragma once

#include "app/App.h"
#include "content/maps/Currencies.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "support/LevelTest.h"

namespace Testing {

/// The screens around a level, walked with the finger by a player who is past the intro.
class LevelFlowTest : public LevelTest {
protected:
    /// Swapping c2 and c1 matches three reds.
    static constexpr std::string_view PICTURE = R"(
        r r b g y p
        g b r y p b
        b y g p b g
        y g p b g y
        p b y g y p
        g p b y p b
    )";

    /// Boots, and waits until the tunables have come and the store sells.
    void Arrive();
    /// Plays PICTURE at the price of a life.
    void PlayWith(const std::vector<std::string>& goals, const std::vector<std::string>& limits);
    void MatchTheReds();

    static Tessarine::Meta::IPlayerProfile& Profile() { return Tessarine::Profile(); }
    static int Coins() { return Profile().GetInventory().QuantityInInventory(Tessarine::Currencies::Gold()); }
    static int Lives() { return Tessarine::Metagame().CurrentLives(); }
    static void SetCoins(int coins);
    static void SetLives(int lives);

    static bool IsShowing(std::string_view path) { return static_cast<bool>(Engine::FindObject(path)); }
    /// Steps until the object is there and its dialog has popped in. Throws if it never is.
    static void WaitFor(std::string_view path);
    /// Two taps with no frame between them, and then the back key.
    static void Hammer(std::string_view path);
};

} // namespace Testing
