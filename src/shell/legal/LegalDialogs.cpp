/*
 * Runs the legal menu and the two dialogs that it opens, one for usage sharing and one about the
 * game. The tracking component's enabled flag is the state they share: LegalDialog words its
 * button by it, and UsageSharingDialog words its question by it and turns it over on a yes.
 * LegalDialog hands its RefreshText to the usage-sharing dialog as a callback, so the button is
 * reworded once the question has been answered. AboutDialog fills its labels by itself and renews
 * the player's id when social data arrives.
 */
#include "shell/legal/LegalDialogs.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "app/platform/IPlugIns.h"
#include "engine/core/WhileAlive.h"
#include "engine/ui/Label.h"
#include "engine/util/Text.h"
#include "profile/save/GamePersistableManager.h"
#include "profile/save/ID.h"
#include "sdk/tracking/CorvelBridge_Tracking.h"
#include "shell/legal/LegalLinkLocator.h"
#include "shell/settings/VidraManager.h"
#include "shell/startup/UsageSharing.h"
#include "social/SocialFactory.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {

using Legal::LegalLinkLocator;

void LegalDialog::Describe(Engine::Fields<LegalDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("usageSharingText", &LegalDialog::usageSharingText);
    fields.Add("aboutDialogPrefab", &LegalDialog::aboutDialogPrefab);
    fields.Add("usageSharingDialogPrefab", &LegalDialog::usageSharingDialogPrefab);
    fields.Add("ImpressumButton", &LegalDialog::ImpressumButton);
    fields.Method("OnPaCPClick", &LegalDialog::OnPaCPClick);
    fields.Method("OnUAClick", &LegalDialog::OnUAClick);
    fields.Method("OnImpressumClick", &LegalDialog::OnImpressumClick);
    fields.Method("OnOtherClick", &LegalDialog::OnOtherClick);
    fields.Method("OnUsageSharingClicked", &LegalDialog::OnUsageSharingClicked);
    fields.Method("OnAboutClicked", &LegalDialog::OnAboutClicked);
}

void LegalDialog::OnFirstRun()
{
    // Either condition is enough: the country being Germany, or the language code being "de" in
    // upper or lower case. Elsewhere the button keeps the state that its prefab gives it, since
    // nothing here switches it off.
    if (App::Localizer().IsGermany() || Engine::Text::EqualsIgnoreCase(App::PlugIns().GetCurrLanguageCode(), "de")) {
        ImpressumButton->SetActive(true);
    }
    RefreshText();
}

void LegalDialog::RefreshText()
{
    // The caption names what a click would lead to, not the present state, so tracking that is on
    // gets the "Disable" text.
    const char* id = CorvelBridge_Tracking::GetComponent().IsEnabled() ? "LegalDialogDisableUsageSharing"
                                                                       : "LegalDialogEnableUsageSharing";
    App::Localizer().UpdateTextWithLocalizedString(*usageSharingText, id);
}

void LegalDialog::OnPaCPClick()
{
    LegalLinkLocator::Open(LegalLinkLocator::GetPaCPLink());
}

void LegalDialog::OnUAClick()
{
    LegalLinkLocator::Open(LegalLinkLocator::GetUALink());
}

void LegalDialog::OnImpressumClick()
{
    LegalLinkLocator::Open(LegalLinkLocator::GetImpressumLink());
}

void LegalDialog::OnOtherClick()
{
    VidraManager::OpenHelp();
}

void LegalDialog::OnUsageSharingClicked()
{
    // The callback runs on a no as well, where RefreshText just sets the same caption again.
    UsageSharingDialog::Create(usageSharingDialogPrefab, Engine::WhileAlive(this, &LegalDialog::RefreshText));
}

void LegalDialog::OnAboutClicked()
{
    DialogManager::Instance()->ShowDialog(aboutDialogPrefab);
}

void UsageSharingDialog::Describe(Engine::Fields<UsageSharingDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("title", &UsageSharingDialog::title);
    fields.Add("legalText", &UsageSharingDialog::legalText);
    fields.Add("confirmationText", &UsageSharingDialog::confirmationText);
    fields.Method("OnYesButtonClicked", &UsageSharingDialog::OnYesButtonClicked);
    fields.Method("OnNoButtonClicked", &UsageSharingDialog::OnNoButtonClicked);
}

Engine::Handle<Engine::SceneObject> UsageSharingDialog::Create(Engine::Handle<Engine::SceneObject> prefab,
                                                               std::function<void()> callback)
{
    const Engine::Handle<Engine::SceneObject> object = DialogManager::Instance()->ShowDialog(prefab);
    // If the prefab has no such component, the callback is dropped and the object is returned all
    // the same.
    if (const auto dialog = object->Find<UsageSharingDialog>()) {
        // Set after ShowDialog has returned, so code that runs while the dialog is being shown
        // cannot count on it.
        dialog->HandleUsageSharingSettingChange = std::move(callback);
    }
    return object;
}

void UsageSharingDialog::OnFirstRun()
{
    const ILocalizer& localizer = App::Localizer();
    // Title, body and prompt must all follow the same reading of the flag, or the question would
    // contradict itself.
    const bool isOn = CorvelBridge_Tracking::GetComponent().IsEnabled();
    localizer.UpdateTextWithLocalizedString(*title, isOn ? DisableTitle : EnableTitle);
    localizer.UpdateTextWithLocalizedString(*legalText, isOn ? DisableBody : EnableBody);
    localizer.UpdateTextWithLocalizedString(*confirmationText, isOn ? DisablePrompt : EnablePrompt);
}

void UsageSharingDialog::OnYesButtonClicked()
{
    // The new state is the opposite of the current one: with tracking on, isOn becomes false, and
    // that value goes both to the tracking component and to the registry.
    const bool isOn = !CorvelBridge_Tracking::GetComponent().IsEnabled();
    CorvelBridge_Tracking::GetComponent().SetEnabled(isOn);
    App::PlugIns().SaveValueToRegistry(USAGE_SHARING_KEY, Engine::Text::FromBool(isOn), true);
    // A yes ends like a no, with the callback and the closing. It has to come after SetEnabled,
    // because the callback reads the flag to choose the button's caption.
    OnNoButtonClicked();
}

void UsageSharingDialog::OnNoButtonClicked()
{
    // Calling an empty std::function throws, and a dialog that was not opened through Create may
    // have no callback.
    if (HandleUsageSharingSettingChange) {
        HandleUsageSharingSettingChange();
    }
    Close();
}

void AboutDialog::Describe(Engine::Fields<AboutDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("buildNumberText", &AboutDialog::buildNumberText);
    fields.Add("userIdText", &AboutDialog::userIdText);
    fields.Add("deviceModleText", &AboutDialog::deviceModleText);
}

void AboutDialog::OnFirstRun()
{
    App::Localizer().UpdateTextWithLocalizedString(*buildNumberText, "BuildString",
                                                   {{ILocalizer::VERSION, App::PlugIns().GetVersionStringPretty()}});
    deviceModleText->SetText(App::PlugIns().GetDeviceName());
    // The id is filled in again when Facebook's data has loaded, since it may have changed by
    // then.
    SocialFactory::Facebook().OnSocialNetworkDataLoaded.Add(this, [this](SocialNetwork) { Refresh(); });
    // Shows the present id at once instead of waiting for the event.
    Refresh();
}

void AboutDialog::Refresh()
{
    App::Localizer().UpdateTextWithLocalizedString(
        *userIdText, "PlayerID",
        {{ILocalizer::PLAYERID, Persistence::GamePersistableManager::PlayerID().StringValue()}});
}

} // namespace Tessarine
