#pragma once

#include "engine/scene/SceneObject.h"
#include "ui/widgets/gradients/GradientSprite.h"

namespace Tessarine {

/// Three colours under a name.
struct NamedGradientState {
    static void Describe(Engine::Fields<NamedGradientState>& fields);

    std::string name;
    Engine::Color topColor;
    Engine::Color centerColor;
    Engine::Color bottomColor;
};

/// Shows one of several named gradients on the image or sprite renderer beside it, unless that has a sprite already.
/// Blends run in game time; a new one first takes the running one to its end. An unknown name throws.
class MultiStateUIGradient : public Engine::Component {
public:
    static void Describe(Engine::Fields<MultiStateUIGradient>& fields);

    void SnapToState(const std::string& name);

    /// Does nothing when that is the state last reached.
    void TransitionToState(const std::string& name, float duration);

    /// Blends through the states in order, each in its own number of seconds.
    void DoMultipleTransitions(const std::vector<std::string>& names, const std::vector<float>& durations);

    void SetColors(Engine::Color topColor, Engine::Color centerColor, Engine::Color bottomColor);
    void SetColors(std::span<const Engine::Color> colors);

    const std::string& CurrentStateName() const { return currentState.name; }

private:
    static constexpr int COLORS_TO_USE = 3;

    const NamedGradientState& StateNamed(const std::string& name) const;
    void FinishRunningTransition();
    void ShowSprite();
    Engine::Routine BlendThrough(std::vector<std::string> names, std::vector<float> durations);
    Engine::Routine BlendTo(const NamedGradientState& after, float duration);

    std::vector<NamedGradientState> states;
    NamedGradientState currentState{"", Engine::Color::White(), {0, 0, 1, 1}, {1, 0, 0, 1}};
    /// The state that a transition has set out for and not yet reached.
    std::optional<std::string> nextStateName;
    Engine::RoutineHandle currentCoroutine;
    GradientSprite gradientSprite{COLORS_TO_USE};
};

} // namespace Tessarine
