#pragma once

#include "engine/core/Event.h"
#include "engine/native/NativeBridge.h"
#include "standins/phone/Receiver.h"

#include <optional>

namespace StandIns {

/// The phone's connection, which is wireless or absent, and the game's subscription to its changes.
class NetworkMonitor {
public:
    explicit NetworkMonitor(bool isOnline) : online(isOnline) {}

    bool IsOnline() const { return online; }
    void SetOnline(bool isOnline);

    Engine::NativeMethods Methods();

    /// For the other stand-ins; the game hears of it on a later frame.
    Engine::Event<bool> OnChanged;

private:
    bool online;
    std::optional<Receiver> receiver;
};

} // namespace StandIns
