#pragma once

#include "engine/core/Handle.h"

#include <functional>

namespace Engine {
class SceneObject;
template <class T>
class Fields;
} // namespace Engine

namespace Tessarine::Map {

enum class HUDElements {
    Constellations,
    Crafting,
    Daily,
    Charms,
    Friends,
    Map,
    Settings,
    Store,
    Messages,
    Custom,
    PreviousIsland,
    NextIsland,
    ReturnFromEvent,
    ReturnToTitle,
    ExitGame,
};

/// What a button of the map's HUD stands for.
struct MapHUDButtonParementers {
    static void Describe(Engine::Fields<MapHUDButtonParementers>& fields);

    HUDElements buttonType = HUDElements::Constellations;
    /// What the side bar shows for it.
    Engine::Handle<Engine::SceneObject> contentPrefab{};
    /// What a `Custom` button does.
    std::function<void()> customClickHandler{};
};

using MapHUDClickHandler = std::function<void(const MapHUDButtonParementers&)>;

} // namespace Tessarine::Map
