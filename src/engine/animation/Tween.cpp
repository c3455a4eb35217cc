/*
 * Builds tweens of an object's position, scale, rotation or colour, or of a plain number, and
 * adjusts those already started. The factories reduce their values to a Vec4 and hand TweenSystem
 * a function that reads the start and one that writes each step, either of which may be null. The
 * Tween they return only refers weakly to its state: later calls such as Delay or SetEase go
 * through Change, which does nothing once that state is gone.
 */
#include "engine/animation/Tween.h"

#include "engine/animation/TweenSystem.h"

namespace Engine {
namespace {

TweenSystem& Tweens()
{
    return World::Get<TweenSystem>();
}

Vec4 Pack(Vec2 value)
{
    return {value, 0, 0};
}

Vec4 Pack(Vec3 value)
{
    return {value, 0};
}

Vec4 Pack(Color value)
{
    return {value.r, value.g, value.b, value.a};
}

/// Tweens a vector of the object through its getter and setter.
template <class Vector>
Tween StartOn(Handle<SceneObject> target, Vector to, float seconds, Vector (Transform::*get)() const,
              void (Transform::*set)(Vector))
{
    return Tweens().Start(
        target, Pack(to), seconds, [get](SceneObject& object) { return Pack((object.*get)()); },
        [set](SceneObject& object, Vec4 value) { (object.*set)(Vector(value)); });
}

Tween MoveAlong(Handle<SceneObject> target, int axis, float to, float seconds)
{
    const auto read = [axis](SceneObject& object) { return Vec4(object.LocalPosition()[axis]); };
    const auto write = [axis](SceneObject& object, Vec4 value) {
        // Reads the whole position at every write and replaces one axis, so tweens of the other
        // axes can run at the same time.
        Vec3 position = object.LocalPosition();
        position[axis] = value.x;
        object.SetLocalPosition(position);
    };
    return Tweens().Start(target, Vec4(to), seconds, read, write);
}

void CollectTintables(const SceneObject& object, std::vector<Handle<Tintable>>& found)
{
    if (const Handle<Tintable> tintable = object.Find<Tintable>()) {
        found.push_back(tintable);
        // The search ends at the first tintable on each branch, so tintables nested below it are
        // not recoloured.
        return;
    }
    for (const auto& child : object.ChildList()) {
        CollectTintables(*child, found);
    }
}

/// `blend` makes a tintable's new colour from its present one and the tween's.
Tween Recolor(Handle<SceneObject> target, Vec4 to, float seconds, Color (*blend)(Color, Color))
{
    // Collected once, at the call: children added later are not part of the tween.
    std::vector<Handle<Tintable>> tintables;
    if (target) {
        CollectTintables(*target, tintables);
    }
    const auto read = [first = tintables.empty() ? Handle<Tintable>() : tintables.front()](SceneObject&) {
        // All tintables start from the colour of the first one found, or from white when there is
        // none.
        return Pack(first ? first->GetColor() : Color::White());
    };
    const auto write = [tintables, blend](SceneObject&, Vec4 value) {
        for (const Handle<Tintable>& tintable : tintables) {
            // Tested at every write, because a tintable may be destroyed while the tween runs.
            if (tintable) {
                tintable->SetColor(blend(tintable->GetColor(), {value.r, value.g, value.b, value.a}));
            }
        }
    };
    return Tweens().Start(target, to, seconds, read, write);
}

/// A Catmull-Rom spline that is travelled at even speed.
class Spline {
public:
    explicit Spline(const std::vector<Vec3>& points)
    {
        // Each window of four points gives the segment between its middle two. Five points give
        // two segments, from the second point to the fourth; the outer points only shape the path.
        // Adding to `first` matters, since size() - 3 would wrap around for a shorter list.
        for (size_t first = 0; first + 3 < points.size(); ++first) {
            for (int step = 0; step <= STEPS_PER_SEGMENT; ++step) {
                Append(PointOn(&points[first], static_cast<float>(step) / STEPS_PER_SEGMENT));
            }
        }
        if (samples.empty()) {
            // MoveSpline builds its spline before it starts the tween, so with too few points it
            // throws and no tween exists.
            throw std::invalid_argument("a spline needs four points");
        }
    }

    Vec3 At(float fraction) const
    {
        // The fraction is one of length, not of segments. With distances 0, 1 and 3, fraction 0.5
        // means distance 1.5, a quarter of the way from the second sample to the third.
        const float distance = Clamp01(fraction) * distances.back();
        // Finds the first sample at or beyond the distance, so the one before it lies strictly
        // short of it. The doubled sample where two segments meet therefore never yields an
        // interval of zero length.
        const size_t next = std::ranges::lower_bound(distances, distance) - distances.begin();
        if (next == 0) {
            return samples.front();
        }
        return Lerp(samples[next - 1], samples[next], InverseLerp(distances[next - 1], distances[next], distance));
    }

private:
    static constexpr int STEPS_PER_SEGMENT = 24;

    static Vec3 PointOn(const Vec3* p, float t)
    {
        const Vec3 cubic = 3.0f * (p[1] - p[2]) + p[3] - p[0];
        const Vec3 square = 2.0f * p[0] - 5.0f * p[1] + 4.0f * p[2] - p[3];
        // Gives p[1] at t = 0 and p[2] at t = 1, so neighbouring segments join.
        return p[1] + 0.5f * t * (p[2] - p[0] + t * (square + t * cubic));
    }

    void Append(Vec3 point)
    {
        distances.push_back(samples.empty() ? 0 : distances.back() + glm::distance(samples.back(), point));
        samples.push_back(point);
    }

    std::vector<Vec3> samples;
    std::vector<float> distances;
};

} // namespace

Tween Tween::Move(Handle<SceneObject> target, Vec3 to, float seconds)
{
    return StartOn(target, to, seconds, &Transform::Position, &Transform::SetPosition);
}

Tween Tween::MoveLocal(Handle<SceneObject> target, Vec3 to, float seconds)
{
    return StartOn(target, to, seconds, &Transform::LocalPosition, &Transform::SetLocalPosition);
}

Tween Tween::MoveAnchored(Handle<SceneObject> target, Vec2 to, float seconds)
{
    return StartOn(target, to, seconds, &Transform::AnchoredPosition, &Transform::SetAnchoredPosition);
}

Tween Tween::MoveLocalX(Handle<SceneObject> target, float to, float seconds)
{
    return MoveAlong(target, 0, to, seconds);
}

Tween Tween::MoveLocalY(Handle<SceneObject> target, float to, float seconds)
{
    return MoveAlong(target, 1, to, seconds);
}

Tween Tween::MoveLocalZ(Handle<SceneObject> target, float to, float seconds)
{
    return MoveAlong(target, 2, to, seconds);
}

Tween Tween::Scale(Handle<SceneObject> target, Vec3 to, float seconds)
{
    return StartOn<Vec3>(target, to, seconds, &Transform::LocalScale, &Transform::SetLocalScale);
}

Tween Tween::RotateLocal(Handle<SceneObject> target, Vec3 to, float seconds)
{
    const auto readNearest = [to](SceneObject& object) {
        // Shifts the start by whole turns to within 180 degrees of the target on each axis. From
        // 350 to 10, round(-340 / 360) is -1, so the tween starts at -10 and turns by 20 instead
        // of -340.
        const Vec3 turns = glm::round((to - object.LocalEuler()) / 360.0f);
        return Pack(object.LocalEuler() + turns * 360.0f);
    };
    const auto write = [](SceneObject& object, Vec4 degrees) { object.SetLocalEuler(degrees); };
    return Tweens().Start(target, Pack(to), seconds, readNearest, write);
}

Tween Tween::MoveSpline(Handle<SceneObject> target, std::vector<Vec3> points, float seconds, bool face)
{
    const auto write = [spline = Spline(points), face](SceneObject& object, Vec4 fraction) {
        constexpr float LOOK_AHEAD = 0.01f;
        object.SetPosition(spline.At(fraction.x));
        if (face) {
            // The heading is taken from a point shortly before to one shortly after. At clamps its
            // fraction, so at either end of the path one of the two is the end point itself.
            object.SetEuler({0, 0, AngleOf(spline.At(fraction.x + LOOK_AHEAD) - spline.At(fraction.x - LOOK_AHEAD))});
        }
    };
    // The tween carries the fraction of the path, not a position, so there is nothing to read from
    // the object.
    return Tweens().Start(target, Vec4(1), seconds, nullptr, write);
}

Tween Tween::Alpha(Handle<SceneObject> target, float to, float seconds)
{
    // Vec4(to) fills all four components, but only the alpha is used; each tintable keeps its own
    // present colour.
    return Recolor(target, Vec4(to), seconds, [](Color present, Color wanted) { return present.WithAlpha(wanted.a); });
}

Tween Tween::Tint(Handle<SceneObject> target, Color to, float seconds)
{
    return Recolor(target, Pack(to), seconds, [](Color, Color wanted) { return wanted; });
}

Tween Tween::Value(Handle<SceneObject> owner, float from, float to, float seconds, std::function<void(float)> set)
{
    const auto write = [set = std::move(set)](SceneObject&, Vec4 value) {
        if (set) {
            set(value.x);
        }
    };
    return Tweens().Start(owner, Vec4(to), seconds, nullptr, write).From(from);
}

Tween Tween::After(Handle<SceneObject> owner, float seconds, std::function<void()> callback)
{
    return Tweens().Start(owner, {}, seconds, nullptr, nullptr).OnComplete(std::move(callback));
}

void Tween::CancelAll(Handle<SceneObject> target)
{
    Tweens().ForEachOn(target, [](TweenState& tween) { tween.isOver = true; });
}

void Tween::Cancel() const
{
    Change([](TweenState& tween) { tween.isOver = true; });
}

bool Tween::IsTweening(Handle<SceneObject> target)
{
    bool isTweening = false;
    Tweens().ForEachOn(target, [&](TweenState&) { isTweening = true; });
    return isTweening;
}

float Tween::Elapsed() const
{
    const auto tween = state.lock();
    return tween ? std::min(tween->elapsed, tween->duration) : 0;
}

float Tween::Duration() const
{
    const auto tween = state.lock();
    return tween ? tween->duration : 0;
}

Tween Tween::From(float value) const
{
    return Change([&](TweenState& tween) { tween.from = Vec4(value); });
}

Tween Tween::From(Vec3 value) const
{
    return Change([&](TweenState& tween) { tween.from = Pack(value); });
}

Tween Tween::From(Color value) const
{
    return Change([&](TweenState& tween) { tween.from = Pack(value); });
}

Tween Tween::Delay(float seconds) const
{
    // A negative or NaN delay becomes 0.
    return Change([&](TweenState& tween) { tween.delay = seconds > 0 ? seconds : 0; });
}

Tween Tween::SetEase(Ease ease) const
{
    return Change([&](TweenState& tween) {
        tween.ease = ease;
        // Drops a function that an earlier SetEase may have left.
        tween.customEase = nullptr;
    });
}

Tween Tween::SetEase(Curve curve) const
{
    // An empty curve evaluates to 0 throughout and would allow no progress, so it leaves the
    // present ease in place.
    return curve.IsEmpty() ? *this : SetEase([curve](float fraction) { return curve.Evaluate(fraction); });
}

Tween Tween::SetEase(std::function<float(float)> evaluate) const
{
    return Change([&](TweenState& tween) { tween.customEase = std::move(evaluate); });
}

Tween Tween::Repeat(int times) const
{
    return Change([&](TweenState& tween) {
        tween.legsLeft = times;
        tween.isPingPong = false;
    });
}

Tween Tween::PingPong(int times) const
{
    return Change([&](TweenState& tween) {
        // There and back are one leg each, so 3 round trips make 6 legs.
        tween.legsLeft = 2 * times;
        tween.isPingPong = true;
    });
}

Tween Tween::Unscaled() const
{
    return Change([](TweenState& tween) { tween.isUnscaled = true; });
}

Tween Tween::SetDuration(float seconds) const
{
    return Change([&](TweenState& tween) {
        // Keeps the fraction already done: 1 of 4 seconds becomes 0.5 of 2. This needs the old
        // duration, so it must come before the next line.
        tween.elapsed = seconds * InverseLerp(0, tween.duration, tween.elapsed);
        tween.duration = seconds;
    });
}

Tween Tween::OnUpdate(std::function<void(float)> callback) const
{
    return Change([&](TweenState& tween) { tween.onUpdate = std::move(callback); });
}

Tween Tween::OnComplete(std::function<void()> callback) const
{
    return Change([&](TweenState& tween) { tween.onComplete = std::move(callback); });
}

Tween Tween::Pause() const
{
    return Change([](TweenState& tween) { tween.isPaused = true; });
}

Tween Tween::Resume() const
{
    return Change([](TweenState& tween) { tween.isPaused = false; });
}

bool Tween::HasEnded() const
{
    return state.lock()->HasEnded();
}

// Applies the edit at once, and at most once, which lets callers move their callbacks into the
// state. The handle itself does not change, so it is returned for chaining even when the tween is
// gone.
Tween Tween::Change(const std::function<void(TweenState&)>& change) const
{
    if (const auto tween = state.lock()) {
        change(*tween);
    }
    return *this;
}

} // namespace Engine
