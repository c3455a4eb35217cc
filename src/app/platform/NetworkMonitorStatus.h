#pragma once

namespace Tessarine {

/// How the phone is connected. The numbers are those of the native plug-in.
enum class NetworkMonitorStatus { Unknown, Wifi, Data3G, None };

} // namespace Tessarine
