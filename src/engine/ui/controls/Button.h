#pragma once

#include "engine/ui/controls/Control.h"

namespace Engine {

/// Calls `onClick`, and then raises Clicked, when it is tapped.
class Button : public Control, public IClickHandler {
public:
    Button() : Control(0.92f) {}

    static void Describe(Fields<Button>& fields);

    /// Acts as if tapped, provided that it is usable.
    void Click();

    void OnPointerClick(const PointerEvent&) override { Click(); }

    Event<> Clicked;
    Binding onClick;
};

} // namespace Engine
