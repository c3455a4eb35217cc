/*
 * Plays the game as a returning player would, for the tests that derive from it. ReturnToTheMap
 * boots the game and comes first; the other actions work on the scene that it leaves. Before a
 * tap, Press waits until the pointer can reach its target, and GoOnUntil clears remarks and
 * dialogs away until a condition has held for a while. OpenLevel eases a level and opens its
 * dialog, from which PlayToTheWin starts and finishes it. Waits that run out in these helpers end
 * in GiveUp, which throws, so a stuck player ends the test at once.
 */
#pragma once

#include "app/flow/IGameStateProvider.h"
#include "content/levels/GoalDescription.h"
#include "content/levels/LevelDescription.h"
#include "engine/assets/Resources.h"
#include "engine/io/Settings.h"
#include "profile/LocalRecords.h"
#include "profile/player/InventoryData.h"
#include "profile/save/GamePersistableManager.h"
#include "support/SavedPlayer.h"
#include "support/TutorialTest.h"
#include "support/engine/Buttons.h"

namespace Tessarine {

/// A player who comes back to the game during the festival, and acts by pointer alone: only on what it can reach.
class FeatureJourneyTest : public TutorialTest {
protected:
    // The promotion has to be set before the game boots. Derived classes add the save in their own
    // constructors, which also run before the test's body.
    FeatureJourneyTest() { Engine::Settings::Set("server.promotions", "LanternFestival"); }

    // What the player sees and does.

    static bool CanPress(std::string_view path)
    {
        const auto object = Engine::FindObject(path);
        // Asks what a tap on the object would really meet. If something else lies over it, that is
        // met instead, and the object cannot be pressed.
        const auto met = object ? Testing::MetByTapOn(*object) : nullptr;
        return met && met->IsWithin(*object);
    }

    static void Press(std::string_view path)
    {
        if (!WaitUntil([&] { return CanPress(path); })) {
            GiveUp(fmt::format("{} cannot be pressed", path));
        }
        Testing::TapNamed(path);
    }

    /// Hears a remark out, or presses on in a dialog.
    static void GoOn()
    {
        // While a tutorial speaks, the dialogs' buttons are left alone.
        if (Running()) {
            FollowTutorial(1);
            return;
        }
        // The first that can be pressed wins, and one call taps only one. If there is none, the
        // call does nothing and GoOnUntil looks again.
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
        constexpr int PATIENCE = 400;
        // The condition has to hold for four looks in a row, half a second apart, so that a pause
        // between two remarks is not taken for the end. A single look that is not calm starts the
        // count anew.
        constexpr int CALM_LOOKS = 4;
        int calmLooks = 0;
        for (int looks = 0; calmLooks < CALM_LOOKS; ++looks) {
            if (looks == PATIENCE) {
                GiveUp("there is no way to go on");
            }
            const bool isCalm = !Running() && isSo();
            calmLooks = isCalm ? calmLooks + 1 : 0;
            // Once the condition holds, the player keeps still, so as not to press on past it.
            if (!isCalm) {
                GoOn();
            }
            StepSeconds(0.5);
        }
    }

    // For a button that comes only after remarks or dialogs. Press alone would wait without
    // answering them.
    static void GoOnUntilCanPress(std::string_view path)
    {
        GoOnUntil([&] { return CanPress(path); });
    }

    static void GoOnAndClose()
    {
        GoOnUntil([] { return static_cast<bool>(CloseButton()); });
        Testing::Tap(CloseButton()->Owner());
        StepSeconds(2);
    }

    // The map and its levels.

    void ReturnToTheMap()
    {
        BootToTitle();
        StepSeconds(4);
        Press("PlayButton");
        WaitForScene("IslandMapMain");
    }

    /// Opens the dialog before a level, whose goal is made one that a swap or two reach.
    static void OpenLevel(int index)
    {
        // Has to come before the tap, so that the level opens with its easy goal.
        MakeEasy(*Metagame().DescriptionFromIndex(index));
        // The main campaign's nodes bear the index itself, while others count their levels from 0:
        // there, index 0 is MapNode_0001 and index 1 is MapNode_0002.
        const int number = Metagame().AreWeOnTheMainCampaign() ? index : index + 1;
        const auto node = Engine::FindObject(fmt::format("MapNode_{:04}", number));
        Testing::Tap(Engine::Vec2(Engine::Camera::Main()->WorldToScreen(node->Position())));
    }

    // Changes the level's description in place, so call it before the level starts. OpenLevel does
    // so itself; a level that is reached in another way needs the call. Three gems are what a
    // single match clears.
    static void MakeEasy(LevelDescription& level)
    {
        level.Goals = {{&Engine::Resources::Get<GoalDescription>("CollectGems"), 3}};
        level.DisableLastHurrah = true;
    }

    /// Follows the hints, and hears the remarks on the way.
    static void PlayToTheWin()
    {
        // Remarks and swaps both count as turns. An easy level needs few, so more of them mean
        // that the swaps lead nowhere.
        constexpr int PATIENCE = 20;
        Press("Content/PlayButton");
        WaitForScene("GameScene");
        StepSeconds(4);
        for (int turn = 0; !App::GameState().GameOver(); ++turn) {
            const auto isHinted = [] { return Board().IsAtRest() && Board().CurrentHint.first; };
            const bool canAct = StepUntil([&] { return App::GameState().GameOver() || Running() || isHinted(); });
            if (!canAct || turn == PATIENCE) {
                GiveUp("the level does not end");
            }
            if (Running()) {
                FollowTutorial();
            } else if (!App::GameState().GameOver()) {
                // Reached only when the wait has ended on a hint, so both cells are there.
                const auto [from, to] = Board().CurrentHint;
                Drag({from->X, from->Y}, {to->X, to->Y});
                StepSeconds(1);
            }
        }
    }

    // What the player has.

    static std::string Belongings()
    {
        // One line for each item, as name and count, so that two moments can be compared as plain
        // text.
        std::string list;
        for (const auto& [item, count] :
             Persistence::GamePersistableManager::GetPersistable<Meta::InventoryData>()->InventoryMap) {
            list += fmt::format("{}: {}\n", item, count);
        }
        return list;
    }

private:
    // The picture is taken before the throw, while the scene still shows what stopped the player.
    // As this never returns, callers need no way to go on after it.
    [[noreturn]] static void GiveUp(const std::string& why)
    {
        Testing::Screenshot("Stuck");
        throw std::runtime_error(fmt::format("In {}, {}", SceneName(), why));
    }

    // Null when no such button can be reached, which is how GoOnAndClose knows that it has to go
    // on.
    static Engine::Handle<Engine::Button> CloseButton()
    {
        for (const auto& button : Testing::ReachableButtons()) {
            if (button->Owner().Name() == "CloseButton") {
                return button;
            }
        }
        return nullptr;
    }
};

} // namespace Tessarine
