/*
 * Binds each property to a setter rather than to its field, so that values written through the
 * description also pass through SetAndMark, as direct calls do.
 */
#include "engine/ui/layout/LayoutElement.h"

namespace Engine {

void LayoutElement::Describe(Fields<LayoutElement>& fields)
{
    fields.Property("minSize", &LayoutElement::MinSize, &LayoutElement::SetMinSize);
    fields.Property("preferredSize", &LayoutElement::PreferredSize, &LayoutElement::SetPreferredSize);
    fields.Property("flexibleSize", &LayoutElement::FlexibleSize, &LayoutElement::SetFlexibleSize);
    fields.Property("ignoreLayout", &LayoutElement::IgnoresLayout, &LayoutElement::SetIgnoresLayout);
}

} // namespace Engine
