#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine::Ui {

/// A sparkle that follows a tab as it opens or goes back, and lingers a little afterwards.
class TabSparkle : public Engine::Component {
public:
    static void Describe(Engine::Fields<TabSparkle>& fields);

    void Begin(bool opening);
    void End();

protected:
    void OnEnable() override { RemoveSparkle(); }
    void OnDisable() override { RemoveSparkle(); }

private:
    Engine::Routine HideAfterLifetime();
    void RemoveSparkle() { Engine::Destroy(std::exchange(sparkleObject, nullptr)); }

    Engine::Handle<Engine::SceneObject> sparklePrefab;
    Engine::Handle<Engine::SceneObject> sparklePositionBack;
    Engine::Handle<Engine::SceneObject> sparklePositionOpen;
    float sparkleLifetimeSeconds = 0;
    Engine::Handle<Engine::SceneObject> sparkleObject;
};

} // namespace Tessarine::Ui
