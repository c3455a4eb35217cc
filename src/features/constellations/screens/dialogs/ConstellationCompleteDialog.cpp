/*
 * Presents a completed constellation with its name, picture, star count and what it unlocks.
 * Initialize keeps the description and the callback, asks for the picture and fills in the rest at
 * once. The picture arrives later through OnImagePrefabLoaded, and artConceptId and art together
 * tell OnDestroy what has to be released. A dismissal runs the callback, pays the completion
 * rewards if that was left to the dialog, and then closes it.
 */
#include "features/constellations/screens/dialogs/ConstellationCompleteDialog.h"

#include "audio/AudioBindings.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/items/InventoryItem.h"
#include "engine/ui/Label.h"
#include "features/constellations/ConstellationDescription.h"
#include "features/constellations/ConstellationsController.h"
#include "features/constellations/screens/FirstOfKind.h"
#include "features/constellations/screens/StarRatio.h"
#include "features/constellations/screens/dialogs/ConstellationRewardItemCell.h"
#include "features/constellations/screens/dialogs/SubConstellationCompleteDialog.h"
#include "features/crafting/Recipes.h"
#include "features/crafting/screens/card/PowerFormula.h"
#include "features/rewards/screens/prizes/RewardEgg.h"
#include "profile/files/FileTransaction.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine::Ui {
namespace {

using Bundles::AssetBundleManager;
using CompleteDialog = ConstellationCompleteDialog;

} // namespace

void CompleteDialog::Describe(Engine::Fields<CompleteDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("titleText", &CompleteDialog::titleText);
    fields.Add("nameText", &CompleteDialog::nameText);
    fields.Add("bodyText", &CompleteDialog::bodyText);
    fields.Add("unlockNameText", &CompleteDialog::unlockNameText);
    fields.Add("powerFormula", &CompleteDialog::powerFormula);
    fields.Add("starCountText", &CompleteDialog::starCountText);
    fields.Add("showUnlockNameInBodyText", &CompleteDialog::showUnlockNameInBodyText);
    fields.Add("imageContainer", &CompleteDialog::imageContainer);
    fields.Add("rewardCellPrefab", &CompleteDialog::rewardCellPrefab);
    fields.Add("rewardEggPrefab", &CompleteDialog::rewardEggPrefab);
    fields.Add("GodRay", &CompleteDialog::GodRay);
    fields.Add("BoostUnlockGodRayPosition", &CompleteDialog::BoostUnlockGodRayPosition);
    fields.Add("ItemUnlockGodRayPosition", &CompleteDialog::ItemUnlockGodRayPosition);
    fields.Add("IconAwardContainer", &CompleteDialog::IconAwardContainer);
    fields.Method("OnDismissClicked", &CompleteDialog::OnDismissClicked);
}

void CompleteDialog::Initialize(const ConstellationDescription& description, std::function<void()> onDismissed,
                                Payer packPayer)
{
    // Only the address is kept, and it is read again on dismissal, so the description must outlive
    // the dialog. It has to be set before the Populate methods, which read it.
    constellationDescription = &description;
    dismissAction = std::move(onDismissed);
    payer = packPayer;
    App::Localizer().UpdateTextWithLocalizedString(*titleText, "Constellation_Complete_Dialog_Title");
    App::Localizer().UpdateTextWithString(*nameText, description.DisplayName());
    LoadImagePrefab(description.CompleteDialogConceptId());
    MakeCardPassive();
    PopulateStarCount();
    PopulateUnlockItem();
}

void CompleteDialog::LoadImagePrefab(const std::string& conceptId)
{
    // Stored before the request goes out, because OnDestroy needs the id to release the asset or
    // withdraw the request. An empty id means that nothing was asked for.
    artConceptId = conceptId;
    if (!conceptId.empty()) {
        AssetBundleManager::Instance()->LoadAsset<Engine::SceneObject>(conceptId,
                                                                       {this, &CompleteDialog::OnImagePrefabLoaded});
    }
}

void CompleteDialog::OnImagePrefabLoaded(const std::string&, ObjectHandle asset)
{
    if (asset) {
        art = Instantiate(asset, imageContainer);
    } else {
        // A failed load leaves nothing to release, and the empty id makes OnDestroy return early.
        artConceptId.clear();
    }
}

void CompleteDialog::OnDestroy()
{
    // Without a bundle manager or an id there is nothing to do. If the picture was given, the
    // loaded asset is released; if not, the request is still open and is withdrawn, so that its
    // callback does not reach a destroyed dialog.
    const auto bundles = AssetBundleManager::Instance();
    if (!bundles || artConceptId.empty()) {
        return;
    }
    if (art.WasGiven()) {
        bundles->UnloadAsset(artConceptId);
    } else {
        bundles->UnregisterRequest(artConceptId, {this, &CompleteDialog::OnImagePrefabLoaded});
    }
}

void CompleteDialog::MakeCardPassive()
{
    // The card is optional. Where there is one, it is only for looking at here, so its selection
    // button goes.
    if (powerFormula) {
        Destroy(powerFormula->Owner().Find<Kestro::Audio::AudioEventOnAnimationFrame>());
        powerFormula->RemoveSelectionButton();
    }
}

void CompleteDialog::PopulateStarCount()
{
    // The constellation is complete, so its total serves as both numbers: 12 stars read as 12/12.
    const int stars = constellationDescription->ConstellationStarCount();
    ShowStarRatio(*starCountText, stars, stars);
}

void CompleteDialog::PopulateUnlockItem()
{
    NameUnlockedItem();
    const RecipeDescription* recipe = UnlockedRecipe();
    // Depends on the recipe alone: the position for boosts is used even where the dialog has no
    // card to show the recipe on.
    GodRay->SetLocalPosition(recipe ? BoostUnlockGodRayPosition : ItemUnlockGodRayPosition);
    UIUtils::SafeSetActive(powerFormula, recipe != nullptr);
    // The exact opposite of the condition for the card below, so that either the card or the icons
    // are used. A recipe without a card falls back to the icons.
    UIUtils::SafeSetActive(IconAwardContainer, !recipe || !powerFormula);
    if (recipe && powerFormula) {
        powerFormula->SetRecipe(*recipe, false, true);
    } else if (HasConstellationCompleteRewards()) {
        SubConstellationCompleteDialog::PopulateRewards(*rewardCellPrefab, rewardEggPrefab, IconAwardContainer,
                                                        constellationDescription->ConstellationCompleteRewards);
    }
}

void CompleteDialog::NameUnlockedItem()
{
    // Only the first unlockable item is named, even if the constellation unlocks several.
    const auto* unlocked = FirstOfKind<IUnlockableItem>(constellationDescription->UnlockableItems);
    const ILocalizer& localizer = App::Localizer();
    if (unlocked && showUnlockNameInBodyText) {
        localizer.UpdateTextWithLocalizedString(*bodyText, "Constellation_Complete_Dialog_Body_With_Item_Name",
                                                {{ILocalizer::ITEM_NAME, unlocked->DisplayName()}});
    } else {
        localizer.UpdateTextWithLocalizedString(*bodyText, "Constellation_Complete_Dialog_Body");
    }
    // Independent of the choice above: a dialog with this label shows the name there, whether or
    // not the body text mentions it.
    if (unlocked && unlockNameText) {
        localizer.UpdateTextWithString(*unlockNameText, unlocked->DisplayName());
    }
}

const RecipeDescription* CompleteDialog::UnlockedRecipe() const
{
    const std::vector<Engine::Asset*>& unlocks = constellationDescription->UnlockableItems;
    // A recipe in the list itself takes precedence. Otherwise the first item that some recipe
    // produces decides: for a list of a hat and a bomb, where only the bomb can be crafted, the
    // recipe of the bomb is returned.
    if (const auto* recipe = FirstOfKind<RecipeDescription>(unlocks)) {
        return recipe;
    }
    // The search uses FindRecipeDescription as its test, where a null result means no match. It
    // yields the item and not the recipe, hence the second call below.
    const auto crafted = std::ranges::find_if(unlocks, FindRecipeDescription);
    return crafted != unlocks.end() ? FindRecipeDescription(*crafted) : nullptr;
}

const RecipeDescription* CompleteDialog::FindRecipeDescription(const Engine::Asset* item)
{
    const std::vector<RecipeDescription*>& recipes = Recipes::All()->Items();
    // Matches on what a recipe produces, not on the recipe itself; an item that no recipe produces
    // gives null.
    const auto found = std::ranges::find(recipes, item, &RecipeDescription::Output);
    return found != recipes.end() ? *found : nullptr;
}

bool CompleteDialog::HasConstellationCompleteRewards() const
{
    // The check for null lets a dialog be dismissed that was never given a description.
    return constellationDescription && !constellationDescription->ConstellationCompleteRewards.ItemCounts.empty();
}

void CompleteDialog::OnDismissClicked()
{
    // A further click while the dialog is closing would otherwise run the callback and pay the
    // rewards again.
    if (IsClosing()) {
        return;
    }
    if (dismissAction) {
        dismissAction();
    }
    // With any other payer the dialog only displays the rewards and grants nothing.
    if (payer == Payer::Dialog && HasConstellationCompleteRewards()) {
        // Lives to the end of this block, so it spans the whole grant and is over before the
        // dialog closes.
        const Persistence::FileTransaction transaction;
        ConstellationsController::GrantStaticRewards(constellationDescription->ConstellationCompleteRewards);
    }
    Close();
}

} // namespace Tessarine::Ui
