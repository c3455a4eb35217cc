/*
 * Keeps three volumes in step in three places: the field here, the player's profile and the sound
 * engine's parameter. Each setter writes them in that order and skips the profile when there is no
 * local player. The constructor syncs at once, so the sound engine must be able to take parameters
 * by then.
 */
#include "audio/MixManager.h"

#include "app/App.h"
#include "app/IPlayer.h"
#include "audio/AudioRTPCList.h"
#include "audio/adapters/SoundEngine.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"

namespace Kestro::Audio {

namespace {

/// Null when start-up could not make a player; the volumes then last for this run only.
Tessarine::Meta::IPlayerProfile* LocalProfile()
{
    using Tessarine::App;
    // The check comes first so that Profile() is not called without a player.
    return App::Instance().HasLocalPlayer() ? &Tessarine::Profile() : nullptr;
}

} // namespace

MixManager::MixManager(PlatformAudio::SoundEngine& soundEngine, SoundManager& soundManager)
    : BaseAudioManager(soundEngine, soundManager)
{
    SyncMixToPreferences();
}

void MixManager::SyncMixToPreferences()
{
    if (const auto* profile = LocalProfile()) {
        // Going through the setters also writes the values just read back to the profile. Without
        // a profile nothing is sent, and the fields stay as they were.
        SetSFXVolume(profile->GetSFXVolume());
        SetMusicVolume(profile->GetMusicVolume());
    }
}

void MixManager::SetSFXVolume(float volume)
{
    // The volume is not clamped, so callers must keep to the range.
    SFXVolume = volume;
    if (auto* profile = LocalProfile()) {
        profile->SetSFXVolume(volume);
    }
    soundEngine.SetRTPCValue(AudioRTPCList::OPTIONS_SFX_VOLUME, volume, {});
}

void MixManager::SetMusicVolume(float volume)
{
    MusicVolume = volume;
    if (auto* profile = LocalProfile()) {
        profile->SetMusicVolume(volume);
    }
    soundEngine.SetRTPCValue(AudioRTPCList::OPTIONS_MUSIC_VOLUME, volume, {});
}

void MixManager::SetVoiceVolume(float volume)
{
    VoiceVolume = volume;
    if (auto* profile = LocalProfile()) {
        profile->SetVoiceVolume(volume);
    }
    soundEngine.SetRTPCValue(AudioRTPCList::OPTIONS_VOICE_VOLUME, volume, {});
}

} // namespace Kestro::Audio
