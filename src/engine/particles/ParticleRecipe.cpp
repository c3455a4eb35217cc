/*
 * Reads a range of numbers from JSON and picks a value from it by interpolating between its ends.
 */
#include "engine/particles/ParticleRecipe.h"

#include "engine/core/Json.h"
#include "engine/util/Random.h"

namespace Engine {

FloatRange FloatRange::FromJson(const Json& json, ReadContext&)
{
    if (json.is_number()) {
        // Converts to a range with equal ends: 3 becomes least 3, most 3.
        return json.get<float>();
    }
    if (json.is_array() && json.size() == 2 && json[0].is_number() && json[1].is_number()) {
        return {json[0].get<float>(), json[1].get<float>()};
    }
    throw DataError("must be a number or [least, most]");
}

float FloatRange::Pick(RandomGenerator& random) const
{
    return Lerp(least, most, random.Value());
}

} // namespace Engine
