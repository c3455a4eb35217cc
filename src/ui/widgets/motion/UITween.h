#pragma once

#include "engine/animation/Tween.h"

namespace Tessarine {

/// An ease: tells how far a tween has come when a fraction of its time has passed.
class IEvaluator {
public:
    virtual ~IEvaluator() = default;
    virtual float Evaluate(float time) const = 0;
};

/// Eases along a curve.
class AnimationCurveEvaluator : public IEvaluator {
public:
    explicit AnimationCurveEvaluator(Engine::Curve curve) : Curve(std::move(curve)) {}

    float Evaluate(float time) const override { return Curve.Evaluate(time); }

    Engine::Curve Curve;
};

namespace UI {

/// Runs one tween on its own object when it first runs, and pauses it while the component is disabled.
class UITween : public Engine::Component {
public:
    enum class TweenType { Scale, Alpha, Move, Rotate, ColorChangeForRawImage, MoveLocalX, MoveLocalY, MoveLocalZ };
    enum class LoopType { ONCE, PINGPONG, COUNT };

    /// Eases along a later stretch of a curve, so that copies of one motion need not run in step.
    class ShiftedAnimationCurveEvaluator : public AnimationCurveEvaluator {
    public:
        ShiftedAnimationCurveEvaluator(Engine::Curve curve, float timeOffset)
            : AnimationCurveEvaluator(std::move(curve)), TimeOffset(timeOffset)
        {
        }

        float Evaluate(float time) const override { return Curve.Evaluate(TimeOffset + time); }

        float TimeOffset;
    };

    static void Describe(Engine::Fields<UITween>& fields);

    /// Cancels the running tween, and starts the one that the fields describe now.
    void Restart();
    void RemoveTween();
    void UpdateColor(Engine::Color newColor);

    Engine::Ease easeType = Engine::Ease::Linear;
    TweenType tweenType = TweenType::Scale;
    LoopType loopType = LoopType::ONCE;
    int loopCount = 0;
    float start = 0;
    float stop = 0;
    float time = 0;
    float delay = 0;
    /// Moves along one axis always begin at `start`.
    bool startFromCurrent = true;
    Engine::Vec3 startVector{};
    Engine::Vec3 stopVector{};
    Engine::Color fromColor = Engine::Color::Clear();
    Engine::Color toColor = Engine::Color::Clear();
    bool useCustomAnimationCurve = false;
    Engine::Curve animationCurve;
    float timeOffset = 0;
    Engine::Tween activeTween;

protected:
    void OnFirstRun() override { Restart(); }
    void OnEnable() override { activeTween.Resume(); }
    void OnDisable() override { activeTween.Pause(); }
    void OnDestroy() override { RemoveTween(); }

private:
    bool IsOnCanvas() const;
    Engine::Tween Begin();
    Engine::Tween BeginMove();
    Engine::Tween BeginRotation();
    Engine::Tween BeginColorChange();
    void ApplyEase();
    void ApplyLoop();

    template <class Value>
    Engine::Tween Starting(Engine::Tween tween, Value from) const
    {
        return startFromCurrent ? tween : tween.From(from);
    }
};

} // namespace UI

} // namespace Tessarine
