/*
 * Sends taps and the described Click method through one usability check, then calls the binding
 * before the event.
 */
#include "engine/ui/controls/Button.h"

namespace Engine {

void Button::Describe(Fields<Button>& fields)
{
    fields.Base<Control>();
    fields.Add("onClick", &Button::onClick);
    fields.Method("Click", &Button::Click);
}

void Button::Click()
{
    if (!IsUsable()) {
        return;
    }
    if (onClick) {
        onClick.Call(Owner());
    }
    Clicked();
}

} // namespace Engine
