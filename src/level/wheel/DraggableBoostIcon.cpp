/*
 * Listens to the button's drag and pointer helpers and raises an event of its own for each signal,
 * adding the button's object.
 */
#include "level/wheel/DraggableBoostIcon.h"

namespace Tessarine {

void DraggableBoostIcon::Describe(Engine::Fields<DraggableBoostIcon>& fields)
{
    fields.Add("dragHelper", &DraggableBoostIcon::dragHelper);
    fields.Add("pointerHelper", &DraggableBoostIcon::pointerHelper);
}

void DraggableBoostIcon::OnFirstRun()
{
    Relay(dragHelper->OnDragBegin, OnDragBeginEvent);
    Relay(dragHelper->OnDragEvent, OnDragEvent);
    Relay(dragHelper->OnDragEnded, OnDragEndedEvent);
    Relay(pointerHelper->OnPointerDownEvent, OnPointerDownEvent);
}

void DraggableBoostIcon::Relay(Engine::Event<const Engine::PointerEvent&>& from, IconEvent& to)
{
    // Captures the target by reference, so it has to be an event that lives as long as this
    // object.
    from.Add(this, [this, &to](const Engine::PointerEvent& event) { to(event, Owner()); });
}

} // namespace Tessarine
