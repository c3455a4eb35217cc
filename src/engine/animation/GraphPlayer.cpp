/*
 * Steps each layer of an animation graph through its states and writes the blended tracks to the
 * object's fields. Play and Restart only leave a request; Advance picks it up, moves the layer's
 * one or two cursors, shows them, and then looks for a transition, whose state fades in from the
 * next call on. Events met on the way are queued and sent after all layers have moved. Cursors and
 * queued events point into the graph, so it must outlive the player and keep its states in place.
 */
#include "engine/animation/GraphPlayer.h"

#include "engine/core/Log.h"
#include "engine/scene/Binding.h"

namespace Engine {
namespace {

const std::pair<std::string, AnimationState>* FindState(const AnimationLayer& layer, std::string_view name)
{
    const auto found = std::ranges::find_if(layer.states, [&](const auto& state) { return state.first == name; });
    return found != layer.states.end() ? &*found : nullptr;
}

float FractionPlayed(const AnimationState& state, double time)
{
    // A state without length counts as fully played. Time is not wrapped, so 3 seconds into a 2
    // second loop gives 1.5.
    return state.Length() > 0 ? static_cast<float>(time / state.Length()) : 1;
}

/// Whether the event's moment, in any cycle, lies after `from` and no later than `to`.
bool IsPassed(const AnimationEvent& event, const AnimationState& state, double from, double to)
{
    const bool repeats = state.loop && state.Length() > 0 && from >= event.time;
    // Finds the first moment after `from`. With length 2, an event at 0.5 and a step from 2.4 to
    // 2.6, floor(1.9 / 2) + 1 is 1 cycle, so the moment is 2.5 and is passed.
    const double cycles = repeats ? std::floor((from - event.time) / state.Length()) + 1 : 0;
    const double moment = event.time + cycles * state.Length();
    return from < moment && moment <= to;
}

} // namespace

GraphPlayer::GraphPlayer(const AnimationGraph& graph, SceneObject& root) : root(root)
{
    for (int index = 0; index < graph.LayerCount(); ++index) {
        layers.push_back({.definition = &graph.Layer(index)});
    }
    Restart();
}

void GraphPlayer::Restart()
{
    parameters.clear();
    for (Layer& layer : layers) {
        if (!layer.definition->states.empty()) {
            layer.requested = &*layer.definition->states.begin();
            layer.requestedFraction = 0;
            // Until the request is entered, CurrentState reports the first state at 0 and
            // NextState reports none.
            layer.current.state = nullptr;
        }
    }
}

void GraphPlayer::ReleaseFields()
{
    for (const auto& [target, channel] : channels) {
        if (channel) {
            channel->EndDriving();
        }
    }
}

bool GraphPlayer::Play(std::string_view state, int layer, float normalizedTime)
{
    for (int index = 0; index < std::ssize(layers); ++index) {
        const NamedState* found = FindState(*layers[index].definition, state);
        // Without a given layer, the first one that has the state takes the request. A later
        // request on the same layer replaces one that is still waiting.
        if (found && (layer == Animator::ANY_LAYER || layer == index)) {
            layers[index].requested = found;
            layers[index].requestedFraction = normalizedTime;
            return true;
        }
    }
    return false;
}

void GraphPlayer::SetParameter(std::string_view name, float value, bool isTrigger)
{
    const auto found = std::ranges::find(parameters, name, &ParameterValue::name);
    ParameterValue& parameter = found != parameters.end() ? *found : parameters.emplace_back(std::string(name));
    parameter.value = value;
    parameter.isTrigger = isTrigger;
}

float GraphPlayer::Parameter(std::string_view name) const
{
    const auto found = std::ranges::find(parameters, name, &ParameterValue::name);
    return found != parameters.end() ? found->value : 0;
}

Animator::StateInfo GraphPlayer::CurrentState(int index) const
{
    const Layer& layer = layers.at(static_cast<size_t>(index));
    if (const NamedState* state = layer.current.state) {
        return {state->first, state->second.Length(), FractionPlayed(state->second, layer.current.time)};
    }
    const auto& states = layer.definition->states;
    return states.empty() ? Animator::StateInfo()
                          : Animator::StateInfo{states.begin()->first, states.begin()->second.Length()};
}

Animator::StateInfo GraphPlayer::NextState(int index) const
{
    const Layer& layer = layers.at(static_cast<size_t>(index));
    const NamedState* state = layer.current.state ? layer.next.state : nullptr;
    if (!state) {
        return {};
    }
    return {state->first, state->second.Length(), FractionPlayed(state->second, layer.next.time)};
}

bool GraphPlayer::HasPendingState() const
{
    return std::ranges::any_of(layers, &Layer::requested);
}

void GraphPlayer::Advance(float seconds)
{
    for (Layer& layer : layers) {
        AdvanceLayer(layer, seconds);
    }
    SendEvents();
}

void GraphPlayer::AdvanceLayer(Layer& layer, float seconds)
{
    if (layer.requested) {
        // Frees `next` by making an incoming state the current one. Enter would otherwise drop
        // that state's channels while they are still driven.
        FinishBlend(layer);
        const NamedState& requested = *std::exchange(layer.requested, nullptr);
        layer.current.isCutOff = IsUnderWay(layer.current);
        layer.blendElapsed = 0;
        // Only a state that is cut off before its end is blended from. Otherwise the blend lasts 0
        // seconds, and the check below swaps the new state in at once.
        layer.blendSeconds = layer.current.isCutOff ? requested.second.blendIn : 0;
        Enter(layer.next, requested, layer.requestedFraction);
        // The first step shows the requested moment itself: fraction 0.5 of a 2 second state
        // appears at exactly 1 second.
        seconds = 0;
    }
    layer.blendElapsed += seconds;
    const bool wasBlending = layer.next.state != nullptr;
    if (wasBlending && layer.blendElapsed >= layer.blendSeconds) {
        FinishBlend(layer);
    }
    // Any write to a field can end in the object's deactivation, which takes the current state away.
    if (!layer.current.state) {
        return;
    }

    const AnimationState& state = layer.current.state->second;
    // A state that does not loop and was already shown at its end has nothing new to write. This
    // is tested before Move, so the step that reaches the end is still shown.
    const bool isStill = !layer.current.isFresh && !state.loop && layer.current.time >= state.Length();
    Move(layer.current, layer.current.isCutOff ? 0 : seconds);
    if (layer.next.state) {
        Move(layer.next, seconds);
    }
    // A blend that has just ended needs this too, so that the new state is shown once at full
    // weight even if it is still.
    if (wasBlending || !isStill) {
        Show(layer);
    }
    if (!layer.next.state && layer.current.state) {
        TakeTransition(layer);
    }
}

bool GraphPlayer::IsUnderWay(const Cursor& cursor)
{
    return cursor.state && cursor.time < cursor.state->second.Length();
}

void GraphPlayer::Enter(Cursor& cursor, const NamedState& state, float fraction)
{
    cursor.state = &state;
    cursor.time = fraction * state.second.Length();
    cursor.isFresh = true;
    cursor.isCutOff = false;
    cursor.channels.clear();
    for (const auto& [target, track] : state.second.tracks) {
        // Null is stored for a missing target as well, because SourceOf finds a track by the
        // position of its channel in this list.
        if (AnimationChannel* channel = cursor.channels.emplace_back(ChannelFor(target))) {
            channel->BeginDriving();
        }
    }
}

void GraphPlayer::FinishBlend(Layer& layer)
{
    if (!layer.next.state) {
        return;
    }
    std::swap(layer.current, layer.next);
    layer.next.state = nullptr;
    for (AnimationChannel* channel : layer.next.channels) {
        // A channel that the new state also animates stays driven; ending it here would release a
        // field still in use.
        if (channel && std::ranges::count(layer.current.channels, channel) == 0) {
            channel->EndDriving();
        }
    }
}

void GraphPlayer::Move(Cursor& cursor, double seconds)
{
    const AnimationState& state = cursor.state->second;
    // IsPassed excludes the start of a step, so the first step begins a hair earlier. Otherwise an
    // event at the very start would be missed on entry.
    const double from = std::exchange(cursor.isFresh, false) ? std::nextafter(cursor.time, -1.0) : cursor.time;
    cursor.time += seconds * state.speed;
    for (const AnimationEvent& event : state.events) {
        if (IsPassed(event, state, from, cursor.time)) {
            dueEvents.push_back(&event);
        }
    }
}

void GraphPlayer::Show(const Layer& layer)
{
    // The share of the incoming state: 0.1 seconds into a 0.4 second blend gives 0.25.
    const float weight = layer.next.state ? InverseLerp(0, layer.blendSeconds, layer.blendElapsed) : 0;
    const auto show = [&](const Cursor& cursor) {
        for (AnimationChannel* channel : cursor.channels) {
            if (channel && cursor.state) {
                // A channel that both states animate comes up twice, with the same pair of
                // sources. If only one state animates it, the other source is empty.
                channel->Write(SourceOf(layer.current, channel), SourceOf(layer.next, channel), weight);
            }
        }
    };
    show(layer.current);
    show(layer.next);
}

AnimationChannel::Source GraphPlayer::SourceOf(const Cursor& cursor, const AnimationChannel* channel) const
{
    const auto found = std::ranges::find(cursor.channels, channel);
    if (!cursor.state || found == cursor.channels.end()) {
        return {};
    }
    const AnimationState& state = cursor.state->second;
    const float offset = state.offsetParameter.empty() ? 0 : Parameter(state.offsetParameter) * state.Length();
    // The parameter is a fraction of the length: 0.25 shifts a 2 second state by 0.5, so a loop at
    // 1.8 is sampled at 2.3 - 2 = 0.3. Events and transitions go by the unshifted time.
    const double time = cursor.time + offset;
    const AnimationTrack& track = (state.tracks.begin() + (found - cursor.channels.begin()))->second;
    return {&track, static_cast<float>(state.loop && state.Length() > 0 ? std::fmod(time, state.Length()) : time)};
}

void GraphPlayer::TakeTransition(Layer& layer)
{
    const auto& [name, state] = *layer.current.state;
    // Transitions from any state are tried before the state's own, and the first open one wins.
    for (const auto* transitions : {&layer.definition->fromAny, &state.transitions}) {
        for (const AnimationTransition& transition : *transitions) {
            // A flag that stays set must not restart its state in every frame.
            const bool isIdle = transitions != &state.transitions && transition.to == name && !UsesTrigger(transition);
            if (isIdle || !IsOpen(transition, layer.current)) {
                continue;
            }
            ConsumeTriggers(transition);
            // Unlike a request, a transition does not cut off the state being left, which plays on
            // during the blend. The target must name a state of this layer, since the result of
            // FindState is dereferenced.
            Enter(layer.next, *FindState(*layer.definition, transition.to), 0);
            layer.blendElapsed = 0;
            layer.blendSeconds = transition.seconds;
            return;
        }
    }
}

bool GraphPlayer::IsOpen(const AnimationTransition& transition, const Cursor& from) const
{
    // Without an explicit `after`, a transition with no conditions waits for the end of the state,
    // and one with conditions may open at once. With 0.5, a 2 second state can be left from 1
    // second on.
    const float after = transition.after.value_or(transition.when.empty() ? 1 : 0);
    return from.time >= double{after} * from.state->second.Length() &&
           std::ranges::all_of(transition.when, [this](const AnimationCondition& each) { return Holds(each); });
}

bool GraphPlayer::Holds(const AnimationCondition& condition) const
{
    const float value = Parameter(condition.parameter);
    switch (condition.test) {
    case AnimationCondition::Test::IsSet:
    case AnimationCondition::Test::NotEqual:
        return value != condition.value;
    case AnimationCondition::Test::IsClear:
    case AnimationCondition::Test::Equal:
        return value == condition.value;
    case AnimationCondition::Test::Less:
        return value < condition.value;
    case AnimationCondition::Test::Greater:
        return value > condition.value;
    }
    return false;
}

bool GraphPlayer::IsTriggerOf(const ParameterValue& parameter, const AnimationTransition& transition)
{
    return parameter.isTrigger &&
           std::ranges::count(transition.when, parameter.name, &AnimationCondition::parameter) > 0;
}

bool GraphPlayer::UsesTrigger(const AnimationTransition& transition) const
{
    return std::ranges::any_of(parameters, [&](const ParameterValue& each) { return IsTriggerOf(each, transition); });
}

void GraphPlayer::ConsumeTriggers(const AnimationTransition& transition)
{
    for (ParameterValue& parameter : parameters) {
        if (IsTriggerOf(parameter, transition)) {
            // The entry stays marked as a trigger, so UsesTrigger still recognises it after it is
            // consumed.
            parameter.value = 0;
        }
    }
}

AnimationChannel* GraphPlayer::ChannelFor(const std::string& target)
{
    const auto found = std::ranges::find_if(channels, [&](const auto& entry) { return entry.first == target; });
    if (found != channels.end()) {
        return found->second.get();
    }
    std::unique_ptr<AnimationChannel>& channel = channels.emplace_back(target, nullptr).second;
    try {
        // The null entry is already listed if this throws, so a missing target is logged once and
        // not looked up again.
        channel = std::make_unique<AnimationChannel>(root, target);
    } catch (const DataError& failure) {
        Log::Error("The animator of {} cannot drive \"{}\": {}", root.Path(), target, failure.what());
    }
    return channel.get();
}

void GraphPlayer::SendEvents()
{
    // An event's method may destroy the object. The handle notices that, and the remaining events
    // are dropped.
    const Handle<SceneObject> sender = root;
    while (!dueEvents.empty()) {
        const AnimationEvent& event = *dueEvents.front();
        // Removed before the call, so that a method which runs Advance again does not send this
        // event twice. The event itself lives in the graph, so the reference stays valid.
        dueEvents.erase(dueEvents.begin());
        if (sender) {
            Binding{.method = event.method}.Call(*sender, event.argument);
        }
    }
}

} // namespace Engine
