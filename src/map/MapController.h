#pragma once

#include "engine/scene/Component.h"
#include "map/IMapController.h"

#include <memory>
#include <string>

namespace Tessarine::Map {

class MapUIController;

/// Makes, publishes and ends the map with its scene.
class MapController : public Engine::Component {
public:
    static void Describe(Engine::Fields<MapController>& fields);

    /// False outside the map scene.
    static Engine::Handle<IMapController> Instance();

protected:
    void OnCreate() override;
    void OnFirstRun() override { map->Initialize(); }
    void OnDestroy() override;

private:
    /// For the animator beside it, which cannot reach the island.
    void RippleNodes();

    Engine::Handle<MapUIController> uiController;
    std::string mapNodeConceptId;
    std::string transitionConceptID;

    std::unique_ptr<IMapController> map;
};

} // namespace Tessarine::Map
