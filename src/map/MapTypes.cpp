/*
 * Registers the map's types with the engine in one call, so that a caller needs only MapTypes.h
 * and none of the map's own headers. The calls to Add group the types by part: control and input,
 * islands, HUD, backgrounds and the mini map.
 */
#include "map/MapTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "map/MapController.h"
#include "map/MapUIController.h"
#include "map/hud/CountdownToaster.h"
#include "map/hud/IslandMapHUD.h"
#include "map/hud/MapHUDSideBar.h"
#include "map/hud/MiniMap.h"
#include "map/input/MapCameraFit.h"
#include "map/input/MapInputHandler.h"
#include "map/input/MapSwipeController.h"
#include "map/islands/BackgroundGradients.h"
#include "map/islands/Island.h"
#include "map/islands/IslandTheme.h"
#include "map/islands/IslandTint.h"
#include "map/islands/IslandTransition.h"

namespace Tessarine {

void RegisterMapTypes(Engine::TypeRegistry& types)
{
    using namespace Map;
    types.Add<MapController, MapUIController, MapCameraFit, MapInputHandler, MapSwipeController>();
    types.Add<Island, Path, IslandTheme, IslandTint, IslandTransition, LevelNode>();
    types.Add<IslandMapHUD, MapHUDButton, MapHudSideBarButton, MapHUDSideBar, CountdownToaster>();
    types.Add<BackgroundGradientController, BackgroundGradientRenderer, TutorialLevelGradient>();
    types.Add<MiniMapContent, MiniMapCard>();
}

} // namespace Tessarine
