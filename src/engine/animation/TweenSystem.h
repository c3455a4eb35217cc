#pragma once

#include "engine/animation/Tween.h"
#include "engine/scene/World.h"

namespace Engine {

/// One running tween. Whatever it changes is held as up to four numbers.
struct TweenState {
    bool HasEnded() const { return isOver || !target; }

    Handle<SceneObject> target;
    std::function<Vec4(SceneObject&)> read;
    std::function<void(SceneObject&, Vec4)> write;
    std::optional<Vec4> from;
    Vec4 to{};

    float duration = 0;
    float elapsed = 0;
    float delay = 0;
    Ease ease = Ease::Linear;
    std::function<float(float)> customEase;

    /// One way is one leg.
    int legsLeft = 1;
    bool isPingPong = false;
    bool isReturning = false;
    bool isUnscaled = false;
    bool isPaused = false;
    bool isOver = false;

    std::function<void(float)> onUpdate;
    std::function<void()> onComplete;
};

/// Steps all tweens, in the order of their creation.
class TweenSystem : public System {
public:
    /// Null functions change nothing.
    Tween Start(Handle<SceneObject> target, Vec4 to, float seconds, std::function<Vec4(SceneObject&)> read,
                std::function<void(SceneObject&, Vec4)> write);

    void ForEachOn(Handle<SceneObject> target, const std::function<void(TweenState&)>& visit);
    void Run(Phase phase) override;

private:
    static void Step(TweenState& tween);
    static void Show(TweenState& tween);
    static void EndLeg(TweenState& tween);

    std::vector<std::shared_ptr<TweenState>> tweens;
};

} // namespace Engine
