/*
 * Runs two scripted crafting lessons as chains of coroutines and event callbacks. A typical step
 * waits for control, lifts the control to be touched, and subscribes to the event that touching it
 * raises; the callback then ends the step, advances the sequence and starts the next coroutine.
 * The whitelist and the subscriptions are shared by all steps, so a step has to be ended before
 * the next one lifts or listens. The first lesson branches on the state of the lab, because a
 * craft may already be under way, or may end before the player hurries it.
 */
#include "features/crafting/screens/lessons/CraftingFUE.h"

#include "content/maps/InventoryItems.h"
#include "content/maps/Stats.h"
#include "engine/animation/Animator.h"
#include "features/crafting/screens/panel/BoostInfoComponent.h"
#include "features/crafting/screens/panel/RecipeWidgetManager.h"
#include "features/crafting/screens/panel/SelectARecipe.h"
#include "level/boosts/BoostDescription.h"
#include "profile/IPlayerProfile.h"
#include "tutorial/DialogBubble.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/FUEHelper.h"

namespace Tessarine {

using namespace Crafting;
using Engine::Routine;

namespace {

// Lies outside the element indexes, so Begin can tell it from an index to skip to.
constexpr int FROM_THE_START = -1;

void UnlockHaloGems()
{
    const InventoryItem* gems[] = {InventoryItems::BlueHaloGem(),   InventoryItems::GreenHaloGem(),
                                   InventoryItems::OrangeHaloGem(), InventoryItems::PurpleHaloGem(),
                                   InventoryItems::RedHaloGem(),    InventoryItems::WhiteHaloGem(),
                                   InventoryItems::YellowHaloGem()};
    for (const InventoryItem* gem : gems) {
        // The cast goes sideways to another base of the gem's class, which is checked at run time
        // and gives null if the gem does not have that base.
        Inventory().Unlock(dynamic_cast<const IUnlockableItem*>(gem));
    }
}

} // namespace

bool CraftingLessonScript::RequireCrafting()
{
    if (!IsUnlocked() || !FocusedLab()) {
        dialogSequence->Abort();
    }
    // Asks the sequence itself, so the answer is also false when it had stopped for another
    // reason.
    return dialogSequence->IsRunning();
}

// Aborting does not end the coroutine that awaits this one. Callers have to test the panel handle
// before they use it.
Routine CraftingLessonScript::WaitForPanel()
{
    co_await WaitForControl();
    crafting = Ui::SelectARecipe::Current();
    if (!crafting) {
        dialogSequence->Abort();
    }
}

void CraftingLessonScript::Lift(ObjectHandle object)
{
    FUEHelper::Instance()->WhitelistGameObject(object);
}

// Clears the whole whitelist and all subscriptions at once, so anything the next step needs must
// be lifted or subscribed after this call.
void CraftingLessonScript::EndStep()
{
    FUEHelper::Instance()->ClearWhitelist();
    listening.Stop();
}

void CraftingFUE::Describe(Engine::Fields<CraftingFUE>& fields)
{
    fields.Base<DialogSequenceController>();
    fields.Add("indexForAlreadyHaveBoost", &CraftingFUE::indexForAlreadyHaveBoost);
    fields.Add("indexForBoostInProgress", &CraftingFUE::indexForBoostInProgress);
    fields.Add("BoostDescription", &CraftingFUE::Boost);
    fields.Add("BoostRecipe", &CraftingFUE::BoostRecipe);
}

int CraftingFUE::Resume()
{
    // Remembered so that a later Begin does not ask again and skip a second time.
    hasResumed = true;
    // The lesson itself unlocks the boost, so that alone does not yet tell that it was crafted. Whether any are left
    // does not count, or else whoever uses them up would be given the same craft again.
    const bool hasCrafted = Profile().GetStats().Value(Stats::CraftedItemsProfileMax()) > 0;
    return hasCrafted && Inventory().IsUnlocked(Boost) ? indexForAlreadyHaveBoost : FROM_THE_START;
}

void CraftingFUE::Begin()
{
    if (!RequireCrafting()) {
        return;
    }
    UnlockHaloGems();
    // Resume gives the element before the one to go on with, hence the added one: if
    // indexForAlreadyHaveBoost is 6, the sequence advances to 7. When Resume has already been
    // called, Begin takes the branch that starts the lesson.
    if (const int index = hasResumed ? FROM_THE_START : Resume(); index != FROM_THE_START) {
        dialogSequence->FastAdvance(index + 1);
    } else {
        GrantMissingIngredients();
        StartRoutine(WaitForStart());
    }
}

/// A craft that has ended without the hurry can only be collected.
std::string CraftingFUE::OtherStringID() const
{
    const bool hasFinished = dialogSequence->CurrentIndex() == indexForBoostInProgress && IsComplete(FocusedLab());
    return hasFinished ? "DialogSeq_Tutorial_Crafting_SpecialCollectState" : "";
}

// Adds just the counts that the crafter reports as missing, so calling it again before the second
// craft tops up what the first one used.
void CraftingFUE::GrantMissingIngredients() const
{
    for (const auto& [item, count] : Crafter().MissingCraftIngredients(*BoostRecipe)) {
        Inventory().AddInventory(item, count);
    }
}

RecipeWidgetManager& CraftingFUE::Bar() const
{
    return *crafting->GetWidgetManager();
}

void CraftingFUE::LiftButton(ObjectHandle button)
{
    button->SetActive(true);
    // The arrow may have come before the button.
    Engine::FindObject("CraftingActionSpot")->SetAnchoredPosition(button->AnchoredPosition());
    Lift(button);
}

// Takes the horizontal place from the card's button and keeps the twin's own height: with the
// original at x 120 and the twin at (0, 40), the twin goes to (120, 40). It must move before
// LiftButton, which puts the arrow where the button then stands. If the card's button is not
// found, the twin stays where it is.
void CraftingFUE::LiftInPlaceOf(std::string_view cardButton, ObjectHandle button)
{
    if (const auto original = Engine::FindObject(cardButton)) {
        button->SetAnchoredPosition({original->LocalPosition().x, button->AnchoredPosition().y});
    }
    LiftButton(button);
}

void CraftingFUE::EndButtonStep()
{
    EndStep();
    Bar().craftButton->SetActive(false);
    Bar().hurryButton->SetActive(false);
}

Routine CraftingFUE::WaitForStart()
{
    co_await WaitForPanel();
    if (crafting) {
        Lift(crafting->Owner());
        listening.To<Events::CraftingDialogOpened>([this] { OnCraftingOpen(); });
    }
}

void CraftingFUE::OnCraftingOpen()
{
    // Just the subscription ends here. The panel stays lifted until WaitForCraftingSlider has let
    // a frame pass.
    listening.Stop();
    Advance();
    StartRoutine(WaitForCraftingSlider());
}

Routine CraftingFUE::WaitForCraftingSlider()
{
    // The panel goes back under the shade once it has begun to fade in.
    co_await Engine::NextFrame();
    EndStep();
    // A busy lab cannot take the lesson's craft, so the steps for picking a recipe are skipped and
    // the lesson joins at the craft in progress.
    if (IsBusy(FocusedLab())) {
        dialogSequence->FastAdvance(indexForBoostInProgress);
        StartRoutine(WaitForCraftingStart());
    } else {
        StartRoutine(WaitForRecipeHighlight());
    }
}

Routine CraftingFUE::WaitForRecipeHighlight()
{
    co_await Engine::Until([&] { return static_cast<bool>(crafting->BoostInfoInView()); });
    // The list leaves first.
    co_await Engine::Seconds(bubbleTransitionTime);
    // The handle is kept across the wait below, so the animator switched on again is the one that
    // was switched off, even if the bar has moved to another boost meanwhile.
    const auto info = Bar().GetCurrentBoostInfo();
    info->transitionAnimator->SetEnabled(false);
    Lift(info->ingredientContainer);
    Lift(info->ingredientSecondRow);
    co_await Engine::Until([&] { return HasControl(); });
    EndStep();
    info->transitionAnimator->SetEnabled(true);
    StartRoutine(WaitForRecipeSelection());
}

Routine CraftingFUE::WaitForRecipeSelection()
{
    co_await WaitForControl();
    Bar().SetFUEOffer(*BoostRecipe->InstantOffer);
    LiftInPlaceOf("ActiveCreateButton", Bar().craftButton);
    listening.To<Events::CraftingStarted>([this] { OnCraftingStarted(); });
}

void CraftingFUE::OnCraftingStarted()
{
    EndButtonStep();
    Advance();
    StartRoutine(WaitForCraftingStart());
}

Routine CraftingFUE::WaitForCraftingStart()
{
    // A player who came in with a busy lab has not passed through WaitForRecipeSelection, so the
    // offer is set here as well.
    if (IsRunning(FocusedLab())) {
        Bar().SetFUEOffer(*BoostRecipe->InstantOffer);
    }
    co_await WaitForControl();
    // The craft can run out during the wait for control. Its finished event has then gone by
    // unheard, so the state is checked before subscribing.
    if (IsComplete(FocusedLab())) {
        OnCraftingFinished();
        co_return;
    }
    LiftInPlaceOf("ActiveHurryButton", Bar().hurryButton);
    // Whichever of the two events comes first ends the step, and with it the other subscription,
    // so the lesson follows one branch.
    listening.To<Events::CraftingHurried>([this] { OnCraftingHurried(); });
    listening.To<Events::CraftingFinished>([this] { OnCraftingFinished(); });
}

void CraftingFUE::OnCraftingHurried()
{
    EndButtonStep();
    Advance();
    StartRoutine(WaitForRedeem());
}

Routine CraftingFUE::WaitForRedeem()
{
    // Before the recipe is picked again, so that its card shows nothing as lacking.
    GrantMissingIngredients();
    co_await WaitForControl();
    LiftInPlaceOf("ActiveCreateButton", Bar().craftButton);
    // This second craft is not followed to its end; starting it is enough to move on to closing
    // the panel.
    listening.To<Events::CraftingStarted>([this] { TransitionToCloseCraftingState(); });
}

/// The craft has ended without the hurry.
void CraftingFUE::OnCraftingFinished()
{
    EndButtonStep();
    // While the last bubble leaves, this is for the next one to say.
    if (const auto bubble = dialogSequence->CurrentDialog(); bubble && !dialogSequence->IsMovingOn()) {
        bubble->UpdateText(dialogSequence->GetCurrentStringID());
    }
    LiftButton(Bar().collectButton);
    // On this branch collecting takes the place of the hurry and the second craft, and leads
    // straight to closing.
    listening.To<Events::CraftingRedeemed>([this] { TransitionToCloseCraftingState(); });
}

void CraftingFUE::TransitionToCloseCraftingState()
{
    EndButtonStep();
    Advance();
    StartRoutine(WaitForPanelToClose());
}

Routine CraftingFUE::WaitForPanelToClose()
{
    co_await WaitForControl();
    Lift(crafting->Owner());
    // The whole panel is lifted so that it can be closed, and the blocker covers it during this
    // step. OnCraftingClosed takes the blocker away again.
    crafting->InputBlockerCraftingTutorial->SetActive(true);
    listening.To<Events::CraftingDialogClosed>([this] { OnCraftingClosed(); });
}

void CraftingFUE::OnCraftingClosed()
{
    crafting->InputBlockerCraftingTutorial->SetActive(false);
    EndStep();
    StartRoutine(WaitForCraftingClosed());
}

Routine CraftingFUE::WaitForCraftingClosed()
{
    co_await WaitForControl();
    Advance();
}

void CraftingFUE2::Begin()
{
    if (RequireCrafting()) {
        StartRoutine(WaitForStart());
    }
}

Routine CraftingFUE2::WaitForStart()
{
    co_await WaitForPanel();
    if (crafting) {
        // Lifts the tab and the handle rather than the whole panel, as these are what open it.
        Lift(crafting->fueObjects.MainTab);
        Lift(crafting->fueObjects.DragHandle);
        listening.To<Events::CraftingDialogOpened>([this] { OnCraftingOpen(); });
    }
}

void CraftingFUE2::OnCraftingOpen()
{
    // Has to come before the subscription below, which it would otherwise cancel.
    EndStep();
    Advance();
    // Saved with the free craft: whoever leaves before it is taught again, and nobody gets a second one.
    listening.To<Events::CraftingInstaCraftUsed>([this] { dialogSequence->CompleteSequence(); });
}

} // namespace Tessarine
