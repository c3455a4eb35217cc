#pragma once

#include <optional>
#include <vector>

#include "engine/render/SpriteRenderer.h"
#include "ui/widgets/gradients/GradientSprite.h"

namespace Tessarine {

/// The one background gradient of the run, shown on whichever sprite renderer the present scene has registered.
/// Lists of colours begin with the top one.
class DynamicBackgroundGradient {
public:
    static DynamicBackgroundGradient& Instance();

    bool IsInitialized() const { return isInitialized; }
    void Initialize(int numColors);

    void SetActiveRenderer(Engine::Handle<Engine::SpriteRenderer> renderer);
    void SetGradient(std::span<const Engine::Color> colors);

    /// Starts a blend from the colours that are shown now.
    void SetLerpTargetGradient(std::span<const Engine::Color> colors, float time);

    /// Advances the blend, and tells whether it has arrived.
    bool LerpToSetTargetGradient(float deltaTime);

    /// Frees the sprite and its texture. It still counts as initialised.
    void Destroy() { activeSprite.reset(); }

private:
    void UpdateGradient();
    void UpdateRendererSprite();

    Engine::Handle<Engine::SpriteRenderer> activeRenderer;
    std::optional<GradientSprite> activeSprite;
    float targetInterpolationTime = 0;
    float currentInterpolationTime = 0;
    std::vector<Engine::Color> currentColors;
    std::vector<Engine::Color> targetColors;
    std::vector<Engine::Color> initialColors;
    bool isInitialized = false;
};

} // namespace Tessarine
