/*
 * Waits for the player's actions in a level, either by subscribing to an event or by looking again
 * each frame through `NextFrame`. Such a loop ends by itself once the sequence drops the trigger,
 * because the delayed action then lapses. Several triggers also set the board's input or mode, and
 * what they leave behind is the state in which the next element starts.
 */
#include "tutorial/triggers/BoardTriggers.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "board/elements/clouds/CellGroup.h"
#include "board/view/BoardViewEvents.h"
#include "board/view/ViewCell.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Button.h"
#include "level/boosts/BoostDescription.h"
#include "level/hud/LevelHUD.h"
#include "level/input/BoardTouchControl.h"
#include "level/wheel/BoostWheelRound.h"
#include "level/wheel/RecipeIcon.h"
#include "profile/IPlayerInventory.h"
#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/FUEHelper.h"
#include "ui/dialogs/DialogManager.h"

#include <algorithm>

namespace Tessarine {

using Mode = BoardTouchControl::Mode;

void MatchTrigger::Watch()
{
    App::GameState().OnSwapSuccessful.Add(this, [this](auto* /*first*/, auto* /*second*/) {
        // Closed before advancing, since closing it afterwards could override what the next
        // element has set.
        Sequence().EnableBoardInput(false);
        Advance();
    });
    Sequence().EnableBoardInput(true);
}

void CloudPickedUpTrigger::Watch()
{
    Sequence().EnableBoardInput(true);
    // Input is on as a whole while swaps are locked, which leaves the clouds to be moved.
    Sequence().LockAllCellSwaps();
    BoardTouchControl::Instance()->OnModeChange.Add(this, [this](Mode mode, BoostDescription* /*boost*/) {
        if (mode == Mode::DragGroup) {
            Advance();
        }
    });
}

void CloudDroppedTrigger::Watch()
{
    Sequence().EnableBoardInput(true);
    Sequence().LockAllCellSwaps();
    // The cloud may already lie on its target. The first look waits a frame because the sequence
    // must not move before `Initialize` has returned.
    NextFrame([this] { CheckCloudPosition(); });
}

void CloudDroppedTrigger::CheckCloudPosition()
{
    // It looks and does not listen, since a quick player drops the cloud before this element shows.
    const glm::ivec2 target(IntParameter(0), IntParameter(1));
    const auto restsOnTarget = [&](const Engine::Handle<View::CellGroup>& cloud) {
        const auto anchor = cloud->Owner().Parent();
        // A cloud still being dragged does not count, and one without a parent is ruled out before
        // its position is read. With the parameters "3" and "5", the parent's position must
        // convert to cell (3, 5).
        return !cloud->IsDragInProgress() && anchor && View::ViewCell::TransitionToXY(anchor->Position()) == target;
    };
    if (std::ranges::any_of(Engine::Stage().FindAllInChildren<View::CellGroup>(), restsOnTarget)) {
        Sequence().EnableBoardInput(false);
        Advance();
    } else {
        NextFrame([this] { CheckCloudPosition(); });
    }
}

void BoostTappedTrigger::Watch()
{
    const auto levelHud = Hud::Instance()->GetLevelHUD();
    targetIcon = levelHud ? levelHud->GetIconForBoost(BoostParameter(0)) : nullptr;
    // A missing level HUD and a boost without an icon are treated alike: the sequence goes on to
    // its next element a frame later.
    if (!targetIcon) {
        // The player would be shut in behind the overlay.
        AdvanceAfter(0);
        return;
    }
    FUEHelper::Instance()->WhitelistGameObject(targetIcon->Owner());
    targetIcon->Owner().FindInChildren<Engine::Button>()->Clicked.Add(this, &BoostTappedTrigger::OnIconClicked);
    NextFrame([this] { EndWithoutBoost(); });
}

void BoostTappedTrigger::EndWithoutBoost()
{
    // Asked anew each frame, because the boost can run out while the player hesitates.
    if (Inventory().CanSpendInventory(BoostParameter(0))) {
        NextFrame([this] { EndWithoutBoost(); });
    } else {
        // One past the last index: in a sequence of 5 elements, numbered 0 to 4, this jumps to 5.
        JumpTo(Sequence().ElementCount());
    }
}

void BoostTappedTrigger::OnIconClicked()
{
    FUEHelper::Instance()->RemoveGameObjectFromWhitelist(targetIcon->Owner());
    BoardTouchControl::Instance()->BlockAllBoardInput(true);
    Advance();
}

void ActiveBoostUsedTrigger::Watch()
{
    App::EventManager().RegisterListenerForEvent<Events::BoostSpent>(this, [this](auto&) {
        // Left armed, the board would go back to swapping in spite of the tutorial's lock.
        BoardTouchControl::Instance()->SetCurrentMode(Mode::None);
        Advance();
    });
    // Lifts the block that `BoostTappedTrigger` set on the tap, before the boost is armed.
    BoardTouchControl::Instance()->BlockAllBoardInput(false);
    KeepArmed();
}

void ActiveBoostUsedTrigger::KeepArmed()
{
    if (!Inventory().CanSpendInventory(BoostParameter(0))) {
        // Another device has used it up meanwhile. The board must not stay armed.
        Abort();
        AdvanceAfter(0);
        return;
    }
    const auto touch = BoardTouchControl::Instance();
    // The mode is checked first because the call below is a toggle and must not reach a board that
    // is already armed. An open dialog puts the arming off until it has closed.
    if (touch && touch->CurrentMode() != Mode::Hammer && !DialogManager::Instance()->AreDialogsOpen()) {
        touch->ToggleHammerMode(BoostParameter(0));
    }
    // Looking again each frame arms the boost anew if the player puts it away.
    NextFrame([this] { KeepArmed(); });
}

void ActiveBoostUsedTrigger::Abort()
{
    // Other modes are left alone, and the touch control may already be gone.
    if (const auto touch = BoardTouchControl::Instance(); touch && touch->CurrentMode() == Mode::Hammer) {
        touch->SetCurrentMode(Mode::None);
    }
}

void CenterBoostWheelOnBoost::Watch()
{
    // Put off by a frame because `Watch` itself must not advance. Without a level HUD or a round
    // wheel nothing turns, but the sequence still goes on.
    NextFrame([this] {
        const auto levelHud = Hud::Instance()->GetLevelHUD();
        if (const auto wheel = levelHud ? levelHud->GetBoostWheel().As<BoostWheelRound>() : nullptr) {
            wheel->CenterOnBoost(BoostParameter(0));
        }
        Advance();
    });
}

} // namespace Tessarine
