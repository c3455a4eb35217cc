#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {

class Canvas;
class Painter;

/// The two walks over the tree of a canvas. They take the same road, which is why hits come in the order of drawing.
namespace CanvasWalk {

void Paint(const Canvas& canvas, Painter& painter);

/// One object of a canvas with all below it, whatever is above it.
void PaintPart(const SceneObject& object, Painter& painter);

/// Appends the objects whose graphics take hits at a screen point, the topmost last.
void CollectHits(const Canvas& canvas, Vec2 screenPoint, std::vector<Handle<SceneObject>>& hits);

} // namespace CanvasWalk

} // namespace Engine
