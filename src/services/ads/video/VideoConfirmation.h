#pragma once

#include "ui/dialogs/GenericDialog.h"

namespace Tessarine {

/// Asks whether to watch a video for what the localised text promises. The dialog goes after any answer, and reports
/// only one. The handler can outlive its caller, so it must capture a handle.
Engine::Handle<Engine::SceneObject>
ShowVideoConfirmation(std::string text, std::function<void(GenericYesNoDialog::DialogResult)> handler);

} // namespace Tessarine
