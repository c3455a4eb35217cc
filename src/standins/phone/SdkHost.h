#pragma once

#include "engine/core/Handle.h"

#include <memory>

namespace StandIns {

class Phone;

namespace Corvel {
class Host;
}

/// Runs the stand-in of the native SDK on a phone, with its files in the player's folder. On a simulated clock each
/// frame first waits for the SDK's thread, so an answer always comes on the next frame.
///
/// Tests look into the SDK, and make trouble, through `Corvel::Sdk()` in standins/sdk/runtime/Runtime.h.
class SdkHost : public Engine::Tracked {
public:
    explicit SdkHost(Phone& phone);
    ~SdkHost();
    SdkHost(const SdkHost&) = delete;
    SdkHost& operator=(const SdkHost&) = delete;

    /// As if the process had been killed and started again: the SDK forgets all but its files.
    void Restart();

private:
    void OnNetworkChanged(bool isOnline);

    Phone& phone;
    std::unique_ptr<Corvel::Host> host;
};

} // namespace StandIns
