/*
 * Keeps values and aux sends in one scope per object, with the global values under the handle that
 * was never given.
 */
#include "engine/sound/SoundParameters.h"

#include <cmath>

namespace Engine {

void SoundParameters::Set(SoundId parameter, float value, Emitter object)
{
    // NaN and infinity are dropped, so the last finite value stays.
    if (std::isfinite(value)) {
        scopes[object].values[parameter] = value;
    }
}

std::optional<float> SoundParameters::Find(SoundId parameter, Emitter object) const
{
    if (const auto scope = scopes.find(object); scope != scopes.end()) {
        if (const auto value = scope->second.values.find(parameter); value != scope->second.values.end()) {
            return value->second;
        }
    }
    // The second search uses the global handle, so it goes no deeper.
    return object.WasGiven() ? Find(parameter) : std::nullopt;
}

SoundParameters::AuxSend SoundParameters::AuxSendOf(Emitter object) const
{
    const auto scope = scopes.find(object);
    return scope != scopes.end() ? scope->second.send : AuxSend();
}

void SoundParameters::ForgetDestroyedObjects()
{
    // The global scope is also an empty handle, and only WasGiven spares it.
    std::erase_if(scopes, [](const auto& scope) { return scope.first.WasGiven() && !scope.first; });
}

} // namespace Engine
