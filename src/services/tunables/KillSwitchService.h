#pragma once

#include "engine/core/Handle.h"

#include <string_view>

namespace Tessarine {

/// Tells which features the server has switched on. Everything is off until the tunables have data.
class KillSwitchService : public Engine::Tracked {
public:
    static KillSwitchService& Instance();

    /// Call it once the tunables have been started.
    void Initialize();

    bool IsInitiatilized() const { return isInitialized; }

    /// Only a boolean tunable that is true switches a feature on.
    bool IsFeatureEnabled(std::string_view feature) const;

private:
    void OnOnlineData(bool firstTime);

    bool isInitialized = false;
};

} // namespace Tessarine
