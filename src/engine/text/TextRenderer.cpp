/*
 * Draws text as part of the scene and converts between the layout's pixels and the object's units.
 * The setters only drop the layout; the next drawing or measuring fetches a new one through
 * Layout.
 */
#include "engine/text/TextRenderer.h"

#include "engine/render/Painter.h"
#include "engine/scene/SceneObject.h"

#include <glm/ext/matrix_transform.hpp>

namespace Engine {

void TextRenderer::Describe(Fields<TextRenderer>& fields)
{
    fields.Base<Renderer>();
    fields.Property("text", &TextRenderer::Text, &TextRenderer::SetText);
    fields.Property("style", &TextRenderer::Style, &TextRenderer::SetStyle);
    fields.Add("bounds", &TextRenderer::bounds);
    fields.Add("pixelsPerUnit", &TextRenderer::pixelsPerUnit);
}

void TextRenderer::SetText(std::string newText)
{
    text = std::move(newText);
    layout.reset();
}

void TextRenderer::SetStyle(TextStyle newStyle)
{
    style = std::move(newStyle);
    layout.reset();
}

void TextRenderer::Draw(Painter& painter)
{
    painter.SetTransform(glm::scale(Owner().LocalToWorld(), Vec3(1 / pixelsPerUnit)));
    // The transform already divides by pixelsPerUnit, so the corner is turned back into pixels.
    painter.DrawText(Layout(), LocalBounds().At({0, 1}) * pixelsPerUnit, Color::White());
}

Rect TextRenderer::LocalBounds() const
{
    const Vec2 size = PreferredSize();
    // With a pivot of 0.5, the box begins half its size before the object's origin.
    return {-size * Owner().Pivot(), size};
}

const TextLayout& TextRenderer::Layout() const
{
    if (!layout) {
        layout = TextLayout::Get(text, style, bounds);
    }
    return *layout;
}

} // namespace Engine
