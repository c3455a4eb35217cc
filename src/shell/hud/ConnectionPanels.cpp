/*
 * Reacts to two connection problems: a missing Facebook login, which a click tries to mend, and a
 * failed charm download, which an alert reports. The alert decides on its own visibility each time
 * it is enabled, and a click opens the error dialog.
 */
#include "shell/hud/ConnectionPanels.h"

#include "features/charms/CharmWidget.h"
#include "shell/loading/AssetErrorDialog.h"
#include "social/SocialHelpers.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {

void NotConnectedDialog::Describe(Engine::Fields<NotConnectedDialog>& fields)
{
    fields.Method("HandleFacebookConnectClick", &NotConnectedDialog::HandleFacebookConnectClick);
}

void NotConnectedDialog::HandleFacebookConnectClick()
{
    LogInIfPossible();
}

void ConnectionAlert::Describe(Engine::Fields<ConnectionAlert>& fields)
{
    fields.Add("background", &ConnectionAlert::background);
    fields.Add("dialogPrefab", &ConnectionAlert::dialogPrefab);
    fields.Add("dialogParent", &ConnectionAlert::dialogParent);
    fields.Method("OnClick", &ConnectionAlert::OnClick);
}

void ConnectionAlert::OnEnable()
{
    // Without a failure the alert switches its own object off again. A later failure shows only
    // once something enables the object anew.
    const bool hasFailed = CharmWidget::GetAllCharmsDownloadFailure();
    background->SetActive(hasFailed);
    Owner().SetActive(hasFailed);
}

void ConnectionAlert::OnClick()
{
    const auto dialog = DialogManager::Instance()->ShowDialog<AssetErrorDialog>(dialogPrefab);
    if (dialogParent) {
        // Keeping the world placement stops the dialog from jumping when its parent changes.
        dialog->Owner().SetParent(dialogParent, Engine::Keep::World);
    }
    dialog->SetAsPreloadDialog(false);
}

} // namespace Tessarine
