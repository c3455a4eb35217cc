#pragma once

#include "board/view/ViewFwd.h"
#include "engine/core/Math.h"

/// The grid arithmetic of draggable groups, and the clean-up of effects.
namespace Tessarine::View::GameUtils {

/// In grid squares, with `min` at the smallest column and row; all zero for no cells.
Engine::Rect GetGridBoundsFromCells(const ViewCells& cells);

inline Engine::Rect ConvertCellBoundsIntoCellGroupSpace(Engine::Rect bounds)
{
    return {{}, bounds.size};
}

inline Engine::Vec2 FromCellGroupPosToGridPos(Engine::Vec2 anchorPos, Engine::Vec2 cellGroupPos)
{
    return anchorPos + cellGroupPos;
}

inline Engine::Vec2 FromGridPosToCellGroupPos(Engine::Vec2 anchorPos, Engine::Vec2 gridPos)
{
    return gridPos - anchorPos;
}

/// Whether two groups would share a square if they stood at these anchors.
bool DoViewCellPositionsIntersect(Engine::Vec2 anchorAPos, const ViewCells& cellsA, Engine::Vec2 anchorBPos,
                                  const ViewCells& cellsB);

/// Destroys the object once its first particle system has no particles left. It does not stop the emission.
void AllowFXToComplete(ObjectHandle fxObject);

/// Moves objects under a new top object that stands where `place` does, and answers that.
ObjectHandle Gather(const std::vector<ObjectHandle>& parts, const Engine::SceneObject& place);

/// Plays a copy of a template, if there is one, and removes it after some seconds.
void SpawnParticles(ObjectHandle particles, Engine::Vec3 position, float seconds);

} // namespace Tessarine::View::GameUtils
