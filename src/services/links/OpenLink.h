#pragma once

#include <string>

namespace Tessarine {

/// The game's own schemes. Only the second may be used by other apps.
inline constexpr const char* INTERNAL_LINK_SCHEME = "tzvvales";
inline constexpr const char* EXTERNAL_LINK_SCHEME = "tzvvales-ext";
inline constexpr const char* PLATFORM_LINK_SCHEME = "tzvvales-android";

/// Opens an address that came from outside, if it is on the web or in one of the game's own schemes.
bool OpenLink(const std::string& url);

} // namespace Tessarine
