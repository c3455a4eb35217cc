/*
 * Makes the board view's types known to the registry it is given, in a single call that keeps no
 * state of its own.
 */
#include "board/view/BoardViewTypes.h"

#include "board/view/BoardProperties.h"
#include "board/view/BundledPieceDefinition.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewFixture.h"
#include "board/view/ViewPiece.h"
#include "board/view/decor/CellAnimationTimeOffset.h"
#include "board/view/decor/LevelBackgroundSelector.h"
#include "board/view/decor/Selector.h"
#include "board/view/decor/SetRenderLayer.h"
#include "board/view/effects/ViewEffect.h"
#include "board/view/feedback/ViewBling.h"
#include "board/view/serialization/SceneSerializer.h"
#include "engine/reflect/TypeRegistry.h"

namespace Tessarine {

void RegisterBoardViewTypes(Engine::TypeRegistry& types)
{
    using namespace View;
    // The four calls add 7 + 4 + 1 + 1 = 13 types. Nothing gathers them automatically here: a new
    // type needs its header above and its name in one of these lists.
    types.Add<ViewBoard, ViewCell, ViewPiece, ViewFixture, ViewEffect, ViewBling, BoardProperties>();
    types.Add<SetRenderLayer, Selector, CellAnimationTimeOffset, LevelBackgroundSelector>();
    types.Add<BundledPieceDefinition>();
    types.Add<Serialization::SceneSerializer>();
}

} // namespace Tessarine
