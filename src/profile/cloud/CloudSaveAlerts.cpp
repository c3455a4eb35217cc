/*
 * Decides which troubles of the cloud save are reported, and holds back repeats. Two flags in the
 * platform's registry carry over to later runs, while two members remember what has been reported
 * in this run and on this login.
 */
#include "profile/cloud/CloudSaveAlerts.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "engine/core/Log.h"
#include "engine/util/Text.h"

namespace Tessarine::Persistence {

namespace {

constexpr const char* OTHER_DEVICE_KEY = "HasPlayedOnAnotherDevice";
constexpr const char* SHOW_ERROR_KEY = "ShowNetworkSaveError";

bool ReadFlag(const char* key, const char* defaultText)
{
    // The default text is parsed like a stored one. Stored text that is no boolean reads as false,
    // even for the flag whose default is true.
    return Engine::Text::ParseBool(App::PlugIns().GetValueFromRegistry(key, defaultText, false)).value_or(false);
}

void WriteFlag(const char* key, bool value)
{
    App::PlugIns().SaveValueToRegistry(key, value ? "true" : "false", false);
}

} // namespace

void CloudSaveAlerts::NoteOtherDevice()
{
    WriteFlag(OTHER_DEVICE_KEY, true);
}

void CloudSaveAlerts::OnNetworkError()
{
    // The session flag comes first, so after one report the registry is not read again.
    if (hasShownErrorThisSession || !ReadFlag(OTHER_DEVICE_KEY, "false") || !ReadFlag(SHOW_ERROR_KEY, "true")) {
        return;
    }
    hasShownErrorThisSession = true;
    Engine::Log::Warning("There is no network: progress is saved on this device only");
    // TODO(app): show the no-connection dialog.
}

void CloudSaveAlerts::ShowAuthenticationError()
{
    // Sets the flag and tests its old value in one step; OnLogin clears it.
    if (std::exchange(hadErrorOnCurrentLogin, true)) {
        return;
    }
    Engine::Log::Warning("The cloud save has refused the player's login");
    // TODO(app): show the authentication dialog.
}

void CloudSaveAlerts::ShowOldAppVersionError()
{
    Engine::Log::Warning("The cloud save was written by a newer version of the game, and is off for this run");
    // TODO(app): show the old-version dialog.
}

} // namespace Tessarine::Persistence
