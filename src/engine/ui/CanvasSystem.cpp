/*
 * Works out which canvases are on the screen and in what order, and drives the UI's share of a
 * frame. The pointer phase runs or cancels the pointer input; the layout phase fits the canvases
 * to the screen, then flushes the layout. A hit query sorts the canvases from back to front and
 * walks each in turn, refilling one shared list.
 */
#include "engine/ui/CanvasSystem.h"

#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasWalk.h"
#include "engine/ui/EnabledComponents.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/events/PointerInput.h"
#include "engine/ui/layout/Layout.h"

namespace Engine {

namespace {

/// A canvas's place in the picture: overlays come after all cameras.
struct Standing {
    bool isOverlay;
    float cameraDepth;
    DrawOrder order;
    const Canvas* canvas;

    // Compares the members in the order they are declared, so that order is the sorting rule. As
    // false sorts before true, overlays come last, and the address merely settles ties.
    auto operator<=>(const Standing&) const = default;
};

std::optional<Standing> StandingOnScreen(const Canvas& canvas)
{
    if (canvas.IsOverlay()) {
        return Standing{true, 0, canvas.OrderIn(nullptr), &canvas};
    }
    const Handle<Camera> camera = canvas.StandsAlone() ? canvas.ViewCamera() : nullptr;
    if (!camera || !camera->IsActiveAndEnabled() || camera->TargetTexture()) {
        return std::nullopt;
    }
    return Standing{false, camera->Depth(), canvas.OrderIn(camera.Get()), &canvas};
}

void ProcessPointer()
{
    const Handle<EventSystem> events = EventSystem::Instance();
    PointerInput* input = events ? FindEnabled<PointerInput>(events->Owner()) : nullptr;
    if (input && events->IsActiveAndEnabled()) {
        input->Process(static_cast<float>(events->DragThreshold()));
    } else if (input) {
        // A pointer input whose event system is switched off is cancelled, not just left
        // unprocessed.
        input->Cancel();
    }
}

} // namespace

const std::vector<Handle<SceneObject>>& CanvasSystem::GraphicsAt(Vec2 point)
{
    // Hits are tested against the objects' rectangles, so pending layout changes must be applied
    // first.
    Layout::Flush();
    std::vector<Standing> standings;
    for (const Canvas* canvas : canvases) {
        if (const std::optional<Standing> standing = StandingOnScreen(*canvas)) {
            standings.push_back(*standing);
        }
    }
    std::sort(standings.begin(), standings.end());

    hits.clear();
    for (const Standing& standing : standings) {
        CanvasWalk::CollectHits(*standing.canvas, point, hits);
    }
    return hits;
}

void CanvasSystem::Run(Phase phase)
{
    if (phase == Phase::Pointer) {
        ProcessPointer();
    } else if (phase == Phase::Layout) {
        FitCanvases();
        Layout::Flush();
    }
}

void CanvasSystem::FitCanvases()
{
    // By index: whoever hears of a new size may add or remove a canvas.
    for (size_t index = 0; index < canvases.size(); ++index) {
        canvases[index]->FitToScreen();
    }
}

} // namespace Engine
