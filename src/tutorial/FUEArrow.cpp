/*
 * Keeps an arrow over a moving target, and puts a marker once on an object found by name. On each
 * late update the arrow turns its target into a screen point and then into its parent's local
 * space.
 */
#include "tutorial/FUEArrow.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScreenSpace.h"

namespace Tessarine {

namespace {

// Objects on a canvas take their centre on the screen; others go through the main camera.
Engine::Vec2 ScreenPointOf(const Engine::SceneObject& object)
{
    if (Engine::Canvas::Of(object)) {
        return Engine::ScreenCenterOf(object);
    }
    return Engine::Camera::Main()->WorldToScreen(object.Position());
}

} // namespace

void FUEArrow::SetTarget(Engine::Handle<Engine::SceneObject> newTarget, Engine::Vec3 newOffset, Engine::Vec3 rotation)
{
    target = newTarget;
    offset = newOffset;
    Owner().SetLocalEuler(rotation);
    FollowTarget();
}

void FUEArrow::FollowTarget()
{
    if (!target) {
        return;
    }
    // A point that cannot be converted leaves the arrow where it was. A local point (30, 40) with
    // offset (0, 10, 5) gives (30, 50, 5).
    if (const auto point = Engine::ScreenToLocal(*Owner().Parent(), ScreenPointOf(*target))) {
        Owner().SetLocalPosition(Engine::Vec3(*point, 0) + offset);
    }
}

void FUEArrowPointer::Describe(Engine::Fields<FUEArrowPointer>& fields)
{
    fields.Add("TheIndicator", &FUEArrowPointer::TheIndicator);
    fields.Add("ThingToPointAt", &FUEArrowPointer::ThingToPointAt);
}

void FUEArrowPointer::OnFirstRun()
{
    // Runs before the early return, so a pointer without a name or indicator still clears the
    // earlier marker.
    Destroy(Engine::FindObject("Indicator(Clone)"));
    if (ThingToPointAt.empty() || !TheIndicator) {
        return;
    }
    if (const auto thing = Engine::FindObject(ThingToPointAt)) {
        tempIndicator = Instantiate(TheIndicator, Engine::Vec3(Engine::Vec2(thing->Position()), 0));
    }
}

void FUEArrowPointer::OnDestroy()
{
    Destroy(tempIndicator);
}

} // namespace Tessarine
