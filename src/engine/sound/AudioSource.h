#pragma once

#include "engine/scene/Component.h"

#include <string>

namespace Engine {

/// A sound of its object's own, for code that need not know which.
class AudioSource : public Component {
public:
    static void Describe(Fields<AudioSource>& fields);

    /// A factor on the frequency, from the next time it plays.
    void SetPitch(float newPitch) { pitch = newPitch; }
    float Pitch() const { return pitch; }
    void Play();

private:
    std::string event;
    float pitch = 1;
};

} // namespace Engine
