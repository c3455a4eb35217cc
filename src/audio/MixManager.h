#pragma once

#include "audio/BaseAudioManager.h"

namespace Kestro::Audio {

/// The player's volumes, from 0 to 100: keeps them in the profile and hands them to the sound engine.
class MixManager : public BaseAudioManager {
public:
    static constexpr float FULL_VOLUME = 100;

    MixManager(PlatformAudio::SoundEngine& soundEngine, SoundManager& soundManager);

    /// Applies the profile's effect and music volumes. The voice volume is not restored.
    void SyncMixToPreferences();

    void SetSFXVolume(float volume);
    void SetMusicVolume(float volume);
    void SetVoiceVolume(float volume);
    float GetSFXVolume() const { return SFXVolume; }
    float GetMusicVolume() const { return MusicVolume; }
    float GetVoiceVolume() const { return VoiceVolume; }

    bool IsSoundEnabled() const { return SFXVolume > 0; }
    bool IsMusicEnabled() const { return MusicVolume > 0; }
    bool IsVoiceEnabled() const { return VoiceVolume > 0; }
    bool isMusicMuted() const { return MusicVolume == 0; }

private:
    float SFXVolume = FULL_VOLUME;
    float MusicVolume = FULL_VOLUME;
    float VoiceVolume = FULL_VOLUME;
};

} // namespace Kestro::Audio
