#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace Engine {

class AnimationGraph;
class GraphPlayer;

/// Plays an AnimationGraph on its object and that object's descendants. Disabled, it is frozen and writes nothing.
/// When its object is activated again it starts over. A field that the current state does not animate returns to the
/// value it had before it was first animated.
class Animator : public Component {
public:
    static constexpr int ANY_LAYER = -1;

    struct StateInfo {
        std::string_view name;
        float length = 0;

        /// 1 at the end; it counts on beyond that.
        float normalizedTime = 0;
    };

    Animator();
    ~Animator() override;
    static void Describe(Fields<Animator>& fields);

    AnimationGraph* Graph() const { return graph; }

    /// Starts over with another graph, or with none.
    void SetGraph(AnimationGraph* newGraph);

    /// Enters the state, or restarts it, at the next animation phase. Ignored while the object is inactive.
    /// An unknown state logs a warning.
    void Play(std::string_view state, int layer = ANY_LAYER, float normalizedTime = 0);

    /// A trigger stays set until a transition consumes it. Parameters need no declaration, and begin at 0.
    void SetTrigger(std::string_view name);
    void SetBool(std::string_view name, bool value);
    void SetInt(std::string_view name, int value);
    void SetFloat(std::string_view name, float value);
    bool GetBool(std::string_view name) const { return GetFloat(name) != 0; }
    float GetFloat(std::string_view name) const;

    float Speed() const { return speed; }
    void SetSpeed(float newSpeed) { speed = newSpeed; }

    /// Whether it has a graph and an active object.
    bool IsInitialized() const;

    /// During a transition this is still the state being left.
    StateInfo CurrentState(int layer = 0) const;
    bool IsInState(std::string_view name, int layer = 0) const { return CurrentState(layer).name == name; }
    bool IsInTransition(int layer = 0) const;

    /// Nameless outside a transition.
    StateInfo NextState(int layer = 0) const;

    /// -1 for an unknown name.
    int LayerIndex(std::string_view name) const;

    /// Every state of every layer, in the order written.
    std::vector<StateInfo> Clips() const;

    /// Runs the graph now, as the animation phase does.
    void Advance(float seconds);

    /// What the graph names but this object lacks: targets, and methods for its events.
    std::vector<std::string> FindProblems();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class AnimatorSystem;

    GraphPlayer* ActivePlayer() const;

    AnimationGraph* graph = nullptr;
    float speed = 1;
    bool unscaledTime = false;
    bool isListed = false;
    mutable std::shared_ptr<GraphPlayer> player;
};

} // namespace Engine
