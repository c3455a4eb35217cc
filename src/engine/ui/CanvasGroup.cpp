/*
 * Registers CanvasGroup's fields by name; alpha goes through SetAlpha and is clamped, while color
 * is bound directly.
 */
#include "engine/ui/CanvasGroup.h"

namespace Engine {

void CanvasGroup::Describe(Fields<CanvasGroup>& fields)
{
    fields.Add("color", &CanvasGroup::color);
    fields.Property("alpha", &CanvasGroup::Alpha, &CanvasGroup::SetAlpha);
    fields.Add("interactable", &CanvasGroup::interactable);
    fields.Add("takesHits", &CanvasGroup::takesHits);
}

} // namespace Engine
