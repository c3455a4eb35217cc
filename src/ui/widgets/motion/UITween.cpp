/*
 * Builds one tween from the fields and keeps it in `activeTween`, through which it is later
 * paused, resumed and cancelled. Restart drops the old tween, lets Begin choose the new one by
 * `tweenType`, and then adds the delay, the ease and the loop. Field changes therefore reach these
 * settings only at the next Restart.
 */
#include "ui/widgets/motion/UITween.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace Tessarine::UI {

using Engine::Tween;

namespace {

template <std::derived_from<IEvaluator> Evaluator>
std::function<float(float)> AsEase(Evaluator evaluator)
{
    // The evaluator is captured by value, because the tween calls the function after ApplyEase has
    // returned and its temporary is gone.
    return [evaluator](float fraction) { return evaluator.Evaluate(fraction); };
}

} // namespace

void UITween::Describe(Engine::Fields<UITween>& fields)
{
    fields.Add("easeType", &UITween::easeType);
    fields.Add("tweenType", &UITween::tweenType);
    fields.Add("loopType", &UITween::loopType);
    fields.Add("loopCount", &UITween::loopCount);
    fields.Add("start", &UITween::start);
    fields.Add("stop", &UITween::stop);
    fields.Add("time", &UITween::time);
    fields.Add("delay", &UITween::delay);
    fields.Add("startFromCurrent", &UITween::startFromCurrent);
    fields.Add("startVector", &UITween::startVector);
    fields.Add("stopVector", &UITween::stopVector);
    fields.Add("fromColor", &UITween::fromColor);
    fields.Add("toColor", &UITween::toColor);
    fields.Add("useCustomAnimationCurve", &UITween::useCustomAnimationCurve);
    fields.Add("animationCurve", &UITween::animationCurve);
    fields.Add("timeOffset", &UITween::timeOffset);
    fields.Method("Restart", &UITween::Restart);
}

void UITween::Restart()
{
    RemoveTween();
    activeTween = Begin().Delay(delay);
    ApplyEase();
    ApplyLoop();
}

void UITween::RemoveTween()
{
    // The field is emptied before the old tween is cancelled, so `activeTween` no longer refers to
    // it during the call.
    std::exchange(activeTween, {}).Cancel();
}

void UITween::UpdateColor(Engine::Color newColor)
{
    // The owner must have a RawImage.
    Owner().Find<Engine::RawImage>()->SetColor(newColor);
}

bool UITween::IsOnCanvas() const
{
    return Engine::Canvas::Of(Owner()) != nullptr;
}

Tween UITween::Begin()
{
    switch (tweenType) {
    case TweenType::Scale:
        return Starting(Tween::Scale(Owner(), stopVector, time), startVector);
    case TweenType::Alpha:
        return Starting(Tween::Alpha(Owner(), stop, time), start);
    case TweenType::Move:
        return Starting(BeginMove(), startVector);
    case TweenType::Rotate:
        return BeginRotation();
    case TweenType::ColorChangeForRawImage:
        return BeginColorChange();
    case TweenType::MoveLocalX:
        return Tween::MoveLocalX(Owner(), stop, time).From(start);
    case TweenType::MoveLocalY:
        return Tween::MoveLocalY(Owner(), stop, time).From(start);
    case TweenType::MoveLocalZ:
        return Tween::MoveLocalZ(Owner(), stop, time).From(start);
    }
    return {};
}

Tween UITween::BeginMove()
{
    // Objects on a canvas move by their anchored position, others by their world position, so
    // `stopVector` is read in different units.
    return IsOnCanvas() ? Tween::MoveAnchored(Owner(), stopVector, time) : Tween::Move(Owner(), stopVector, time);
}

Tween UITween::BeginRotation()
{
    if (IsOnCanvas()) {
        // The remainder brings the angle into -180 to 180. An object at 350 starts from -10, so a
        // turn to 0 covers 10 degrees and not 350.
        const float from = startFromCurrent ? std::remainder(Owner().LocalEuler().z, 360.0f) : start;
        // Each step sets x and y to 0. The step uses `this`, which is why OnDestroy has to cancel
        // the tween.
        return Tween::Value(Owner(), from, stop, time, [this](float angle) { Owner().SetLocalEuler({0, 0, angle}); });
    }
    if (!startFromCurrent) {
        // Applied at once, so the object already has its starting rotation while the delay runs.
        Owner().SetLocalEuler(startVector);
    }
    return Starting(Tween::RotateLocal(Owner(), stopVector, time), startVector);
}

Tween UITween::BeginColorChange()
{
    const Engine::Color from = startFromCurrent ? Owner().Find<Engine::RawImage>()->GetColor() : fromColor;
    return Tween::Value(Owner(), 0, 1, time, [this, from, to = toColor](float progress) {
        // Both colours were captured at the start. Progress is not clamped, so an ease that passes
        // 1 also goes beyond `toColor`.
        UpdateColor(Engine::LerpUnclamped(from, to, progress));
    });
}

void UITween::ApplyEase()
{
    if (!useCustomAnimationCurve) {
        activeTween.SetEase(easeType);
    } else if (timeOffset != 0) {
        // With an offset of 0.25, half the tween's time reads the curve at 0.75, and the end reads
        // it at 1.25.
        activeTween.SetEase(AsEase(ShiftedAnimationCurveEvaluator(animationCurve, timeOffset)));
    } else {
        activeTween.SetEase(AsEase(AnimationCurveEvaluator(animationCurve)));
    }
}

void UITween::ApplyLoop()
{
    // ONCE needs no call, and `loopCount` matters only for COUNT.
    if (loopType == LoopType::PINGPONG) {
        activeTween.PingPong();
    } else if (loopType == LoopType::COUNT) {
        activeTween.Repeat(loopCount);
    }
}

} // namespace Tessarine::UI
