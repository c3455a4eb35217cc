/*
 * Puts the component types of the interface shell into the type registry that the caller passes
 * in: the screen-wide parts, the back key, scene buttons, dialogs and settings. No object is made
 * here and no state is kept. A type that is to join them needs its header above and a place in one
 * of the lists.
 */
#include "app/ui/ShellTypes.h"

#include "app/flow/SceneButtons.h"
#include "app/ui/BackButton.h"
#include "app/ui/Hud.h"
#include "app/ui/OffscreenManager.h"
#include "app/ui/ScreenFade.h"
#include "app/ui/dialogs/ConnectionPanels.h"
#include "app/ui/dialogs/Dialog.h"
#include "app/ui/dialogs/DialogManager.h"
#include "app/ui/legal/LegalDialogs.h"
#include "app/ui/legal/ToSAcceptanceDialog.h"
#include "app/ui/settings/NotificationsDialog.h"
#include "app/ui/settings/SettingsLabels.h"
#include "app/ui/settings/SettingsMapDialog.h"
#include "app/ui/settings/UiButtonMute.h"
#include "app/ui/widgets/RewardMoment.h"
#include "app/ui/widgets/input/DetectOutsideClick.h"
#include "engine/reflect/TypeRegistry.h"

namespace Tessarine {

void RegisterShellTypes(Engine::TypeRegistry& types)
{
    types.Add<Hud, ScreenFade, Ui::RegisterWithOffscreenManager>();
    types.Add<Meta::BackButton, Meta::BackButtonMonitor>();
    types.Add<UIButtonEnterGame, UIButtonGoToMap>();
    // Dialog goes in ahead of SettingsMapDialog below, whose Describe names it as its base.
    types.Add<DialogManager, Dialog, OpenDialog, FadeWhileCovered, GenericDialog, GenericYesNoDialog>();
    types.Add<NotConnectedDialog, ConnectionAlert, DetectOutsideClick, RewardMoment>();
    types.Add<ToSAcceptanceDialog, LegalDialog, UsageSharingDialog, AboutDialog>();
    types.Add<SettingsMapDialog, NotificationsDialog, UILabelPlayerID, UILabelBuildNumber, UiButtonMute>();
}

} // namespace Tessarine
