/*
 * Builds a curve from any of its three JSON forms and samples it between the two keys around a
 * given time.
 */
#include "engine/animation/Curve.h"

#include "engine/animation/Keys.h"

namespace Engine {

Curve Curve::FromJson(const Json& json, ReadContext& context)
{
    if (json.is_number()) {
        return Constant(json.get<float>());
    }
    if (json.is_string()) {
        Ease ease{};
        TypeOf<Ease>().Read(&ease, json, context);
        return Eased(ease);
    }
    Curve curve;
    curve.keys = ReadKeys<Key>(json, context,
                               [&](Key& key, const Json& value) { TypeOf<float>().Read(&key.value, value, context); });
    return curve;
}

float Curve::Evaluate(float time) const
{
    if (keys.empty()) {
        return 0;
    }
    const KeySpan span = SpanAt(keys, time);
    // Unclamped because some eases leave the range from 0 to 1, such as OutBack, which overshoots
    // its target.
    return LerpUnclamped(span.from.value, span.to.value, span.progress);
}

} // namespace Engine
