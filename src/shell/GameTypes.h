#pragma once

namespace Tessarine {

/// Makes every component and asset class of the game known to data. Call it before any asset is loaded.
void RegisterGameTypes();

} // namespace Tessarine
