/*
 * Drives the pictures around a craft: result icons, an effect created on enable, the gems and the
 * background gradient. The storm controller is told which recipe to show, and lights its gems one
 * after another in a routine that HideAllGems cuts short. The background listens to crafting
 * events instead, and reads the focused lab itself after it is enabled or the dialog opens. Its
 * flashing is a separate routine, tied to the working look.
 */
#include "features/crafting/screens/panel/CraftingScenery.h"

#include "content/descriptors/Descriptor.h"
#include "content/maps/InventoryItems.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/util/Random.h"
#include "ui/widgets/gradients/MultiStateUIGradient.h"

namespace Tessarine {

using namespace Crafting;
using Ui::CraftingBackgroundController;

namespace {

// Waited after each map entry, lit or not: with 6 entries the third is reached after 0.4 s, and
// the routine ends after 1.2 s.
constexpr float SECONDS_BETWEEN_GEMS = 0.2f;
// The second and third icons are shown at exactly this output quantity; a recipe that yields 1 or
// 2 hides both.
constexpr int RESULT_ICONS = 3;

} // namespace

void RecipeBoostIcon::Describe(Engine::Fields<RecipeBoostIcon>& fields)
{
    fields.Add("recipeName", &RecipeBoostIcon::recipeName);
    fields.Add("mainIcon", &RecipeBoostIcon::mainIcon);
}

void RecipeBoostIcon::SetBoost(const RecipeDescription& recipe)
{
    ShowText(recipeName, recipe.DisplayName());
    mainIcon->SetSprite(recipe.Output->GetIcon());
}

void EmptryCraftingEffectState::Describe(Engine::Fields<EmptryCraftingEffectState>& fields)
{
    fields.Add("effectPrefab", &EmptryCraftingEffectState::effectPrefab);
}

void EmptryCraftingEffectState::OnEnable()
{
    effect = Instantiate(effectPrefab, Owner());
    effect->SetAsFirstSibling();
}

void CraftingStormController::RecipeInputMapObject::Describe(Engine::Fields<RecipeInputMapObject>& fields)
{
    fields.Add("InventoryItem", &RecipeInputMapObject::item);
    fields.Add("RecipeItem", &RecipeInputMapObject::RecipeItem);
}

void CraftingStormController::Describe(Engine::Fields<CraftingStormController>& fields)
{
    using Self = CraftingStormController;
    fields.Add("BlueGemInProgress", &Self::BlueGemInProgress);
    fields.Add("RedGemInProgress", &Self::RedGemInProgress);
    fields.Add("WhiteGemInProgress", &Self::WhiteGemInProgress);
    fields.Add("YellowGemInProgress", &Self::YellowGemInProgress);
    fields.Add("GreenGemInProgress", &Self::GreenGemInProgress);
    fields.Add("PurpleGemInProgress", &Self::PurpleGemInProgress);
    fields.Add("OrangeGemInProgress", &Self::OrangeGemInProgress);
    fields.Add("RecipeInputMap", &Self::RecipeInputMap);
    fields.Add("CraftingResult1", &Self::CraftingResult1);
    fields.Add("CraftingResult2", &Self::CraftingResult2);
    fields.Add("CraftingResult3", &Self::CraftingResult3);
}

void CraftingStormController::PlayCraftingUse(const RecipeDescription& recipe)
{
    StartRoutine(StaggerGems(recipe.Inputs));
}

// Takes the inputs by value because the routine outlives the call that started it, and the copy
// stays with it across the waits. Entries whose item the recipe does not use are switched off on
// the way, so gems of an earlier craft do not stay lit. RecipeInputMap must not change while this
// runs.
Engine::Routine CraftingStormController::StaggerGems(std::vector<Descriptor*> inputs)
{
    for (const RecipeInputMapObject& entry : RecipeInputMap) {
        ShowGemInProgress(entry.item, std::ranges::count(inputs, entry.RecipeItem) > 0);
        co_await Engine::Seconds(SECONDS_BETWEEN_GEMS);
    }
}

void CraftingStormController::HideAllGems()
{
    // Comes first, or a routine still going through the map would light gems again after they were
    // hidden.
    StopAllRoutines();
    for (const RecipeInputMapObject& entry : RecipeInputMap) {
        ShowGemInProgress(entry.item, false);
    }
}

void CraftingStormController::ShowGemInProgress(const InventoryItem* item, bool show)
{
    GemOf(item)->SetActive(show);
}

// Compares items by address. Whatever is not among the six pairs, null included, falls to the
// white gem, so a map entry for a further colour switches the white one until it has a pair here.
CraftingStormController::ObjectHandle CraftingStormController::GemOf(const InventoryItem* item) const
{
    const std::pair<const InventoryItem*, ObjectHandle> gems[] = {
        {InventoryItems::BlueHaloGem(), BlueGemInProgress},     {InventoryItems::RedHaloGem(), RedGemInProgress},
        {InventoryItems::GreenHaloGem(), GreenGemInProgress},   {InventoryItems::PurpleHaloGem(), PurpleGemInProgress},
        {InventoryItems::YellowHaloGem(), YellowGemInProgress}, {InventoryItems::OrangeHaloGem(), OrangeGemInProgress},
    };
    for (const auto& [candidate, gem] : gems) {
        if (candidate == item) {
            return gem;
        }
    }
    return WhiteGemInProgress;
}

void CraftingStormController::ShowResults(const RecipeDescription& recipe)
{
    CraftingResult1->SetBoost(recipe);
    for (const auto& result : {CraftingResult2, CraftingResult3}) {
        result->SetBoost(recipe);
        result->Owner().SetActive(recipe.OutputQuantity == RESULT_ICONS);
    }
}

void CraftingBackgroundController::Describe(Engine::Fields<CraftingBackgroundController>& fields)
{
    using Self = CraftingBackgroundController;
    fields.Add("gradient", &Self::gradient);
    fields.Add("transitionDuration", &Self::transitionDuration);
    fields.Add("minPauseBetweenFlashes", &Self::minPauseBetweenFlashes);
    fields.Add("maxPauseBetweenFlashes", &Self::maxPauseBetweenFlashes);
    fields.Add("flashInDuration", &Self::flashInDuration);
    fields.Add("flashOutDuration", &Self::flashOutDuration);
}

void CraftingBackgroundController::OnEnable()
{
    // Set before the check, so the gradient has a look even when the app is not ready. In that
    // case this enable neither subscribes to events nor reads the lab.
    gradient->SnapToState(backgroundStateEmpty);
    if (!App::Instance().IsInitialized()) {
        return;
    }
    listening.To<Events::CraftingStarted>([this] { SetCraftingStarted(); });
    listening.To<Events::CraftingFinished>([this] { SetCraftingFinished(); });
    listening.To<Events::CraftingRedeemed>([this] { SetCraftingCollected(); });
    listening.To<Events::CraftingDeeplink>([this] { SetCraftingSelected(); });
    listening.To<Events::CraftingDialogOpened>([this] { StartRoutine(SnapNextFrame()); });
    StartRoutine(SnapNextFrame());
}

// Each flash ends on the working look, so the loop may run only together with that one; any other
// look stops it before it can paint over the gradient.
void CraftingBackgroundController::BlendTo(const std::string& look)
{
    gradient->TransitionToState(look, transitionDuration);
    SetFlashEnabled(look == backgroundStateWorking);
}

// Puts off reading the lab to the end of the frame, so that changes made earlier in the same frame
// are seen.
Engine::Routine CraftingBackgroundController::SnapNextFrame()
{
    co_await Engine::EndOfFrame();
    SnapToCurrentState();
}

// Jumps without a blend, unlike BlendTo. A busy lab gives the working look until its craft is
// complete and the collect look after that; a lab that is not busy gives the empty one.
void CraftingBackgroundController::SnapToCurrentState()
{
    const ICraftLab* lab = FocusedLab();
    if (IsBusy(lab)) {
        gradient->SnapToState(lab->IsComplete() ? backgroundStateCollect : backgroundStateWorking);
    } else {
        gradient->SnapToState(backgroundStateEmpty);
    }
    SetFlashEnabled(IsRunning(lab));
}

// Can be called again with the same value: a running loop is left alone, so its random pause does
// not start over and no second loop joins it.
void CraftingBackgroundController::SetFlashEnabled(bool enabled)
{
    if (!enabled) {
        flashes.Stop();
    } else if (!flashes.IsRunning()) {
        flashes = StartRoutine(Flash());
    }
}

// Has no end of its own and runs until it is stopped. The second wait covers the transition, so
// the next pause counts from its end: a pause of 3 s with 0.1 s in and 0.4 s out puts 3.5 s
// between the starts of two flashes.
Engine::Routine CraftingBackgroundController::Flash()
{
    for (;;) {
        co_await Engine::Seconds(Engine::Random::Range(minPauseBetweenFlashes, maxPauseBetweenFlashes));
        gradient->DoMultipleTransitions({backgroundStateFlash, backgroundStateWorking},
                                        {flashInDuration, flashOutDuration});
        co_await Engine::Seconds(flashInDuration + flashOutDuration);
    }
}

} // namespace Tessarine
