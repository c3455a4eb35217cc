#include "app/ui/settings/SettingsMapDialog.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/ui/dialogs/DialogManager.h"
#include "engine/ui/Label.h"

namespace Tessarine {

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
    // TODO(social): when buttonText is set, show its parent only if IsCompliantForSocialFeatures, and keep it at "ButtonLogout" or "ButtonFacebook" as the login changes.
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
    if (!IsClosing()) {
        DialogManager::Instance()->ShowDialog(prefab);
    }
}

void SettingsMapDialog::OnRestoreClick()
{
    // TODO(store): unless closing, set awaitingRestoreResult and call RestorePurchases with HandleRestoreComplete, which is still to be written; its strings exist.
}

void SettingsMapDialog::OnFacebookClick()
{
    // TODO(social): if CanAttemptSocialNetworkLogin, log out or in.
}

} // namespace Tessarine
