#pragma once

#include "engine/animation/AnimationChannel.h"
#include "engine/animation/Animator.h"

namespace Engine {

/// Where one animator is in its graph, and the parameters that steer it.
class GraphPlayer {
public:
    GraphPlayer(const AnimationGraph& graph, SceneObject& root);

    /// Back to the first states, with no parameters set.
    void Restart();

    /// Returns every animated field to the value that it had before.
    void ReleaseFields();

    /// False when that layer, or any layer, has no such state.
    bool Play(std::string_view state, int layer, float normalizedTime);

    void SetParameter(std::string_view name, float value, bool isTrigger);
    float Parameter(std::string_view name) const;

    Animator::StateInfo CurrentState(int layer) const;
    Animator::StateInfo NextState(int layer) const;

    /// Whether a state has been asked for and is not yet shown.
    bool HasPendingState() const;

    void Advance(float seconds);

private:
    using NamedState = std::pair<std::string, AnimationState>;

    /// A state that is being played.
    struct Cursor {
        const NamedState* state = nullptr;
        double time = 0;

        /// Events at the very start of a state belong to its first step.
        bool isFresh = true;

        /// It stands still while another state comes in.
        bool isCutOff = false;
        std::vector<AnimationChannel*> channels;
    };

    struct Layer {
        const AnimationLayer* definition = nullptr;
        const NamedState* requested = nullptr;
        float requestedFraction = 0;
        Cursor current;
        Cursor next;
        float blendElapsed = 0;
        float blendSeconds = 0;
    };

    struct ParameterValue {
        std::string name;
        float value = 0;
        bool isTrigger = false;
    };

    void AdvanceLayer(Layer& layer, float seconds);
    static bool IsUnderWay(const Cursor& cursor);
    void Enter(Cursor& cursor, const NamedState& state, float fraction);
    void FinishBlend(Layer& layer);
    void Move(Cursor& cursor, double seconds);
    void Show(const Layer& layer);
    void TakeTransition(Layer& layer);
    bool IsOpen(const AnimationTransition& transition, const Cursor& from) const;
    bool Holds(const AnimationCondition& condition) const;
    static bool IsTriggerOf(const ParameterValue& parameter, const AnimationTransition& transition);
    bool UsesTrigger(const AnimationTransition& transition) const;
    void ConsumeTriggers(const AnimationTransition& transition);
    AnimationChannel* ChannelFor(const std::string& target);
    AnimationChannel::Source SourceOf(const Cursor& cursor, const AnimationChannel* channel) const;
    void SendEvents();

    SceneObject& root;
    std::vector<Layer> layers;
    std::vector<ParameterValue> parameters;

    /// Null for a target that could not be found.
    std::vector<std::pair<std::string, std::unique_ptr<AnimationChannel>>> channels;
    std::vector<const AnimationEvent*> dueEvents;
};

} // namespace Engine
