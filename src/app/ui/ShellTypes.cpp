#include "app/ui/ShellTypes.h"

#include "app/flow/SceneButtons.h"
#include "app/ui/BackButton.h"
#include "app/ui/Hud.h"
#include "app/ui/OffscreenManager.h"
#include "app/ui/ScreenFade.h"
#include "app/ui/dialogs/Dialog.h"
#include "app/ui/dialogs/DialogManager.h"
#include "engine/reflect/TypeRegistry.h"

namespace Tessarine {

void RegisterShellTypes(Engine::TypeRegistry& types)
{
    types.Add<Hud, ScreenFade, Ui::RegisterWithOffscreenManager>();
    types.Add<Meta::BackButton, Meta::BackButtonMonitor>();
    types.Add<UIButtonEnterGame, UIButtonGoToMap>();
    types.Add<DialogManager, Dialog, OpenDialog, GenericDialog, GenericYesNoDialog>();
}

} // namespace Tessarine
