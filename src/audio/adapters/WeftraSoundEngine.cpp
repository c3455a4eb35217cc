/*
 * Passes the game's audio requests to the engine's EventPlayer as event names, bus volumes and
 * global parameters, dropping the emitter each time. Both classes keep the player that they find
 * in Initialize, and their posts do nothing while that pointer is null. A player that starts
 * running later is therefore not used until Initialize is called again.
 */
#include "audio/adapters/WeftraSoundEngine.h"

#include "audio/AudioEvent.h"
#include "audio/AudioRTPCList.h"
#include "audio/MixManager.h"
#include "engine/scene/SceneObject.h"
#include "engine/sound/EventPlayer.h"
#include "engine/sound/SoundHost.h"

namespace PlatformAudio {

using Kestro::Audio::AudioRTPCList;

namespace {

Engine::EventPlayer* RunningPlayer()
{
    Engine::EventPlayer& player = Engine::EventPlayer::Instance();
    return player.IsInitialized() ? &player : nullptr;
}

} // namespace

void WeftraSoundEngine::Initialize()
{
    EventManager = RunningPlayer();
    // This happens whether or not a running player was found above.
    if (const auto host = Engine::Stage().FindInChildren<Engine::SoundHost>()) {
        host->RunPlayerUnattended();
    }
}

bool WeftraSoundEngine::IsInitialized() const
{
    // Asks the player afresh and does not look at EventManager, so it can be true while posts are
    // still dropped because Initialize came too early.
    return RunningPlayer() != nullptr;
}

void WeftraSoundEngine::PostEvent(std::string_view eventName, Emitter)
{
    if (EventManager) {
        EventManager->Post(eventName);
    }
}

void WeftraSoundEngine::PostEvent(const AudioEvent& event, Emitter target)
{
    PostEvent(event.Name(), target);
}

void WeftraSoundEngine::PostEventWithFinishCallback(const AudioEvent& event, Emitter target)
{
    PostEvent(event, target);
    // Runs inside this call, and also when there was no player to post to, so whoever waits for
    // the end of the event still hears of it.
    if (FinishEventCallback) {
        FinishEventCallback(event.ID());
    }
}

void WeftraSoundEngine::SetRTPCValue(const AudioRTPC& rtpc, float value, Emitter target)
{
    // The two volume options are told apart by id and go to buses. Any other parameter goes by
    // name to the overload below.
    const bool isMusicVolume = rtpc.ID() == AudioRTPCList::OPTIONS_MUSIC_VOLUME.ID();
    if (!isMusicVolume && rtpc.ID() != AudioRTPCList::OPTIONS_SFX_VOLUME.ID()) {
        SetRTPCValue(rtpc.Name(), value, target);
    } else if (EventManager) {
        // Scales the option to a fraction: a value equal to FULL_VOLUME gives 1, and half of it
        // gives 0.5.
        EventManager->SetBusVolume(isMusicVolume ? "Music" : "SFX", value / Kestro::Audio::MixManager::FULL_VOLUME);
    }
}

void WeftraSoundEngine::SetRTPCValue(std::string_view key, float value, Emitter)
{
    const SoundId parameter = Engine::SoundIdOf(key);
    // The banks are asked first, so a key for which DefaultOf finds nothing never reaches the
    // parameters.
    if (EventManager && EventManager->Banks().DefaultOf(parameter)) {
        EventManager->Parameters().Set(parameter, value);
    }
}

void WeftraMusicCallback::Initialize()
{
    EventManager = RunningPlayer();
}

void WeftraMusicCallback::PostMusicEvent(const AudioEvent& audioEvent, Emitter)
{
    if (EventManager) {
        EventManager->Post(audioEvent.Name());
    }
}

} // namespace PlatformAudio
