#pragma once

#include "engine/scene/Component.h"

namespace Engine {

/// Keeps the EventPlayer running for as long as its object lives. It goes before the components that use the player.
class SoundHost : public Component {
public:
    /// For a game that leaves it all to the engine: loads every bank, and renders a frame after each update.
    void RunPlayerUnattended();

private:
    void OnCreate() override;
    void OnLateUpdate() override;
    void OnApplicationPause(bool paused) override;
    void OnDestroy() override;

    bool isUnattended = false;
};

} // namespace Engine
