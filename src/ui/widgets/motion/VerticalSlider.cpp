/*
 * Slides a panel by tweening one number, the shared height of its lower and upper anchor. SlideIn
 * and SlideOut pick the target, time and curve, and Slide runs the tween from the present
 * position, so turning round halfway causes no jump. Each step goes through UpdateDialogAnchorY,
 * and FinalizeSlide sets the exact end before calling back.
 */
#include "ui/widgets/motion/VerticalSlider.h"

#include "engine/animation/Tween.h"
#include "engine/platform/Screen.h"

namespace Tessarine {

void VerticalSlider::Describe(Engine::Fields<VerticalSlider>& fields)
{
    fields.Add("slideInTime", &VerticalSlider::slideInTime);
    fields.Add("stopPercentage", &VerticalSlider::stopPercentage);
    fields.Add("startPercentage", &VerticalSlider::startPercentage);
    fields.Add("slideCurve", &VerticalSlider::slideCurve);
    fields.Add("slideOutCurve", &VerticalSlider::slideOutCurve);
    fields.Add("transformToSlide", &VerticalSlider::transformToSlide);
}

void VerticalSlider::SlideIn(std::function<void()> onCompleteCallback)
{
    Slide(stopPercentage, CalculateTime(stopPercentage), slideCurve, std::move(onCompleteCallback));
}

void VerticalSlider::SlideOut(std::function<void()> onCompleteCallback, bool isImmediate)
{
    const float seconds = isImmediate ? 0 : CalculateTime(startPercentage);
    const Engine::Curve& curve = slideOutCurve.IsEmpty() ? slideCurve : slideOutCurve;
    Slide(startPercentage, seconds, curve, std::move(onCompleteCallback));
}

void VerticalSlider::Slide(float target, float seconds, const Engine::Curve& curve, std::function<void()> callback)
{
    const Engine::Handle<VerticalSlider> self = this;
    const auto step = [self](float value) { self->UpdateDialogAnchorY(value); };
    const Engine::Tween slide = Engine::Tween::Value(Owner(), GetPercentage(), target, seconds, step);
    slide.SetEase(curve).OnComplete([self, target, callback] { self->FinalizeSlide(target, callback); });
    // If the owner has no running tween after the start, the slide is finished here without
    // waiting for a step.
    if (!Engine::Tween::IsTweening(Owner())) {
        FinalizeSlide(target, callback);
    }
}

void VerticalSlider::UpdateDialogAnchorY(float value)
{
    // The closed position may lie above or below the open one, and clamp needs its limits in
    // order. A curve that overshoots is cut off at the limit.
    const auto [lowest, highest] = std::minmax(startPercentage, stopPercentage);
    const float y = std::clamp(value, lowest, highest);
    transformToSlide->SetAnchors({transformToSlide->AnchorMin().x, y}, {transformToSlide->AnchorMax().x, y});
}

float VerticalSlider::CalculatePointerPercentage(Engine::Vec2 position)
{
    // On a screen 1080 high, a pointer at 270 gives 0.25.
    return Engine::Clamp01(position.y / Engine::Screen::Instance().Size().y);
}

float VerticalSlider::CalculateTime(float targetPercentage) const
{
    const float wholeWay = std::abs(stopPercentage - startPercentage);
    // With positions 0 and 0.8 and a `slideInTime` of 0.4, going from 0.6 to 0.8 takes 0.4 * 0.2 /
    // 0.8 = 0.1 seconds. Equal positions give 0 and avoid a division by zero.
    return wholeWay > 0 ? slideInTime * std::abs(GetPercentage() - targetPercentage) / wholeWay : 0;
}

void VerticalSlider::FinalizeSlide(float stoppingPoint, const std::function<void()>& callback)
{
    // The panel is placed first, so the callback finds it at its final position.
    UpdateDialogAnchorY(stoppingPoint);
    if (callback) {
        callback();
    }
}

} // namespace Tessarine
