#pragma once

#include <functional>

#include "engine/animation/Curve.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine {

/// Slides a panel up and down by its anchors. Positions are fractions of the parent's height.
class VerticalSlider : public Engine::Component {
public:
    static void Describe(Engine::Fields<VerticalSlider>& fields);

    void SlideIn(std::function<void()> onCompleteCallback = {});
    void SlideOut(std::function<void()> onCompleteCallback = {}, bool isImmediate = false);

    /// Both put the panel at a position, kept between the closed and the open one.
    void UpdateAnchors(float value) { UpdateDialogAnchorY(value); }
    void UpdateDialogAnchorY(float value);

    float GetPercentage() const { return transformToSlide->AnchorMin().y; }
    static float CalculatePointerPercentage(Engine::Vec2 position);

    /// The seconds that the way from the present position takes.
    float CalculateTime(float targetPercentage) const;
    void FinalizeSlide(float stoppingPoint, const std::function<void()>& callback);

    /// For the whole distance.
    float slideInTime = 0;
    /// The open position.
    float stopPercentage = 0;
    /// The closed position.
    float startPercentage = 0;
    Engine::Curve slideCurve = Engine::Curve::Eased(Engine::Ease::OutCubic);
    /// Without keys, `slideCurve` serves both ways.
    Engine::Curve slideOutCurve;
    Engine::Handle<Engine::SceneObject> transformToSlide;

private:
    void Slide(float target, float seconds, const Engine::Curve& curve, std::function<void()> callback);
};

} // namespace Tessarine
