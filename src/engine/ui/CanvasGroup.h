#pragma once

#include "engine/ui/Graphic.h"

namespace Engine {

/// Fades or tints an object with all below it, switches their controls off, or lets the finger pass through them.
class CanvasGroup : public Component, public IDrawStyler, public Tintable {
public:
    static void Describe(Fields<CanvasGroup>& fields);

    float Alpha() const { return color.a; }
    void SetAlpha(float newAlpha) { color.a = Clamp01(newAlpha); }
    Color GetColor() const override { return color; }
    void SetColor(Color newColor) override { color = newColor; }
    bool IsInteractable() const { return interactable; }
    void SetInteractable(bool isInteractable) { interactable = isInteractable; }
    bool TakesHits() const { return takesHits; }
    void SetTakesHits(bool takes) { takesHits = takes; }

    void Restyle(DrawStyle& style) const override { style.tint = style.tint * color; }

private:
    Color color;
    bool interactable = true;
    bool takesHits = true;
};

} // namespace Engine
