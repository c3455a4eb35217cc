#pragma once

#include "audio/BaseAudioManager.h"

#include <string>

namespace PlatformAudio {
class MusicCallback;
} // namespace PlatformAudio

namespace Kestro::Audio {

class AudioEvent;

/// Follows the music's bars, beats and cues, announces them (MusicEvents.h), and fits durations to them.
/// Times are in seconds of game time.
class MusicManager : public BaseAudioManager {
public:
    MusicManager(PlatformAudio::SoundEngine& soundEngine, SoundManager& soundManager);

    /// Posts an event whose music is to be followed.
    void PostMusicEvent(const AudioEvent& audioEvent);

    /// 0 until the music has reported one.
    float BarDuration() const { return bars.duration; }
    float BeatDuration() const { return beats.duration; }
    float EighthDuration() const { return eighths.duration; }

    /// Negative when the moment has passed.
    float GetTimeUntilNextBar() const { return bars.TimeUntilNext(); }
    float GetTimeUntilNextBeat() const { return beats.TimeUntilNext(); }
    float GetTimeUntilNextEighth() const { return eighths.TimeUntilNext(); }

    /// The nearest duration that ends on the music's grid. With the music muted, the duration itself.
    float ConvertDurationToNextSyncedEighthNote(float targetDuration) const;
    float ConvertDurationToNextSyncedBeat(float targetDuration) const;
    float ConvertDurationToNextSyncedBar(float targetDuration) const;
    float RoundUpToNextSyncedBeat(float targetDuration) const;

    void SetNextBarTime() { bars.Restart(bars.duration); }
    void SetNextBeatTime() { beats.Restart(beats.duration); }
    void SetNextEighthTime() { eighths.Restart(eighths.duration); }

    void UserCueCallback(const std::string& callBackText);
    void BarCallback(float barDuration);
    void BeatCallback(float beatDuration);
    /// "Eb_Minor": tunes the effects to that chord.
    void HandleChangeChord(const std::string& newChord);

private:
    /// A row of evenly spaced moments, on the clock of the current scene.
    struct Pulse {
        void Restart(float newDuration);
        float TimeUntilNext() const;

        float duration = 0;
        double nextTime = 0;
    };

    enum class Rounding { Nearest, Up };

    void RegisterForCallbacks();
    static float Snap(float targetDuration, const Pulse& pulse, Rounding rounding);

    PlatformAudio::MusicCallback& musicCallback;
    Pulse bars;
    Pulse beats;
    Pulse eighths;
};

} // namespace Kestro::Audio
