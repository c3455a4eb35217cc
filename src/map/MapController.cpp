/*
 * Owns the scene's map from creation to destruction and lends it out through one handle shared by
 * the whole file. OnCreate() builds it from the described fields and the first run initialises it,
 * so Instance() can already return a map that is not yet initialised.
 */
#include "map/MapController.h"

#include "engine/reflect/Fields.h"
#include "map/IslandMapController.h"
#include "map/MapUIController.h"
#include "map/islands/Island.h"
#include "map/islands/IslandLoader.h"

namespace Tessarine::Map {
namespace {

Engine::Handle<IMapController> currentMap;

} // namespace

void MapController::Describe(Engine::Fields<MapController>& fields)
{
    fields.Add("uiController", &MapController::uiController);
    fields.Add("mapNodeConceptId", &MapController::mapNodeConceptId);
    fields.Add("transitionConceptID", &MapController::transitionConceptID);
    fields.Method("RippleNodes", &MapController::RippleNodes);
}

Engine::Handle<IMapController> MapController::Instance()
{
    return currentMap;
}

void MapController::OnCreate()
{
    map = std::make_unique<IslandMapController>(uiController, MapConcepts{mapNodeConceptId, transitionConceptID});
    currentMap = map.get();
}

void MapController::RippleNodes()
{
    if (const Engine::Handle<Island> island = IslandLoader::Instance().CurrentIslandInstance()) {
        island->RippleNodes();
    }
}

void MapController::OnDestroy()
{
    // Destroy() works on the map's own members, so it has to run before reset() frees them.
    map->Destroy();
    map.reset();
}

} // namespace Tessarine::Map
