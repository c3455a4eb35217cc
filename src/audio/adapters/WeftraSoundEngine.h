#pragma once

#include "audio/adapters/SoundEngine.h"

namespace Engine {
class EventPlayer;
} // namespace Engine

namespace PlatformAudio {

/// The web build's audio, which looks after its own banks and frames. It knows events by name, two bus volumes and
/// global parameters, and nothing else.
class WeftraSoundEngine : public SoundEngine {
public:
    void Initialize() override;
    bool IsInitialized() const override;
    void RegisterFinishCallback(EventCallback callback) override { FinishEventCallback = std::move(callback); }

    void PostEvent(std::string_view eventName, Emitter target) override;
    void PostEvent(const AudioEvent& event, Emitter target) override;
    /// Reports the end at once.
    void PostEventWithFinishCallback(const AudioEvent& event, Emitter target) override;
    void SetRTPCValue(const AudioRTPC& rtpc, float value, Emitter target) override;
    void SetRTPCValue(std::string_view key, float value, Emitter target) override;

    void Terminate() override {}
    void RenderUpdate() override {}
    void RegisterGameObject(Emitter) override {}
    float GetRTPCValue(SoundId, Emitter) const override { return 0; }
    void SetState(std::string_view, std::string_view) override {}
    void SetSwitch(std::string_view, std::string_view, Emitter) override {}
    void RouteToAux(SoundId, float, Emitter) override {}
    void EngineSuspend() override {}
    void EngineResume() override {}
    SoundId LoadSoundBank(std::string_view) override { return 0; }
    SoundId LoadSoundBankFromMemory(std::string_view) override { return 0; }
    SoundId LoadDecodeSoundBank(std::string_view, bool) override { return 0; }
    void UnloadSoundBank(SoundId) override {}
    void UnloadSoundBankFromMemory(SoundId, std::string_view) override {}
    void Mute(bool) override {}

private:
    /// Null when the player was not running at Initialize.
    Engine::EventPlayer* EventManager = nullptr;
    EventCallback FinishEventCallback;
};

/// Plays the web build's music, which reports no timing.
class WeftraMusicCallback : public MusicCallback {
public:
    void Initialize() override;
    void PostMusicEvent(const AudioEvent& audioEvent, Emitter target) override;

    void SetMusicCallbacks(PostMusicMessageCallback, PostMusicTempoCallback, PostMusicTempoCallback,
                           PostMusicTempoCallback) override
    {
    }
    void MusicCallbackUserCue(const std::string&) override {}
    void MusicCallbackBar(float) override {}
    void MusicCallbackBeat(float) override {}
    void MusicCallbackGrid(float) override {}

private:
    Engine::EventPlayer* EventManager = nullptr;
};

} // namespace PlatformAudio
