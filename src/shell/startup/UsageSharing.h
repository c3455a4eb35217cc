#pragma once

namespace Tessarine {

/// The entry of the phone's store that holds the player's choice about usage tracking.
inline constexpr const char* USAGE_SHARING_KEY = "UsageSharing";

/// True unless the player has switched it off.
bool IsUsageSharingAllowed();

} // namespace Tessarine
