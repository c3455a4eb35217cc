/*
 * Carries the game's sound calls to Engine::EventPlayer and brings its reports back. Sounds,
 * parameters and banks go straight through. Reports wait in the player's queue until RenderUpdate
 * or Terminate has them delivered, and the end of a tracked event then reaches the registered
 * callback. SonarelMusicCallback posts through the same player and sorts the music's markers into
 * bars, beats, grid steps and cues.
 */
#include "audio/adapters/SonarelSoundEngine.h"

#include "audio/AudioEventList.h"
#include "audio/AudioRTPCList.h"

namespace PlatformAudio {

namespace {

constexpr float MUTED_THRESHOLD_DECIBELS = 0;
constexpr float OPEN_THRESHOLD_DECIBELS = 96;

// An empty callback is skipped, so the game may leave out those it does not need.
template <class Callback, class Value>
void CallIfSet(const Callback& callback, const Value& value)
{
    if (callback) {
        callback(value);
    }
}

} // namespace

void SonarelSoundEngine::Initialize()
{
    // Posts of an AudioEvent pass only its id, so the names are declared up front.
    for (const AudioEvent* event : Kestro::Audio::AudioEventList::All()) {
        player.DeclareEvent(event->Name());
    }
}

void SonarelSoundEngine::Terminate()
{
    if (!player.IsInitialized()) {
        return;
    }
    // The player queues its callbacks on this thread, so there are no stragglers to wait for.
    player.StopAll();
    player.Banks().Clear();
    // A frame is rendered after the stop, so that the ends it brings are delivered while the
    // player still runs. The delivery after player.Terminate picks up whatever is queued by then.
    player.RenderFrame();
    player.DeliverCallbacks();
    player.Terminate();
    player.DeliverCallbacks();
}

void SonarelSoundEngine::RenderUpdate()
{
    if (player.IsInitialized()) {
        // Waiting reports come first, so a sound posted in answer to one is already there when
        // this frame is rendered.
        player.DeliverCallbacks();
        player.RenderFrame();
    }
}

void SonarelSoundEngine::PostEvent(const AudioEvent& event, Emitter target)
{
    player.Post(event.ID(), target);
}

void SonarelSoundEngine::PostEventWithFinishCallback(const AudioEvent& event, Emitter target)
{
    // FinishEventCallback is read when the sound ends, not when it is posted, so a later
    // registration counts. The lambda holds this, so the engine object must outlive its sounds.
    player.Post(event.ID(), target, {.onEnd = [this](SoundId id) { CallIfSet(FinishEventCallback, id); }});
}

void SonarelSoundEngine::SetRTPCValue(const AudioRTPC& rtpc, float value, Emitter target)
{
    player.Parameters().Set(rtpc.ID(), value, target);
}

void SonarelSoundEngine::SetRTPCValue(std::string_view key, float value, Emitter target)
{
    player.Parameters().Set(Engine::SoundIdOf(key), value, target);
}

void SonarelSoundEngine::SetSwitch(std::string_view key, std::string_view value, Emitter target)
{
    player.SetState(key, value, target);
}

void SonarelSoundEngine::RouteToAux(SoundId aux, float value, Emitter target)
{
    player.Parameters().SetAuxSend(target, {aux, value});
}

void SonarelSoundEngine::UnloadSoundBank(SoundId bankID)
{
    if (bankID != 0) {
        player.Banks().Unload(bankID);
    }
}

void SonarelSoundEngine::Mute(bool muteState)
{
    player.SetVolumeThreshold(muteState ? MUTED_THRESHOLD_DECIBELS : OPEN_THRESHOLD_DECIBELS);
}

void SonarelMusicCallback::SetMusicCallbacks(PostMusicMessageCallback userCue, PostMusicTempoCallback bar,
                                             PostMusicTempoCallback beat, PostMusicTempoCallback grid)
{
    userCueCallback = std::move(userCue);
    barCallback = std::move(bar);
    beatCallback = std::move(beat);
    gridCallback = std::move(grid);
}

void SonarelMusicCallback::PostMusicEvent(const AudioEvent& audioEvent, Emitter target)
{
    // This object must last as long as the music it posts, since the player calls back into it
    // through report.
    const auto report = [this](const Engine::Score::Marker& marker) { Report(marker); };
    Engine::EventPlayer::Instance().Post(audioEvent.ID(), target, {.onMusic = report});
}

void SonarelMusicCallback::Report(const Engine::Score::Marker& marker)
{
    using Kind = Engine::Score::Marker::Kind;
    switch (marker.kind) {
    case Kind::Bar:
        return MusicCallbackBar(marker.duration);
    case Kind::Beat:
        return MusicCallbackBeat(marker.duration);
    case Kind::Grid:
        return MusicCallbackGrid(marker.duration);
    case Kind::Cue:
        return MusicCallbackUserCue(marker.cue);
    }
}

void SonarelMusicCallback::MusicCallbackUserCue(const std::string& callbackText)
{
    CallIfSet(userCueCallback, callbackText);
}

void SonarelMusicCallback::MusicCallbackBar(float barDuration)
{
    CallIfSet(barCallback, barDuration);
}

void SonarelMusicCallback::MusicCallbackBeat(float beatDuration)
{
    CallIfSet(beatCallback, beatDuration);
}

void SonarelMusicCallback::MusicCallbackGrid(float gridDuration)
{
    CallIfSet(gridCallback, gridDuration);
}

} // namespace PlatformAudio
