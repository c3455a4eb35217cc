/*
 * Names a graphic's fields; "alpha" goes through accessors because it is stored inside the colour.
 */
#include "engine/ui/Graphic.h"

namespace Engine {

void Graphic::Describe(Fields<Graphic>& fields)
{
    fields.Add("color", &Graphic::color);
    fields.Property("alpha", &Graphic::Alpha, &Graphic::SetAlpha);
    fields.Add("tint", &Graphic::tint);
    fields.Add("takesHits", &Graphic::takesHits);
}

} // namespace Engine
