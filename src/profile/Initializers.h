#pragma once

#include "app/IInitialize.h"
#include "engine/scene/Component.h"

namespace Tessarine {

/// Brings up the local and the cloud save. It must come before MetagameInitializer, or the profile is never loaded.
class PersistenceInitializer final : public Engine::Component, public IInitialize {
public:
    ~PersistenceInitializer() override;

    /// Reports back at once: the cloud's answers are taken in whenever they arrive.
    void Initialize(std::function<void()> onInitialized) override;

private:
    void InitializePersistence();
    void InitializeVarnok();

    bool isInitialized = false;
};

/// Makes the profile and the metagame, and publishes them as the local player.
class MetagameInitializer final : public Engine::Component, public IInitialize {
public:
    void Initialize(std::function<void()> onInitialized) override;
};

} // namespace Tessarine
