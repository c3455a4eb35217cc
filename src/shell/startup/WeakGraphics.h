#pragma once

namespace Tessarine {

/// On the few graphics processors that cannot fill their own screen, runs the game at half the resolution.
void HalveResolutionOnWeakGraphics();

} // namespace Tessarine
