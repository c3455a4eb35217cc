#pragma once

#include "app/App.h"
#include "board/model/ModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/game/ModelGame.h"
#include "board/view/ViewCell.h"
#include "engine/scene/Template.h"
#include "level/boosts/Boosts.h"
#include "level/wheel/BoostWheelRound.h"
#include "level/wheel/RecipeIcon.h"
#include "profile/IPlayerInventory.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"
#include "support/LevelTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"

namespace Testing {

/// A level that is played with the finger, by a player who has some boosts.
class BoostTest : public LevelTest {
protected:
    using Mode = Tessarine::BoardTouchControl::Mode;

    static constexpr int STOCK = 2;
    static constexpr std::size_t ALL_BOOSTS = std::numeric_limits<std::size_t>::max();

    /// No match, and one move: c2 up.
    static constexpr std::string_view PLAIN_BOARD = R"(
        r r b y g
        g b r p y
        y p g b p
        b g y p g
        p y b g b
    )";

    static Tessarine::Meta::IPlayerInventory& Inventory() { return Tessarine::Inventory(); }
    static Tessarine::BoardTouchControl& Touch() { return *Tessarine::BoardTouchControl::Instance(); }
    static Tessarine::BoostWheelRound& Wheel() { return *Engine::Stage().FindInChildren<Tessarine::BoostWheelRound>(); }
    static int Moves() { return Board().Game().PlayerMove(); }

    /// Besides the three that every player has, the first boosts of the list are unlocked until there are that many.
    void PlayWithBoosts(std::string_view picture, std::size_t boostCount = 3)
    {
        Level();
        BootToTitle();
        WaitUntil([] { return Tessarine::Hud::Instance()->FinishedLoadingTitleScreenSequence(); });
        const auto& boosts = Tessarine::Boosts::All()->Items();
        for (const Tessarine::BoostDescription* boost : std::span(boosts).first(std::min(boostCount, boosts.size()))) {
            Inventory().Unlock(boost);
            Inventory().SetInventoryDirectForCheat(boost, STOCK);
        }
        Play(picture);
        StepUntil([] { return Touch().CurrentMode() == Mode::Swap; });
    }

    /// Turns the wheel to the boost, taps it, and waits until the board takes a touch.
    static void TapBoost(const Tessarine::BoostDescription* boost)
    {
        Wheel().CenterOnBoost(boost);
        StepSeconds(0.3);
        Tap(Wheel().GetIconForBoost(boost)->Owner());
        // Sooner, the next tap on it would count as the second of a double-click.
        StepSeconds(0.5);
    }

    void TapCell(std::string_view square) const
    {
        Tap(ScreenPointOf(square));
        Step();
    }
};

} // namespace Testing
