/*
 * Tells Fields which members TextStyle and TextBounds have, and under which names.
 */
#include "engine/text/TextStyle.h"

#include "engine/reflect/Fields.h"

namespace Engine {

// The names are strings of their own, so renaming a member does not rename its field. A new member
// takes part in operator== by itself, but Fields learns of it only through a line here.
void TextStyle::Describe(Fields<TextStyle>& fields)
{
    fields.Add("font", &TextStyle::font);
    fields.Add("size", &TextStyle::size);
    fields.Add("alignment", &TextStyle::alignment);
    fields.Add("lineSpacing", &TextStyle::lineSpacing);
    fields.Add("rich", &TextStyle::rich);
    fields.Add("color", &TextStyle::color);
    fields.Add("bottomColor", &TextStyle::bottomColor);
    fields.Add("outlineWidth", &TextStyle::outlineWidth);
    fields.Add("outlineColor", &TextStyle::outlineColor);
    fields.Add("shadowOffset", &TextStyle::shadowOffset);
    fields.Add("shadowColor", &TextStyle::shadowColor);
}

void TextBounds::Describe(Fields<TextBounds>& fields)
{
    fields.Add("width", &TextBounds::width);
    fields.Add("height", &TextBounds::height);
    fields.Add("wrap", &TextBounds::wrap);
    fields.Add("minSize", &TextBounds::minSize);
}

} // namespace Engine
