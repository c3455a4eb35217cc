#pragma once

namespace Engine {
class Bitmap;
class SceneObject;
} // namespace Engine

namespace Tessarine {

/// Draws what a designer needs to see of the placeholders below an object: a line from each to the next, and a dot for
/// each little star. The world's origin is the middle of the sheet, and a unit is a pixel.
void DrawConstellationGuides(const Engine::SceneObject& picture, Engine::Bitmap& sheet);

} // namespace Tessarine
