/*
 * Holds the online flag and spreads its changes: first to OnChanged at once, then to the
 * registered receiver as a later message. The native methods let the game register or ask for the
 * state directly.
 */
#include "standins/phone/NetworkMonitor.h"

#include <utility>

namespace StandIns {
namespace {

constexpr int STATUS_WIFI = 1;
constexpr int STATUS_NONE = 3;

} // namespace

void NetworkMonitor::SetOnline(bool isOnline)
{
    // Setting the same state again ends here, so nobody is told twice.
    if (std::exchange(online, isOnline) == isOnline) {
        return;
    }
    OnChanged(online);
    if (receiver) {
        receiver->SendLater(online ? "NetworkReachabilityWifi" : "NetworkReachabilityNone");
    }
}

Engine::NativeMethods NetworkMonitor::Methods()
{
    using Activity = const Engine::NativeObject&;
    using String = const std::string&;

    Engine::NativeMethods methods;
    methods.Add("registerNetworkMonitor", [this](Activity, String object, String method) {
        receiver = Receiver{object, method};
    });
    methods.Add("getNetworkStatus", [this](Activity, bool) { return online ? STATUS_WIFI : STATUS_NONE; });
    methods.Add("isNetworkReachable", [this] { return online; });
    return methods;
}

} // namespace StandIns
