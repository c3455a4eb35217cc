/*
 * Walks a canvas's tree from the top down, either to paint it or to collect what a ray through a
 * screen point hits. Both walks deal with an object before its children, take the children in list
 * order and let IsWalked choose among them, so a change to that order or choice affects both
 * alike. The style is handed down by value, so what an object changes reaches its own subtree but
 * not its siblings.
 */
#include "engine/ui/CanvasWalk.h"

#include "engine/render/Painter.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EnabledComponents.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScreenSpace.h"

namespace Engine {

namespace {

bool HidesItsTree(const SceneObject& object)
{
    const Handle<Canvas> canvas = object.Find<Canvas>();
    // Find is used here and not FindEnabled, because a disabled canvas is the very thing looked
    // for.
    return canvas && !canvas->IsEnabled();
}

/// Whether a walk goes on into a child: not when it is inactive, hidden, or has a walk of its own.
bool IsWalked(const SceneObject& child)
{
    if (!child.IsActiveSelf()) {
        return false;
    }
    const Handle<Canvas> canvas = child.Find<Canvas>();
    return !canvas || (canvas->IsEnabled() && !canvas->OverridesSorting());
}

bool LetsHitsPass(const SceneObject& object)
{
    const CanvasGroup* group = FindEnabled<CanvasGroup>(object);
    return group && !group->TakesHits();
}

void Restyle(const SceneObject& object, DrawStyle& style)
{
    ForEachEnabled<IDrawStyler>(object, [&](const IDrawStyler& styler) { styler.Restyle(style); });
}

// Recurses to the root before applying anything, so stylers run from the top down, as they do in
// PaintTree. A disabled canvas on the way sets alpha to 0, the value at which PaintTree stops.
DrawStyle StyleBelow(Handle<SceneObject> object)
{
    if (!object) {
        return {};
    }
    DrawStyle style = StyleBelow(object->Parent());
    Restyle(*object, style);
    if (HidesItsTree(*object)) {
        style.tint.a = 0;
    }
    return style;
}

void EnterSpaceOf(const SceneObject& object, const DrawStyle& style, Painter& painter)
{
    // The warp stands on the left, so it acts on points that are already in world space.
    painter.SetTransform(style.warp ? *style.warp * object.LocalToWorld() : object.LocalToWorld());
}

void PaintTree(const SceneObject& object, DrawStyle style, Painter& painter);

void PaintChildren(const SceneObject& object, const DrawStyle& style, Painter& painter)
{
    for (const auto& child : object.ChildList()) {
        if (IsWalked(*child)) {
            PaintTree(*child, style, painter);
        }
    }
}

void PaintThrough(Mask& mask, const DrawStyle& style, Painter& painter)
{
    const Rect area = mask.Owner().LocalRect();
    for (const Rect& window : mask.Windows()) {
        // Set anew for each window, since painting the children leaves the painter in the space of
        // the last one drawn.
        EnterSpaceOf(mask.Owner(), style, painter);
        // Windows are fractions of the area: in one 200 wide, a window with a width of 0.5 gives a
        // clip 100 wide.
        painter.PushClip({area.At(window.min), area.size * window.size}, mask.CornerRadius());
        PaintChildren(mask.Owner(), style, painter);
        painter.PopClip();
    }
}

void PaintTree(const SceneObject& object, DrawStyle style, Painter& painter)
{
    Restyle(object, style);
    if (style.tint.a <= 0) {
        return;
    }
    Mask* mask = FindEnabled<Mask>(object);
    const Graphic* graphic = FindEnabled<Graphic>(object);
    // Unlike the style's alpha above, a graphic's own zero alpha skips just its drawing; the
    // children are still painted.
    if (graphic && graphic->Alpha() > 0 && (!mask || mask->ShowsGraphic())) {
        EnterSpaceOf(object, style, painter);
        painter.SetPaint({.tint = style.tint * graphic->Tint(), .grey = style.grey});
        graphic->Draw(painter);
    }
    if (mask) {
        PaintThrough(*mask, style, painter);
    } else {
        PaintChildren(object, style, painter);
    }
}

bool IsPierced(const SceneObject& object, const Ray& ray)
{
    const std::optional<Vec2> point = RayToLocal(object, ray);
    return point && object.LocalRect().Contains(*point);
}

void CollectTree(SceneObject& object, const Ray& ray, std::vector<Handle<SceneObject>>& hits)
{
    if (LetsHitsPass(object) || (FindEnabled<Mask>(object) && !IsPierced(object, ray))) {
        return;
    }
    const Graphic* graphic = FindEnabled<Graphic>(object);
    if (graphic && graphic->TakesHits() && IsPierced(object, ray)) {
        hits.emplace_back(object);
    }
    for (const auto& child : object.ChildList()) {
        if (IsWalked(*child)) {
            CollectTree(*child, ray, hits);
        }
    }
}

} // namespace

void CanvasWalk::Paint(const Canvas& canvas, Painter& painter)
{
    // Starts at the parent, because PaintTree applies the stylers of the canvas's own object.
    DrawStyle style = StyleBelow(canvas.Owner().Parent());
    style.tint = style.tint * canvas.GetColor();
    PaintTree(canvas.Owner(), style, painter);
}

void CanvasWalk::PaintPart(const SceneObject& object, Painter& painter)
{
    PaintTree(object, {}, painter);
}

void CanvasWalk::CollectHits(const Canvas& canvas, Vec2 screenPoint, std::vector<Handle<SceneObject>>& hits)
{
    // CollectTree sees nothing above the canvas, so the ancestors are checked here. Masks among
    // them are not consulted, just as Paint sets up no clip for them.
    for (Handle<SceneObject> above = canvas.Owner().Parent(); above; above = above->Parent()) {
        if (LetsHitsPass(*above) || HidesItsTree(*above)) {
            return;
        }
    }
    CollectTree(canvas.Owner(), RayThrough(canvas.Owner(), screenPoint), hits);
}

} // namespace Engine
