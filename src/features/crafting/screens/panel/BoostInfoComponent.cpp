/*
 * Fills a recipe card with ingredients, header, description and time, and in crafting keeps it in
 * step with the focused lab. Setup stores the recipe and its ingredient map, which the later steps
 * read; OnEnable subscribes to inventory and crafting events. Both end in FollowLab, so the card
 * catches up with the lab in whichever order they run. Events for the card's own recipe play a
 * transition and restart the countdown, which rewrites the time until the craft is over.
 */
#include "features/crafting/screens/panel/BoostInfoComponent.h"

#include "app/events/PlayerEvents.h"
#include "app/localization/ILocalizer.h"
#include "content/items/InventoryItem.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

using namespace Crafting;

namespace {

// The countdown looks at the lab this often, so the text can trail it by about half a second.
constexpr float COUNTDOWN_STEP_SECONDS = 0.5f;

} // namespace

void BoostInfoComponent::BoostIngredientDescriptor::Describe(Engine::Fields<BoostIngredientDescriptor>& fields)
{
    fields.Add("root", &BoostIngredientDescriptor::root);
    fields.Add("image", &BoostIngredientDescriptor::image);
    fields.Add("number", &BoostIngredientDescriptor::number);
}

void BoostInfoComponent::Describe(Engine::Fields<BoostInfoComponent>& fields)
{
    using Self = BoostInfoComponent;
    fields.Add("transitionAnimator", &Self::transitionAnimator);
    fields.Add("ingredients", &Self::ingredients);
    fields.Add("ingredientsMutliRow", &Self::ingredientsMutliRow);
    fields.Add("multiRowIngredientLayout", &Self::multiRowIngredientLayout);
    fields.Add("craftingHeader", &Self::craftingHeader);
    fields.Add("boostPickerHeader", &Self::boostPickerHeader);
    fields.Add("craftingHeaderText", &Self::craftingHeaderText);
    fields.Add("boostPickerHeaderText", &Self::boostPickerHeaderText);
    fields.Add("craftingHeaderImage", &Self::craftingHeaderImage);
    fields.Add("craftingHeaderNumber", &Self::craftingHeaderNumber);
    fields.Add("ingredientContainer", &Self::ingredientContainer);
    fields.Add("ingredientSecondRow", &Self::ingredientSecondRow);
    fields.Add("infoButton", &Self::infoButton);
    fields.Add("boostDescription", &Self::boostDescription);
    fields.Add("boostTimeText", &Self::boostTimeText);
    fields.Add("sufficientIngredientsColor", &Self::sufficientIngredientsColor);
    fields.Add("insufficientIngredientsColor", &Self::insufficientIngredientsColor);
    fields.Add("timeFields", &Self::timeFields);
    fields.Method("OnInfoButtonClicked", &Self::OnInfoButtonClicked);
}

// A copy in which no BoostInfoComponent is found is returned as it is.
BoostInfoComponent::ObjectHandle BoostInfoComponent::Create(ObjectHandle prefab, const RecipeDescription& recipe,
                                                            bool craftingUI)
{
    const ObjectHandle copy = Instantiate(prefab);
    if (const auto info = copy->Find<BoostInfoComponent>()) {
        info->Setup(recipe, craftingUI);
    }
    return copy;
}

// Recipes are compared by address, so events of other recipes pass by. The listener keeps only a
// view of the state name, whose text must outlive it; the AnimationStates constants do.
template <class Event>
void BoostInfoComponent::PlayOn(std::string_view state)
{
    listening.To<Event>([this, state](const Event& event) {
        if (event.Recipe == recipeDescription) {
            PlayAnimation(state);
            StartCountdown();
        }
    });
}

void BoostInfoComponent::OnEnable()
{
    listening.To(Inventory().OnInventoryChanged, [this] { ColorCounts(); });
    listening.To<Events::NetworkDataLoaded>([this] { UpdateBoostInventory(); });
    PlayOn<Events::CraftingStarted>(AnimationStates::CRAFTING_INTRO);
    PlayOn<Events::CraftingFinished>(AnimationStates::COLLECT_INTRO);
    PlayOn<Events::CraftingHurried>(AnimationStates::COLLECT_OUTRO);
    PlayOn<Events::CraftingRedeemed>(AnimationStates::COLLECT_OUTRO);
    // Before Setup, inCrafting is still false, so this returns at once and the null recipe is not
    // read.
    FollowLab();
}

void BoostInfoComponent::OnDisable()
{
    listening.Stop();
    countdown.Stop();
}

// Keeps the recipe's address, so the recipe has to live as long as the card shows it. The map must
// be set before the layout, and FollowLab comes last because it colours the counts in the filled
// cells and may replace the full time with the time left.
void BoostInfoComponent::Setup(const RecipeDescription& recipe, bool craftingUI)
{
    recipeDescription = &recipe;
    inCrafting = craftingUI;
    ingredientMap = Crafter().RequiredIngredients(recipe);
    LayOutIngredients();
    ShowText(boostDescription, recipe.TextDescription());
    ShowText(boostTimeText, recipe.FormattedTimeString());
    UIUtils::SafeSetActive(ingredientContainer, true);
    ShowHeader();
    FollowLab();
}

// With 4 cells in ingredients, 4 kinds fit one row; a fifth switches to ingredientsMutliRow if the
// layout allows it and that list has cells. Without the multi-row layout, too many kinds leave the
// cells untouched.
void BoostInfoComponent::LayOutIngredients()
{
    const bool fitsOneRow = ingredientMap.size() <= ingredients.size();
    if (multiRowIngredientLayout) {
        const bool usesTwoRows = !fitsOneRow && !ingredientsMutliRow.empty();
        UIUtils::SafeSetActive(ingredientSecondRow, usesTwoRows);
        Fill(usesTwoRows ? ingredientsMutliRow : ingredients);
    } else if (fitsOneRow) {
        Fill(ingredients);
    }
}

// Hands out the map's entries in the map's own order, one to a cell, and hides the cells left
// over. A hidden cell keeps its former ingredient, which ColorCounts looks up again in the current
// map.
void BoostInfoComponent::Fill(Cells& cells)
{
    auto next = ingredientMap.begin();
    for (BoostIngredientDescriptor& cell : cells) {
        cell.root->SetActive(next != ingredientMap.end());
        if (next != ingredientMap.end()) {
            cell.ingredient = next->first;
            cell.image->SetSprite(next->first->SpriteSupplemental());
            ShowNumber(cell.number, next->second);
            ++next;
        }
    }
}

// A requirement of 3 is met by 3 in stock and not by 2, unless this recipe is the one in the lab.
// Cells whose ingredient the map lacks are skipped, so both lists can be walked whichever of them
// was filled.
void BoostInfoComponent::ColorCounts()
{
    if (!inCrafting) {
        return;
    }
    for (const Cells* cells : {&ingredients, &ingredientsMutliRow}) {
        for (const BoostIngredientDescriptor& cell : *cells) {
            if (const int* required = ingredientMap.TryGet(cell.ingredient)) {
                // What has gone into the craft is not lacking.
                const bool isEnough = IsBeingCrafted() || Inventory().QuantityInInventory(cell.ingredient) >= *required;
                cell.number->SetColor(isEnough ? sufficientIngredientsColor : insufficientIngredientsColor);
            }
        }
    }
}

void BoostInfoComponent::ShowHeader()
{
    const InventoryItem& output = *recipeDescription->Output;
    ShowText(inCrafting ? craftingHeaderText : boostPickerHeaderText, output.NameSingular());
    if (craftingHeaderImage) {
        craftingHeaderImage->SetSprite(output.GetIcon());
    }
    UIUtils::SafeSetActive(craftingHeader, inCrafting);
    UIUtils::SafeSetActive(boostPickerHeader, !inCrafting);
    UIUtils::SafeSetActive(infoButton, !inCrafting);
}

// Picks the resting state that fits the lab at this moment; the transitions come from the events
// subscribed in OnEnable.
void BoostInfoComponent::FollowLab()
{
    if (!inCrafting) {
        return;
    }
    if (IsBeingCrafted()) {
        PlayAnimation(FocusedLab()->IsComplete() ? AnimationStates::COLLECT_IDLE : AnimationStates::CRAFTING_IDLE);
    } else {
        PlayAnimation(AnimationStates::IDLE);
    }
    UpdateBoostInventory();
    StartCountdown();
}

// IsBusy comes first, so only a busy lab is asked for its recipe. A completed craft still counts
// here, which is why callers check IsComplete as well.
bool BoostInfoComponent::IsBeingCrafted() const
{
    return IsBusy(FocusedLab()) && FocusedLab()->CurrentRecipe() == recipeDescription;
}

// Stopping the old routine first leaves a single countdown writing boostTimeText. If Setup runs
// while the component is disabled no routine starts, and in crafting OnEnable comes back here
// through FollowLab.
void BoostInfoComponent::StartCountdown()
{
    ColorCounts();
    countdown.Stop();
    if (IsActiveAndEnabled()) {
        countdown = StartRoutine(CountDown());
    }
}

// Asks the lab anew on each pass, so a craft that is finished, collected or replaced by another
// recipe ends the loop. The text then returns to the recipe's full time, which a card whose recipe
// is not in the lab gets at once.
Engine::Routine BoostInfoComponent::CountDown()
{
    while (IsBeingCrafted() && !FocusedLab()->IsComplete()) {
        ShowText(boostTimeText, App::Localizer().GetTimeString(TimeLeft(*FocusedLab()), timeFields));
        co_await Engine::Seconds(COUNTDOWN_STEP_SECONDS);
    }
    ShowText(boostTimeText, recipeDescription->FormattedTimeString());
}

void BoostInfoComponent::UpdateBoostInventory()
{
    // The network data may load before Setup has given a recipe.
    if (recipeDescription) {
        ShowNumber(craftingHeaderNumber, Inventory().QuantityInInventory(recipeDescription->Output));
    }
}

void BoostInfoComponent::OnInfoButtonClicked()
{
    // Read before the switch, because the description takes over the container's former state: if
    // the ingredients were shown, they go and the description comes.
    const bool showedIngredients = ingredientContainer->IsActiveSelf();
    ingredientContainer->SetActive(!showedIngredients);
    boostDescription->Owner().SetActive(showedIngredients);
    Engine::Input::Instance().NoteNewMeaning();
}

void BoostInfoComponent::PlayAnimation(std::string_view state)
{
    transitionAnimator->Play(state);
}

} // namespace Tessarine
