#pragma once

#include "engine/core/Event.h"
#include "engine/sound/LoadedBanks.h"
#include "engine/sound/MusicPlayer.h"
#include "engine/sound/SoundParameters.h"

#include <array>
#include <unordered_set>

namespace Engine {

class SoundOutput;

/// Plays the events that the game posts, by the recipes of the loaded banks. Main thread only.
///
/// It keeps time by the Clock, not by the samples played, so that beats, cues and the ends of events are reported
/// alike with a sound device, without one, and in simulated time.
class EventPlayer {
public:
    using Emitter = SoundParameters::Emitter;

    /// What a poster wants to hear back. Callbacks wait in a queue for DeliverCallbacks.
    struct Callbacks {
        /// Comes exactly once, even for an event that is unknown, silent or cut short.
        std::function<void(SoundId event)> onEnd;
        /// For an event that starts the music: its bars, beats and cues, through every change of piece.
        std::function<void(const Score::Marker&)> onMusic;
    };

    static EventPlayer& Instance();
    ~EventPlayer();

    /// Loads the bank "Init". The mix goes to the file that the setting "sound.recordTo" names, or else to the sound
    /// device, unless the run is headless. "sound.font" is the path of the instruments.
    void Initialize();
    bool IsInitialized() const { return isInitialized; }
    /// Stops everything, forgets the banks and closes the output. The last callbacks can still be delivered.
    void Terminate();

    LoadedBanks& Banks() { return banks; }
    SoundParameters& Parameters() { return parameters; }
    /// As the game set it, or else the banks' default, or else 0.
    float ParameterValue(SoundId parameter, Emitter object = {}) const;

    /// Recipes know events by patterns of names, so an event can be posted by id once its name is declared.
    void DeclareEvent(std::string_view name);
    /// The event starts at the next RenderFrame, with the parameters as they are by then.
    void Post(SoundId event, Emitter object = {}, Callbacks callbacks = {});
    void Post(std::string_view eventName, Emitter object = {}, Callbacks callbacks = {});
    /// `pitch` is a factor on the frequency of an effect, up to two octaves either way.
    void PostAtPitch(std::string_view eventName, float pitch, Emitter object = {});
    /// Posts the event "SET_<group>_<state>".
    void SetState(std::string_view group, std::string_view state, Emitter object = {});
    void StopAll();

    /// From 0 to 1, on top of the bus's volume parameter.
    void SetBusVolume(std::string_view bus, float volume);
    /// From 0 to 1, over everything that is heard.
    float ListenerVolume() const { return listenerVolume; }
    void SetListenerVolume(float volume) { listenerVolume = volume; }
    /// Only notes that are less than this many decibels below full volume are played.
    void SetVolumeThreshold(float decibels);

    /// While it is suspended, the player's time stands still and effects that are posted are not heard.
    void SetSuspended(bool suspended);
    bool IsSuspended() const { return isSuspended; }

    /// Moves on to the present and starts what has been posted. While the instruments load, time waits for them.
    void RenderFrame();
    /// Gives the number delivered.
    int DeliverCallbacks();

    /// Empty while no music runs.
    std::string_view CurrentPiece() const { return music ? std::string_view(selectedPiece) : ""; }
    /// Raised with the names of an event and of its recipe, as that is carried out.
    Event<const std::string&, const std::string&> EventPlayed;

private:
    struct Posting {
        SoundId event;
        Emitter object;
        Callbacks callbacks;
        /// Semitones.
        float detune = 0;
        /// Set for one that waits for a beat.
        double dueTime = 0;
    };

    /// An effect that is sounding.
    struct Playing {
        Posting posting;
        std::string recipe;
        std::uint64_t group;
        double end;
        float pan;
    };

    struct RecipeHistory {
        double nextAllowed = 0;
        int playCount = 0;
    };

    struct BusState {
        float volume = 1;
        bool isMuted = false;
    };

    /// A recipe's hold on the music, which then returns slowly.
    struct Duck {
        float volume;
        double end;

        float VolumeAt(double time) const;
    };

    /// Everything that the recipes and the game have done to the mix.
    struct Mix {
        std::array<BusState, SOUND_BUS_COUNT> buses;
        /// By recipe. The music is as soft as the lowest, so that each can end by itself.
        std::map<std::string, Duck, std::less<>> ducks;
        float quietestGain = 0;
        Chord chord;
    };

    EventPlayer();

    void AdvanceClock();
    void FollowMixer();
    bool IsWaitingForInstruments() const;
    void Queue(Posting posting);
    void Start(Posting posting);
    const SoundRecipe* FindRecipe(SoundId event);
    bool SetsChord(const Posting& posting);
    void ReportEnd(const Posting& posting);

    void StartEffect(const SoundRecipe& recipe, Posting posting);
    void ScheduleEffect(const SoundRecipe& recipe, const Playing& effect, int variation);
    /// Ends its effects and its hold on the music; "*" for all.
    void StopRecipe(std::string_view recipe);
    void UpdateEffects();
    float PanOf(Emitter object) const;

    void ControlMusic(const SoundRecipe& recipe, const Callbacks& callbacks);
    void SelectPiece(std::vector<std::string> choice);
    void SwitchToSelectedPiece();
    void StopMusic(double time);
    void UpdateMusic();

    void ControlMix(const SoundRecipe& recipe);
    float MusicDuck();
    void UpdateBusGains();
    float VolumeSetBy(SoundId parameter) const;

    struct NoteStyle;
    void ScheduleNote(const Score& score, const Score::Note& note, double start, const NoteStyle& style);

    LoadedBanks banks;
    SoundParameters parameters;
    /// Null when nothing can be heard.
    std::unique_ptr<SoundOutput> output;
    std::unordered_map<SoundId, std::string> eventNames;
    std::unordered_set<SoundId> eventsWarnedOf;

    std::vector<Posting> postings;
    std::vector<Playing> effects;
    std::unordered_map<std::string, RecipeHistory> history;
    std::vector<std::function<void()>> dueCallbacks;
    std::uint64_t lastGroup = 0;
    Mix mix;
    float listenerVolume = 1;

    std::optional<MusicPlayer> music;
    /// Where the pieces that have been left go on.
    std::unordered_map<const Score*, double> openings;
    std::string selectedPiece;
    /// The last one first.
    std::vector<std::string> piecesHeard;
    std::uint64_t musicGroup = 0;
    std::function<void(const Score::Marker&)> musicListener;
    bool isMusicWanted = false;

    double now = 0;
    double lastClockReading = 0;
    /// How far the mixer's clock is ahead.
    double mixerLead = 0;
    bool isInitialized = false;
    bool isSuspended = false;
};

} // namespace Engine
