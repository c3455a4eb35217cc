#pragma once

#include "engine/core/Handle.h"
#include "engine/sound/SoundId.h"

#include <optional>
#include <unordered_map>

namespace Engine {

class SceneObject;

/// The numbers that the game has set for the sounds to follow, for all objects or for one.
class SoundParameters {
public:
    /// The object that a sound comes from; one that was never given stands for all.
    using Emitter = Handle<SceneObject>;

    struct AuxSend {
        SoundId bus = 0;
        float level = 0;
    };

    void Set(SoundId parameter, float value, Emitter object = {});
    /// The object's own value, or else the global one.
    std::optional<float> Find(SoundId parameter, Emitter object = {}) const;

    /// An object has one send; this replaces the last.
    void SetAuxSend(Emitter object, AuxSend send) { scopes[object].send = send; }
    AuxSend AuxSendOf(Emitter object) const;

    /// Makes room for the object's values ahead of their use.
    void Register(Emitter object) { scopes.try_emplace(object); }
    void ForgetDestroyedObjects();

private:
    struct Scope {
        std::unordered_map<SoundId, float> values;
        AuxSend send;
    };

    std::unordered_map<Emitter, Scope> scopes;
};

} // namespace Engine
