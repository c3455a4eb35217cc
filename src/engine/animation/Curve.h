#pragma once

#include <vector>

#include "engine/animation/Easing.h"
#include "engine/reflect/ReadContext.h"

namespace Engine {

/// A number that changes over time, through keys. It holds its first value before them and its last after them.
///
/// In data: a constant; the name of an ease, which runs from (0, 0) to (1, 1); or keys, each with the ease that leads
/// to it if that is not a straight line: [[0, 0], [0.3, 1.2, "OutQuad"], [1, 1, "InOutSine"]].
class Curve {
public:
    struct Key {
        float time = 0;
        float value = 0;
        Ease ease = Ease::Linear;
    };

    Curve() = default;
    Curve(std::initializer_list<Key> keys) : keys(keys) {}

    static Curve Constant(float value) { return {{0, value}}; }
    static Curve Eased(Ease ease) { return {{0, 0}, {1, 1, ease}}; }
    static Curve FromJson(const Json& json, ReadContext& context);

    /// 0 for a curve without keys.
    float Evaluate(float time) const;

    /// The time of the last key.
    float Duration() const { return keys.empty() ? 0 : keys.back().time; }

    bool IsEmpty() const { return keys.empty(); }

private:
    std::vector<Key> keys;
};

} // namespace Engine
