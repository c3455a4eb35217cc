// What the elements of a sequence grant, and what they do to the board and the screen.

#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "content/items/CounterDescription.h"
#include "engine/input/Input.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ScreenSpace.h"
#include "features/crafting/RecipeDescription.h"
#include "level/boosts/BoostDescription.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/files/FileTransaction.h"
#include "shell/hud/Hud.h"
#include "tutorial/CellHighlightController.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/FUEHelper.h"

#include <algorithm>

namespace Tessarine {

namespace {

template <class Item>
void UnlockEach(const std::vector<Item*>& items)
{
    for (const Item* item : items) {
        Inventory().Unlock(item);
    }
}

// Flags only switch badges on; false leaves a badge as it was. This runs at each showing of the
// element, not just the first.
void ActivateBadges(const DialogElement& element)
{
    FUEHelper& helper = *FUEHelper::Instance();
    if (element.ActivateChickenBadge) {
        helper.ActivateTheChicken();
    }
    if (element.ActivateEmojiBadge) {
        helper.ActivateTheEmoji();
    }
    if (element.ActivateChallengeBadge) {
        helper.ActivateTheChallenge();
    }
    if (element.ActivateQuestionBadge) {
        helper.ActivateTheQuestion();
    }
    if (element.ActivateDailyBadge) {
        helper.ActivateTheDaily();
    }
}

} // namespace

// Goes through `Unlock` alone, so no counters, items or ingredients are granted.
void DialogSequence::ProcessUnlocks()
{
    for (const DialogElement& element : Elements) {
        Unlock(element);
    }
}

void DialogSequence::Unlock(const DialogElement& element)
{
    UnlockEach(element.HaloGemsToUnlock);
    UnlockEach(element.FUEEventsToUnlock);
    UnlockEach(element.RecipesToUnlock);
    UnlockEach(element.BoostsToUnlock);
    // One recipe is remembered for the award at the end: the last in the list, replaced by that of
    // any later element that unlocks recipes.
    if (!element.RecipesToUnlock.empty()) {
        unlockedRecipe = element.RecipesToUnlock.back();
    }
}

// Counters rise each time the element is shown, item rewards are paid once, and ingredients are
// topped up on a repeat. It relies on `currentIndex` being the index of `element`.
void DialogSequence::GrantRewards(const DialogElement& element) const
{
    for (const CounterDescription* counter : element.CountersToIncrement) {
        Profile().GetCounters().Increment(counter);
    }
    if (!element.ItemRewards.empty() && !HasPaid(currentIndex)) {
        // Spans both the progress mark and the items, as the two belong together: a mark without
        // items would lose the reward, and items without the mark would be paid again.
        const Persistence::FileTransaction transaction;
        // Marked before paying, so that a listener who restarts the run while the items are added
        // finds this element already paid.
        StoreReached(currentIndex);
        for (const auto& [item, quantity] : element.ItemRewards) {
            Inventory().AddInventory(item, quantity);
        }
    }
    if (element.GrantBoostIngredients > 0) {
        for (const RecipeDescription* recipe : element.RecipesToUnlock) {
            GrantIngredients(*recipe, element.GrantBoostIngredients);
        }
        if (element.RecipesToUnlock.empty() && element.RecipeToGrantIngredients) {
            GrantIngredients(*element.RecipeToGrantIngredients, element.GrantBoostIngredients);
        }
    }
    ActivateBadges(element);
}

// A quantity of 0 can't tell a fresh sequence from one that has reached element 0, so index 0
// relies on `highestCompletedIndex` alone: -1 in a first run, which pays, and 0 or more later,
// which doesn't.
bool DialogSequence::HasPaid(int index) const
{
    // Another device may have come further since this run began. The first reward is due as the lesson begins.
    return index <= highestCompletedIndex || (index > 0 && index <= Inventory().QuantityInInventory(this));
}

// The first time, the full amount is given whatever the player holds; afterwards only what is
// lacking. For 2 crafts at 3 each with 4 held, that is 6 at first and 2 on a repeat. With 7 held,
// a repeat gives nothing.
void DialogSequence::GrantIngredients(const RecipeDescription& recipe, int crafts) const
{
    const bool wasReachedBefore = highestCompletedIndex >= currentIndex;
    for (const auto& [item, count] : Metagame().RequiredIngredients(recipe)) {
        const int held = wasReachedBefore ? Inventory().QuantityInInventory(item) : 0;
        if (const int amount = crafts * count - held; amount > 0) {
            Inventory().AddInventory(item, amount);
        }
    }
}

void DialogSequence::ShowRecipeAward()
{
    // Taken out of the member, so that a later run doesn't announce the same recipe again, even
    // where the dialog is skipped.
    const RecipeDescription* recipe = std::exchange(unlockedRecipe, nullptr);
    if (recipe && !recipe->skipAwardDialog) {
        // Announced only now: the map takes no input until the dialog closes, and an aborted run would never show it.
        Hud::Instance()->InitializeSingleBoostDisplay();
        Hud::Instance()->ShowSingleBoostUnlockDialog(recipe);
    }
}

void DialogSequence::PrepareBoard(const DialogElement& element)
{
    if (!View::ViewBoard::Instance()) {
        return;
    }
    CellHighlightController& highlights = *CellHighlightController::Instance();
    // `LightenForNext` may have only dimmed the previous highlights, so they are removed before
    // the new ones are added.
    highlights.ClearHighlights();
    highlights.HighlightCells(element.HighlightCells, false,
                              element.HighlightOverride ? element.HighlightOverride : HighlightDefault);
    if (element.WhitelistCells.empty()) {
        return;
    }
    LockAllCellSwaps();
    // Every cell stays locked until this runs. `element` is held by reference into `Elements`, so
    // that list must not change during a run.
    OnNextFrame([this, &element] {
        // Goes through the cells locked by this sequence, not the whole board: a listed cell that
        // refused swaps before stays closed. Opened cells remain in the list, which does no harm,
        // as unlocking just sets the same flag again.
        for (const View::CellHandle& cell : lockedCells) {
            if (cell && std::ranges::count(element.WhitelistCells, glm::ivec2(cell->X, cell->Y)) > 0) {
                cell->AllowSwap = true;
            }
        }
    });
}

void DialogSequence::EnableBoardInput(bool enabled)
{
    FUEHelper::Instance()->LockBoard(!enabled);
}

// Locks and records in one step. A second call adds no duplicates, because cells already locked
// return false from the exchange.
void DialogSequence::LockAllCellSwaps()
{
    for (const View::CellHandle& cell : Engine::Stage().FindAllInChildren<View::ViewCell>()) {
        if (std::exchange(cell->AllowSwap, false)) {
            lockedCells.push_back(cell);
        }
    }
}

// The list is emptied first, so the second call at the end of a run, from `TearDown`, finds
// nothing to do. Cells destroyed in the meantime are skipped.
void DialogSequence::UnlockCellSwaps()
{
    for (const View::CellHandle& cell : std::exchange(lockedCells, {})) {
        if (cell) {
            cell->AllowSwap = true;
            // A cell that moved while it was locked has hidden its tile.
            cell->Owner().Find<Engine::Renderer>()->SetEnabled(true);
        }
    }
}

// Names that match no object are passed over. Objects are looked up now but lifted a frame later,
// and the list holds them in the order of the names.
void DialogSequence::LiftObjects(const DialogElement& element)
{
    for (const std::string& objectName : element.WhitelistObjectNames) {
        if (const ObjectHandle object = Engine::FindObject(objectName)) {
            whitelistedObjects.push_back(object);
        }
    }
    OnNextFrame([this, &element] {
        // Drops objects that were destroyed between the lookup and this frame, since the loop uses
        // each handle unchecked.
        std::erase(whitelistedObjects, nullptr);
        for (const ObjectHandle& object : whitelistedObjects) {
            // Read before the lift, so that the same local position can be put back after it if
            // the element asks for that.
            const Engine::Vec3 localPosition = object->LocalPosition();
            FUEHelper::Instance()->WhitelistGameObject(object);
            if (element.PreservePositionWhitelistItems) {
                object->SetLocalPosition(localPosition);
            }
        }
    });
}

// The touch must be ending now, and both its start and its end must lie on the object, so a finger
// dragged onto it from elsewhere doesn't count. If lifted objects overlap, the first in the list
// wins.
DialogSequence::ObjectHandle DialogSequence::TappedObject() const
{
    const std::optional<Engine::Touch>& touch = Engine::Input::Instance().CurrentTouch();
    if (!touch || touch->phase != Engine::TouchPhase::Ended) {
        return {};
    }
    const auto tapped = std::ranges::find_if(whitelistedObjects, [&](const ObjectHandle& object) {
        return object && Engine::ContainsScreenPoint(*object, touch->start) &&
               Engine::ContainsScreenPoint(*object, touch->position);
    });
    return tapped != whitelistedObjects.end() ? *tapped : nullptr;
}

void DialogSequence::RemoveWhitelistObjects()
{
    // Last first, so that each finds its siblings as it left them.
    while (!whitelistedObjects.empty()) {
        FUEHelper::Instance()->RemoveGameObjectFromWhitelist(whitelistedObjects.back());
        whitelistedObjects.pop_back();
    }
}

// The step is copied when the work is scheduled. If that was 7 and a move or teardown has made it
// 8 by the time the helper calls back, the action is dropped.
void DialogSequence::OnNextFrame(std::function<void()> action)
{
    const auto unlessMovedOn = [this, thisStep = step, action = std::move(action)] {
        if (step == thisStep) {
            action();
        }
    };
    FUEHelper::Instance()->DelayedActionHelper(unlessMovedOn, 0);
}

} // namespace Tessarine
