/*
 * Adds the shell's classes to the registry it is given, as template arguments and grouped by the
 * part of the shell they serve. It makes no objects itself, and the registry belongs to the
 * caller. `RegisterGameTypes` runs it together with the functions of the other areas.
 */
#include "shell/ShellTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "shell/TzvApp.h"
#include "shell/flow/HomeMenu.h"
#include "shell/flow/SceneButtons.h"
#include "shell/hud/CheatHooks.h"
#include "shell/hud/ConnectionPanels.h"
#include "shell/hud/Hud.h"
#include "shell/hud/OffscreenManager.h"
#include "shell/legal/LegalDialogs.h"
#include "shell/legal/ToSAcceptanceDialog.h"
#include "shell/loading/AllAssetDownloadController.h"
#include "shell/loading/AssetErrorDialog.h"
#include "shell/loading/DownloadObb.h"
#include "shell/loading/FatalErrorScreen.h"
#include "shell/loading/InterstitialLoadingSpinner.h"
#include "shell/loading/LoadingScreen.h"
#include "shell/loading/SplashContentDownloadHelper.h"
#include "shell/loading/TipsController.h"
#include "shell/settings/NotificationsDialog.h"
#include "shell/settings/SettingsLabels.h"
#include "shell/settings/SettingsMapDialog.h"
#include "shell/settings/UiButtonMute.h"
#include "shell/startup/CleanupMemory.h"
#include "shell/startup/HockeyAppInitializer.h"
#include "shell/startup/SceneTrampoline.h"

namespace Tessarine {

void RegisterShellTypes(Engine::TypeRegistry& types)
{
    using namespace Bundles;
    // The directive above lets names from `Bundles` stand here unqualified; those from `Ui` and
    // `Loading` are still written out.
    types.Add<TzvApp, SceneTrampoline, HockeyAppInitializer, CrashReporter, CleanupMemory>();
    types.Add<HomeMenu, HomeMenuLoader, SendMainMenuLoadedMessage, UIButtonEnterGame, UIButtonGoToMap>();
    types.Add<Hud, CheatHooks, Ui::RegisterWithOffscreenManager, NotConnectedDialog, ConnectionAlert>();
    types.Add<AllAssetDownloadController, SplashContentDownloadHelper, AssetErrorDialog, DownloadObb>();
    types.Add<LoadingScreen, TipsController, Loading::InterstitialLoadingSpinner, Loading::FatalErrorScreen>();
    types.Add<ToSAcceptanceDialog, LegalDialog, UsageSharingDialog, AboutDialog>();
    // Labels and buttons are listed beside the dialogs because each class needs an entry of its
    // own. Registering a dialog does not bring in the parts placed on it.
    types.Add<SettingsMapDialog, NotificationsDialog, UILabelPlayerID, UILabelBuildNumber, UiButtonMute>();
}

} // namespace Tessarine
