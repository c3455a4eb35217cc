#pragma once

#include "board/view/ViewFwd.h"
#include "engine/animation/Curve.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Engine {
class Label;
class TextRenderer;
} // namespace Engine

namespace Tessarine::View {

/// The points of a match, drifting up and fading where they were made.
class FloatingDamage : public Engine::Component {
public:
    static void Describe(Engine::Fields<FloatingDamage>& fields);

    void SetPoints(int points);

protected:
    void OnFirstRun() override;
    void OnUpdate() override;

private:
    Engine::Color color{0.8f, 0.8f, 0, 1};
    Engine::Color fadedColor = color.WithAlpha(0);
    /// World units a frame.
    float scroll = 0.05f;
    float duration = 1.5f;
    Engine::Handle<Engine::TextRenderer> label;
    float elapsed = 0;
};

/// Bonus points, flying from the board to the score.
class FlyingDamage : public Engine::Component {
public:
    static void Describe(Engine::Fields<FlyingDamage>& fields);

    void SetPoints(int points);

    /// Fired when the number is gone, if the level still is not. May be null.
    TriggerEvent* Trigger = nullptr;

protected:
    void OnFirstRun() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void AimAt(const Engine::SceneObject& scoreLabel);
    void Show(float progress);

    Engine::Color color{0.8f, 0.8f, 0, 1};
    Engine::Color fadedColor = color.WithAlpha(0);
    /// In data: seconds for each world unit of the flight.
    float duration = 1.5f;
    Engine::Curve sizeAnimation = Engine::Curve::Constant(1);
    Engine::Curve movementAnimation = Engine::Curve::Eased(Engine::Ease::Linear);
    Engine::Curve colorAnimation = Engine::Curve::Eased(Engine::Ease::Linear);
    Engine::Handle<Engine::Label> label;
    /// The trigger lives in its arena.
    Engine::Handle<ViewBoard> board;
    Engine::Vec3 origin{};
    Engine::Vec3 destination{};
    float elapsed = 0;
};

} // namespace Tessarine::View
