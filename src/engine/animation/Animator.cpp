#include "engine/animation/Animator.h"

#include "engine/animation/GraphPlayer.h"
#include "engine/core/Log.h"
#include "engine/scene/Binding.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"

namespace Engine {

/// Advances the enabled animators.
class AnimatorSystem : public System {
public:
    void Add(Animator& animator)
    {
        if (!std::exchange(animator.isListed, true)) {
            animators.emplace_back(animator);
        }
    }

    void Run(Phase phase) override
    {
        if (phase == Phase::Animate) {
            DropDisabled();
            ForEach(Proceed);
        } else if (phase == Phase::Pose) {
            // What was made since the animation phase must not be drawn for a frame without its pose.
            ForEach(ShowPendingState);
        }
    }

private:
    /// A frame that opens a dialog takes long. What it made must still be seen to come from the beginning.
    static constexpr float LONGEST_FIRST_STEP_SECONDS = 1.0f / 30;

    static void Proceed(Animator& animator)
    {
        const float seconds = animator.unscaledTime ? Time::UnscaledDelta() : Time::Delta();
        const bool hasJustBegun = animator.CurrentState().normalizedTime == 0;
        animator.Advance(hasJustBegun ? std::min(seconds, LONGEST_FIRST_STEP_SECONDS) : seconds);
    }

    static void ShowPendingState(Animator& animator)
    {
        if (!animator.player || animator.player->HasPendingState()) {
            animator.Advance(0);
        }
    }

    void ForEach(void (*visit)(Animator&))
    {
        for (size_t index = 0; index < animators.size(); ++index) {
            if (Animator* animator = animators[index].Get(); animator && animator->IsActiveAndEnabled()) {
                Log::Guard("An animator", [&] { visit(*animator); });
            }
        }
    }

    void DropDisabled()
    {
        std::erase_if(animators, [](const Handle<Animator>& animator) {
            if (animator) {
                animator->isListed = animator->IsActiveAndEnabled();
            }
            return !animator || !animator->isListed;
        });
    }

    std::vector<Handle<Animator>> animators;
};

namespace {

/// Visits every state of every layer.
template <class Visitor>
void ForEachState(const AnimationGraph* graph, Visitor visit)
{
    for (int layer = 0; graph && layer < graph->LayerCount(); ++layer) {
        for (const auto& [name, state] : graph->Layer(layer).states) {
            visit(name, state);
        }
    }
}

} // namespace

Animator::Animator() = default;

Animator::~Animator() = default;

void Animator::Describe(Fields<Animator>& fields)
{
    fields.Add("graph", &Animator::graph);
    fields.Add("speed", &Animator::speed);
    fields.Add("unscaledTime", &Animator::unscaledTime);
    fields.Method("SetTrigger", &Animator::SetTrigger);
}

void Animator::SetGraph(AnimationGraph* newGraph)
{
    graph = newGraph;
    if (const std::shared_ptr<GraphPlayer> old = std::exchange(player, nullptr)) {
        old->ReleaseFields();
    }
}

void Animator::Play(std::string_view state, int layer, float normalizedTime)
{
    if (IsInitialized() && !ActivePlayer()->Play(state, layer, normalizedTime)) {
        Log::Warning("The animator of {} has no state \"{}\"", Owner().Path(), state);
    }
}

void Animator::SetTrigger(std::string_view name)
{
    if (IsInitialized()) {
        ActivePlayer()->SetParameter(name, 1, true);
    }
}

void Animator::SetBool(std::string_view name, bool value)
{
    SetFloat(name, value ? 1 : 0);
}

void Animator::SetInt(std::string_view name, int value)
{
    SetFloat(name, static_cast<float>(value));
}

void Animator::SetFloat(std::string_view name, float value)
{
    if (graph) {
        ActivePlayer()->SetParameter(name, value, false);
    }
}

float Animator::GetFloat(std::string_view name) const
{
    return player ? player->Parameter(name) : 0;
}

bool Animator::IsInitialized() const
{
    return graph && Owner().IsActiveInHierarchy();
}

Animator::StateInfo Animator::CurrentState(int layer) const
{
    return graph ? ActivePlayer()->CurrentState(layer) : StateInfo();
}

bool Animator::IsInTransition(int layer) const
{
    return !NextState(layer).name.empty();
}

Animator::StateInfo Animator::NextState(int layer) const
{
    return player ? player->NextState(layer) : StateInfo();
}

int Animator::LayerIndex(std::string_view name) const
{
    for (int layer = 0; graph && layer < graph->LayerCount(); ++layer) {
        if (graph->Layer(layer).name == name) {
            return layer;
        }
    }
    return -1;
}

std::vector<Animator::StateInfo> Animator::Clips() const
{
    std::vector<StateInfo> clips;
    ForEachState(graph, [&](const std::string& name, const AnimationState& state) {
        clips.push_back({name, state.Length()});
    });
    return clips;
}

void Animator::Advance(float seconds)
{
    if (ActivePlayer()) {
        // An event may give the animator another graph.
        const std::shared_ptr<GraphPlayer> playing = player;
        playing->Advance(seconds * speed);
    }
}

std::vector<std::string> Animator::FindProblems()
{
    std::vector<std::string> problems;
    ForEachState(graph, [&](const std::string& name, const AnimationState& state) {
        for (const auto& [target, track] : state.tracks) {
            try {
                AnimationChannel(Owner(), target);
            } catch (const DataError& failure) {
                problems.push_back(fmt::format("state {}, track \"{}\": {}", name, target, failure.what()));
            }
        }
        for (const AnimationEvent& event : state.events) {
            if (!Binding{.method = event.method}.FindReceiver(Owner())) {
                problems.push_back(fmt::format("state {}: nobody has the method \"{}\"", name, event.method));
            }
        }
    });
    return problems;
}

void Animator::OnEnable()
{
    World::Get<AnimatorSystem>().Add(*this);
}

void Animator::OnDisable()
{
    if (player && !Owner().IsActiveInHierarchy()) {
        player->Restart();
    }
}

GraphPlayer* Animator::ActivePlayer() const
{
    if (!player && graph) {
        player = std::make_shared<GraphPlayer>(*graph, Owner());
    }
    return player.get();
}

} // namespace Engine
