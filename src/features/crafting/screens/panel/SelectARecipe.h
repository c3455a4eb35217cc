#pragma once

#include "app/IInitialize.h"
#include "engine/animation/Curve.h"
#include "engine/animation/Tween.h"
#include "engine/scene/SceneObject.h"
#include "features/crafting/CraftingOffers.h"
#include "features/crafting/screens/CraftingSupport.h"
#include "features/crafting/screens/panel/CraftingPanelState.h"

namespace Engine {
class Animator;
class Button;
class Canvas;
} // namespace Engine

namespace Tessarine {
class BoostInfoComponent;
class FullIngredientInventory;
class PowerFormula;
class PowerFormulaList;
class RecipeWidgetManager;

namespace Crafting {
class CraftingStormController;
}
} // namespace Tessarine

namespace Tessarine::Ui {

class CraftingBackgroundController;
class CraftingContent;
class SelectARecipeWidget;

/// The crafting panel. In a level it waits behind a tab and opens over the board; from the map it has a scene of its
/// own. Its content is built when it opens and destroyed when it closes, and it works on the first lab only.
///
/// The lab's events arrive inside the calls that cause them, so the state can change in the middle of an action.
/// Opening and closing are in SelectARecipe.cpp, the states in SelectARecipeStates.cpp, and what the player can do in
/// SelectARecipeActions.cpp.
class SelectARecipe : public Engine::Component, public IInitialize {
public:
    using State = CraftingPanelState;

    /// What the panel waits for from the card's animations.
    enum class TransitionState { None, WaitingToBeginCrafting, WaitingToShowRedeemed, FillAnimationPlaying };

    /// A view that is made when the panel opens.
    struct CraftingContentObject {
        static void Describe(Engine::Fields<CraftingContentObject>& fields);

        ObjectHandle Prefab;
        ObjectHandle Container;
        ObjectHandle Instance;
        Engine::Handle<Engine::Animator> Animation;
    };

    /// What a lesson lifts to have the panel opened.
    struct FUEObjects {
        static void Describe(Engine::Fields<FUEObjects>& fields);

        ObjectHandle MainTab;
        ObjectHandle DragHandle;
    };

    static constexpr int ACTIVE_SORT_LAYER = 26;
    static constexpr int INACTIVE_SORT_LAYER = 0;

    static void Describe(Engine::Fields<SelectARecipe>& fields);

    /// The Hud's panel; false while it has none.
    static Engine::Handle<SelectARecipe> Current();
    static bool IsShowing();
    static Crafting::ICraftLab* CurrentLabFocus() { return Crafting::FocusedLab(); }

    /// Only the first call counts, and the callback is never called.
    void Initialize(std::function<void()> onInitialized) override;

    bool IsOpen() const { return isInCraftingState; }
    void EnableInput(bool enable) { enableInput = enable; }
    void OnClick();
    void OnOpenClick();
    /// Outside a level this leads back to the map.
    void OnCloseClick();
    void ForceClose();
    void ForceCloseOnMapTransition();
    void OnBackButtonPressed();

    State CurrentState() const { return currentState; }
    bool InTransition() const;
    static bool DoesStateAllowFormulaSelection(State state);
    void ChangeToState(State state) { SetState(state, State::None); }
    /// `next` follows in place of the usual successor, unless it is None.
    void SetState(State state, State next);

    // For buttons and clips.
    void OnCraftingPreview() { ChangeToState(State::FormulaSelectedIntro); }
    void OnRecipeSelectedForCreate() { OnCraftingPreview(); }
    void OnCollectedAnimComplete() { ReturnFormulaToList(); }

    // What the player can do. Each is ignored in the wrong state, and while input is off.
    void OnShowFormulaListClick();
    void OnCancelClicked();
    void OnStartClicked();
    void OnInstantBuyClicked();
    void OnHurryClicked();
    void OnCollectClicked();

    /// Makes the next hurry free.
    void SetFUEOffer(const OfferDescription& offer) { fueOffer.emplace(offer); }
    bool InFUE() const { return fueOffer.has_value(); }
    /// False while the panel is closed.
    Engine::Handle<RecipeWidgetManager> GetWidgetManager() const { return recipeWidgetManager; }
    /// False without a recipe in view.
    Engine::Handle<BoostInfoComponent> BoostInfoInView() const;

    FUEObjects fueObjects;
    /// Covers all of the open panel but its close button.
    ObjectHandle InputBlockerCraftingTutorial;

private:
    void OnFirstRun() override { Initialize({}); }
    void OnApplicationPause(bool paused) override;

    // Opening and closing.
    void Listen();
    template <class Event>
    void SortOn(int order);
    void BeginPreload() { StartRoutine(Preload()); }
    Engine::Routine Preload();
    bool IsCraftingAbleToOpen() const;
    void ShowTab(bool show);
    void TransitionToCrafting();
    void TransitionFromCrafting();
    void Deactivate();
    void HideContent();
    void InstantiateContent();
    void InstantiateCraftingContent();
    void DestroyContent();
    void RebuildContent();
    Engine::Routine StaggerContent();
    void LoadFullInventory();
    void LoadFormulaList();

    // States.
    void SetInitialState();
    void BeginState(State state);
    void EndState(State state);
    bool IsIn(std::initializer_list<State> states) const;
    void UpdateAnimations(State state);
    void ShowViewFor(State state);
    void ShowRecipeInView();
    void ShowStorm(bool show);
    void PlayStorm(std::string_view animation);
    void InitializeCurrentFormula(const RecipeDescription& recipe);
    /// Uses the pending link up. False without one, and when it matches no recipe.
    bool SetDeepLinkRecipe();
    /// Unless the state changes meanwhile.
    Engine::Routine SetStateAfterDelay(float seconds, State state);
    Engine::Routine InitEmptyView();
    Engine::Routine InitCurrentFormula();
    Engine::Routine RecipeSelected();
    Engine::Routine CraftingStarted();
    Engine::Routine CraftingCompleted();
    Engine::Routine CraftingCollected();
    void PresentNext(const RecipeDescription& recipe);
    Engine::Routine InstantCraft();
    void OnCraftingStarted(const RecipeDescription* recipe);
    void OnCraftingFinished(const RecipeDescription* recipe);
    void OnCraftingRedeemed();

    // Actions.
    bool Accepts(std::initializer_list<State> states) const { return enableInput && IsIn(states); }
    bool CanBeginCraft() const;
    const RecipeDescription& GetCurrentRecipe() const;
    void SetCurrentFormulaObject(PowerFormula& card);
    void SetFormulaObjectState(State state);
    void MoveFormulaTo(ObjectHandle anchor);
    ObjectHandle GetParentForFormulaByCurrentProgress() const;
    void ReturnFormulaToList();
    void OnFormulaSelected(PowerFormula& card, const RecipeDescription& recipe);
    void OnFormulaListClosed();
    void BuyMissingIngredients(const RecipeDescription& recipe);
    void CraftingIngredientsBought(const IOffer& offer);
    void CraftTheThing();
    void OnStartAnimationCompleted();
    void BeginCraftingCurrentRecipe(bool sendMetrics);
    void OnHurryAccepted(const IOffer& offer, bool useForMetrics);
    void OnInstantBuyOfferAccepted(const InstantBuyOffer& offer);
    void OnVideoStarted();
    void OnVideoComplete();
    void OnVideoCanceled();
    void ReturnFromVideo();
    void OnFormulaAnimationComplete();

    /// The storm's lead time, for each colour of the recipe.
    float TimePerIngredientUsed = 0.2f;
    float TimeForCollectionAnim = 1.5f;
    float TimeToStartStorm = 0.4f;
    float InstantCraftDelay = 0;
    float FormulaMoveTime = 0;
    Engine::Curve FormulaMoveCurve = Engine::Curve::Eased(Engine::Ease::OutCubic);

    Engine::Handle<RecipeWidgetManager> ButtonBarPrefab;
    Engine::Handle<FullIngredientInventory> InventoryPrefab;
    Engine::Handle<PowerFormulaList> FormulaListPrefab;
    Engine::Handle<PowerFormula> FormulaPrefab;
    Engine::Handle<PowerFormula> FormulaSpecialPrefab;
    ObjectHandle BuyMissingIngredientsPrefab;
    ObjectHandle FailedDeeplinkPrefab;
    CraftingContentObject StormContent;

    Engine::Handle<Engine::Canvas> HUDCanvas;
    ObjectHandle ContentContainer;
    ObjectHandle ForegroundBackContent;
    ObjectHandle InventoryContainer;
    ObjectHandle FormulaListContainer;
    ObjectHandle FormulaSelectedReferenceTransform;
    ObjectHandle FormulaStartedReferenceTransform;
    ObjectHandle FormulaCompletedReferenceTransform;
    /// Where the card of a running craft waits behind the list.
    ObjectHandle FormulaMoveBackContainer;
    ObjectHandle InputBlocker;
    ObjectHandle ContentInputBlocker;
    ObjectHandle NavButton;
    Engine::Handle<Engine::Animator> NavAnimator;
    Engine::Handle<Engine::Button> NavButtonRealButton;
    Engine::Handle<CraftingBackgroundController> BackgroundController;
    Engine::Handle<SelectARecipeWidget> RecipeInView;
    Engine::Handle<CraftingContent> EmptyView;
    Engine::Handle<CraftingContent> CreateView;
    Engine::Handle<CraftingContent> ProgressView;
    Engine::Handle<CraftingContent> CollectView;
    /// Shown over the list while that is only for browsing.
    Engine::Handle<CraftingContent> ListView;

    bool initialized = false;
    bool isInCraftingState = false;
    bool enableInput = true;
    bool controlDisabled = false;
    bool lastCraftWasInstant = false;
    bool videoPlaying = false;
    State currentState = State::None;
    State overrideNextState = State::None;
    TransitionState transitionState = TransitionState::None;
    const RecipeDescription* currentRecipe = nullptr;
    /// What the player came for while the lab was busy. It follows once they have collected what was in there.
    const RecipeDescription* awaitedRecipe = nullptr;
    std::optional<Crafting::FUEOffer> fueOffer;

    Engine::Handle<PowerFormula> currentFormula;
    Engine::Handle<PowerFormulaList> formulaList;
    /// Kept from one opening to the next.
    Engine::Handle<FullIngredientInventory> inventoryContent;
    Engine::Handle<RecipeWidgetManager> recipeWidgetManager;
    Engine::Handle<Crafting::CraftingStormController> stormController;
    Engine::Handle<CraftingContent> currentView;
    /// The panel's own dialog, which must not outlive its content.
    ObjectHandle openDialog;
    Engine::Tween formulaMove;
    Engine::RoutineHandle collectedRoutine;
    Crafting::Listening always;
    Crafting::Listening whileOpen;
};

} // namespace Tessarine::Ui
