#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine {

/// Puts a lives widget and a currency widget under its object.
class AddLivesAndCurrencyWidgets : public Engine::Component {
public:
    static void Describe(Engine::Fields<AddLivesAndCurrencyWidgets>& fields);

private:
    void OnCreate() override;

    /// The others add nothing outside a level, where the map's own widgets are in view.
    bool isPrimaryWidget = false;
    Engine::Handle<Engine::SceneObject> livesPrefab;
    Engine::Handle<Engine::SceneObject> currencyPrefab;
    bool addLivesButtonAvailable = false;
    bool addCurrencyButtonAvailable = false;
    Engine::Vec3 livesPositionOffset{};
    Engine::Vec3 currencyPositionOffset{};
};

} // namespace Tessarine
