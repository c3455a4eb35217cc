#include "engine/animation/AnimationGraph.h"

#include <fmt/format.h>

#include "engine/animation/Keys.h"
#include "engine/util/Text.h"

namespace Engine {
namespace {

void ReadKeyValue(AnimationTrack::Key& key, const Json& value)
{
    key.value = std::make_shared<const Json>(value);
    if (value.is_number()) {
        key.numbers = Vec4(value.get<float>());
        key.count = 1;
    } else if (value.is_array() && std::ssize(value) <= Vec4::length()) {
        for (const Json& number : value) {
            key.numbers[key.count++] = number.get<float>();
        }
    } else if (const auto color = value.is_string() ? Color::FromHex(value.get<std::string>()) : std::nullopt) {
        key.numbers = {color->r, color->g, color->b, color->a};
        key.count = Vec4::length();
    }
}

void CheckDestinations(const AnimationLayer& layer, const std::vector<AnimationTransition>& transitions)
{
    for (const AnimationTransition& transition : transitions) {
        if (!layer.states.contains(transition.to)) {
            throw DataError(fmt::format("a transition leads to \"{}\", which is not a state", transition.to));
        }
    }
}

void Complete(AnimationLayer& layer)
{
    for (auto& [name, state] : layer.states) {
        if (!state.next.empty()) {
            state.transitions.push_back({.to = state.next});
        }
        state.length = state.Length();
        CheckDestinations(layer, state.transitions);
    }
    CheckDestinations(layer, layer.fromAny);
}

} // namespace

AnimationTrack AnimationTrack::FromJson(const Json& json, ReadContext& context)
{
    AnimationTrack track;
    if (json.is_array() && !json.empty() && json.front().is_array()) {
        track.keys = ReadKeys<Key>(json, context, ReadKeyValue);
    } else {
        ReadKeyValue(track.keys.emplace_back(), json);
    }
    return track;
}

AnimationEvent AnimationEvent::FromJson(const Json& json, ReadContext& context)
{
    if (!json.is_array() || json.size() < 2 || json.size() > 3) {
        throw DataError("an event is [time, \"Method\"] or [time, \"Method\", argument]");
    }
    AnimationEvent event;
    TypeOf<float>().Read(&event.time, json[0], context);
    TypeOf<std::string>().Read(&event.method, json[1], context);
    TypeOf<Argument>().Read(&event.argument, json.size() == 3 ? json[2] : Json(), context);
    return event;
}

AnimationCondition AnimationCondition::FromJson(const Json& json, ReadContext& context)
{
    std::string text;
    TypeOf<std::string>().Read(&text, json, context);
    constexpr std::pair<std::string_view, Test> COMPARISONS[] = {
        {"==", Test::Equal}, {"!=", Test::NotEqual}, {"<", Test::Less}, {">", Test::Greater}};
    for (const auto& [sign, test] : COMPARISONS) {
        if (const std::vector<std::string> sides = Text::Split(text, sign); sides.size() == 2) {
            return {Text::Trim(sides[0]), test, ParseJson(sides[1]).get<float>()};
        }
    }
    return text.starts_with('!') ? AnimationCondition{text.substr(1), Test::IsClear} : AnimationCondition{text};
}

void AnimationTransition::Describe(Fields<AnimationTransition>& fields)
{
    fields.Add("to", &AnimationTransition::to);
    fields.Add("when", &AnimationTransition::when);
    fields.Add("after", &AnimationTransition::after);
    fields.Add("seconds", &AnimationTransition::seconds);
}

void AnimationState::Describe(Fields<AnimationState>& fields)
{
    fields.Add("length", &AnimationState::length);
    fields.Add("loop", &AnimationState::loop);
    fields.Add("speed", &AnimationState::speed);
    fields.Add("blendIn", &AnimationState::blendIn);
    fields.Add("offsetParameter", &AnimationState::offsetParameter);
    fields.Add("tracks", &AnimationState::tracks);
    fields.Add("events", &AnimationState::events);
    fields.Add("transitions", &AnimationState::transitions);
    fields.Add("next", &AnimationState::next);
}

float AnimationState::Length() const
{
    if (length) {
        return *length;
    }
    float last = 0;
    for (const auto& [target, track] : tracks) {
        last = std::max(last, track.keys.back().time);
    }
    for (const AnimationEvent& event : events) {
        last = std::max(last, event.time);
    }
    return last;
}

void AnimationLayer::Describe(Fields<AnimationLayer>& fields)
{
    fields.Add("name", &AnimationLayer::name);
    fields.Add("states", &AnimationLayer::states);
    fields.Add("fromAny", &AnimationLayer::fromAny);
}

void AnimationGraph::Describe(Fields<AnimationGraph>& fields)
{
    fields.Property(
        "states", [](AnimationGraph & graph) -> auto& { return graph.base.states; },
        [](AnimationGraph& graph, auto states) { graph.base.states = std::move(states); });
    fields.Property(
        "fromAny", [](AnimationGraph & graph) -> auto& { return graph.base.fromAny; },
        [](AnimationGraph& graph, auto transitions) { graph.base.fromAny = std::move(transitions); });
    fields.Add("layers", &AnimationGraph::layers);
}

void AnimationGraph::OnLoaded()
{
    Complete(base);
    for (AnimationLayer& layer : layers) {
        Complete(layer);
    }
}

} // namespace Engine
