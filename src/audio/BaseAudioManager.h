#pragma once

#include "engine/core/Handle.h"

namespace Engine {
class SceneObject;
} // namespace Engine

namespace PlatformAudio {
class SoundEngine;
} // namespace PlatformAudio

namespace Kestro::Audio {

class SoundManager;

/// What the sound manager's helpers have in common: the adapter, and the manager that they work for.
class BaseAudioManager : public Engine::Tracked {
public:
    BaseAudioManager(PlatformAudio::SoundEngine& soundEngine, SoundManager& soundManager)
        : soundEngine(soundEngine), soundManager(soundManager)
    {
    }

protected:
    PlatformAudio::SoundEngine& soundEngine;
    SoundManager& soundManager;
};

} // namespace Kestro::Audio
