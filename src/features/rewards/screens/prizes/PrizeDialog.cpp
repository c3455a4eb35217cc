/*
 * Pays pending prizes first and only then opens a dialog to show them, so closing or losing the
 * dialog cannot cost the player anything. The CheckAndCreate functions grant inside one combined
 * save and pass the resulting loot, null where nothing was pending, to Show. Show picks the prefab
 * and Load fills it, starting either a gift box or a reveal animation. Closing runs through an
 * optional fade to CloseDialog, which tells listeners and then destroys the dialog.
 */
#include "features/rewards/screens/prizes/PrizeDialog.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"
#include "features/rewards/screens/prizes/GiftboxController.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "profile/save/SaveTogether.h"
#include "tutorial/DialogSequence.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/widgets/motion/FadeCanvasGroup.h"

namespace Tessarine {

namespace {

/// Null when nothing is pending.
const PrizeDialog::Loot* GiveIfPending(const PrizeDialog::Table& table)
{
    // This check is what makes it harmless to call for a table with nothing to pay.
    if (!table.HasPendingReward()) {
        return nullptr;
    }
    // The loot must be fetched before the pending reward is cleared, because afterwards the table
    // has nothing left to say which prize it was.
    const PrizeDialog::Loot* loot = table.GetPendingReward();
    table.ClearPendingReward();
    loot->Give(loot->ItemQuantity);
    return loot;
}

void ShowLoot(const PrizeDialog::Loot& loot, Engine::Label& quantity, Engine::Image& icon)
{
    quantity.SetText(std::to_string(loot.ItemQuantity));
    icon.SetSprite(loot.SupplementalSprite);
    // The icon's object is switched on here, so a prefab can keep the icon of a prize that is not
    // being shown inactive.
    icon.Owner().SetActive(true);
}

} // namespace

void PrizeDialog::Describe(Engine::Fields<PrizeDialog>& fields)
{
    fields.Add("prizePrefab", &PrizeDialog::prizePrefab);
    fields.Add("prizeContainer", &PrizeDialog::prizeContainer);
    fields.Add("quantityText", &PrizeDialog::quantityText);
    fields.Add("iconImage", &PrizeDialog::iconImage);
    fields.Add("grandPrizeQuantityText", &PrizeDialog::grandPrizeQuantityText);
    fields.Add("grandPrizeIconImage", &PrizeDialog::grandPrizeIconImage);
    fields.Add("descriptionText", &PrizeDialog::descriptionText);
    fields.Add("regularLootTextKey", &PrizeDialog::regularLootTextKey);
    fields.Add("rareLootTextKey", &PrizeDialog::rareLootTextKey);
    fields.Add("prizeAnimator", &PrizeDialog::prizeAnimator);
    fields.Add("prizeRevealAnimName", &PrizeDialog::prizeRevealAnimName);
    fields.Add("giftboxController", &PrizeDialog::giftboxController);
    fields.Add("fadeCanvas", &PrizeDialog::fadeCanvas);
    fields.Method("OnCloseButtonClicked", &PrizeDialog::OnCloseButtonClicked);
}

Engine::Handle<PrizeDialog> PrizeDialog::CheckAndCreate(ObjectHandle prizeDialogPrefab,
                                                        ObjectHandle grandPrizeDialogPrefab, const Table& regularTable,
                                                        const Table& rareTable,
                                                        const std::function<void()>& onRarePrizeClaimed)
{
    const Loot* regularLoot = nullptr;
    const Loot* rareLoot = nullptr;
    // Both grants, the reset and the callback share one save, so a prize cannot be stored as paid
    // while still stored as pending. The lambda writes to the locals by reference, and Show reads
    // them right after.
    Persistence::SaveTogether([&] {
        regularLoot = GiveIfPending(regularTable);
        rareLoot = GiveIfPending(rareTable);
        if (rareLoot) {
            // Only a paid rare prize renews the loot on view; a regular one leaves it alone.
            rareTable.ResetVisibleLoot();
        }
        if (rareLoot && onRarePrizeClaimed) {
            // Called inside the save so that whatever the caller changes in the profile is stored
            // along with the prize.
            onRarePrizeClaimed();
        }
    });
    return Show(prizeDialogPrefab, grandPrizeDialogPrefab, regularLoot, rareLoot);
}

Engine::Handle<PrizeDialog> PrizeDialog::Show(ObjectHandle prizeDialogPrefab, ObjectHandle grandPrizeDialogPrefab,
                                              const Loot* regularLoot, const Loot* rareLoot)
{
    // An empty handle tells the caller that no dialog was opened, so it has to be checked before
    // use.
    if (!regularLoot && !rareLoot) {
        return {};
    }
    const auto dialog =
        DialogManager::Instance()->ShowDialog<PrizeDialog>(rareLoot ? grandPrizeDialogPrefab : prizeDialogPrefab);
    dialog->Load(regularLoot, rareLoot);
    return dialog;
}

void PrizeDialog::Load(const Loot* regularLoot, const Loot* rareLoot)
{
    const ILocalizer& localizer = App::Localizer();
    if (regularLoot) {
        ShowLoot(*regularLoot, *quantityText, *iconImage);
        localizer.UpdateTextWithLocalizedString(*descriptionText, regularLootTextKey,
                                                {{ILocalizer::ITEM_NAME, regularLoot->NamePlural()}});
    }
    // This comes second on purpose: both prizes write to the same description, so with both
    // present the rare text is the one that stays, while each keeps its own quantity and icon.
    if (rareLoot) {
        ShowLoot(*rareLoot, *grandPrizeQuantityText, *grandPrizeIconImage);
        localizer.UpdateTextWithLocalizedString(*descriptionText, rareLootTextKey);
    }
    // The animator is empty when a gift box does the reveal or when the display has none, and then
    // there is nothing to play.
    if (const auto animator = LoadDisplay(); animator && !prizeRevealAnimName.empty()) {
        animator->Play(prizeRevealAnimName);
    }
    if (fadeCanvas) {
        fadeCanvas->FadeIn();
    }
}

Engine::Handle<Engine::Animator> PrizeDialog::LoadDisplay()
{
    // The gift box takes precedence over both the prefab and the dialog's own animator. It must be
    // loaded before it is opened, since loading sets it back to idle.
    if (giftboxController) {
        giftboxController->LoadContent();
        giftboxController->SetState(GiftboxState::OpenBox);
        return {};
    }
    if (!prizePrefab) {
        return prizeAnimator;
    }
    const ObjectHandle display = Instantiate(prizePrefab, prizeContainer);
    // The new display takes its container's layer, so that it is drawn along with the rest of the
    // dialog.
    display->SetLayerRecursively(prizeContainer->Layer());
    display->SetLocalScale(1);
    return display->Find<Engine::Animator>();
}

void PrizeDialog::OnCloseButtonClicked()
{
    // The first click sets the flag and later ones return here, so clicking again during the fade
    // cannot start a second close.
    if (std::exchange(isClosing, true)) {
        return;
    }
    if (giftboxController) {
        giftboxController->SetState(GiftboxState::Remove);
    }
    if (fadeCanvas) {
        // The dialog has to live until the fade is over, because the callback uses it.
        fadeCanvas->FadeOut([this] { CloseDialog(); });
    } else {
        CloseDialog();
    }
}

void PrizeDialog::CloseDialog()
{
    // Listeners receive a reference to this dialog, so they are told before it is destroyed.
    OnClosed(*this);
    Destroy(Owner());
}

void DailyChallengePrizeDialog::Describe(Engine::Fields<DailyChallengePrizeDialog>& fields)
{
    // Brings in the base dialog's fields, which this class would otherwise not describe.
    fields.Base<PrizeDialog>();
    fields.Add("_tutorialForTemporalItem", &DailyChallengePrizeDialog::tutorialForTemporalItem);
}

Engine::Handle<PrizeDialog> DailyChallengePrizeDialog::CheckAndCreate(ObjectHandle prizeDialogPrefab,
                                                                      ObjectHandle grandPrizeDialogPrefab)
{
    const Table& dailyTable = *SurpriseLootTableItems::DailyChallengeLootTable();
    const Table& grandTable = *SurpriseLootTableItems::DailyChallengeGrandPrizeLootTable();
    const Loot* regularLoot = nullptr;
    const Loot* grandLoot = nullptr;
    // The same single save as in the base class, but the tables do the granting themselves and are
    // given a location for each prize. The stamp progress is reset only along with a paid grand
    // prize.
    Persistence::SaveTogether([&] {
        if (dailyTable.HasPendingReward()) {
            regularLoot = dailyTable.GrantPendingReward("DailyChallenge");
        }
        if (grandTable.HasPendingReward()) {
            grandLoot = grandTable.GrantPendingReward("DailyChallengeGrandPrize");
            grandTable.ResetVisibleLoot();
            Progress().ResetDailyChallengeProgress();
        }
    });
    return Show(prizeDialogPrefab, grandPrizeDialogPrefab, regularLoot, grandLoot);
}

void DailyChallengePrizeDialog::OnCloseButtonClicked()
{
    // The pointer is cleared as it is read, so the tutorial begins at most once however often the
    // button is clicked.
    if (DialogSequence* tutorial = std::exchange(tutorialForTemporalItem, nullptr)) {
        tutorial->Begin("Map");
    }
    PrizeDialog::OnCloseButtonClicked();
}

Engine::Handle<QuestionOfTheDayPrizeDialog> QuestionOfTheDayPrizeDialog::CheckAndCreate(ObjectHandle prizeDialogPrefab,
                                                                                        const Table& lootTable)
{
    // The one table serves as both regular and rare. The first grant clears its pending reward, so
    // the second finds none and the prize is shown as a regular one, without resetting the visible
    // loot.
    return PrizeDialog::CheckAndCreate(prizeDialogPrefab, prizeDialogPrefab, lootTable, lootTable)
        .As<QuestionOfTheDayPrizeDialog>();
}

} // namespace Tessarine
