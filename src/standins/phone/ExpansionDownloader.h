#pragma once

#include "engine/native/NativeBridge.h"

namespace StandIns {

/// The phone's expansion-file downloader. Its external storage is phone/storage in the player's folder, and what its
/// shop delivers, a frame after it is asked, is an empty archive: the desktop game has nothing to add.
Engine::NativeMethods ExpansionDownloaderMethods();

} // namespace StandIns
