#pragma once

#include <array>

#include "engine/scene/SceneObject.h"
#include "features/crafting/CraftingOffers.h"
#include "features/crafting/screens/CraftingSupport.h"
#include "ui/dialogs/GenericDialog.h"

namespace Engine {
class Animator;
class Image;
} // namespace Engine

namespace Tessarine {

class FormulaListItemControl;

/// A recipe's card: what it makes, costs and takes, and while the lab works on it, how far that has come.
///
/// It only reports its buttons, and its owner moves it from look to look. Every part of its template is optional, so
/// that dialogs can show as much of a recipe as they like. The video that skips time is in PowerFormulaVideo.cpp.
class PowerFormula : public Engine::Component {
public:
    enum class State {
        IdleInList,
        IdleSelected,
        IdleInProgress,
        IdleComplete,
        TransitionInListToSelected,
        TransitionSelectedToInList,
        TransitionSelectedToInProgress,
        TransitionInProgressToComplete,
        TransitionCompleteToInList,
        InstantBuyInProgress,
        InstantBuyIdle,
    };

    /// The halo gems of a layout that comes with a cell for each.
    static constexpr std::array<std::string_view, 7> KEY_ORDER = {
        "BlueHaloGem", "PurpleHaloGem", "RedHaloGem", "WhiteHaloGem", "GreenHaloGem", "YellowHaloGem", "OrangeHaloGem"};

    static void Describe(Engine::Fields<PowerFormula>& fields);

    /// Raised for a tap on any card's select button, with its row; a card outside the list has none.
    static Engine::Event<Engine::Handle<FormulaListItemControl>>& OnSelected();

    /// Also renames the card's object and its buttons, for the lessons and for automation to find.
    void SetRecipe(const RecipeDescription& shownRecipe, bool activeFormula, bool unlocked);
    /// Null until it is set.
    const RecipeDescription* recipe() const { return recipeDescription; }
    bool locked() const { return isLocked; }
    bool IsUsingSameRecipe(const PowerFormula& other) const { return recipe() == other.recipe(); }
    /// At the price that the card shows.
    Ui::InstantBuyOffer& instantBuyOffer();

    // Each of these does nothing in a state that it does not lead from.
    void TransitionToSelected();
    void TransitionToInList();
    void TransitionToInProgress(Crafting::ICraftLab* lab);
    void TransitionToComplete();

    // These lead from any state.
    void TransitionToInstantCraft();
    void TransitionToInstantCraftInProgress();
    void InitializeToInProgress(Crafting::ICraftLab* lab);
    void InitializeToComplete();
    void Reset();

    /// The clips call it at the end of each transition.
    void OnTransitionComplete();
    State GetState() const { return state; }
    /// Without an animation.
    void SetState(State newState);

    void ShowInList();
    void HideInList();
    void SetAsCurrentCrafting(bool isCurrent);
    void SetListItemControl(Engine::Handle<FormulaListItemControl> row) { formulaListItemControl = row; }
    void RemoveSelectionButton() { Destroy(std::exchange(selectionButton, {})); }
    void EnableAnimator(bool enable);

    Crafting::ICraftLab* GetCurrentLab() const { return currentLab; }
    /// The fill of the bar.
    float GetProgress() const { return animationInProgress ? animFillProgress : LabProgress(); }

    Engine::Event<> OnStart;
    Engine::Event<> OnCancel;
    Engine::Event<> OnHurry;
    Engine::Event<> OnInstantBuy;
    /// The player has agreed to a video. One of the next two follows.
    Engine::Event<> OnVideoStarted;
    Engine::Event<> OnVideoComplete;
    Engine::Event<> OnVideoCanceled;
    /// The bar has caught up with the time that a video took off.
    Engine::Event<> OnAnimationComplete;
    Engine::Event<> OnTransitionToSelectedComplete;
    Engine::Event<> OnTransitionToInListComplete;
    Engine::Event<> OnTransitionToInProgressComplete;
    Engine::Event<> OnTransitionToCompleteComplete;

private:
    void OnEnable() override;
    void OnUpdate() override { UpdateProgress(); }
    void OnDisable() override;

    void OnSelectedInList();
    void OnStartClicked() { OnStart(); }
    void OnCancelClicked() { OnCancel(); }
    void OnHurryClicked() { OnHurry(); }
    void OnInstantBuyClick() { OnInstantBuy(); }
    void OnChickenDeeplinkClicked();

    void ShowTexts();
    void NameObjects(bool activeFormula);
    void CreateIngredientCells(const Meta::IPassiveCrafter::Ingredients& required);
    void FillIngredientGrid(const Meta::IPassiveCrafter::Ingredients& required);
    void OnInventoryChanged(const IInventoryItem* item);
    int OwnedCount() const;
    void UpdateInventory();
    void UpdateInstantBuyOffer();
    void UpdateHurryButton();

    void BeginTransition(State transition, std::string_view trigger);
    void LetButtonsLeave() const;
    void PlayState(std::string_view name);
    void Refresh();
    bool ShowsProgressInList();
    float LabProgress() const;
    void UpdateProgress();
    void SetFill(float fill);
    void SetCountdown(Engine::TimeSpan time);

    void ListenForVideos();
    bool CanOfferVideo();
    bool SkipsOnlyPartOfTheWait() const;
    void UpdateVideoButton();
    void HideVideoButtonNearTheEnd(Engine::TimeSpan timeLeft);
    void OnVideoClicked();
    void OnVideoAnswered(GenericYesNoDialog::DialogResult answer);
    void CancelVideo();
    void OnVideoRewardGranted();
    void SkipTime();

    std::vector<InventoryItem*> ingredientOrder;
    RecipeDescription* ChickenRecipe = nullptr;
    ObjectHandle ChickenButton;
    ObjectHandle ChickenTreatBadge;
    ObjectHandle container;
    ObjectHandle CreateButton;
    ObjectHandle VideoButton;
    ObjectHandle HurryButton;
    ObjectHandle selectionButton;
    Engine::Handle<Engine::Label> descriptionText;
    Engine::Handle<Engine::Label> recipeName;
    Engine::Handle<Engine::Label> recipeTime;
    Engine::Handle<Engine::Label> lockedText;
    Engine::Handle<Engine::Label> inventoryText;
    Engine::Handle<Engine::Label> yieldText;
    Engine::Handle<Engine::Label> instantBuyCostText;
    Engine::Handle<Engine::Image> mainIcon;
    /// Either it has a cell for each of KEY_ORDER, or it is empty and can be filled once.
    ObjectHandle ingredientLayoutGroup;
    ObjectHandle ingredientItemPrefab;
    Engine::Handle<Engine::Image> progressBarImage;
    ObjectHandle progressBarGO;
    ObjectHandle timerGO;
    Engine::Handle<Engine::Animator> scrollAnimator;
    float StartingProgress = 0;

    const RecipeDescription* recipeDescription = nullptr;
    bool isLocked = false;
    bool showTextWhenLocked = false;
    State state = State::IdleInList;
    Crafting::ICraftLab* currentLab = nullptr;
    Engine::Handle<FormulaListItemControl> formulaListItemControl;
    std::optional<Ui::InstantBuyOffer> buyOffer;
    Crafting::Listening listening;

    ObjectHandle videoAdConfimationDialog;
    bool videoInProgress = false;
    bool animationInProgress = false;
    float animFillProgress = 0;
    int animCraftSecondsRemaining = 0;
};

} // namespace Tessarine
