// The crafting panel's life: opening, building its content, and closing.

#include "features/crafting/screens/panel/SelectARecipe.h"

#include "app/events/SceneEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "app/flow/ISceneNavigator.h"
#include "audio/SoundManager.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Button.h"
#include "features/constellations/ConstellationEvents.h"
#include "features/crafting/screens/ingredients/FullIngredientInventory.h"
#include "features/crafting/screens/list/PowerFormulaList.h"
#include "features/crafting/screens/panel/CraftingContent.h"
#include "features/crafting/screens/panel/CraftingScenery.h"
#include "features/crafting/screens/panel/RecipeWidgetManager.h"
#include "features/crafting/screens/panel/SelectARecipeWidget.h"
#include "services/ads/placements/FennixManager.h"
#include "shell/hud/Hud.h"
#include "social/friends/ProfileDialog.h"
#include "tutorial/FUEHelper.h"
#include "ui/BackButton.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine::Ui {
namespace {

constexpr float PRELOAD_DELAY_SECONDS = 1;

bool IsInLevel()
{
    return App::SceneNavigator().CurrentLevel() != nullptr;
}

// Destroys the whole object, not just the component. An empty handle is passed over, so a teardown
// can run when some pieces were not built yet.
void DestroyObjectOf(Engine::Handle<Engine::Component> component)
{
    if (component) {
        // It must not hear of anything in what is left of the frame.
        component->Owner().SetActive(false);
        Destroy(component->Owner());
    }
}

} // namespace

void SelectARecipe::CraftingContentObject::Describe(Engine::Fields<CraftingContentObject>& fields)
{
    fields.Add("Prefab", &CraftingContentObject::Prefab);
    fields.Add("Container", &CraftingContentObject::Container);
}

void SelectARecipe::FUEObjects::Describe(Engine::Fields<FUEObjects>& fields)
{
    fields.Add("MainTab", &FUEObjects::MainTab);
    fields.Add("DragHandle", &FUEObjects::DragHandle);
}

void SelectARecipe::Describe(Engine::Fields<SelectARecipe>& fields)
{
    using Self = SelectARecipe;
    fields.Add("TimePerIngredientUsed", &Self::TimePerIngredientUsed);
    fields.Add("TimeForCollectionAnim", &Self::TimeForCollectionAnim);
    fields.Add("TimeToStartStorm", &Self::TimeToStartStorm);
    fields.Add("InstantCraftDelay", &Self::InstantCraftDelay);
    fields.Add("FormulaMoveTime", &Self::FormulaMoveTime);
    fields.Add("FormulaMoveCurve", &Self::FormulaMoveCurve);

    fields.Add("ButtonBarPrefab", &Self::ButtonBarPrefab);
    fields.Add("InventoryPrefab", &Self::InventoryPrefab);
    fields.Add("FormulaListPrefab", &Self::FormulaListPrefab);
    fields.Add("FormulaPrefab", &Self::FormulaPrefab);
    fields.Add("FormulaSpecialPrefab", &Self::FormulaSpecialPrefab);
    fields.Add("BuyMissingIngredientsPrefab", &Self::BuyMissingIngredientsPrefab);
    fields.Add("FailedDeeplinkPrefab", &Self::FailedDeeplinkPrefab);
    fields.Add("StormContent", &Self::StormContent);

    fields.Add("HUDCanvas", &Self::HUDCanvas);
    fields.Add("ContentContainer", &Self::ContentContainer);
    fields.Add("ForegroundBackContent", &Self::ForegroundBackContent);
    fields.Add("InventoryContainer", &Self::InventoryContainer);
    fields.Add("FormulaListContainer", &Self::FormulaListContainer);
    fields.Add("FormulaSelectedReferenceTransform", &Self::FormulaSelectedReferenceTransform);
    fields.Add("FormulaStartedReferenceTransform", &Self::FormulaStartedReferenceTransform);
    fields.Add("FormulaCompletedReferenceTransform", &Self::FormulaCompletedReferenceTransform);
    fields.Add("FormulaMoveBackContainer", &Self::FormulaMoveBackContainer);
    fields.Add("InputBlocker", &Self::InputBlocker);
    fields.Add("ContentInputBlocker", &Self::ContentInputBlocker);
    fields.Add("InputBlockerCraftingTutorial", &Self::InputBlockerCraftingTutorial);
    fields.Add("NavButton", &Self::NavButton);
    fields.Add("NavAnimator", &Self::NavAnimator);
    fields.Add("NavButtonRealButton", &Self::NavButtonRealButton);
    fields.Add("fueObjects", &Self::fueObjects);
    fields.Add("BackgroundController", &Self::BackgroundController);
    fields.Add("RecipeInView", &Self::RecipeInView);
    fields.Add("EmptyView", &Self::EmptyView);
    fields.Add("CreateView", &Self::CreateView);
    fields.Add("ProgressView", &Self::ProgressView);
    fields.Add("CollectView", &Self::CollectView);
    fields.Add("ListView", &Self::ListView);

    fields.Method("OnClick", &Self::OnClick);
    fields.Method("OnOpenClick", &Self::OnOpenClick);
    fields.Method("OnCloseClick", &Self::OnCloseClick);
    fields.Method("OnBackButtonPressed", &Self::OnBackButtonPressed);
    fields.Method("OnCraftingPreview", &Self::OnCraftingPreview);
    fields.Method("OnRecipeSelectedForCreate", &Self::OnRecipeSelectedForCreate);
    fields.Method("OnCollectedAnimComplete", &Self::OnCollectedAnimComplete);
    fields.Method("BeginPreload", &Self::BeginPreload);
}

Engine::Handle<SelectARecipe> SelectARecipe::Current()
{
    return Hud::Instance() ? Hud::Instance()->GetCrafting() : nullptr;
}

bool SelectARecipe::IsShowing()
{
    return Current() && Current()->IsOpen();
}

void SelectARecipe::Initialize(std::function<void()> /*onInitialized*/)
{
    // The exchange sets the flag and yields its old value in one step, so a second call leaves
    // before it can subscribe twice or start another preload.
    if (std::exchange(initialized, true)) {
        return;
    }
    ContentContainer->SetActive(false);
    Listen();
    BeginPreload();
    ShowTab(IsInLevel());
}

// Ties one event to one sorting order. While the constellations screen is coming up the canvas
// drops to 0, and it returns to 26 when that screen starts to close.
template <class Event>
void SelectARecipe::SortOn(int order)
{
    always.To<Event>([this, order] { HUDCanvas->SetSortingOrder(order); });
}

void SelectARecipe::Listen()
{
    // Closing the panel stops only whileOpen, so what is subscribed through always keeps working
    // between openings.
    always.To(CraftingContent::IntroCompleteE(), [this](ICraftingContent& view) { EndState(view.IntroState()); });
    always.To(CraftingContent::OutroCompleteE(), [this](ICraftingContent& view) {
        // The view is hidden before its state ends. In the other order, a following state that
        // shows the same view again would have it hidden at once.
        view.SetVisible(false);
        EndState(view.OutroState());
    });
    // Leaving a level clears the flag, so a disable that was not followed by an enable cannot keep
    // the panel shut in the next one.
    always.To<Events::LevelUnloaded>([this] { controlDisabled = false; });
    always.To(App::GameState().OnControlDisabled, [this](bool disabled) { controlDisabled = disabled; });
    SortOn<Events::ConstellationsTabSlidingBegin>(INACTIVE_SORT_LAYER);
    SortOn<Events::ConstellationsDialogOpening>(INACTIVE_SORT_LAYER);
    SortOn<Events::ConstellationsDialogOpened>(INACTIVE_SORT_LAYER);
    SortOn<Events::ConstellationsDialogClosing>(ACTIVE_SORT_LAYER);
    SortOn<Events::ConstellationsDialogClosed>(ACTIVE_SORT_LAYER);
}

Engine::Routine SelectARecipe::Preload()
{
    // Opening the panel during this second does no harm, because LoadFullInventory reuses an
    // existing inventory. Closing it cancels the routine, but by then the opening has loaded the
    // inventory itself.
    co_await Engine::Seconds(PRELOAD_DELAY_SECONDS);
    LoadFullInventory();
}

void SelectARecipe::ShowTab(bool show)
{
    ShowOrHideInMotion(NavButtonRealButton->Owner(), show);
    NavButton->SetActive(show);
}

void SelectARecipe::OnClick()
{
    if (IsOpen()) {
        OnCloseClick();
    } else {
        OnOpenClick();
    }
}

// Opening needs input switched on, control not disabled and a lab in focus. While a lesson is
// showing, it must also have lifted either this object or the main tab; lifting one of them is
// enough.
bool SelectARecipe::IsCraftingAbleToOpen() const
{
    if (!enableInput || controlDisabled || !CurrentLabFocus()) {
        return false;
    }
    const auto overlay = FUEHelper::Instance();
    return !FUEHelper::IsTutorialShowing() || overlay->IsObjectWhitelisted(Owner()) ||
           overlay->IsObjectWhitelisted(fueObjects.MainTab);
}

void SelectARecipe::OnOpenClick()
{
    if (!IsCraftingAbleToOpen()) {
        return;
    }
    // This and the hiding of the tab also happen when the panel is already open. The ad placement,
    // the back button and the opening event belong to a real opening only.
    HUDCanvas->SetSortingOrder(ACTIVE_SORT_LAYER);
    ProfileDialog::CloseOpenProfile();
    if (!IsOpen()) {
        if (const auto ads = FennixManager::Instance()) {
            // The callback holds a handle rather than a bare pointer and tests it first, so it
            // answers false once the panel is gone.
            const auto isStillOpen = [self = Engine::Handle<SelectARecipe>(this)] { return self && self->IsOpen(); };
            ads->ShowPlacement(FennixManager::PLACEMENT_CRAFTING, "", {}, true, isStillOpen);
        }
        TransitionToCrafting();
        Owner().Find<Meta::BackButton>()->RegisterBackButton();
        App::EventManager().SendEvent<Events::CraftingDialogOpening>();
    }
    ShowTab(false);
}

void SelectARecipe::TransitionToCrafting()
{
    // Set before anything is built, so that IsOpen is already true for code that runs during the
    // build.
    isInCraftingState = true;
    ContentContainer->SetActive(true);
    InputBlocker->SetActive(true);
    ContentInputBlocker->SetActive(false);
    InstantiateContent();

    // Subscribing after the content is built keeps the lab's events from reaching these handlers
    // halfway through the first build.
    whileOpen.To<Events::CraftingStarted>([this](const auto& event) { OnCraftingStarted(event.Recipe); });
    whileOpen.To<Events::CraftingFinished>([this](const auto& event) { OnCraftingFinished(event.Recipe); });
    whileOpen.To<Events::CraftingRedeemed>([this] { OnCraftingRedeemed(); });
    whileOpen.To<Events::CraftingLabsReloaded>([this] { RebuildContent(); });
    // The end of a game closes the panel directly and not through OnCloseClick, so it works while
    // input is off and does not navigate to the map.
    whileOpen.To(App::GameState().OnGameWon, [this] { TransitionFromCrafting(); });
    whileOpen.To(App::GameState().OnGameLost, [this] { TransitionFromCrafting(); });

    NavAnimator->Play("Pressed");
    App::EventManager().SendEvent<Events::CraftingDialogOpened>();
    if (Kestro::Audio::SoundManager* sound = App::SoundManager()) {
        sound->CraftingDialogOpened();
    }
}

void SelectARecipe::OnCloseClick()
{
    if (!enableInput || !IsOpen()) {
        return;
    }
    ProfileDialog::CloseOpenProfile();
    TransitionFromCrafting();
    if (!IsInLevel()) {
        App::SceneNavigator().GoToMap();
    }
}

void SelectARecipe::ForceClose()
{
    if (IsOpen()) {
        ContentInputBlocker->SetActive(false);
        OnCloseClick();
    }
}

// Closes without looking at enableInput, showing the tab or navigating, as the scene is already
// changing. Routines are stopped even when the panel is closed, which cancels a preload that is
// still waiting.
void SelectARecipe::ForceCloseOnMapTransition()
{
    StopAllRoutines();
    if (IsOpen()) {
        Deactivate();
        // Must follow Deactivate, which switches this same blocker off.
        ContentInputBlocker->SetActive(true);
    }
}

void SelectARecipe::TransitionFromCrafting()
{
    // A repeated call ends here, so the closed event is not sent again and the back button is not
    // unregistered twice.
    if (!IsOpen()) {
        return;
    }
    ShowTab(IsInLevel());
    NavAnimator->Play("Pressed");
    Deactivate();
}

void SelectARecipe::Deactivate()
{
    isInCraftingState = false;
    // The lab's events are cut off before the content goes, so their handlers cannot act on pieces
    // that are being destroyed.
    whileOpen.Stop();
    // Hiding comes before destroying, because destroying switches the pieces off at once and the
    // departing container would already have lost them.
    HideContent();
    DestroyContent();
    InputBlocker->SetActive(false);
    ContentInputBlocker->SetActive(false);
    Owner().Find<Meta::BackButton>()->UnregisterBackButton();
    App::EventManager().SendEvent<Events::CraftingDialogClosed>();
}

void SelectARecipe::HideContent()
{
    if (IsInLevel()) {
        HideInMotion(ContentContainer);
    } else {
        LeavePictureToScene(*ContentContainer);
        ContentContainer->SetActive(false);
    }
}

void SelectARecipe::OnBackButtonPressed()
{
    if (FUEHelper::IsTutorialShowing()) {
        // Between two bubbles. The lesson would be left pointing at what is gone.
        return;
    }
    // With the list open in EmptyIdle, a press closes the panel; with it open in a state that is
    // not an empty one, the press goes to the list button's action. With the list not open,
    // FormulaSelectedIdle cancels the selection.
    const bool isListOpen = formulaList && formulaList->IsOpen();
    if (isListOpen && !IsIn({State::EmptyIntro, State::EmptyIdle})) {
        OnShowFormulaListClick();
    } else if (!isListOpen && currentState == State::FormulaSelectedIdle) {
        OnCancelClicked();
    } else if (isListOpen || !formulaList || formulaList->IsClosed()) {
        // A list that exists but is neither open nor closed, as while it moves, matches no branch
        // here, and the press is ignored.
        OnCloseClick();
    }
}

void SelectARecipe::InstantiateContent()
{
    // The container has to be active before the load, or the hierarchy test in LoadFullInventory
    // fails and the inventory is not filled.
    InventoryContainer->SetActive(true);
    LoadFullInventory();
    // The list may not exist until a frame later, so code that can run before then must test
    // formulaList, as OnBackButtonPressed does.
    StartRoutine(StaggerContent());
    recipeWidgetManager = Instantiate(ButtonBarPrefab, ForegroundBackContent);
    recipeWidgetManager->owner = this;
    recipeWidgetManager->OnCollectClickE.Add(this, &SelectARecipe::OnCollectClicked);
    InstantiateCraftingContent();
    // Comes last so that the first state finds the bar and the storm in place.
    SetInitialState();
}

void SelectARecipe::InstantiateCraftingContent()
{
    StormContent.Instance = Instantiate(StormContent.Prefab, StormContent.Container);
    StormContent.Animation = StormContent.Instance->Find<Engine::Animator>();
    // The storm prefab must carry this controller, since it is used right away without a test.
    stormController = StormContent.Instance->Find<Crafting::CraftingStormController>();
    stormController->HideAllGems();
}

void SelectARecipe::DestroyContent()
{
    // Without this, a close in the same frame as the opening would leave StaggerContent waiting,
    // and it would then build a list for a closed panel.
    StopAllRoutines();
    currentState = State::None;
    transitionState = TransitionState::None;
    currentRecipe = nullptr;
    awaitedRecipe = nullptr;
    videoPlaying = false;

    // Each member is emptied before its object is destroyed, so code that runs during the teardown
    // sees no half-dead piece, and the next opening builds a new one.
    Destroy(std::exchange(openDialog, {}));
    DestroyObjectOf(std::exchange(recipeWidgetManager, {}));
    DestroyObjectOf(std::exchange(formulaList, {}));
    DestroyObjectOf(std::exchange(currentFormula, {}));
    DestroyObjectOf(std::exchange(stormController, {}));
    // The inventory and these views are only switched off, not destroyed, because the next opening
    // uses the same instances again.
    UIUtils::SafeSetActive(inventoryContent, false);
    UIUtils::SafeSetActive(RecipeInView, false);
    UIUtils::SafeSetActive(ListView, false);
    UIUtils::SafeSetActive(std::exchange(currentView, {}), false);
}

/// Another device has started or collected a craft.
void SelectARecipe::RebuildContent()
{
    lastCraftWasInstant = false;
    // Only the content is replaced. The panel stays open, its subscriptions stay in force, and no
    // opened or closed event is sent.
    DestroyContent();
    InstantiateContent();
    BackgroundController->SnapToCurrentState();
}

/// The list is the heaviest piece, and gets a frame of its own.
Engine::Routine SelectARecipe::StaggerContent()
{
    co_await Engine::NextFrame();
    LoadFormulaList();
}

void SelectARecipe::LoadFullInventory()
{
    if (!inventoryContent) {
        inventoryContent = Instantiate(InventoryPrefab, InventoryContainer);
    }
    inventoryContent->Owner().SetActive(true);
    // Its cells get their gems as they wake.
    if (inventoryContent->Owner().IsActiveInHierarchy()) {
        // An inventory preloaded under an inactive parent is created but not filled; the load at
        // the next opening reaches this line and fills it.
        inventoryContent->InitContent();
    }
}

void SelectARecipe::LoadFormulaList()
{
    // The test also keeps the two callbacks from being added twice to one list, which would handle
    // each selection twice.
    if (!formulaList) {
        formulaList = Instantiate(FormulaListPrefab, FormulaListContainer);
        formulaList->OnFormulaSelectedE.Add(this, &SelectARecipe::OnFormulaSelected);
        formulaList->OnClosedE.Add(this, &SelectARecipe::OnFormulaListClosed);
    }
}

Engine::Handle<BoostInfoComponent> SelectARecipe::BoostInfoInView() const
{
    // The widget itself outlives the content, so whether it is active, and not whether it exists,
    // tells if a recipe is in view.
    return RecipeInView->Owner().IsActiveInHierarchy() ? RecipeInView->BoostInfo : nullptr;
}

} // namespace Tessarine::Ui
