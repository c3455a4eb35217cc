/*
 * Logs a failed load, takes the loading screen away and asks the player whether to retry or leave.
 * The answer closes the dialog first. Anything but Yes then leads to the main menu, and Yes calls
 * `retry` only if the map that was there at the failure still exists.
 */
#include "map/MapLoadFailure.h"

#include "app/App.h"
#include "app/flow/ISceneNavigator.h"
#include "app/localization/LocalText.h"
#include "engine/core/Log.h"
#include "map/MapController.h"
#include "shell/hud/Hud.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"

#include <memory>

namespace Tessarine::Map {

void ReportMapLoadFailure(const std::string& conceptID, std::function<void()> retry)
{
    Engine::Log::Error("The map could not load \"{}\"", conceptID);
    // A map that is still starting lies behind the loading screen.
    Hud::Instance()->DoCinematicLoadingOutro();
    Hud::Instance()->BlockUI(false);

    // The handler is built before the dialog exists, so the two share this holder: it is filled
    // below and read when the answer comes.
    const auto dialog = std::make_shared<Engine::Handle<Engine::SceneObject>>();
    const auto onAnswer = [dialog, retry, map = MapController::Instance()](GenericYesNoDialog::DialogResult answer) {
        LeaveInMotion(*dialog);
        if (answer != GenericYesNoDialog::DialogResult::YesButtonClicked) {
            App::SceneNavigator().GoToMainMenu();
        } else if (map) {
            retry();
        }
    };
    *dialog = DialogManager::Instance()->ShowGenericYesNoDialog({
        .title = Localized("MapLoadErrorTitle"),
        .description = Localized("MapLoadErrorText"),
        .buttonText = Localized("MapLoadErrorRetry"),
        .secondButtonText = Localized("MapLoadErrorLeave"),
        .handler = onAnswer,
        .objectName = "MapLoadErrorDialog",
    });
}

} // namespace Tessarine::Map
