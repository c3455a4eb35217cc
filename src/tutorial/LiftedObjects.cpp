/*
 * Moves objects under its owner, out of the shade, and later returns them to their parent, sibling
 * index and canvas sorting. Lift leaves a gap object in the old place, and OnLateUpdate moves the
 * lifted object along with its gap, except while a dialog has sent that place away. PutBack takes
 * the record out of the list and undoes the changes. Neighbours that were lifted one after another
 * have to go back in reverse order, as PutAllBack does it.
 */
#include "tutorial/LiftedObjects.h"

#include "engine/ui/Canvas.h"
#include "tutorial/LessonShade.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"

#include <algorithm>

namespace Tessarine {

void LiftedObjects::Describe(Engine::Fields<LiftedObjects>& fields)
{
    fields.Add("shade", &LiftedObjects::shade);
}

void LiftedObjects::Lift(ObjectHandle object)
{
    // A second lift would record this owner as the original parent, and the way back would be
    // lost.
    if (!object || Contain(object)) {
        return;
    }
    LiftedObject lifted{object, object->Parent(), object->SiblingIndex(), {}, {}, object->Position()};
    if (lifted.originalParent) {
        lifted.gap = Engine::CreateObject("Gap", lifted.originalParent);
        lifted.gap->CopyPlacementFrom(*object);
        lifted.gap->SetSiblingIndex(lifted.originalSiblingIndex);
    }
    // The object begins with the light of its old place and brightens from there, so that it does
    // not flash up.
    const Engine::Color light = LightIn(lifted.originalParent);
    object->SetParent(&Owner());
    object->FindOrAdd<Dimmer>()->BrightenFrom(light);
    lifted.canvases = RaiseCanvasesOf(*object);
    objects.push_back(std::move(lifted));
}

// A canvas that overrides sorting is not drawn by its place in the hierarchy, so a new parent
// alone would not bring it above the shade. With an overlay order of 100, orders 0 and 3 become
// 101 and 104: above the overlay, and still in the same order to each other. The old values are
// recorded before they are overwritten.
std::vector<LiftedObjects::CanvasData> LiftedObjects::RaiseCanvasesOf(const Engine::SceneObject& object) const
{
    const auto overlay = Engine::Canvas::Of(Owner());
    std::vector<CanvasData> raised;
    for (const auto& canvas : object.FindAllInChildren<Engine::Canvas>(Engine::Inactive::Include)) {
        if (canvas->OverridesSorting()) {
            raised.push_back({canvas, canvas->SortingLayerName(), canvas->SortingOrder()});
            canvas->SetSortingLayerName(overlay->SortingLayerName());
            canvas->SetSortingOrder(overlay->SortingOrder() + canvas->SortingOrder() + 1);
        }
    }
    return raised;
}

// A place within this owner has been lifted itself, so it counts as fully lit, whatever the shade
// does.
Engine::Color LiftedObjects::LightIn(ObjectHandle place) const
{
    const bool isLifted = place && place->IsWithin(Owner());
    return isLifted ? Engine::Color::White() : shade->LightIn(place);
}

void LiftedObjects::OnLateUpdate()
{
    // The stored size starts at zero, so the first update with a real size counts as a resize too.
    const bool isResized = std::exchange(placedOnSize, Owner().Size()) != Owner().Size();
    for (LiftedObject& lifted : objects) {
        // An object lifted without a parent has no gap to follow.
        if (!lifted.object || !lifted.gap) {
            continue;
        }
        if (isResized) {
            lifted.object->SetSize(lifted.gap->Size());
            // The object has moved with the window, as its place has.
            lifted.place = lifted.object->Position();
        }
        lifted.isPlaceAway = IsPlaceAway(lifted);
        // After a resize, place holds the object's own position, so FollowPlace sets the object
        // exactly on its gap, even while a dialog is open.
        if (isResized || !lifted.isPlaceAway) {
            FollowPlace(lifted);
        }
    }
}

// The state outlasts the dialog. If the object last followed the gap at a distance of 300 from the
// owner, and the gap has slid out to 500, the place stays away until the gap is within 300 again.
bool LiftedObjects::IsPlaceAway(const LiftedObject& lifted) const
{
    const auto remoteness = [this](Engine::Vec3 point) { return glm::distance(point, Owner().Position()); };
    const bool isBack = remoteness(lifted.gap->Position()) <= remoteness(lifted.place);
    return DialogManager::Instance()->AreDialogsOpen() || (lifted.isPlaceAway && !isBack);
}

void LiftedObjects::FollowPlace(LiftedObject& lifted)
{
    const Engine::Vec3 place = lifted.gap->Position();
    if (place != lifted.place) {
        // Adds the movement rather than taking over the position, so that an offset is kept: a gap
        // that goes from 10 to 14 takes an object from 12 to 16.
        lifted.object->SetPosition(lifted.object->Position() + place - lifted.place);
        lifted.place = place;
    }
}

bool LiftedObjects::Contain(ObjectHandle object) const
{
    return std::ranges::count(objects, object, &LiftedObject::object) > 0;
}

void LiftedObjects::PutBack(ObjectHandle object)
{
    const auto found = std::ranges::find(objects, object, &LiftedObject::object);
    if (found != objects.end()) {
        // Moved out first, since erase destroys the record in the list. An object that is not in
        // the list is left alone.
        const LiftedObject lifted = std::move(*found);
        objects.erase(found);
        RestoreParentAndCanvasSettings(lifted);
    }
}

void LiftedObjects::PutAllBack()
{
    // Last first, so that each finds its siblings as it left them.
    while (!objects.empty()) {
        PutBack(objects.back().object);
    }
}

void LiftedObjects::LeaveLight(Engine::SceneObject& object)
{
    if (const auto light = LeavingPicture::Of(object)) {
        light->Owner().SetParent(&Owner());
        light->Follow(&object);
    }
}

void LiftedObjects::ReturnToPlace(const LiftedObject& lifted)
{
    if (!lifted.object || !lifted.gap) {
        return;
    }
    if (lifted.gap->Position() != lifted.place) {
        // A dialog has sent the place away, and the object must not vanish at once.
        LeavingPicture::Of(*lifted.object);
    }
    lifted.object->SetPosition(lifted.gap->Position());
}

void LiftedObjects::RestoreParentAndCanvasSettings(const LiftedObject& lifted)
{
    ReturnToPlace(lifted);
    // At once, and before the sibling index is set, since a gap that still stood among the
    // siblings would shift the object by one.
    DestroyNow(lifted.gap);
    if (!lifted.object) {
        return;
    }
    // WasGiven tells an object whose parent has been destroyed since from one that had no parent
    // when it was lifted. The latter goes on and is put back without one.
    if (lifted.originalParent.WasGiven() && !lifted.originalParent) {
        // It would have gone with its parent.
        Destroy(lifted.object);
        return;
    }
    lifted.object->SetParent(lifted.originalParent);
    lifted.object->SetSiblingIndex(lifted.originalSiblingIndex);
    if (LightIn(lifted.originalParent) != Engine::Color::White()) {
        // While its canvases are still raised, and its light with them.
        LeaveLight(*lifted.object);
    }
    for (const auto& [canvas, layerName, order] : lifted.canvases) {
        if (canvas) {
            canvas->SetSortingLayerName(layerName);
            canvas->SetSortingOrder(order);
        }
    }
}

} // namespace Tessarine
