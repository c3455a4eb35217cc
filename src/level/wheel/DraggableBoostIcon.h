#pragma once

#include "ui/widgets/input/PointerRelays.h"

namespace Tessarine {

/// Passes what the finger does to a boost button on to the dial, with the button's object.
class DraggableBoostIcon : public Engine::Component {
public:
    using IconEvent = Engine::Event<const Engine::PointerEvent&, Engine::SceneObject&>;

    static void Describe(Engine::Fields<DraggableBoostIcon>& fields);

    IconEvent OnDragBeginEvent;
    IconEvent OnDragEvent;
    IconEvent OnDragEndedEvent;
    IconEvent OnPointerDownEvent;

private:
    void OnFirstRun() override;

    void Relay(Engine::Event<const Engine::PointerEvent&>& from, IconEvent& to);

    Engine::Handle<DragHandlerHelper> dragHelper;
    Engine::Handle<PointerEventHandlerHelper> pointerHelper;
};

} // namespace Tessarine
