#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/animation/Easing.h"
#include "engine/assets/Asset.h"
#include "engine/util/OrderedMap.h"

namespace Engine {

/// The keys of one animated field: [[time, value], [time, value, "Ease"], ...], or a single value that holds
/// throughout. Numbers, vectors and colours blend; booleans, texts and asset names switch at their key.
struct AnimationTrack {
    struct Key {
        float time = 0;
        Ease ease = Ease::Linear;

        /// The value as numbers; `count` is 0 for one that cannot blend.
        Vec4 numbers{};
        int count = 0;
        std::shared_ptr<const Json> value;
    };

    static AnimationTrack FromJson(const Json& json, ReadContext& context);

    std::vector<Key> keys;
};

/// Calls a method on the animator's object, or on the nearest ancestor that has it: [time, "Method", argument].
struct AnimationEvent {
    static AnimationEvent FromJson(const Json& json, ReadContext& context);

    float time = 0;
    std::string method;
    Argument argument;
};

/// A test of one parameter: "Name" (a trigger or a true flag), "!Name", "Name == 2", or the same with !=, < or >.
struct AnimationCondition {
    enum class Test { IsSet, IsClear, Equal, NotEqual, Less, Greater };

    static AnimationCondition FromJson(const Json& json, ReadContext& context);

    std::string parameter;
    Test test = Test::IsSet;
    float value = 0;
};

struct AnimationTransition {
    static void Describe(Fields<AnimationTransition>& fields);

    std::string to;

    /// All must hold. Triggers among them are consumed.
    std::vector<AnimationCondition> when;

    /// Not before this fraction of the state has played. A transition without conditions waits for the end.
    std::optional<float> after;

    /// How long the two states blend. A transition always lasts at least one frame.
    float seconds = 0;
};

/// A state and the clip that it plays.
struct AnimationState {
    static void Describe(Fields<AnimationState>& fields);

    /// The given length, or else the time of the last key or event.
    float Length() const;

    std::optional<float> length;
    bool loop = false;
    float speed = 1;

    /// How long it blends with a state that had not ended when code called for this one.
    float blendIn = 0;

    /// A number parameter that shifts the cycle by a fraction of its length.
    std::string offsetParameter;

    /// By target: "scale", "position.y", "Image.color.a" on the animator's own object; "Child:active" or
    /// "Panel/Title:Label.color" on a descendant. A bare "alpha" or "color" is that of the object's Tintable.
    OrderedMap<std::string, AnimationTrack> tracks;
    std::vector<AnimationEvent> events;
    std::vector<AnimationTransition> transitions;

    /// Shorthand for a last transition that is taken at the end.
    std::string next;
};

/// States of which one is current. It begins in the first.
struct AnimationLayer {
    static void Describe(Fields<AnimationLayer>& fields);

    std::string name = "Base Layer";
    OrderedMap<std::string, AnimationState> states;

    /// Tried from every state, before its own transitions.
    std::vector<AnimationTransition> fromAny;
};

/// What an Animator plays: its base layer, written in place, and any further layers, which are applied over it.
class AnimationGraph : public Asset {
public:
    static void Describe(Fields<AnimationGraph>& fields);
    void OnLoaded() override;

    int LayerCount() const { return 1 + static_cast<int>(layers.size()); }
    const AnimationLayer& Layer(int index) const
    {
        return index == 0 ? base : layers.at(static_cast<size_t>(index - 1));
    }

private:
    AnimationLayer base;
    std::vector<AnimationLayer> layers;
};

} // namespace Engine
