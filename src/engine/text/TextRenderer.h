#pragma once

#include "engine/render/Renderer.h"
#include "engine/text/TextLayout.h"

#include <memory>
#include <string>

namespace Engine {

/// Text in the world, such as a counter on a piece. Its box is placed by the object's pivot: centred, by default.
class TextRenderer : public Renderer {
public:
    static void Describe(Fields<TextRenderer>& fields);

    const std::string& Text() const { return text; }
    void SetText(std::string newText);
    const TextStyle& Style() const { return style; }
    void SetStyle(TextStyle newStyle);
    /// In the object's units; valid as soon as the text is set.
    Vec2 PreferredSize() const { return Layout().BoxSize() / pixelsPerUnit; }

protected:
    void Draw(Painter& painter) override;
    Rect LocalBounds() const override;

private:
    const TextLayout& Layout() const;

    std::string text;
    TextStyle style;
    TextBounds bounds;
    float pixelsPerUnit = 100;
    mutable std::shared_ptr<const TextLayout> layout;
};

} // namespace Engine
