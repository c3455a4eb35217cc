#pragma once

namespace Tessarine {

/// If the setting "cheats.showButton" is true, has the Hud show its cheat button as soon as there is a Hud.
void ApplyCheatButtonSetting();

} // namespace Tessarine
