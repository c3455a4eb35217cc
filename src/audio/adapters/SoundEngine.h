#pragma once

#include "engine/core/Handle.h"
#include "engine/sound/SoundId.h"

#include <functional>
#include <string>

namespace Engine {
class SceneObject;
} // namespace Engine

namespace Kestro::Audio {
class AudioEvent;
class AudioRTPC;
} // namespace Kestro::Audio

namespace PlatformAudio {

using Engine::SoundId;
using Kestro::Audio::AudioEvent;
using Kestro::Audio::AudioRTPC;
/// The object that a sound comes from. For a parameter, none means all objects.
using Emitter = Engine::Handle<Engine::SceneObject>;

using EventCallback = std::function<void(SoundId eventID)>;
using PostMusicMessageCallback = std::function<void(const std::string& callbackText)>;
using PostMusicTempoCallback = std::function<void(float duration)>;

/// What the game asks of a platform's audio. Failures are not reported: they are heard as silence.
class SoundEngine {
public:
    virtual ~SoundEngine() = default;

    virtual void Initialize() = 0;
    virtual void Terminate() = 0;
    /// Once a frame, after all objects have updated. Callbacks arrive only here and in Terminate.
    virtual void RenderUpdate() = 0;
    virtual bool IsInitialized() const = 0;
    virtual void RegisterFinishCallback(EventCallback finishEventCallback) = 0;
    virtual void RegisterGameObject(Emitter object) = 0;

    virtual void PostEvent(std::string_view eventName, Emitter target) = 0;
    virtual void PostEvent(const AudioEvent& event, Emitter target) = 0;
    virtual void PostEventWithFinishCallback(const AudioEvent& event, Emitter target) = 0;

    virtual void SetRTPCValue(const AudioRTPC& rtpc, float value, Emitter target) = 0;
    virtual void SetRTPCValue(std::string_view key, float value, Emitter target) = 0;
    virtual float GetRTPCValue(SoundId key, Emitter target) const = 0;
    virtual void SetState(std::string_view key, std::string_view value) = 0;
    virtual void SetSwitch(std::string_view key, std::string_view value, Emitter target) = 0;
    /// Replaces the object's sends with this one.
    virtual void RouteToAux(SoundId aux, float value, Emitter target) = 0;

    virtual void EngineSuspend() = 0;
    virtual void EngineResume() = 0;

    /// Each load gives the bank's id, or 0 for no bank. Bytes must stay where they are until their bank is unloaded.
    virtual SoundId LoadSoundBank(std::string_view bankName) = 0;
    virtual SoundId LoadSoundBankFromMemory(std::string_view bytes) = 0;
    virtual SoundId LoadDecodeSoundBank(std::string_view bankName, bool saveDecodeBank) = 0;
    virtual void UnloadSoundBank(SoundId bankID) = 0;
    virtual void UnloadSoundBankFromMemory(SoundId bankID, std::string_view bytes) = 0;

    virtual void Mute(bool muteState) = 0;
};

/// How the game hears of the music's timing.
class MusicCallback {
public:
    virtual ~MusicCallback() = default;

    virtual void Initialize() = 0;
    /// Any of them may be empty.
    virtual void SetMusicCallbacks(PostMusicMessageCallback userCueCallback, PostMusicTempoCallback barCallback,
                                   PostMusicTempoCallback beatCallback, PostMusicTempoCallback gridCallback) = 0;
    virtual void PostMusicEvent(const AudioEvent& audioEvent, Emitter target) = 0;

    virtual void MusicCallbackUserCue(const std::string& callbackText) = 0;
    virtual void MusicCallbackBar(float barDuration) = 0;
    virtual void MusicCallbackBeat(float beatDuration) = 0;
    virtual void MusicCallbackGrid(float gridDuration) = 0;
};

} // namespace PlatformAudio
