// The crafting panel's states: what each shows, and how one leads to the next.

#include "features/crafting/screens/panel/SelectARecipe.h"

#include "app/flow/ISceneNavigator.h"
#include "engine/animation/Animator.h"
#include "features/crafting/CraftingDeeplinkHandler.h"
#include "features/crafting/screens/ingredients/FullIngredientInventory.h"
#include "features/crafting/screens/list/PowerFormulaList.h"
#include "features/crafting/screens/panel/CraftingContent.h"
#include "features/crafting/screens/panel/CraftingScenery.h"
#include "features/crafting/screens/panel/FailedDeeplinkDialog.h"
#include "features/crafting/screens/panel/RecipeWidgetManager.h"
#include "features/crafting/screens/panel/SelectARecipeWidget.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine::Ui {

using namespace Crafting;
using Engine::EndOfFrame;
using Engine::Routine;
using Engine::Seconds;
using State = SelectARecipe::State;

namespace {

// How long InitEmptyView shows the empty view before a deep link or the formula list takes over.
constexpr float EMPTY_VIEW_SECONDS = 0.3f;
// How long the finished intro lasts before EndState moves it on to its idle state.
constexpr float FINISHED_INTRO_SECONDS = 0.1f;
// How long the collected outro lasts before EmptyIdle, unless the state has changed by then.
constexpr float COLLECTED_OUTRO_SECONDS = 0.3f;

State SuccessorOf(State state)
{
    // The usual next state for EndState. None marks a state that does not move on by this table:
    // it waits for the player, or a routine names the next state itself, as CraftingCollected does
    // for the outro.
    switch (state) {
    case State::EmptyIntro:
        return State::EmptyIdle;
    case State::EmptyOutro:
        return State::FormulaSelectedIntro;
    case State::ProgressIntro:
        return State::ProgressIdle;
    case State::ProgressOutro:
        return State::CraftingFinishedIntro;
    case State::FormulaSelectedIntro:
        return State::FormulaSelectedIdle;
    case State::CraftingStartedIntro:
        return State::ProgressIntro;
    case State::CraftingFinishedIntro:
        return State::CraftingFinishedIdle;
    case State::CraftingCollectedIntro:
        return State::EmptyIntro;
    default:
        return State::None;
    }
}

} // namespace

bool SelectARecipe::IsIn(std::initializer_list<State> states) const
{
    return std::ranges::count(states, currentState) > 0;
}

bool SelectARecipe::InTransition() const
{
    // A state with a successor counts as passing: EmptyIntro leads to EmptyIdle, so it is in
    // transition, while EmptyIdle leads nowhere and is not. ProgressOutro is excepted although it
    // has a successor.
    return SuccessorOf(currentState) != State::None && currentState != State::ProgressOutro;
}

bool SelectARecipe::DoesStateAllowFormulaSelection(State state)
{
    // This set also makes ShowViewFor show EmptyView and ShowRecipeInView hide the recipe, so
    // adding a state here changes what is seen as well as what can be picked.
    return state == State::EmptyIntro || state == State::EmptyIdle || state == State::CraftingCollectedOutro;
}

void SelectARecipe::SetInitialState()
{
    const ICraftLab* lab = CurrentLabFocus();
    if (!IsBusy(lab)) {
        StartRoutine(InitEmptyView());
        return;
    }
    // The link is taken only when the lab is busy; for an idle lab it stays pending until
    // InitEmptyView asks for it. Here its recipe is kept in awaitedRecipe, and CraftingCollected
    // presents it after the current craft is collected.
    if (const auto link = CraftingDeeplinkHandler::TakePendingDeeplink()) {
        awaitedRecipe = CraftingDeeplinkHandler::RecipeFor(*link);
        openDialog = FailedDeeplinkDialog::Create(FailedDeeplinkPrefab, *this)->Owner();
    }
    InitializeCurrentFormula(*lab->CurrentRecipe());
}

void SelectARecipe::SetState(State state, State next)
{
    // A closed panel ignores the change, so currentState may not be what the caller asked for.
    // CraftingCollected checks IsOpen for this reason.
    if (IsOpen()) {
        overrideNextState = next;
        // Assigned before BeginState, whose helpers read currentState through IsIn as well as the
        // state passed to them.
        currentState = state;
        BeginState(state);
    }
}

void SelectARecipe::EndState(State state)
{
    // A successor given to SetState wins over the table. With neither, the state simply stays.
    const State next = overrideNextState != State::None ? overrideNextState : SuccessorOf(state);
    if (next != State::None) {
        ChangeToState(next);
    }
}

void SelectARecipe::BeginState(State state)
{
    ShowViewFor(state);
    ShowRecipeInView();
    recipeWidgetManager->EnableCollectButton(IsIn({State::CraftingFinishedIntro, State::CraftingFinishedIdle}));
    switch (state) {
    case State::EmptyIntro:
    case State::ProgressIdle:
        inventoryContent->SetStateForRecipe(nullptr);
        break;
    case State::EmptyIdle:
        ShowStorm(false);
        inventoryContent->RefreshIngredients();
        break;
    case State::ProgressIntro:
    case State::ProgressContinue:
        // These two have nothing of their own to wait for and pass straight on to ProgressIdle.
        ChangeToState(State::ProgressIdle);
        break;
    case State::FormulaSelectedIntro:
        ShowStorm(true);
        StartRoutine(RecipeSelected());
        break;
    case State::FormulaSelectedIdle:
        inventoryContent->RefreshIngredients();
        break;
    case State::CraftingStartedIntro:
        StartRoutine(CraftingStarted());
        break;
    case State::CraftingFinishedIntro:
        StartRoutine(CraftingCompleted());
        break;
    case State::CraftingCollectedIntro:
        // Both OnCollectClicked and OnCraftingRedeemed ask for this state, so one collection can
        // enter it twice. Stopping the earlier routine keeps the outro and the card's return from
        // running twice.
        collectedRoutine.Stop();
        collectedRoutine = StartRoutine(CraftingCollected());
        break;
    case State::InstantBuyIntro:
        SetFormulaObjectState(State::InstantBuyIntro);
        StartRoutine(InstantCraft());
        break;
    default:
        break;
    }
    UpdateAnimations(state);
}

void SelectARecipe::UpdateAnimations(State state)
{
    switch (state) {
    case State::EmptyIntro:
        PlayStorm("CraftingStorm_Dorment_Idle");
        BackgroundController->SetCraftingCollected();
        break;
    case State::FormulaSelectedIntro:
        BackgroundController->SetCraftingSelected();
        break;
    case State::CraftingStartedIntro:
        BackgroundController->SetCraftingStarted();
        break;
    case State::InstantBuyIntro:
        // The lab has finished already, but the player is yet to see it work.
        PlayStorm("CraftingStorm_Dorment_Idle");
        break;
    case State::CraftingFinishedIntro:
        PlayStorm("CraftingStorm_Active_to_Complete");
        BackgroundController->SetCraftingFinished();
        break;
    case State::CraftingCollectedIntro:
        PlayStorm("CraftingStorm_Complete_to_Dorment");
        BackgroundController->SetCraftingCollected();
        break;
    case State::CraftingCollectedOutro:
        PlayStorm("CraftingStorm_Dorment_Idle");
        // The exchange clears the flag even when no level is loaded, so one instant craft closes
        // the panel at most once. Closing here happens inside ChangeToState, before
        // CraftingCollected gets control back.
        if (std::exchange(lastCraftWasInstant, false) && App::SceneNavigator().CurrentLevel()) {
            OnCloseClick();
        }
        break;
    default:
        break;
    }
    if (inventoryContent->Owner().IsActiveInHierarchy()) {
        inventoryContent->PlayCraftingAnim(state, 0);
    }
}

void SelectARecipe::ShowViewFor(State state)
{
    // States matched by no branch, such as CraftingStartedIntro and CraftingCollectedIntro, leave
    // this empty, so the old view closes and none opens.
    Engine::Handle<CraftingContent> view;
    if (DoesStateAllowFormulaSelection(state)) {
        view = EmptyView;
    } else if (IsIn({State::FormulaSelectedIntro, State::FormulaSelectedIdle})) {
        view = CreateView;
    } else if (IsIn({State::ProgressIntro, State::ProgressContinue, State::ProgressIdle})) {
        view = ProgressView;
    } else if (IsIn({State::CraftingFinishedIntro, State::CraftingFinishedIdle})) {
        view = CollectView;
    }
    // Neighbouring states often share a view; stopping here keeps it from closing and reopening
    // between, say, FormulaSelectedIntro and FormulaSelectedIdle.
    if (view == currentView) {
        return;
    }
    if (const auto previous = std::exchange(currentView, view)) {
        previous->CloseContent();
    }
    if (view) {
        view->OpenContent(view != EmptyView);
    }
}

void SelectARecipe::ShowRecipeInView()
{
    const bool hasRecipe = currentRecipe && !DoesStateAllowFormulaSelection(currentState);
    // The recipe is bound only while the view is inactive. A new recipe set under a view that is
    // already active is not picked up here, so the view has to be hidden first, as PresentNext
    // does.
    if (hasRecipe && !RecipeInView->Owner().IsActiveSelf()) {
        RecipeInView->SetRecipeAndOwner(*currentRecipe, *this);
        RecipeInView->UpdateVisibility(false);
    }
    ShowOrHideInMotion(RecipeInView->Owner(), hasRecipe);
}

void SelectARecipe::ShowStorm(bool show)
{
    stormController->Owner().SetActive(show);
}

void SelectARecipe::PlayStorm(std::string_view animation)
{
    StormContent.Animation->Play(animation);
}

bool SelectARecipe::SetDeepLinkRecipe()
{
    const auto link = CraftingDeeplinkHandler::TakePendingDeeplink();
    // Overwrites currentRecipe even without a link, so after a false result no recipe from before
    // remains.
    currentRecipe = link ? CraftingDeeplinkHandler::RecipeFor(*link) : nullptr;
    return currentRecipe != nullptr;
}

Routine SelectARecipe::SetStateAfterDelay(float seconds, State state)
{
    // Remembers where it began, so the delayed change is dropped if the player or a craft has
    // moved the panel on meanwhile.
    const State before = currentState;
    co_await Seconds(seconds);
    if (currentState == before) {
        ChangeToState(state);
    }
}

Routine SelectARecipe::InitEmptyView()
{
    ChangeToState(State::EmptyIntro);
    recipeWidgetManager->ShowFormulaListButton(false, false);
    co_await EndOfFrame();
    ShowStorm(false);
    inventoryContent->InitGemsToIdle();
    co_await Seconds(EMPTY_VIEW_SECONDS);
    // A linked recipe gets its own card on the panel; otherwise the list is loaded and offered,
    // with no card to return.
    if (SetDeepLinkRecipe()) {
        InitializeCurrentFormula(*currentRecipe);
    } else {
        ReturnFormulaToList();
    }
}

void SelectARecipe::InitializeCurrentFormula(const RecipeDescription& recipe)
{
    // Set first, because InitCurrentFormula and GetCurrentRecipe read it later. The recipe is held
    // by pointer and must outlive this call.
    currentRecipe = &recipe;
    const auto card =
        Instantiate(recipe.Special ? FormulaSpecialPrefab : FormulaPrefab, GetParentForFormulaByCurrentProgress());
    card->SetRecipe(recipe, true, true);
    ComeInMotion(card->Owner());
    // Must come before InitCurrentFormula runs, as that routine uses currentFormula without a
    // check.
    SetCurrentFormulaObject(*card);
    stormController->ShowResults(recipe);
    StartRoutine(InitCurrentFormula());
}

Routine SelectARecipe::InitCurrentFormula()
{
    co_await EndOfFrame();
    ICraftLab* lab = CurrentLabFocus();
    // Complete is asked before busy, since a finished lab that has not been collected can be both
    // and would otherwise be shown as still working.
    if (IsComplete(lab)) {
        OnCraftingFinished(nullptr);
    } else if (IsBusy(lab)) {
        currentFormula->InitializeToInProgress(lab);
        recipeWidgetManager->ShowFormulaListButton(true, true);
        stormController->PlayCraftingUse(*currentRecipe);
        PlayStorm("CraftingStorm_Active_Idle");
        ChangeToState(State::ProgressContinue);
    } else {
        // The card is new and was never picked from the list, so it is given its selected look
        // here before the panel enters the state.
        currentFormula->TransitionToSelected();
        ChangeToState(State::FormulaSelectedIntro);
    }
}

Routine SelectARecipe::RecipeSelected()
{
    recipeWidgetManager->ShowFormulaListButton(false, false);
    co_await EndOfFrame();
    // The player may have cancelled during the frame just waited; then the card is gone and the
    // cells must not be filled for it.
    if (IsIn({State::FormulaSelectedIntro, State::FormulaSelectedIdle})) {
        ChangeToState(State::FormulaSelectedIdle);
        SetFormulaObjectState(State::FormulaSelectedIntro);
        // An earlier state may still be passing along the cells.
        inventoryContent->StopAllRoutines();
        inventoryContent->SetStateForRecipe(&GetCurrentRecipe());
    }
}

Routine SelectARecipe::CraftingStarted()
{
    inventoryContent->SetStateForRecipe(nullptr);
    co_await EndOfFrame();
    const RecipeDescription& recipe = GetCurrentRecipe();
    // One step for each entry in the list, not each unit. If a step took 0.5 seconds, three
    // entries would give 1.5; with the storm starting at 0.5, the second wait below would be 1.0.
    const float leadTime = TimePerIngredientUsed * static_cast<float>(Crafter().RequiredIngredients(recipe).size());
    InventoryContainer->SetActive(true);
    inventoryContent->PlayCraftingUse(recipe);
    recipeWidgetManager->ShowFormulaListButton(true, true);
    stormController->PlayCraftingUse(recipe);
    co_await Seconds(TimeToStartStorm);
    PlayStorm("CraftingStorm_Dorment_to_Active");
    co_await Seconds(leadTime - TimeToStartStorm);
    // InstantCraft awaits this same routine from InstantBuyIntro. There the test fails, and
    // InstantCraft decides what follows.
    if (currentState == State::CraftingStartedIntro) {
        ChangeToState(State::ProgressIntro);
    }
}

Routine SelectARecipe::CraftingCompleted()
{
    stormController->HideAllGems();
    stormController->ShowResults(GetCurrentRecipe());
    recipeWidgetManager->ShowFormulaListButton(false, false);
    co_await EndOfFrame();
    inventoryContent->SetStateForRecipe(nullptr);
    recipeWidgetManager->ShowCollectButton(true);
    co_await Seconds(FINISHED_INTRO_SECONDS);
    // Collecting or reopening may have changed the state during the wait; ending a state that is
    // no longer current would skip part of the next one.
    if (currentState == State::CraftingFinishedIntro) {
        EndState(currentState);
    }
}

Routine SelectARecipe::CraftingCollected()
{
    co_await EndOfFrame();
    recipeWidgetManager->ShowCollectButton(false);
    co_await Seconds(TimeForCollectionAnim);
    const RecipeDescription* awaited = std::exchange(awaitedRecipe, nullptr);
    // Outputs are compared, not recipes, so another recipe for the item just collected counts as
    // fulfilled. The exchange forgets the awaited recipe either way, so it is presented at most
    // once.
    if (awaited && awaited->Output != GetCurrentRecipe().Output) {
        PresentNext(*awaited);
        co_return;
    }
    ChangeToState(State::CraftingCollectedOutro);
    // The outro closes the panel after an instant craft, and then the list and the card must be
    // left alone.
    if (!IsOpen()) {
        co_return;
    }
    ReturnFormulaToList();
    co_await SetStateAfterDelay(COLLECTED_OUTRO_SECONDS, State::EmptyIdle);
}

/// In place of the one that has been collected.
void SelectARecipe::PresentNext(const RecipeDescription& recipe)
{
    HideInMotion(RecipeInView->Owner());
    // The old card has to be sent off before InitializeCurrentFormula, which puts the new one in
    // currentFormula.
    LeaveInMotion(currentFormula->Owner());
    InitializeCurrentFormula(recipe);
    Engine::Tween::Scale(currentFormula->Owner(), Engine::Vec3(1), FormulaMoveTime).From(Engine::Vec3(0));
}

Routine SelectARecipe::InstantCraft()
{
    co_await CraftingStarted();
    // Changes the card only; the panel stays in InstantBuyIntro until OnCraftingFinished.
    SetFormulaObjectState(State::InstantBuyIdle);
    co_await Seconds(InstantCraftDelay);
    OnCraftingFinished(nullptr);
}

void SelectARecipe::OnCraftingStarted(const RecipeDescription* recipe)
{
    currentRecipe = recipe;
    ChangeToState(State::CraftingStartedIntro);
}

void SelectARecipe::OnCraftingFinished(const RecipeDescription* recipe)
{
    // Null means the recipe already held is the one that finished, as when InitCurrentFormula or
    // InstantCraft calls this.
    if (recipe) {
        currentRecipe = recipe;
    }
    // Routines still waiting, such as CraftingStarted with its storm, would otherwise play over
    // the finished state.
    StopAllRoutines();
    // A card made on opening has not been through its earlier looks, so it is set up as complete
    // before the usual transition below.
    if (currentFormula && currentFormula->GetState() == PowerFormula::State::IdleInList) {
        // The panel has only just opened.
        currentFormula->InitializeToComplete();
    }
    SetFormulaObjectState(State::CraftingFinishedIntro);
    ChangeToState(State::CraftingFinishedIntro);
}

void SelectARecipe::OnCraftingRedeemed()
{
    // The card's fill is still playing after a video, so the redeem is only noted;
    // OnFormulaAnimationComplete shows it when the card is done.
    if (transitionState == TransitionState::FillAnimationPlaying) {
        transitionState = TransitionState::WaitingToShowRedeemed;
    } else {
        ChangeToState(State::CraftingCollectedIntro);
    }
}

} // namespace Tessarine::Ui
