/*
 * Runs a recipe's card as a state machine beside an animator. SetRecipe fills in texts, icon,
 * ingredients and offer; a transition method then fires a trigger and enters a transition state,
 * and OnTransitionComplete, called at the clip's end, moves on to the idle state and raises an
 * event for the card's owner. SetState redraws what depends on the state, and each update keeps
 * bar and countdown moving. A recipe has to be set before OwnedCount or instantBuyOffer is called,
 * since both dereference it.
 */
#include "features/crafting/screens/card/PowerFormula.h"

#include "app/events/PlayerEvents.h"
#include "app/flow/ISceneNavigator.h"
#include "app/localization/LocalText.h"
#include "content/items/InventoryItem.h"
#include "engine/animation/Animator.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "features/crafting/Recipes.h"
#include "features/crafting/screens/card/CraftingHurryButton.h"
#include "features/crafting/screens/card/IngredientItemWidgetFormula.h"
#include "features/crafting/screens/panel/SelectARecipe.h"
#include "features/rewards/chicken/SurpriseChickenManager.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "tutorial/FUEHelper.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

using namespace Crafting;
using Engine::Inactive;
using Ui::IngredientItemWidgetFormula;

namespace {

/// The owned count waits for the collected result to have flown off.
constexpr float OWNED_COUNT_DELAY_SECONDS = 2.33f;
constexpr int COUNTDOWN_FIELDS = 2;

void NameFirstButton(PowerFormula::ObjectHandle holder, const char* name)
{
    // Inactive buttons are searched too, so a button that is hidden at the moment still gets its
    // name. A missing holder is passed over.
    if (const auto button = holder ? holder->FindInChildren<Engine::Button>(Inactive::Include) : nullptr) {
        button->Owner().SetName(name);
    }
}

} // namespace

void PowerFormula::Describe(Engine::Fields<PowerFormula>& fields)
{
    fields.Add("ingredientOrder", &PowerFormula::ingredientOrder);
    fields.Add("ChickenRecipe", &PowerFormula::ChickenRecipe);
    fields.Add("ChickenButton", &PowerFormula::ChickenButton);
    fields.Add("ChickenTreatBadge", &PowerFormula::ChickenTreatBadge);
    fields.Add("container", &PowerFormula::container);
    fields.Add("CreateButton", &PowerFormula::CreateButton);
    fields.Add("VideoButton", &PowerFormula::VideoButton);
    fields.Add("HurryButton", &PowerFormula::HurryButton);
    fields.Add("selectionButton", &PowerFormula::selectionButton);
    fields.Add("descriptionText", &PowerFormula::descriptionText);
    fields.Add("recipeName", &PowerFormula::recipeName);
    fields.Add("recipeTime", &PowerFormula::recipeTime);
    fields.Add("lockedText", &PowerFormula::lockedText);
    fields.Add("inventoryText", &PowerFormula::inventoryText);
    fields.Add("yieldText", &PowerFormula::yieldText);
    fields.Add("instantBuyCostText", &PowerFormula::instantBuyCostText);
    fields.Add("mainIcon", &PowerFormula::mainIcon);
    fields.Add("ingredientLayoutGroup", &PowerFormula::ingredientLayoutGroup);
    fields.Add("ingredientItemPrefab", &PowerFormula::ingredientItemPrefab);
    fields.Add("progressBarImage", &PowerFormula::progressBarImage);
    fields.Add("progressBarGO", &PowerFormula::progressBarGO);
    fields.Add("timerGO", &PowerFormula::timerGO);
    fields.Add("scrollAnimator", &PowerFormula::scrollAnimator);
    fields.Add("StartingProgress", &PowerFormula::StartingProgress);

    // The template's clips and buttons reach the methods by these strings, so a string has to stay
    // as the template has it even if the method is renamed.
    fields.Method("OnTransitionComplete", &PowerFormula::OnTransitionComplete);
    fields.Method("OnSelectedInList", &PowerFormula::OnSelectedInList);
    fields.Method("OnStartClicked", &PowerFormula::OnStartClicked);
    fields.Method("OnCancelClicked", &PowerFormula::OnCancelClicked);
    fields.Method("OnHurryClicked", &PowerFormula::OnHurryClicked);
    fields.Method("OnInstantBuyClick", &PowerFormula::OnInstantBuyClick);
    fields.Method("OnVideoClicked", &PowerFormula::OnVideoClicked);
    fields.Method("OnChickenDeeplinkClicked", &PowerFormula::OnChickenDeeplinkClicked);
}

Engine::Event<Engine::Handle<FormulaListItemControl>>& PowerFormula::OnSelected()
{
    // One event shared by all cards. It is built at the first call, so a listener can subscribe
    // before any card exists.
    static Engine::Event<Engine::Handle<FormulaListItemControl>> event;
    return event;
}

void PowerFormula::OnEnable()
{
    // Only ShowTexts reads this, so a new value shows at the next SetRecipe.
    showTextWhenLocked = ServerSideTunablesManager::Instance().GetBoolProperty("FormulaShowLockedName", false);
    listening.To(Inventory().OnInventoryChanged, [this](const IInventoryItem* item, int) { OnInventoryChanged(item); });
    listening.To<Events::CraftingFinished>([this] { Refresh(); });
    listening.To<Events::NetworkDataLoaded>([this] {
        UpdateInventory();
        UpdateInstantBuyOffer();
    });
    ListenForVideos();
    // A card can be enabled before it has a recipe. These three calls check for that themselves.
    UpdateInventory();
    UpdateInstantBuyOffer();
    Refresh();
}

void PowerFormula::OnDisable()
{
    listening.Stop();
    LeaveInMotion(videoAdConfimationDialog);
}

void PowerFormula::SetRecipe(const RecipeDescription& shownRecipe, bool activeFormula, bool unlocked)
{
    // Set before anything else, since the calls below read the recipe and the lock from the
    // members.
    recipeDescription = &shownRecipe;
    isLocked = !unlocked;
    ShowTexts();
    if (mainIcon) {
        mainIcon->SetSprite(shownRecipe.Output->GetIcon());
    }
    NameObjects(activeFormula);
    // Children in the group mean a fixed layout, whose cells are matched by KEY_ORDER. Cells made
    // from the prefab would be taken for such a layout on a second call, so a group that starts
    // empty is good for one recipe only.
    if (ingredientLayoutGroup && ingredientLayoutGroup->ChildCount() == 0) {
        CreateIngredientCells(Crafter().RequiredIngredients(shownRecipe));
    } else if (ingredientLayoutGroup) {
        FillIngredientGrid(Crafter().RequiredIngredients(shownRecipe));
    }
    UpdateInventory();
    UpdateInstantBuyOffer();
    UpdateVideoButton();
    UpdateHurryButton();
    // Changes the look but not the state. Reset is the call that puts both back.
    PlayState("ListIdle");
    SetAsCurrentCrafting(false);
    Refresh();
}

void PowerFormula::ShowTexts()
{
    const RecipeDescription& shown = *recipeDescription;
    const bool showsName = !isLocked || showTextWhenLocked;
    ShowText(recipeName, showsName ? shown.DisplayName() : Localized("PowerFormulaLockedPower"));
    ShowText(recipeTime, shown.FormattedTimeString());
    ShowText(descriptionText, shown.TextDescription());
    // A yield of 3 reads "×3". A yield of 1 writes an empty text, so that a reused card does not
    // keep the number of its last recipe.
    ShowText(yieldText, shown.OutputQuantity > 1 ? "×" + std::to_string(shown.OutputQuantity) : "");
    if (isLocked) {
        ShowText(lockedText, shown.TextLocked());
    }
}

void PowerFormula::NameObjects(bool activeFormula)
{
    // For the key Hammer this gives Formula_Active_Hammer or Formula_List_Hammer, which keeps two
    // cards of the same recipe apart.
    Owner().SetName((activeFormula ? "Formula_Active_ " : "Formula_List_") + recipeDescription->Key());
    if (CreateButton) {
        CreateButton->SetName(activeFormula ? "ActiveCreateButton" : "ButtonCreateRealButton");
    }
    NameFirstButton(VideoButton, activeFormula ? "ActiveVideoButton" : "ButtonVideoRealButton");
    NameFirstButton(HurryButton, activeFormula ? "ActiveHurryButton" : "ButtonHurryRealButton");
}

void PowerFormula::CreateIngredientCells(const Meta::IPassiveCrafter::Ingredients& required)
{
    // Goes through the authored order rather than the required ingredients, so cells line up the
    // same way on every card. An ingredient absent from ingredientOrder gets no cell.
    for (const InventoryItem* item : ingredientOrder) {
        if (const int* count = required.TryGet(item)) {
            const ObjectHandle cell = Instantiate(ingredientItemPrefab, ingredientLayoutGroup);
            cell->SetName(cell->Name() + "_" + item->Key());
            cell->Find<IngredientItemWidgetFormula>()->SetItemAndQuantity(item, *count);
        }
    }
}

void PowerFormula::FillIngredientGrid(const Meta::IPassiveCrafter::Ingredients& required)
{
    // A cell's position decides its gem: the first is for BlueHaloGem, the third for RedHaloGem.
    // Hidden cells must be counted, or the ones that an earlier recipe hid would shift all that
    // follow.
    const auto cells = ingredientLayoutGroup->FindAllInChildren<IngredientItemWidgetFormula>(Inactive::Include);
    for (size_t index = 0; index < cells.size(); ++index) {
        const auto belongsHere = [&](const auto& entry) {
            // The index is tested first, so that an eighth cell finds no gem instead of reading
            // past the seven keys.
            return index < KEY_ORDER.size() && entry.first->Key() == KEY_ORDER[index];
        };
        if (const auto found = std::ranges::find_if(required, belongsHere); found != required.end()) {
            cells[index]->SetItemAndQuantity(found->first, found->second);
        } else {
            // Hides the cell and clears what an earlier recipe left in it.
            cells[index]->SetItemAndQuantity(nullptr, 0);
        }
    }
}

void PowerFormula::OnInventoryChanged(const IInventoryItem* item)
{
    if (recipeDescription && item == recipeDescription->Output) {
        // The count is read when the delay ends, not now. Several changes in that time each
        // schedule an update, and each one shows the count of its own moment.
        CallAfter(OWNED_COUNT_DELAY_SECONDS, [this] { UpdateInventory(); });
    }
}

int PowerFormula::OwnedCount() const
{
    // Treats are counted by the chicken's manager, the output of other recipes by the inventory.
    return recipeDescription == Recipes::BronzeTreat() ? SurpriseChickenManager::GetInventoryTreats()
                                                       : Inventory().QuantityInInventory(recipeDescription->Output);
}

void PowerFormula::UpdateInventory()
{
    if (recipeDescription) {
        ShowNumber(inventoryText, OwnedCount());
    }
}

Ui::InstantBuyOffer& PowerFormula::instantBuyOffer()
{
    // Built at first use and then kept, so that a purchase works with the same offer whose price
    // is on the label.
    return buyOffer ? *buyOffer : buyOffer.emplace(*recipeDescription);
}

void PowerFormula::UpdateInstantBuyOffer()
{
    // Ends the old offer, so a reference taken from instantBuyOffer must not be held across this
    // call. The price below comes from a newly built one.
    buyOffer.reset();
    if (recipeDescription) {
        ShowText(instantBuyCostText, instantBuyOffer().CostString());
    }
}

void PowerFormula::UpdateHurryButton()
{
    if (const auto hurry = Owner().FindInChildren<CraftingHurryButton>(Inactive::Include)) {
        hurry->SetButtonData(recipeDescription, currentLab);
    }
}

void PowerFormula::OnChickenDeeplinkClicked()
{
    // Closing the panel is all it takes, since Refresh shows this button only on the map.
    if (const auto panel = Ui::SelectARecipe::Current()) {
        panel->OnCloseClick();
    }
}

void PowerFormula::TransitionToSelected()
{
    // A second call while the clip runs does nothing, because the state has already left
    // IdleInList.
    if (state == State::IdleInList) {
        BeginTransition(State::TransitionInListToSelected, "TransitionInListToSelected");
    }
}

void PowerFormula::TransitionToInList()
{
    // Each resting look has its own clip back to the list. A card in progress stays where it is.
    if (state == State::IdleComplete) {
        BeginTransition(State::TransitionCompleteToInList, "TransitionCompleteToInList");
    } else if (state == State::IdleSelected) {
        BeginTransition(State::TransitionSelectedToInList, "TransitionSelectedToInList");
    }
}

void PowerFormula::TransitionToInProgress(ICraftLab* lab)
{
    if (state == State::IdleSelected) {
        InitializeToInProgress(lab);
    }
}

void PowerFormula::TransitionToComplete()
{
    // A craft can end while the card of a reopened panel is still on its way into progress.
    if (state == State::IdleInProgress || state == State::InstantBuyIdle ||
        state == State::TransitionSelectedToInProgress) {
        BeginTransition(State::TransitionInProgressToComplete, "TransitionInProgressToComplete");
    }
}

void PowerFormula::TransitionToInstantCraft()
{
    // OnTransitionComplete has no case for the instant states, so the end of this clip changes
    // nothing and raises no event. The owner has to make the next move.
    BeginTransition(State::InstantBuyInProgress, "TransitionSelectedToInstant");
}

void PowerFormula::TransitionToInstantCraftInProgress()
{
    BeginTransition(State::InstantBuyIdle, "TransitionInstantToWorking");
}

void PowerFormula::InitializeToInProgress(ICraftLab* lab)
{
    // Stored before the hurry button is updated, which is handed this lab. BeginTransition ends in
    // Refresh, which replaces it with the focused lab, so a different lab would not last.
    currentLab = lab;
    UpdateVideoButton();
    UpdateHurryButton();
    // Puts the animator at the look that the clip starts from, as the card may come here from any
    // state.
    PlayState("ConfirmIdle");
    BeginTransition(State::TransitionSelectedToInProgress, "TransitionSelectedToInProgress");
}

void PowerFormula::InitializeToComplete()
{
    // The clip starts from the working look, which this card may never have shown.
    PlayState("WorkingIdle");
    BeginTransition(State::TransitionInProgressToComplete, "TransitionInProgressToComplete");
}

void PowerFormula::Reset()
{
    // Without an animator the card is left as it is, its state included.
    if (scrollAnimator) {
        UIUtils::SafeSetActive(container, true);
        // Goes straight to the list state, so OnTransitionToInListComplete is not raised.
        SetState(State::IdleInList);
        PlayState("ListIdle");
        SetAsCurrentCrafting(false);
    }
}

void PowerFormula::OnTransitionComplete()
{
    // In each case the idle state is set before the event is raised. A handler can therefore start
    // the next transition at once: TransitionToInProgress, for one, works only from IdleSelected.
    switch (state) {
    case State::TransitionInListToSelected:
        SetState(State::IdleSelected);
        OnTransitionToSelectedComplete();
        break;
    case State::TransitionSelectedToInList:
    case State::TransitionCompleteToInList:
        SetState(State::IdleInList);
        OnTransitionToInListComplete();
        break;
    case State::TransitionSelectedToInProgress:
        SetState(State::IdleInProgress);
        OnTransitionToInProgressComplete();
        UpdateVideoButton();
        break;
    case State::TransitionInProgressToComplete:
        SetState(State::IdleComplete);
        OnTransitionToCompleteComplete();
        break;
    // A call in an idle or instant state is ignored.
    default:
        break;
    }
}

void PowerFormula::BeginTransition(State transition, std::string_view trigger)
{
    // Comes before the trigger, while the old row of buttons is still in place.
    LetButtonsLeave();
    if (scrollAnimator) {
        scrollAnimator->SetTrigger(trigger);
    }
    SetState(transition);
}

/// Each state of the animator has a row of buttons, or none.
void PowerFormula::LetButtonsLeave() const
{
    for (const ObjectHandle& button : {CreateButton, HurryButton}) {
        if (button) {
            // A button's parent is its row, and the whole row is handed over.
            LeavingPicture::Of(*button->Parent());
        }
    }
}

void PowerFormula::PlayState(std::string_view name)
{
    if (scrollAnimator) {
        scrollAnimator->Play(name);
    }
}

void PowerFormula::SetState(State newState)
{
    // Set first, since both calls below read it. Progress is updated here as well, so that the new
    // look does not wait for the next update to get its bar and time.
    state = newState;
    Refresh();
    UpdateProgress();
}

void PowerFormula::OnSelectedInList()
{
    if (const auto tutorial = FUEHelper::Instance()) {
        // Before the list hides this card, so that its light is seen to fade.
        tutorial->RemoveGameObjectFromWhitelist(&Owner());
    }
    OnSelected()(formulaListItemControl);
}

void PowerFormula::ShowInList()
{
    UIUtils::SafeSetActive(container, true);
    Refresh();
}

void PowerFormula::HideInList()
{
    UIUtils::SafeSetActive(container, false);
}

void PowerFormula::SetAsCurrentCrafting(bool isCurrent)
{
    if (scrollAnimator) {
        scrollAnimator->SetBool("IsInProgress", isCurrent);
    }
}

void PowerFormula::EnableAnimator(bool enable)
{
    if (scrollAnimator) {
        scrollAnimator->SetEnabled(enable);
    }
}

void PowerFormula::Refresh()
{
    UIUtils::SafeSetActive(selectionButton, state == State::IdleInList);

    const bool isAtRest = state == State::IdleInList || state == State::IdleSelected;
    // The first test is needed: with neither a recipe nor a ChickenRecipe, the two null pointers
    // would compare equal.
    const bool leadsToChicken =
        recipeDescription && recipeDescription == ChickenRecipe && isAtRest && App::SceneNavigator().IsOnMap();
    UIUtils::SafeSetActive(ChickenButton, leadsToChicken);
    // OwnedCount needs a recipe, and leadsToChicken is true only when there is one.
    UIUtils::SafeSetActive(ChickenTreatBadge, leadsToChicken && OwnedCount() > 0);

    const bool showsProgress = ShowsProgressInList();
    // Bar and timer take turns: one shows exactly when the other does not.
    UIUtils::SafeSetActive(progressBarGO, showsProgress);
    UIUtils::SafeSetActive(timerGO, !showsProgress);
}

bool PowerFormula::ShowsProgressInList()
{
    // Besides answering, this call renews currentLab, and it does so before the state is looked
    // at. UpdateProgress asks it first and so works with the present lab in its other branches
    // too.
    currentLab = FocusedLab();
    // IsRunning is false for a null lab, which guards the dereference after it. A lab that works
    // on another recipe puts no bar on this card.
    return state == State::IdleInList && IsRunning(currentLab) && currentLab->CurrentRecipe() == recipeDescription;
}

float PowerFormula::LabProgress() const
{
    // Fits the share done into the part of the bar above StartingProgress. With a start of 0.1 and
    // half the time gone, the fill is 0.1 + 0.9 × 0.5 = 0.55. An idle lab gives the start value
    // alone.
    return IsBusy(currentLab) ? std::lerp(StartingProgress, 1.0f, ShareDone(*currentLab)) : StartingProgress;
}

void PowerFormula::UpdateProgress()
{
    if (ShowsProgressInList()) {
        SetFill(GetProgress());
    } else if (state == State::IdleInProgress || state == State::TransitionSelectedToInProgress) {
        SetFill(GetProgress());
        // Until the lab begins, the card keeps the time that the craft will take.
        if (IsBusy(currentLab)) {
            // While the bar catches up after a video, the countdown takes the animated seconds,
            // just as GetProgress takes the animated fill, so that the two agree.
            SetCountdown(animationInProgress ? Engine::TimeSpan(0, 0, animCraftSecondsRemaining)
                                             : TimeLeft(*currentLab));
        }
    } else if (state == State::IdleComplete || state == State::TransitionInProgressToComplete) {
        // Fixed values rather than the lab's, so the card stays full and at zero whatever the lab
        // does next.
        SetFill(1);
        SetCountdown(Engine::TimeSpan::Zero());
    }
}

void PowerFormula::SetFill(float fill)
{
    if (progressBarImage) {
        progressBarImage->SetFillAmount(fill);
    }
}

void PowerFormula::SetCountdown(Engine::TimeSpan time)
{
    // Judged by the time about to be shown, so during the animation the button follows the
    // animated seconds and not the lab's.
    HideVideoButtonNearTheEnd(time);
    ShowText(recipeTime, App::Localizer().GetTimeString(time, COUNTDOWN_FIELDS, true));
}

} // namespace Tessarine
