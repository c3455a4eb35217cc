#pragma once

#include <functional>
#include <memory>

#include "engine/animation/Curve.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

/// A component with a colour that tweens can fade: a sprite, an image, a label, a canvas group.
class Tintable {
public:
    virtual ~Tintable() = default;
    virtual Color GetColor() const = 0;
    virtual void SetColor(Color color) = 0;
};

struct TweenState;

/// A handle to a running change of some value. Settings are chained after creation; the first step comes in the frame's
/// animation phase, and reads the starting value then. A tween ends silently when its object is destroyed, and goes on
/// while the object is inactive. Everything here is harmless on a tween that has ended.
class Tween {
public:
    static constexpr int FOREVER = -1;

    Tween() = default;

    static Tween Move(Handle<SceneObject> target, Vec3 to, float seconds);
    static Tween MoveLocal(Handle<SceneObject> target, Vec3 to, float seconds);
    static Tween MoveAnchored(Handle<SceneObject> target, Vec2 to, float seconds);
    static Tween MoveLocalX(Handle<SceneObject> target, float to, float seconds);
    static Tween MoveLocalY(Handle<SceneObject> target, float to, float seconds);
    static Tween MoveLocalZ(Handle<SceneObject> target, float to, float seconds);
    static Tween Scale(Handle<SceneObject> target, Vec3 to, float seconds);

    /// To these local Euler angles, each the short way round.
    static Tween RotateLocal(Handle<SceneObject> target, Vec3 to, float seconds);

    /// Through points in the world; the first and last only steer the ends. Can turn the object's X axis along the way.
    static Tween MoveSpline(Handle<SceneObject> target, std::vector<Vec3> points, float seconds, bool face = false);

    /// These change the object's Tintable; if it has none, the topmost ones below it.
    static Tween Alpha(Handle<SceneObject> target, float to, float seconds);
    static Tween Tint(Handle<SceneObject> target, Color to, float seconds);

    static Tween Value(Handle<SceneObject> owner, float from, float to, float seconds, std::function<void(float)> set);
    static Tween After(Handle<SceneObject> owner, float seconds, std::function<void()> callback);

    /// Neither calls OnComplete.
    static void CancelAll(Handle<SceneObject> target);
    void Cancel() const;

    static bool IsTweening(Handle<SceneObject> target);

    bool IsRunning() const { return !state.expired() && !HasEnded(); }
    float Elapsed() const;
    float Duration() const;

    Tween From(float value) const;
    Tween From(Vec3 value) const;
    Tween From(Color value) const;
    Tween Delay(float seconds) const;
    Tween SetEase(Ease ease) const;
    Tween SetEase(Curve curve) const;
    Tween SetEase(std::function<float(float)> evaluate) const;

    /// Plays this many times in all.
    Tween Repeat(int times = FOREVER) const;

    /// Goes there and back this many times.
    Tween PingPong(int times = FOREVER) const;

    /// Ignores the time scale.
    Tween Unscaled() const;

    /// Keeps the fraction that has passed.
    Tween SetDuration(float seconds) const;

    /// After each step, with the eased progress.
    Tween OnUpdate(std::function<void(float)> callback) const;

    /// Replaces the earlier callback; pass nothing to detach it.
    Tween OnComplete(std::function<void()> callback) const;

    Tween Pause() const;
    Tween Resume() const;

private:
    friend class TweenSystem;

    explicit Tween(std::weak_ptr<TweenState> state) : state(std::move(state)) {}

    bool HasEnded() const;
    Tween Change(const std::function<void(TweenState&)>& change) const;

    std::weak_ptr<TweenState> state;
};

} // namespace Engine
