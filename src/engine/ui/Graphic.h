#pragma once

#include "engine/animation/Tween.h"
#include "engine/ui/layout/Layout.h"

namespace Engine {

class Painter;

/// Something that a canvas draws in its object's rectangle, and that the finger can hit there.
class Graphic : public LayoutParticipant, public Tintable {
public:
    static void Describe(Fields<Graphic>& fields);

    Color GetColor() const override { return color; }
    void SetColor(Color newColor) override { color = newColor; }
    float Alpha() const { return color.a; }
    void SetAlpha(float alpha) { color.a = alpha; }

    /// Multiplies whatever is drawn, and leaves the colour for others to animate.
    Color Tint() const { return tint; }
    void SetTint(Color newTint) { tint = newTint; }

    /// Whether the finger hits it or passes through. An invisible graphic is hit like any other.
    bool TakesHits() const { return takesHits; }
    void SetTakesHits(bool takes) { takesHits = takes; }

    /// The painter is set to the object's space.
    virtual void Draw(Painter& painter) const = 0;

private:
    Color color;
    Color tint;
    bool takesHits = true;
};

/// A rectangle that takes hits and shows nothing: a larger target, or a blocker.
class HitArea : public Graphic {
public:
    void Draw(Painter&) const override {}
};

/// How an object and its descendants are drawn, over and above what their graphics say.
struct DrawStyle {
    Color tint;
    bool grey = false;
    /// Moves what is drawn, in world space, without moving the objects.
    std::optional<Mat4> warp;
};

/// A component that changes the style of its object and of all below it.
class IDrawStyler {
public:
    virtual void Restyle(DrawStyle& style) const = 0;

protected:
    ~IDrawStyler() = default;
};

} // namespace Engine
