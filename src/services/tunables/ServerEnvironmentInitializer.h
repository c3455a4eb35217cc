#pragma once

#include "app/IInitialize.h"
#include "engine/scene/Component.h"

#include <string>
#include <string_view>

namespace Tessarine {

/// The step of start-up that points the tunables at this build's file and starts them. It waits for no answer.
class ServerEnvironmentInitializer final : public Engine::Component, public IInitialize {
public:
    /// "1.4" of "1.4.2": all patches of a release share one tunables file.
    static std::string ReleaseOf(std::string_view version);

    void Initialize(std::function<void()> onInitialized) override;
};

} // namespace Tessarine
