#pragma once

#include "engine/scene/World.h"

namespace Engine {

class Canvas;

/// The UI's work in a frame: keeps the canvases on the screen and passes the pointer on to them.
class CanvasSystem : public System {
public:
    void Add(Canvas& canvas) { canvases.push_back(&canvas); }
    void Remove(Canvas& canvas) { std::erase(canvases, &canvas); }

    /// What takes hits at a screen point, the topmost last. Valid until the next call.
    const std::vector<Handle<SceneObject>>& GraphicsAt(Vec2 point);

    void Run(Phase phase) override;

private:
    void FitCanvases();

    std::vector<Canvas*> canvases;
    std::vector<Handle<SceneObject>> hits;
};

} // namespace Engine
