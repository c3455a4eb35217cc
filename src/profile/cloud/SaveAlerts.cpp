/*
 * Tells the player in dialogs that progress is not reaching the cloud or the disk. A failure
 * report starts a routine on the host, which waits for a quiet screen before it opens its dialog.
 * Where repeats are held back, flags settle that at the time of the report, since the dialog may
 * come much later. The flags for a missing network also live in the registry and so outlast the
 * run.
 */
#include "profile/cloud/SaveAlerts.h"

#include "app/App.h"
#include "app/localization/LocalText.h"
#include "app/platform/IPlugIns.h"
#include "engine/core/Log.h"
#include "engine/util/Text.h"
#include "shell/hud/Hud.h"
#include "social/SocialFactory.h"
#include "tutorial/FUEHelper.h"
#include "ui/dialogs/Dialog.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine::Persistence {

namespace {

constexpr const char* OTHER_DEVICE_KEY = "HasPlayedOnAnotherDevice";
constexpr const char* SHOW_ERROR_KEY = "ShowNetworkSaveError";
constexpr const char* ERROR_TITLE = "PersistenceAuthenticationErrorTitle";
constexpr const char* CONTINUE_TEXT = "PersistenceNoConnectionButtonContinue";

// A stored text that does not parse as a boolean reads as false, even where the default is "true".
bool ReadFlag(const char* key, const char* defaultText)
{
    return Engine::Text::ParseBool(App::PlugIns().GetValueFromRegistry(key, defaultText, false)).value_or(false);
}

void WriteFlag(const char* key, bool value)
{
    App::PlugIns().SaveValueToRegistry(key, value ? "true" : "false", false);
}

Engine::Routine WaitForQuietScreen()
{
    // Looks again once a second. The routines below use both instances without a check of their
    // own, because this wait ends only when they exist.
    while (!DialogManager::Instance() || !Hud::Instance() || FUEHelper::IsTutorialShowing()) {
        co_await Engine::Seconds(1);
    }
}

void HandleSaveErrorDialogResult(GenericYesNoDialog::DialogResult result, Engine::Handle<Engine::SceneObject> dialog)
{
    using enum GenericYesNoDialog::DialogResult;
    // Ticking the box stores false, which silences OnNetworkError in later runs too; clearing it
    // stores true. Neither closes the dialog, but every other result does.
    if (result == CheckboxSetOn || result == CheckboxSetOff) {
        WriteFlag(SHOW_ERROR_KEY, result == CheckboxSetOff);
    } else if (dialog) {
        dialog->Find<Dialog>()->Close();
    }
}

Engine::Routine TellOfNoConnection()
{
    co_await WaitForQuietScreen();
    // The handler has to be made before the dialog that it closes. Sharing the handle lets it see
    // the value filled in by the last statement; a plain copy would stay empty.
    const auto saveErrorDialog = std::make_shared<Engine::Handle<Engine::SceneObject>>();
    GenericYesNoDialog::Content content;
    content.mode = GenericYesNoDialog::DialogMode::WarningWithPreference;
    content.title = Localized("PersistenceNoConnectionTitle");
    content.description = Localized("PersistenceNoConnectionDescription");
    content.buttonText = Localized(CONTINUE_TEXT);
    content.checkboxText = Localized("PersistenceNoConnectionPreferenceCheckbox");
    content.showCloseButton = true;
    content.handler = [saveErrorDialog](auto result) { HandleSaveErrorDialogResult(result, *saveErrorDialog); };
    content.objectName = "ConnectionErrorDialog";
    *saveErrorDialog = DialogManager::Instance()->ShowGenericYesNoDialog(content, Hud::Instance()->ErrorDialogAnchor);
}

Engine::Routine TellOfRefusedLogin()
{
    co_await WaitForQuietScreen();
    DialogManager::Instance()->ShowLocalizedErrorDialog(ERROR_TITLE, "PersistenceAuthenticationErrorDesc",
                                                        CONTINUE_TEXT);
    // Does not wait for the player to close the dialog.
    SocialFactory::Facebook().Logout();
}

Engine::Routine TellOfOldAppVersion()
{
    co_await WaitForQuietScreen();
    DialogManager::Instance()->ShowGenericErrorDialog({
        .title = Localized(ERROR_TITLE),
        .description = Localized("PersistenceOldAppVersionErrorDesc"),
        .exitButtonText = Localized(CONTINUE_TEXT),
        .objectName = "DataVersionMismatchPopup",
        .callback = [] { App::PlugIns().ShowUpgradeDialog(true); },
    });
}

Engine::Routine TellOfUnsavedProgress()
{
    co_await WaitForQuietScreen();
    DialogManager::Instance()->ShowLocalizedErrorDialog("PersistenceUnsavedTitle", "PersistenceUnsavedDesc",
                                                        CONTINUE_TEXT);
}

} // namespace

void SaveAlerts::NoteOtherDevice()
{
    WriteFlag(OTHER_DEVICE_KEY, true);
}

void SaveAlerts::OnNetworkError()
{
    // With nothing stored, the first flag reads false and the second true, so a player of one
    // device is not bothered. A return during the tutorial leaves the session flag unset, and a
    // later failure can still be told.
    if (hasShownErrorThisSession || !ReadFlag(OTHER_DEVICE_KEY, "false") || !ReadFlag(SHOW_ERROR_KEY, "true") ||
        FUEHelper::IsTutorialShowing()) {
        return;
    }
    hasShownErrorThisSession = true;
    Engine::Log::Warning("There is no network: progress is saved on this device only");
    host->StartRoutine(TellOfNoConnection());
}

void SaveAlerts::ShowAuthenticationError()
{
    // Stays set until OnLogin, so further refusals of the same login are silent.
    if (std::exchange(hadErrorOnCurrentLogin, true)) {
        return;
    }
    Engine::Log::Warning("The cloud save has refused the player's login");
    host->StartRoutine(TellOfRefusedLogin());
}

void SaveAlerts::ShowOldAppVersionError()
{
    Engine::Log::Warning("The cloud save was written by a newer version of the game, and is off for this run");
    host->StartRoutine(TellOfOldAppVersion());
}

void SaveAlerts::ShowUnsavedProgress()
{
    // The host is tested first: without one the flag stays unset, and a later call can still show
    // the dialog.
    if (host && !std::exchange(hasShownUnsavedProgress, true)) {
        host->StartRoutine(TellOfUnsavedProgress());
    }
}

} // namespace Tessarine::Persistence
