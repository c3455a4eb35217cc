/*
 * Holds the colours of one shared gradient and paints them into a sprite that it hands to the
 * registered renderer. Initialize has to come first, because it sizes the colour lists, and
 * colours given earlier are dropped. A blend is set up once by SetLerpTargetGradient and then
 * moved on by the caller, who passes in the time gone by.
 */
#include "ui/widgets/gradients/DynamicBackgroundGradient.h"

namespace Tessarine {

namespace {

void CopyColors(std::span<const Engine::Color> from, std::vector<Engine::Color>& to)
{
    // Copies as many as both lists hold: two colours given to a gradient of three leave the last
    // one as it was, and surplus colours are ignored.
    std::copy_n(from.begin(), std::min(from.size(), to.size()), to.begin());
}

} // namespace

DynamicBackgroundGradient& DynamicBackgroundGradient::Instance()
{
    static DynamicBackgroundGradient instance;
    return instance;
}

void DynamicBackgroundGradient::Initialize(int numColors)
{
    activeSprite.emplace(numColors);
    currentColors.assign(static_cast<size_t>(numColors), Engine::Color::Clear());
    // All three lists get the same length, which the blend relies on when it indexes them by one
    // row number.
    targetColors = currentColors;
    initialColors = currentColors;
    isInitialized = true;
}

void DynamicBackgroundGradient::SetActiveRenderer(Engine::Handle<Engine::SpriteRenderer> renderer)
{
    activeRenderer = renderer;
    UpdateRendererSprite();
}

void DynamicBackgroundGradient::SetGradient(std::span<const Engine::Color> colors)
{
    CopyColors(colors, currentColors);
    UpdateGradient();
}

void DynamicBackgroundGradient::SetLerpTargetGradient(std::span<const Engine::Color> colors, float time)
{
    // Starting from the present colours lets a new blend interrupt a running one without a jump.
    initialColors = currentColors;
    CopyColors(colors, targetColors);
    targetInterpolationTime = time;
    currentInterpolationTime = 0;
}

bool DynamicBackgroundGradient::LerpToSetTargetGradient(float deltaTime)
{
    currentInterpolationTime += deltaTime;
    // A time of zero arrives at the first step, so the division below is not reached with it. With
    // a time of 2, a step of 0.5 gives the fraction 0.25.
    const bool hasArrived = targetInterpolationTime <= currentInterpolationTime;
    if (hasArrived) {
        currentColors = targetColors;
    } else {
        const float fraction = currentInterpolationTime / targetInterpolationTime;
        for (size_t row = 0; row < currentColors.size(); ++row) {
            currentColors[row] = Engine::Lerp(initialColors[row], targetColors[row], fraction);
        }
    }
    UpdateGradient();
    return hasArrived;
}

void DynamicBackgroundGradient::UpdateGradient()
{
    if (activeSprite) {
        activeSprite->ColorTexture(currentColors);
    }
    UpdateRendererSprite();
}

void DynamicBackgroundGradient::UpdateRendererSprite()
{
    if (activeRenderer && activeSprite) {
        activeRenderer->SetSprite(activeSprite->Sprite());
    }
}

} // namespace Tessarine
