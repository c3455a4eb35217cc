/*
 * Receives cues, bars and beats from the platform's music callback and passes each on as a game
 * event. Bars and beats also restart the pulses, which hold the length of a step and the time of
 * the next one. Snap uses a pulse to fit a duration to the music. Cues with a known prefix go on
 * to the sound manager as further sound events, which is how the music retunes the effects.
 */
#include "audio/MusicManager.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "audio/MixManager.h"
#include "audio/MusicEvents.h"
#include "audio/SoundManager.h"
#include "audio/adapters/StaticPlatformAudioFactory.h"
#include "engine/core/WhileAlive.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/util/Text.h"

#include <cmath>

namespace Kestro::Audio {

using Tessarine::App;
namespace Events = Tessarine::Events;

namespace {

// A cue with neither prefix is announced but has no other effect here.
constexpr std::string_view CHORD_PREFIX = "Chord_";
constexpr std::string_view EVENT_PREFIX = "Cue_";

} // namespace

void MusicManager::Pulse::Restart(float newDuration)
{
    duration = newDuration;
    nextTime = Engine::Time::SinceSceneLoad() + newDuration;
}

// With a step of 0.5, a moment left at 100.5 and a new clock at 1, the difference of 99.5 is cut
// to 0.5. Only the upper side is limited, so a moment that has passed gives a negative time.
float MusicManager::Pulse::TimeUntilNext() const
{
    // The clock restarts with each scene, which would put a moment from the last scene far into the future.
    return std::min(static_cast<float>(nextTime - Engine::Time::SinceSceneLoad()), duration);
}

MusicManager::MusicManager(PlatformAudio::SoundEngine& soundEngine, SoundManager& soundManager)
    : BaseAudioManager(soundEngine, soundManager),
      musicCallback(PlatformAudio::StaticPlatformAudioFactory::MusicCallback())
{
    musicCallback.Initialize();
    RegisterForCallbacks();
}

void MusicManager::RegisterForCallbacks()
{
    // The adapter outlives this manager.
    musicCallback.SetMusicCallbacks(Engine::WhileAlive(this, &MusicManager::UserCueCallback),
                                    Engine::WhileAlive(this, &MusicManager::BarCallback),
                                    Engine::WhileAlive(this, &MusicManager::BeatCallback), nullptr);
}

void MusicManager::PostMusicEvent(const AudioEvent& audioEvent)
{
    musicCallback.PostMusicEvent(audioEvent, soundManager.Owner());
}

void MusicManager::UserCueCallback(const std::string& callBackText)
{
    App::EventManager().SendEvent(Events::MusicString{callBackText});
    if (callBackText.starts_with(CHORD_PREFIX)) {
        // "Chord_Eb_Minor" arrives as "Eb_Minor" and posts Set_Chord_Center_Eb, then
        // Set_Chord_Quality_Minor.
        HandleChangeChord(Engine::Text::Replace(callBackText, CHORD_PREFIX, ""));
    } else if (callBackText.starts_with(EVENT_PREFIX)) {
        soundManager.PlaySoundEvent(Engine::Text::Replace(callBackText, EVENT_PREFIX, ""));
    }
}

void MusicManager::HandleChangeChord(const std::string& newChord)
{
    const std::vector<std::string> parts = Engine::Text::Split(newChord, '_');
    soundManager.PlaySoundEvent(Engine::Text::Format("Set_Chord_Center_{0}", parts[0]));
    // A chord without a second part, such as "Eb", leaves the quality as it was.
    if (parts.size() > 1) {
        soundManager.PlaySoundEvent(Engine::Text::Format("Set_Chord_Quality_{0}", parts[1]));
    }
}

void MusicManager::BarCallback(float barDuration)
{
    App::EventManager().SendEvent(Events::MusicBar{barDuration});
    // Restarted after the announcement, so a listener that runs during SendEvent still sees the
    // previous bar's timing.
    bars.Restart(barDuration);
}

void MusicManager::BeatCallback(float beatDuration)
{
    App::EventManager().SendEvent(Events::MusicBeat{beatDuration});
    beats.Restart(beatDuration);
    // Eighths are not reported by the music, so they are derived: a beat of 0.5 gives eighths of
    // 0.25, lined up again on each beat.
    eighths.Restart(beatDuration / 2);
}

float MusicManager::ConvertDurationToNextSyncedEighthNote(float targetDuration) const
{
    return Snap(targetDuration, eighths, Rounding::Nearest);
}

float MusicManager::ConvertDurationToNextSyncedBeat(float targetDuration) const
{
    return Snap(targetDuration, beats, Rounding::Nearest);
}

float MusicManager::ConvertDurationToNextSyncedBar(float targetDuration) const
{
    return Snap(targetDuration, bars, Rounding::Nearest);
}

float MusicManager::RoundUpToNextSyncedBeat(float targetDuration) const
{
    return Snap(targetDuration, beats, Rounding::Up);
}

// Counts whole steps from the next moment to the target. With a step of 0.5, the next moment in
// 0.2 and a target of 0.9, there are 1.4 steps: Nearest takes 1 and gives 0.7, Up takes 2 and
// gives 1.2.
float MusicManager::Snap(float targetDuration, const Pulse& pulse, Rounding rounding)
{
    const MixManager* mix = SoundManager::GetMixManager();
    if (mix && mix->isMusicMuted()) {
        return targetDuration;
    }
    const float untilNext = pulse.TimeUntilNext();
    // The step is 0 until the music has reported one, and must not reach the division below.
    if (pulse.duration <= 0) {
        return untilNext;
    }
    const float exactSteps = (targetDuration - untilNext) / pulse.duration;
    // In the default rounding mode, `nearbyint` sends a tie to the even number, so 2.5 steps
    // become 2.
    const float steps = rounding == Rounding::Up ? std::ceil(exactSteps) : std::nearbyint(exactSteps);
    // A target before the next moment gives negative steps; the floor of 0 makes it wait for that
    // moment.
    return untilNext + std::max(steps, 0.0f) * pulse.duration;
}

} // namespace Kestro::Audio
