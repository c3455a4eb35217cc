#pragma once

#include "board/model/ModelFwd.h"
#include "engine/core/Handle.h"

#include <vector>

// The vocabulary of the board on screen, for headers that only pass its objects around.

namespace Engine {
class SceneObject;
} // namespace Engine

namespace Tessarine::View {

class BoardProperties;
class CellGroup;
class GameStateProxy;
class GroupAnchor;
class HintEffect;
class PortalVisualization;
class RocketFixture;
class Selector;
class ShuffleGroup;
class ViewBling;
class ViewBoard;
class ViewCell;
class ViewEffect;
class ViewFixture;
class ViewPiece;

using ObjectHandle = Engine::Handle<Engine::SceneObject>;
using CellHandle = Engine::Handle<ViewCell>;
using PieceHandle = Engine::Handle<ViewPiece>;
using FixtureHandle = Engine::Handle<ViewFixture>;
using ViewCells = std::vector<CellHandle>;
using ViewPieces = std::vector<PieceHandle>;
using ViewFixtures = std::vector<FixtureHandle>;

} // namespace Tessarine::View
