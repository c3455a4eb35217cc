/*
 * Puts the game's sound and music interfaces on top of Engine::EventPlayer. SonarelSoundEngine
 * passes its calls to the shared player and keeps little of its own beyond the callback for
 * finished events. SonarelMusicCallback posts music and hands each marker to one of the callbacks
 * set beforehand. RenderUpdate has to be called frame by frame, since it both renders and delivers
 * the reports that have queued up.
 */
#pragma once

#include "audio/adapters/SoundEngine.h"
#include "engine/sound/EventPlayer.h"

namespace PlatformAudio {

/// The phone's audio: the game loads the event player's banks and drives its frames.
class SonarelSoundEngine : public SoundEngine {
public:
    void Initialize() override;
    void Terminate() override;
    void RenderUpdate() override;
    bool IsInitialized() const override { return player.IsInitialized(); }
    // There is one slot, so a second registration replaces the first.
    void RegisterFinishCallback(EventCallback callback) override { FinishEventCallback = std::move(callback); }
    void RegisterGameObject(Emitter object) override { player.Parameters().Register(object); }

    void PostEvent(std::string_view eventName, Emitter target) override { player.Post(eventName, target); }
    void PostEvent(const AudioEvent& event, Emitter target) override;
    void PostEventWithFinishCallback(const AudioEvent& event, Emitter target) override;

    void SetRTPCValue(const AudioRTPC& rtpc, float value, Emitter target) override;
    void SetRTPCValue(std::string_view key, float value, Emitter target) override;
    float GetRTPCValue(SoundId key, Emitter target) const override { return player.ParameterValue(key, target); }
    // SetSwitch makes the same call on the player, but adds the object that the value is meant
    // for.
    void SetState(std::string_view key, std::string_view value) override { player.SetState(key, value); }
    void SetSwitch(std::string_view key, std::string_view value, Emitter target) override;
    void RouteToAux(SoundId aux, float value, Emitter target) override;

    void EngineSuspend() override { player.SetSuspended(true); }
    void EngineResume() override { player.SetSuspended(false); }

    SoundId LoadSoundBank(std::string_view bankName) override { return player.Banks().Load(bankName); }
    SoundId LoadSoundBankFromMemory(std::string_view bytes) override { return player.Banks().LoadFromMemory(bytes); }
    /// Every bank is decoded as it loads, and kept so for later loads.
    SoundId LoadDecodeSoundBank(std::string_view bankName, bool) override { return LoadSoundBank(bankName); }
    void UnloadSoundBank(SoundId bankID) override;
    // The bytes are not needed: the id alone finds the bank, and 0 is ignored as in
    // UnloadSoundBank.
    void UnloadSoundBankFromMemory(SoundId bankID, std::string_view) override { UnloadSoundBank(bankID); }

    void Mute(bool muteState) override;

private:
    // The one shared player, to which SonarelMusicCallback posts as well; this object refers to it
    // and does not own it.
    Engine::EventPlayer& player = Engine::EventPlayer::Instance();
    EventCallback FinishEventCallback;
};

/// Passes the event player's bars, beats and cues on to the game.
class SonarelMusicCallback : public MusicCallback {
public:
    // There is nothing to prepare, as PostMusicEvent fetches the player on each call.
    void Initialize() override {}
    void SetMusicCallbacks(PostMusicMessageCallback userCue, PostMusicTempoCallback bar, PostMusicTempoCallback beat,
                           PostMusicTempoCallback grid) override;
    void PostMusicEvent(const AudioEvent& audioEvent, Emitter target) override;

    // Report picks one of these four by the marker's kind, and each passes its value on only if
    // the matching callback is set.
    void MusicCallbackUserCue(const std::string& callbackText) override;
    void MusicCallbackBar(float barDuration) override;
    void MusicCallbackBeat(float beatDuration) override;
    void MusicCallbackGrid(float gridDuration) override;

private:
    void Report(const Engine::Score::Marker& marker);

    PostMusicMessageCallback userCueCallback;
    PostMusicTempoCallback barCallback;
    PostMusicTempoCallback beatCallback;
    PostMusicTempoCallback gridCallback;
};

} // namespace PlatformAudio
