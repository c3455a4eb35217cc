/*
 * Runs the settings dialog: it opens the notification and legal dialogs, logs in and out of
 * Facebook and restores purchases. Login and restore are only started by a click; their results
 * come back later, through an event that refreshes the button and through HandleRestoreComplete.
 * The flag awaitingRestoreResult spans the wait, blocking a second restore and the close button. A
 * veil event is sent at the start, and its counterpart when the dialog is destroyed.
 */
#include "shell/settings/SettingsMapDialog.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/localization/LocalText.h"
#include "content/items/InventoryItem.h"
#include "engine/core/WhileAlive.h"
#include "engine/input/Input.h"
#include "engine/ui/Label.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "social/SocialFactory.h"
#include "store/OfferDescription.h"
#include "store/purchase/IMTX.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

/// Raises each upgrade to what was bought of it. Nothing is lowered, and nothing consumable is granted again.
void RestoreUpgrades(const std::vector<OfferDescription*>& offers)
{
    // Adds up quantities per item first, since several offers may hold the same one. Offers with 1
    // and 2 of an upgrade make 3; with 1 in the inventory, 2 are missing.
    Engine::OrderedMap<const InventoryItem*, int> bought;
    for (const OfferDescription* offer : offers) {
        for (const OfferDescription::ItemEntry& entry : offer->InventoryItems) {
            bought[entry.Item] += entry.Quantity;
        }
    }
    Meta::IPlayerInventory& inventory = Inventory();
    for (const auto& [item, quantity] : bought) {
        const int missing = quantity - inventory.QuantityInInventory(item);
        // The cast gives null for items that aren't upgrades: a low count of those may just mean
        // they were used. With 3 bought and 5 owned, missing is -2 and nothing happens.
        if (dynamic_cast<const IUpgradeItem*>(item) && missing > 0) {
            inventory.Upgrade(item, missing);
        }
    }
}

} // namespace

void SettingsMapDialog::Describe(Engine::Fields<SettingsMapDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("notificationsDialogPrefab", &SettingsMapDialog::notificationsDialogPrefab);
    fields.Add("legalDialogPrefab", &SettingsMapDialog::legalDialogPrefab);
    fields.Add("buttonText", &SettingsMapDialog::buttonText);
    fields.Method("OnNotificationsClick", &SettingsMapDialog::OnNotificationsClick);
    fields.Method("OnLegalClick", &SettingsMapDialog::OnLegalClick);
    fields.Method("OnRestoreClick", &SettingsMapDialog::OnRestoreClick);
    fields.Method("OnFacebookClick", &SettingsMapDialog::OnFacebookClick);
}

void SettingsMapDialog::OnFirstRun()
{
    // Without a caption the listener isn't added either, so RefreshAccountButton is never called
    // with an empty handle.
    if (buttonText) {
        ISocial& facebook = SocialFactory::Facebook();
        buttonText->Owner().Parent()->SetActive(facebook.IsCompliantForSocialFeatures());
        facebook.OnSocialNetworkLoginChanged.Add(this, [this](auto, auto) {
            RefreshAccountButton();
            // The same button now does the opposite: after a login, its next press logs out.
            Engine::Input::Instance().IgnoreHastyPresses();
        });
        RefreshAccountButton();
    }
    // Sent with or without an account button. OnDestroy sends the counterpart, so an early return
    // above would upset the pair.
    App::EventManager().SendEvent<Events::ScreenVeilEnabled>();
}

void SettingsMapDialog::OnDestroy()
{
    App::EventManager().SendEvent<Events::ScreenVeilDisabled>();
}

void SettingsMapDialog::OnCloseClick()
{
    if (!awaitingRestoreResult) {
        Close();
    }
}

void SettingsMapDialog::Open(Engine::Handle<Engine::SceneObject> prefab) const
{
    // A late click on a dialog that is already closing opens nothing.
    if (!IsClosing()) {
        DialogManager::Instance()->ShowDialog(prefab);
    }
}

void SettingsMapDialog::OnRestoreClick()
{
    // The exchange sets the flag and returns its old value: the first press gets false and goes
    // on, a second gets true and stops. IsClosing is tested first, so a closing dialog leaves the
    // flag alone.
    if (IsClosing() || std::exchange(awaitingRestoreResult, true)) {
        return;
    }
    // The answer may come after the dialog is gone, so the callback is tied to the dialog's life
    // instead of holding a bare pointer.
    MTX::GetManager().RestorePurchases(Engine::WhileAlive(this, &SettingsMapDialog::HandleRestoreComplete));
}

void SettingsMapDialog::HandleRestoreComplete(bool success, const std::vector<OfferDescription*>& offers)
{
    // Cleared before the result is looked at, so the dialog can be closed after a failure too.
    awaitingRestoreResult = false;
    if (!success) {
        DialogManager::Instance()->ShowLocalizedErrorDialog("RestorePurchasesErrorTitle", "RestorePurchasesErrorText",
                                                            "ButtonContinue");
        return;
    }
    // Upgrades are raised before the message appears. An empty list raises nothing, but the player
    // still sees the message that the restore is complete.
    RestoreUpgrades(offers);
    DialogManager::Instance()->ShowGenericDialog({.title = Localized("RestorePurchasesCompleteTitle"),
                                                  .description = Localized("RestorePurchasesCompleteText"),
                                                  .exitButtonText = Localized("ButtonOK")});
}

void SettingsMapDialog::OnFacebookClick()
{
    if (!SocialFactory::CanAttemptSocialNetworkLogin()) {
        return;
    }
    ISocial& facebook = SocialFactory::Facebook();
    // The caption isn't touched here; it follows the login event, so it shows the actual state and
    // not the one asked for.
    if (facebook.IsAuthenticated()) {
        facebook.Logout();
    } else {
        facebook.Login();
    }
}

void SettingsMapDialog::RefreshAccountButton()
{
    const bool isLoggedIn = SocialFactory::Facebook().IsAuthenticated();
    App::Localizer().UpdateTextWithLocalizedString(*buttonText, isLoggedIn ? "ButtonLogout" : "ButtonFacebook");
}

} // namespace Tessarine
