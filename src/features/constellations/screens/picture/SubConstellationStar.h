#pragma once

#include <functional>
#include <optional>

#include "engine/scene/SceneObject.h"

namespace Engine {
class Animator;
}

namespace Tessarine {

/// One star of a picture, big or little. Its animator shows its state; zooming scales its object.
class SubConstellationStar : public Engine::Component {
public:
    using StarList = std::vector<Engine::Handle<SubConstellationStar>>;

    enum class StarState { DEFAULT = -1, Lock, Unlock, Final, ConstInactive, ConstActive, Inactive };

    /// Makes this a big star with little ones beside it, and returns it followed by them.
    StarList Initialize(const std::vector<Engine::Vec3>& littleStarPositions,
                        Engine::Handle<SubConstellationStar> littleStarPrefab);
    bool IsBigStar() const { return isBigStar; }

    StarState CurrentState() const { return currentState; }
    void SetState(StarState state);
    void FillStar(const std::function<void()>& onComplete);
    void FinalizeStar() { SetState(StarState::Final); }
    /// Shows the current state again.
    void Refresh();

    Engine::Animator& StarAnimator();
    void SetAnimatorTrigger(std::string_view trigger);
    void EnableAnimator(bool enabled);

    /// Zoomed in, only the target's stars show; zoomed out, only the big ones. Unless they are instant, these two
    /// only choose the sizes between which SetScaleLerp moves.
    void OnZoomIn(bool thisIsZoomTarget, bool instant);
    void OnZoomOut(bool thisIsZoomTarget, bool instant);
    void OnZoomInComplete(bool /*thisIsZoomTarget*/) { EnableAnimator(true); }
    void OnZoomOutComplete(bool /*thisIsZoomTarget*/) { EnableAnimator(true); }
    void SetScaleLerp(float value);

private:
    struct ScaleChange {
        Engine::Vec3 from;
        Engine::Vec3 to;
    };

    void OnFirstRun() override { Refresh(); }
    void ScaleTo(Engine::Vec3 scale, bool instant);

    Engine::Vec3 initialScale{1};
    std::optional<ScaleChange> scaleChange;
    Engine::Handle<Engine::Animator> starAnimator;
    StarState currentState = StarState::DEFAULT;
    bool isBigStar = false;
};

} // namespace Tessarine
