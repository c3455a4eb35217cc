/*
 * Enters the components of the board's elements in the engine's type registry, in one function
 * that takes the registry from its caller and keeps no state. The header only declares the
 * registry's class, so a caller does not pull in the many element headers that are included here.
 */
#include "board/elements/BoardElementTypes.h"

#include "board/elements/camera/CameraController.h"
#include "board/elements/clouds/CellGroup.h"
#include "board/elements/clouds/CloudMaker.h"
#include "board/elements/clouds/GroupAnchor.h"
#include "board/elements/conveyors/CurrentShuffleVisualization.h"
#include "board/elements/conveyors/CurrentTile.h"
#include "board/elements/conveyors/GlacierShuffleVisualization.h"
#include "board/elements/fixtures/AccordionFixture.h"
#include "board/elements/fixtures/ButtercupFixture.h"
#include "board/elements/fixtures/OrientationIndicator.h"
#include "board/elements/fixtures/PocketFixture.h"
#include "board/elements/fixtures/RocketFixture.h"
#include "board/elements/fixtures/ToggleGoalFixture.h"
#include "board/elements/fixtures/TriggerFixture.h"
#include "board/elements/frame/BoardScreen.h"
#include "board/elements/frame/BorderBuilder.h"
#include "board/elements/frame/CellBorder.h"
#include "board/elements/frame/CellHighlightBorderHelper.h"
#include "board/elements/frame/SnapshotController.h"
#include "board/elements/hurrah/LastHurrah.h"
#include "board/elements/hurrah/LastHurrahFirework.h"
#include "board/elements/pieces/BombPiece.h"
#include "board/elements/pieces/ButterflyEscapeEffect.h"
#include "board/elements/pieces/ButterflyPiece.h"
#include "board/elements/pieces/ButterflySpawner.h"
#include "board/elements/portals/PortalVisualization.h"
#include "engine/reflect/TypeRegistry.h"

namespace Tessarine::View {

// A new element type needs its header above and its name in one of these calls. The calls are
// grouped by kind for the reader, roughly as the headers are by folder. Some types, such as
// `ShuffleGroup` or `CellBorderSprites`, have no header of their own name in the list and come in
// with another's.
void RegisterBoardElementTypes(Engine::TypeRegistry& types)
{
    types.Add<CameraController, LastHurrah, LastHurrahFirework, PortalVisualization>();
    types.Add<BoardScreen, BorderBuilder, CellBorder, CellBorderSprites, SnapshotController>();
    types.Add<Ui::CellHighlightBorderHelper>();
    types.Add<Shuffle, ShuffleGroup, CurrentTile, TidalWave>();
    types.Add<CurrentShuffleVisualization, GlacierShuffleVisualization>();
    types.Add<CellGroup, CloudMaker, GroupAnchor>();
    types.Add<AccordionFixture, PocketFixture, ToggleGoalFixture, TriggerFixture>();
    types.Add<ButtercupFixture, ButtercupAnimController, RocketFixture, OrientationIndicator>();
    types.Add<BombPiece, ButterflyPiece, ButterflyEscapeEffect, ButterflySpawner>();
}

} // namespace Tessarine::View
