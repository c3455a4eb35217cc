// What the player can do in the open crafting panel.

#include "features/crafting/screens/panel/SelectARecipe.h"

#include "features/crafting/Recipes.h"
#include "features/crafting/screens/ingredients/BuyMissingIngredientsDialog.h"
#include "features/crafting/screens/ingredients/FullIngredientInventory.h"
#include "features/crafting/screens/list/PowerFormulaList.h"
#include "features/crafting/screens/panel/CraftingContent.h"
#include "features/crafting/screens/panel/CraftingScenery.h"
#include "features/crafting/screens/panel/RecipeWidgetManager.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/SaveTogether.h"
#include "store/offers/CoinPurchase.h"

namespace Tessarine::Ui {

using namespace Crafting;

namespace {

/// The payment and what it buys are saved together. A player who is short of coins is shown the store.
void Buy(IOffer& offer, const std::string& source, const std::function<void()>& onAccepted)
{
    // When the check fails, onAccepted is not called, so a caller must put everything that depends
    // on the payment inside the callback and not after Buy returns.
    if (CanAffordElseShowStore(offer, source)) {
        Persistence::SaveTogether([&] { Profile().PurchaseOffer(&offer, [&](IOffer*) { onAccepted(); }); });
    }
}

} // namespace

const RecipeDescription& SelectARecipe::GetCurrentRecipe() const
{
    // Falls back to SwapperStar when no recipe is chosen, so callers can use the reference without
    // a null check. They cannot tell the fallback from a real choice, which is why
    // ShowRecipeInView tests currentRecipe itself.
    return currentRecipe ? *currentRecipe : *Recipes::SwapperStar();
}

void SelectARecipe::SetCurrentFormulaObject(PowerFormula& card)
{
    currentFormula = card;
    // The anchor depends on the lab at this moment: a card made for a craft already under way goes
    // straight to the started place, a fresh pick to the selected one.
    card.Owner().SetParent(GetParentForFormulaByCurrentProgress());
    card.OnStart.Add(this, &SelectARecipe::OnStartClicked);
    card.OnTransitionToInProgressComplete.Add(this, &SelectARecipe::OnStartAnimationCompleted);
    card.OnCancel.Add(this, &SelectARecipe::OnCancelClicked);
    card.OnHurry.Add(this, &SelectARecipe::OnHurryClicked);
    card.OnInstantBuy.Add(this, &SelectARecipe::OnInstantBuyClicked);
    card.OnVideoStarted.Add(this, &SelectARecipe::OnVideoStarted);
    card.OnVideoComplete.Add(this, &SelectARecipe::OnVideoComplete);
    card.OnVideoCanceled.Add(this, &SelectARecipe::OnVideoCanceled);
    card.OnAnimationComplete.Add(this, &SelectARecipe::OnFormulaAnimationComplete);
}

SelectARecipe::ObjectHandle SelectARecipe::GetParentForFormulaByCurrentProgress() const
{
    return IsBusy(CurrentLabFocus()) ? FormulaStartedReferenceTransform : FormulaSelectedReferenceTransform;
}

void SelectARecipe::SetFormulaObjectState(State state)
{
    // Changes only the card, not the panel's own state; callers that need both call ChangeToState
    // as well. Without a card there is nothing to move, and states not listed below leave it as it
    // is.
    if (!currentFormula) {
        return;
    }
    switch (state) {
    case State::FormulaSelectedIntro:
        currentFormula->TransitionToSelected();
        MoveFormulaTo(FormulaSelectedReferenceTransform);
        break;
    case State::CraftingStartedIntro:
        currentFormula->TransitionToInProgress(CurrentLabFocus());
        MoveFormulaTo(FormulaStartedReferenceTransform);
        break;
    case State::CraftingFinishedIntro:
        currentFormula->TransitionToComplete();
        MoveFormulaTo(FormulaCompletedReferenceTransform);
        break;
    case State::InstantBuyIntro:
        currentFormula->TransitionToInstantCraft();
        MoveFormulaTo(FormulaStartedReferenceTransform);
        break;
    case State::InstantBuyIdle:
        // No move here, because InstantBuyIntro has already sent the card to the started anchor.
        currentFormula->TransitionToInstantCraftInProgress();
        break;
    default:
        break;
    }
}

void SelectARecipe::MoveFormulaTo(ObjectHandle anchor)
{
    // The new parent comes first because the tween works in local space: its target of zero is the
    // anchor's own origin. MoveFormulaTo does not check currentFormula; SetFormulaObjectState has
    // done so.
    currentFormula->Owner().SetParent(anchor);
    // A move still running would pull the card towards its old target while the new one starts.
    formulaMove.Cancel();
    formulaMove = Engine::Tween::MoveLocal(currentFormula->Owner(), {}, FormulaMoveTime).SetEase(FormulaMoveCurve);
}

void SelectARecipe::ReturnFormulaToList()
{
    // The list is used below even when no card is held, so it must be loaded first.
    LoadFormulaList();
    // Drops a start that is still waiting on the card's animation, so a late
    // OnStartAnimationCompleted spends nothing.
    transitionState = TransitionState::None;
    if (currentFormula) {
        currentFormula->Owner().SetParent(FormulaMoveBackContainer);
    }
    // The exchange empties currentFormula as the card is handed over, so later code sees that the
    // panel holds none.
    formulaList->ReturnToList(std::exchange(currentFormula, {}));
}

void SelectARecipe::OnFormulaSelected(PowerFormula& card, const RecipeDescription& recipe)
{
    // A pick that arrives at the wrong moment is sent straight back, leaving the current card and
    // recipe untouched.
    if (!enableInput || !DoesStateAllowFormulaSelection(currentState)) {
        formulaList->ReturnToList(card);
        return;
    }
    SetCurrentFormulaObject(card);
    currentRecipe = &recipe;
    OnRecipeSelectedForCreate();
}

void SelectARecipe::OnCancelClicked()
{
    if (Accepts({State::FormulaSelectedIdle})) {
        ReturnFormulaToList();
        ChangeToState(State::EmptyIntro);
    }
}

void SelectARecipe::OnShowFormulaListClick()
{
    if (!Accepts({State::EmptyIntro, State::EmptyIdle, State::ProgressIdle, State::FormulaSelectedIdle,
                  State::CraftingStartedIntro})) {
        return;
    }
    LoadFormulaList();
    // Three cases: an open list is hidden; a closed one opens over a busy lab without a change of
    // state; a closed one over an idle lab gives up the current pick and returns to EmptyIntro.
    // While the list is neither open nor closed, the tap moves nothing.
    if (formulaList->IsOpen()) {
        formulaList->Hide();
        ListView->CloseContent();
        recipeWidgetManager->SetListButtonView(true);
    } else if (formulaList->IsClosed() && IsBusy(CurrentLabFocus())) {
        // The running craft's card is only parked while the player browses. It stays in
        // currentFormula, and OnFormulaListClosed puts it back on its anchor.
        currentFormula->Owner().SetParent(FormulaMoveBackContainer);
        formulaList->Show(CurrentLabFocus()->CurrentRecipe());
        ListView->OpenContent(true);
        recipeWidgetManager->SetListButtonView(false);
    } else if (formulaList->IsClosed()) {
        ReturnFormulaToList();
        ChangeToState(State::EmptyIntro);
        recipeWidgetManager->SetListButtonView(false);
    }
}

void SelectARecipe::OnFormulaListClosed()
{
    if (!formulaList) {
        // The panel was closed while the list was leaving.
        return;
    }
    ListView->SetVisible(false);
    if (!currentFormula) {
        // The pick was cancelled while the list was leaving.
        formulaList->Show(nullptr);
    } else if (const ICraftLab* lab = CurrentLabFocus(); IsBusy(lab)) {
        // A lab can be busy and complete at once, when its result waits to be collected, so the
        // anchor is chosen again here: the craft may have finished while the list was open.
        currentFormula->Owner().SetParent(lab->IsComplete() ? FormulaCompletedReferenceTransform
                                                            : FormulaStartedReferenceTransform);
    }
}

/// The card leaves its selected look as soon as one way of beginning is taken.
bool SelectARecipe::CanBeginCraft() const
{
    // CraftTheThing leaves the panel in FormulaSelectedIdle and the lab idle until the card's
    // animation ends. In that gap only the card's own state stops a second tap from starting the
    // craft again.
    return Accepts({State::FormulaSelectedIdle}) && !IsBusy(CurrentLabFocus()) && currentFormula &&
           currentFormula->GetState() == PowerFormula::State::IdleSelected;
}

void SelectARecipe::OnStartClicked()
{
    if (!CanBeginCraft() || openDialog) {
        return;
    }
    if (Crafter().CanCraft(GetCurrentRecipe())) {
        CraftTheThing();
    } else {
        BuyMissingIngredients(GetCurrentRecipe());
    }
}

void SelectARecipe::BuyMissingIngredients(const RecipeDescription& recipe)
{
    IOffer::ItemCounts missing;
    for (const auto& [item, count] : Crafter().MissingCraftIngredients(recipe)) {
        missing[item] = count;
    }
    if (const auto dialog = BuyMissingIngredientsDialog::Create(
            BuyMissingIngredientsPrefab, std::make_unique<MissingOffer>(missing), recipe, "Crafting Buy Ingredients")) {
        // If Create returns null, openDialog keeps its old value and the card stays selected, so
        // Start can be tapped again.
        dialog->OnSuccess.Add(this, &SelectARecipe::CraftingIngredientsBought);
        openDialog = dialog->Owner();
    }
}

void SelectARecipe::CraftingIngredientsBought(const IOffer& offer)
{
    // Sent before the check below, so the purchase is reported even when the craft can no longer
    // begin.
    App::EventManager().SendEvent(Events::CraftingBuyIngredients{CurrentLabFocus(), currentRecipe, &offer});
    // Asked again because the dialog gave the panel time to change. Here openDialog is not tested,
    // since the dialog reporting this success may still be the one it holds.
    if (CanBeginCraft()) {
        inventoryContent->PlayGemsBought();
        CraftTheThing();
    }
}

/// Nothing is spent until the card has played its part.
void SelectARecipe::CraftTheThing()
{
    lastCraftWasInstant = false;
    // Must be set before the card starts to move: OnStartAnimationCompleted ignores a card that
    // finishes without this mark.
    transitionState = TransitionState::WaitingToBeginCrafting;
    SetFormulaObjectState(State::CraftingStartedIntro);
}

void SelectARecipe::OnStartAnimationCompleted()
{
    if (transitionState == TransitionState::WaitingToBeginCrafting) {
        BeginCraftingCurrentRecipe(true);
    }
}

void SelectARecipe::BeginCraftingCurrentRecipe(bool sendMetrics)
{
    transitionState = TransitionState::None;
    const RecipeDescription& recipe = GetCurrentRecipe();
    if (!Crafter().CanCraft(recipe)) {
        // The cloud save has taken gems away since the tap.
        ReturnFormulaToList();
        ChangeToState(State::EmptyIntro);
        return;
    }
    // Lives until the function returns, so it spans the spending of each ingredient and the start
    // of the craft. For a recipe listing two of one item and one of another, that is two spends
    // and one BeginCrafting.
    const Persistence::FileTransaction transaction;
    for (const auto& [item, count] : Crafter().RequiredIngredients(recipe)) {
        Inventory().SpendInventory(item, count);
    }
    CurrentLabFocus()->BeginCrafting(recipe, sendMetrics);
}

void SelectARecipe::OnHurryClicked()
{
    if (!Accepts({State::ProgressIdle, State::CraftingStartedIntro}) || !IsRunning(CurrentLabFocus())) {
        return;
    }
    // The prepared offer is used once, otherwise the price comes from the lab. It is copied first
    // because the reset destroys the held one.
    HurryOffer offer = fueOffer ? *fueOffer : HurryOffer(*CurrentLabFocus());
    fueOffer.reset();
    Buy(offer, "Crafting Hurry", [&] { OnHurryAccepted(offer, true); });
}

void SelectARecipe::OnHurryAccepted(const IOffer& offer, bool useForMetrics)
{
    ICraftLab& lab = *CurrentLabFocus();
    // A pointer cast gives null for other kinds of offer, where a reference cast would throw.
    const bool isInstantBuy = dynamic_cast<const InstantBuyOffer*>(&offer) != nullptr;
    // Sent before Hurry, while the lab still has the craft being reported.
    App::EventManager().SendEvent(
        Events::CraftingHurried{&lab, lab.CurrentRecipe(), &offer, useForMetrics, isInstantBuy});
    lab.Hurry(isInstantBuy);
}

void SelectARecipe::OnInstantBuyClicked()
{
    if (CanBeginCraft() && !openDialog) {
        InstantBuyOffer offer = currentFormula->instantBuyOffer();
        Buy(offer, "Crafting Instant Buy", [&] { OnInstantBuyOfferAccepted(offer); });
    }
}

void SelectARecipe::OnInstantBuyOfferAccepted(const InstantBuyOffer& offer)
{
    // What is lacking now, which the price covers even if the stock has changed since it was fixed.
    for (const auto& [item, count] : Crafter().MissingCraftIngredients(GetCurrentRecipe())) {
        // Filling the gap lets the normal start do the rest. With 3 of 5 needed in stock, 2 are
        // added, BeginCraftingCurrentRecipe finds 5 and spends them all.
        Inventory().AddInventory(item, count);
    }
    lastCraftWasInstant = true;
    BeginCraftingCurrentRecipe(false);
    // BeginCraftingCurrentRecipe reports no result, so an idle lab is the sign that it backed out
    // and there is nothing to hurry.
    if (!IsBusy(CurrentLabFocus())) {
        return;
    }
    OnHurryAccepted(offer, false);
    ChangeToState(State::InstantBuyIntro);
    App::EventManager().SendEvent(Events::CraftingInstaCraftUsed{&offer});
}

void SelectARecipe::OnCollectClicked()
{
    if (Accepts({State::CraftingFinishedIdle})) {
        ChangeToState(State::CraftingCollectedIntro);
        CurrentLabFocus()->Redeem();
    }
}

void SelectARecipe::OnVideoStarted()
{
    videoPlaying = true;
    // While this is set, OnCraftingRedeemed holds back the collected state, and
    // OnFormulaAnimationComplete releases it once the card is done.
    transitionState = TransitionState::FillAnimationPlaying;
    ShowStorm(false);
    if (currentState == State::ProgressIdle) {
        InventoryContainer->SetActive(false);
    }
}

void SelectARecipe::OnVideoComplete()
{
    // The video is over but the card's fill is not, so a redeem must go on waiting for it. A
    // cancelled video has no fill to wait for and clears the mark instead.
    transitionState = TransitionState::FillAnimationPlaying;
    ReturnFromVideo();
}

void SelectARecipe::OnVideoCanceled()
{
    transitionState = TransitionState::None;
    ReturnFromVideo();
}

void SelectARecipe::ReturnFromVideo()
{
    videoPlaying = false;
    InventoryContainer->SetActive(true);
    ShowStorm(true);
    // The video may have finished the craft, so the lab decides whether the storm goes on or plays
    // its ending.
    if (IsRunning(CurrentLabFocus())) {
        stormController->PlayCraftingUse(GetCurrentRecipe());
        PlayStorm("CraftingStorm_Active_Idle");
    } else {
        PlayStorm("CraftingStorm_Active_to_Complete");
    }
}

void SelectARecipe::OnApplicationPause(bool paused)
{
    if (!paused && videoPlaying) {
        // Both video callbacks clear videoPlaying, so finding it still set on return means neither
        // has come, and the video is treated as cancelled.
        OnVideoCanceled();
    }
}

void SelectARecipe::OnFormulaAnimationComplete()
{
    // The mark is cleared whatever it was, but only a redeem that was held back moves the panel
    // on.
    if (std::exchange(transitionState, TransitionState::None) == TransitionState::WaitingToShowRedeemed) {
        ChangeToState(State::CraftingCollectedIntro);
    }
}

} // namespace Tessarine::Ui
