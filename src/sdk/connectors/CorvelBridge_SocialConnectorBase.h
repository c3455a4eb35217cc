#pragma once

#include "sdk/frame/Library.h"

namespace Tessarine {

/// What the links between the backend's account and another service's share.
class CorvelBridge_SocialConnectorBase : public Sdk::Vocabulary {
public:
    enum class State : int32_t { CONNECTED, DISCONNECTED };
    using StateChangedCallback = std::function<void(State state)>;

    /// The SDK's name for a registered StateChangedCallback; null once it is removed.
    struct StateChangedListener {
        void* listener = nullptr;
    };

protected:
    using Connector = Sdk::SocialConnector;

    CorvelBridge_SocialConnectorBase() = default;

    static void OnStateChanged(int32_t state, void* token);
};

} // namespace Tessarine
