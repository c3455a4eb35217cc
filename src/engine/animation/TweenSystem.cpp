/*
 * Advances changes of values by one step in each animation phase. Start only records a state and
 * hands out a weak handle to it. Run passes the states to Step, which uses up the delay and adds
 * the time; Show turns that time into an eased value and writes it, and EndLeg repeats, turns
 * round or finishes. Callbacks may end tweens in the midst of this, so HasEnded is asked again
 * between steps, and ended states are erased only after the loop.
 */
#include "engine/animation/TweenSystem.h"

#include "engine/core/Log.h"
#include "engine/scene/Time.h"

namespace Engine {

Tween TweenSystem::Start(Handle<SceneObject> target, Vec4 to, float seconds, std::function<Vec4(SceneObject&)> read,
                         std::function<void(SceneObject&, Vec4)> write)
{
    TweenState& tween = *tweens.emplace_back(std::make_shared<TweenState>());
    tween.target = target;
    tween.to = to;
    tween.duration = seconds;
    tween.read = std::move(read);
    tween.write = std::move(write);
    return Tween(tweens.back());
}

void TweenSystem::ForEachOn(Handle<SceneObject> target, const std::function<void(TweenState&)>& visit)
{
    for (const auto& tween : tweens) {
        if (tween->target == target && !tween->HasEnded()) {
            visit(*tween);
        }
    }
}

void TweenSystem::Run(Phase phase)
{
    if (phase != Phase::Animate) {
        return;
    }
    // Tweens that a callback starts begin in the next frame.
    const size_t count = tweens.size();
    for (size_t index = 0; index < count; ++index) {
        // Stays valid when a callback starts a tween and the vector grows, as that moves the
        // shared pointers and not the states.
        TweenState& tween = *tweens[index];
        try {
            Step(tween);
        } catch (const std::exception& failure) {
            tween.isOver = true;
            Log::Error("A tween on {}: {}", tween.target ? tween.target->Path() : "a destroyed object", failure.what());
        }
    }
    std::erase_if(tweens, [](const auto& tween) { return tween->HasEnded(); });
}

void TweenSystem::Step(TweenState& tween)
{
    if (tween.HasEnded() || tween.isPaused) {
        return;
    }
    const float seconds = tween.isUnscaled ? Time::UnscaledDelta() : Time::Delta();
    if (tween.delay > seconds) {
        tween.delay -= seconds;
        return;
    }
    // Time left over from the delay counts: with a delay of 0.05 and frames of 0.02, the third
    // frame finds 0.01 of delay left and sets elapsed to 0.01.
    tween.elapsed += seconds - std::exchange(tween.delay, 0.0f);
    Show(tween);
    if (!tween.HasEnded() && !(tween.elapsed < tween.duration)) {
        EndLeg(tween);
    }
}

void TweenSystem::Show(TweenState& tween)
{
    if (!tween.from) {
        tween.from = tween.read ? tween.read(*tween.target) : Vec4(0);
    }
    const float passed = tween.duration > 0 ? Clamp01(tween.elapsed / tween.duration) : 1;
    const float fraction = tween.isReturning ? 1 - passed : passed;
    const float progress = tween.customEase ? tween.customEase(fraction) : Evaluate(tween.ease, fraction);
    if (tween.write) {
        // At progress 1 the target value is written as it is, free of rounding; other values may
        // lie outside the range, so that an ease can overshoot.
        tween.write(*tween.target, progress == 1 ? tween.to : LerpUnclamped(*tween.from, tween.to, progress));
    }
    if (tween.onUpdate && !tween.HasEnded()) {
        tween.onUpdate(progress);
    }
}

void TweenSystem::EndLeg(TweenState& tween)
{
    // A negative count is never decremented and so runs forever. With 2 legs, the first end leaves
    // 1 and goes on, the second leaves 0 and falls through.
    if (tween.legsLeft < 0 || --tween.legsLeft > 0) {
        tween.elapsed = Repeat(tween.elapsed, tween.duration);
        tween.isReturning = tween.isPingPong && !tween.isReturning;
        return;
    }
    tween.isOver = true;
    // Moved out before the call, so a callback that sets a new onComplete does not destroy the
    // function that is running.
    if (const auto onComplete = std::exchange(tween.onComplete, nullptr)) {
        onComplete();
    }
}

} // namespace Engine
