#pragma once

#include "engine/core/Event.h"
#include "engine/ui/events/PointerEvent.h"

// Components that pass what the pointer does to their object on to listeners elsewhere.
namespace Tessarine {

/// Tells that its object is being dragged.
class DragNotifier : public Engine::Component, public Engine::IDragHandler {
public:
    void OnBeginDrag(const Engine::PointerEvent&) override { beginDrag(*this); }
    void OnDrag(const Engine::PointerEvent&) override { drag(*this); }
    void OnEndDrag(const Engine::PointerEvent&) override { endDrag(*this); }

    Engine::Event<DragNotifier&> beginDrag;
    Engine::Event<DragNotifier&> drag;
    Engine::Event<DragNotifier&> endDrag;
};

/// Tells how its object is being dragged.
class DragHandlerHelper : public Engine::Component, public Engine::IDragHandler {
public:
    void OnBeginDrag(const Engine::PointerEvent& event) override { OnDragBegin(event); }
    void OnDrag(const Engine::PointerEvent& event) override { OnDragEvent(event); }
    void OnEndDrag(const Engine::PointerEvent& event) override { OnDragEnded(event); }

    Engine::Event<const Engine::PointerEvent&> OnDragBegin;
    Engine::Event<const Engine::PointerEvent&> OnDragEvent;
    Engine::Event<const Engine::PointerEvent&> OnDragEnded;
};

/// Tells of presses, clicks, and the finger's coming and going.
class PointerEventHandlerHelper : public Engine::Component,
                                  public Engine::IPressHandler,
                                  public Engine::IHoverHandler,
                                  public Engine::IClickHandler {
public:
    void OnPointerDown(const Engine::PointerEvent& event) override { OnPointerDownEvent(event); }
    void OnPointerUp(const Engine::PointerEvent& event) override { OnPointerUpEvent(event); }
    void OnPointerEnter(const Engine::PointerEvent& event) override { OnPointerEnterEvent(event); }
    void OnPointerExit(const Engine::PointerEvent& event) override { OnPointerExitEvent(event); }
    void OnPointerClick(const Engine::PointerEvent& event) override { OnPointerClickEvent(event); }

    Engine::Event<const Engine::PointerEvent&> OnPointerDownEvent;
    Engine::Event<const Engine::PointerEvent&> OnPointerUpEvent;
    Engine::Event<const Engine::PointerEvent&> OnPointerEnterEvent;
    Engine::Event<const Engine::PointerEvent&> OnPointerExitEvent;
    Engine::Event<const Engine::PointerEvent&> OnPointerClickEvent;
};

/// Tells of a click on a button whose `onClick` names "OnClick".
class UIButtonDelegate : public Engine::Component {
public:
    static void Describe(Engine::Fields<UIButtonDelegate>& fields)
    {
        fields.Method("OnClick", &UIButtonDelegate::OnClick);
    }

    void OnClick() { OnClickCallback(); }

    Engine::Event<> OnClickCallback;
};

} // namespace Tessarine
