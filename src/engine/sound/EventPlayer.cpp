/*
 * Turns posted events into scheduled mixer notes, music changes and mix settings. Posts join a
 * queue; RenderFrame moves the time on, starts what is due by its recipe, and then brings effects,
 * music and bus gains up to date. Reports to the game go through a second queue, which
 * DeliverCallbacks empties. Beats, ends and ducks are timed in `now`, the player's own seconds,
 * and mixerLead converts music times to the mixer's clock. Without an output the same steps run,
 * and just the calls to the mixer are left out.
 */
#include "engine/sound/EventPlayer.h"

#include "engine/core/Log.h"
#include "engine/io/Settings.h"
#include "engine/platform/Screen.h"
#include "engine/sound/SoundOutput.h"
#include "engine/time/Clock.h"
#include "engine/util/Random.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

namespace Engine {

namespace {

/// A cascade sounds many effects at once.
constexpr float EFFECTS_HEADROOM = 0.45f;
/// The mixer has the music this far ahead, so that a slow frame is not heard. A longer frame counts as this long.
constexpr double LOOK_AHEAD_SECONDS = 1.5;
// A smaller change of the mixer's lead is ignored, because each correction shifts the notes of the
// music that are scheduled after it.
constexpr double LARGEST_DRIFT_SECONDS = 0.15;
/// After so long a silence, a recipe's variations begin with the first again.
constexpr double TURN_REST_SECONDS = 2;
/// What waits for a beat leaves the music's cues this long to bring the beat's chord.
constexpr double CUE_SECONDS = 0.04;
/// From silence to full volume. A quicker return would be heard as a jolt.
constexpr double DUCK_RETURN_SECONDS = 1;
constexpr float FULL_PARAMETER = 100;
/// How far to the side a sound at the edge of the screen is heard.
constexpr float PAN_WIDTH = 0.6f;
constexpr float LOWEST_PITCH = 0.25f;
constexpr float SEMITONES_IN_OCTAVE = 12;

std::unique_ptr<SoundOutput> OpenOutput()
{
    const std::string soundFont = Settings::Get("sound.font");
    // Recording is decided first, so it also works in a headless or simulated run, where the
    // device is ruled out.
    if (const std::string path = Settings::Get("sound.recordTo"); !path.empty()) {
        return SoundOutput::Record(soundFont, path);
    }
    const bool canBeHeard = !Screen::Instance().IsHeadless() && !Clock::IsSimulated();
    return canBeHeard ? SoundOutput::OpenDevice(soundFont) : nullptr;
}

/// Up to the last and down again: a leap back to the first would be heard as a fall.
int VariationAt(int playCount, int variations)
{
    // Four variations give a turn of 6 and the order 0, 1, 2, 3, 2, 1, 0. The lower bound of 1
    // keeps a single variation from dividing by zero.
    const int turn = std::max(2 * (variations - 1), 1);
    return std::min(playCount % turn, turn - playCount % turn);
}

} // namespace

/// How the notes of one effect or piece are played.
struct EventPlayer::NoteStyle {
    // Shared by all notes of one effect or one run of a piece, so that the mixer can end or pan
    // them together.
    Mixer::Group group;
    SoundBus bus;
    float gain = 1;
    float pan = 0;
    float extraReverb = 0;
    int climb = 0;
    float detune = 0;
};

EventPlayer& EventPlayer::Instance()
{
    static EventPlayer player;
    return player;
}

// Both are defined here because the header only declares SoundOutput, and its unique_ptr needs the
// whole type to destroy it.
EventPlayer::EventPlayer() = default;
EventPlayer::~EventPlayer() = default;

void EventPlayer::Initialize()
{
    if (std::exchange(isInitialized, true)) {
        return;
    }
    banks.Load("Init");
    output = OpenOutput();
    now = 0;
    // Infinitely far from any real lead, so the first FollowMixer takes over the measured one
    // whatever it is.
    mixerLead = std::numeric_limits<double>::infinity();
    lastClockReading = Clock::RealSeconds();
}

void EventPlayer::Terminate()
{
    // Must come before the rest: it ends groups on the output and reads the running piece. The
    // reports it queues stay in dueCallbacks, which is not cleared here.
    StopAll();
    banks.Clear();
    output.reset();
    parameters = {};
    history.clear();
    // The keys are addresses of scores, which mean nothing once the banks have let go of them.
    openings.clear();
    selectedPiece.clear();
    piecesHeard.clear();
    musicListener = nullptr;
    mix = {};
    isSuspended = false;
    isInitialized = false;
}

float EventPlayer::ParameterValue(SoundId parameter, Emitter object) const
{
    const std::optional<float> value = parameters.Find(parameter, object);
    return value ? *value : banks.DefaultOf(parameter).value_or(0);
}

void EventPlayer::DeclareEvent(std::string_view name)
{
    // An empty entry means that the id is new. The name is kept in capitals, the form in which
    // FindRecipe hands it to the banks.
    std::string& known = eventNames[SoundIdOf(name)];
    if (known.empty()) {
        known = name;
        std::ranges::transform(known, known.begin(), [](unsigned char letter) { return std::toupper(letter); });
    }
}

void EventPlayer::Post(SoundId event, Emitter object, Callbacks callbacks)
{
    Queue({event, object, std::move(callbacks)});
}

void EventPlayer::Post(std::string_view eventName, Emitter object, Callbacks callbacks)
{
    DeclareEvent(eventName);
    Post(SoundIdOf(eventName), object, std::move(callbacks));
}

void EventPlayer::PostAtPitch(std::string_view eventName, float pitch, Emitter object)
{
    DeclareEvent(eventName);
    // A factor of 2 is one octave, so 12 semitones. The clamp to 0.25 and 4 also keeps zero and
    // negative factors away from the logarithm.
    const float octaves = std::log2(std::clamp(pitch, LOWEST_PITCH, 1 / LOWEST_PITCH));
    Queue({SoundIdOf(eventName), object, {}, octaves * SEMITONES_IN_OCTAVE});
}

void EventPlayer::Queue(Posting posting)
{
    if (isInitialized) {
        postings.push_back(std::move(posting));
    } else {
        // Before Initialize and after Terminate nothing would ever take the posting from the
        // queue, so its end is reported at once.
        ReportEnd(posting);
    }
}

void EventPlayer::SetState(std::string_view group, std::string_view state, Emitter object)
{
    Post(fmt::format("SET_{}_{}", group, state), object);
}

void EventPlayer::StopAll()
{
    for (const Posting& posting : std::exchange(postings, {})) {
        ReportEnd(posting);
    }
    StopRecipe("*");
    StopMusic(now);
    isMusicWanted = false;
}

void EventPlayer::SetBusVolume(std::string_view bus, float volume)
{
    mix.buses[static_cast<size_t>(SoundBusNamed(bus))].volume = std::clamp(volume, 0.0f, 1.0f);
}

void EventPlayer::SetVolumeThreshold(float decibels)
{
    // 40 decibels give 0.01. ScheduleNote drops notes whose gain is not above this.
    mix.quietestGain = std::pow(10.0f, -decibels / 20);
}

void EventPlayer::SetSuspended(bool suspended)
{
    // The time up to this call is counted under the old state. On resuming, this also moves the
    // clock reading past the pause, so that the pause is not added to `now`.
    AdvanceClock();
    isSuspended = suspended;
    if (output) {
        output->SetPaused(suspended);
    }
}

void EventPlayer::RenderFrame()
{
    AdvanceClock();
    if (IsWaitingForInstruments()) {
        return;
    }
    // Taken out of the member first, because Start may put a posting back to wait for a beat, and
    // listeners of EventPlayed may post more. Those are looked at in the next frame.
    std::vector<Posting> waiting = std::exchange(postings, {});
    // What comes with a new bar is tuned to the bar's chord, even if it was posted first.
    std::ranges::stable_partition(waiting, [this](const Posting& posting) { return SetsChord(posting); });
    for (Posting& posting : waiting) {
        if (posting.dueTime <= now) {
            Start(std::move(posting));
        } else {
            postings.push_back(std::move(posting));
        }
    }
    UpdateEffects();
    UpdateMusic();
    UpdateBusGains();
    parameters.ForgetDestroyedObjects();
}

int EventPlayer::DeliverCallbacks()
{
    // Callbacks may queue further reports, for example through StopAll. With the queue swapped
    // out, they wait for the next call and do not disturb this loop.
    const auto due = std::exchange(dueCallbacks, {});
    for (const auto& callback : due) {
        Log::Guard("A sound callback", callback);
    }
    return static_cast<int>(due.size());
}

void EventPlayer::AdvanceClock()
{
    const double reading = Clock::RealSeconds();
    // The reading is replaced even when the time stands still, so that a wait is dropped and not
    // made up for later.
    const double elapsed = reading - std::exchange(lastClockReading, reading);
    if (isSuspended || IsWaitingForInstruments()) {
        return;
    }
    // A frame of 5 seconds moves `now` by 1.5. A device that played on is then 3.5 seconds further
    // ahead, which FollowMixer adopts for the notes to come.
    now += std::clamp(elapsed, 0.0, LOOK_AHEAD_SECONDS);
    if (output) {
        output->AdvanceTo(now);
        FollowMixer();
    }
}

void EventPlayer::FollowMixer()
{
    // The device keeps its own time, and goes on while the game is held up.
    const double lead = output->mixer.Now() - now;
    if (std::abs(lead - mixerLead) > LARGEST_DRIFT_SECONDS) {
        mixerLead = lead;
    }
}

bool EventPlayer::IsWaitingForInstruments() const
{
    return output && !output->IsReady();
}

void EventPlayer::Start(Posting posting)
{
    const SoundRecipe* recipe = FindRecipe(posting.event);
    if (!recipe) {
        ReportEnd(posting);
        return;
    }
    // A due time of 0 marks a posting that has not waited yet. With the next beat at 12.5 it
    // becomes 12.54, and the second pass goes on to play it. Without music there is no beat to
    // wait for.
    if (recipe->isOnBeat && music && posting.dueTime == 0) {
        posting.dueTime = music->NextBeatAfter(now) + CUE_SECONDS;
        postings.push_back(std::move(posting));
        return;
    }
    EventPlayed(eventNames[posting.event], recipe->name);
    // The order matters: the recipe's stops come before its own effect, which they would otherwise
    // end, and its parameters and chord are set before its notes are scheduled. The posting is
    // moved away last, since ControlMusic still reads its callbacks.
    ControlMix(*recipe);
    ControlMusic(*recipe, posting.callbacks);
    StartEffect(*recipe, std::move(posting));
}

const SoundRecipe* EventPlayer::FindRecipe(SoundId event)
{
    const auto name = eventNames.find(event);
    const bool isNamed = name != eventNames.end();
    const SoundRecipe* recipe = isNamed ? banks.FindRecipe(name->second) : nullptr;
    // The insertion succeeds once for each id, so a missing event that is posted again and again
    // is logged a single time.
    if (!recipe && eventsWarnedOf.insert(event).second) {
        Log::Warning("No loaded sound bank has the event {}", isNamed ? name->second : std::to_string(event));
    }
    return recipe;
}

bool EventPlayer::SetsChord(const Posting& posting)
{
    const SoundRecipe* recipe = FindRecipe(posting.event);
    return recipe && (recipe->chordRoot || recipe->chordQuality);
}

void EventPlayer::ReportEnd(const Posting& posting)
{
    // Binds copies of the callback and the id, so the posting may be erased before delivery.
    // Whoever drops a posting must call this once, and not call it for one that is put back.
    if (posting.callbacks.onEnd) {
        dueCallbacks.push_back(std::bind(posting.callbacks.onEnd, posting.event));
    }
}

void EventPlayer::StartEffect(const SoundRecipe& recipe, Posting posting)
{
    RecipeHistory& past = history[recipe.name];
    // A recipe without notes, such as one that only changes the mix, ends at once. With a gap of
    // 0.1, a play at 5 blocks the recipe until 5.1.
    if (recipe.effect.notes.empty() || isSuspended || now < past.nextAllowed) {
        ReportEnd(posting);
        return;
    }
    if (now >= past.nextAllowed + TURN_REST_SECONDS) {
        past.playCount = 0;
    }
    past.nextAllowed = now + recipe.gapSeconds;
    const int variation = VariationAt(past.playCount++, recipe.variations);

    // Read before the posting, and the object in it, is moved into the list.
    const float pan = PanOf(posting.object);
    // Listed even without an output, so that UpdateEffects reports the end after the effect's
    // length.
    effects.push_back({std::move(posting), recipe.name, ++lastGroup, now + recipe.effect.length, pan});
    if (output) {
        ScheduleEffect(recipe, effects.back(), variation);
    }
}

void EventPlayer::ScheduleEffect(const SoundRecipe& recipe, const Playing& effect, int variation)
{
    const Emitter object = effect.posting.object;
    const SoundParameters::AuxSend send = parameters.AuxSendOf(object);
    const float climb =
        std::clamp(ParameterValue(recipe.climbBy, object), 0.0f, static_cast<float>(recipe.highestClimb));
    // Gain, reverb and climb are read once, at the start; later changes of the parameters do not
    // reach these notes. A climb of 3.7 counts as 3, and the variation is added after the limit.
    const NoteStyle style{.group = effect.group,
                          .bus = SoundBus::SFX,
                          .gain = recipe.gain * VolumeSetBy(recipe.volumeBy),
                          .pan = effect.pan,
                          .extraReverb = send.level * banks.AuxReverb(send.bus),
                          .climb = static_cast<int>(climb) + variation,
                          .detune = effect.posting.detune};

    // By the mixer's own time, so that the effect starts as soon as it can and keeps its rhythm.
    const double start = output->mixer.Now();
    for (const Score::Note& note : recipe.effect.notes) {
        ScheduleNote(recipe.effect, note, start + note.time, style);
    }
}

void EventPlayer::StopRecipe(std::string_view recipe)
{
    const auto isMeant = [recipe](const Playing& effect) { return recipe == "*" || effect.recipe == recipe; };
    for (const Playing& effect : effects) {
        if (isMeant(effect)) {
            ReportEnd(effect.posting);
            if (output) {
                output->mixer.EndGroup(effect.group, output->mixer.Now());
            }
        }
    }
    std::erase_if(effects, isMeant);
    for (auto& [holder, duck] : mix.ducks) {
        // The minimum leaves a duck that has already ended on its way back. One that is cut short
        // here stays in the map, and the music still returns gradually.
        duck.end = recipe == "*" || recipe == holder ? std::min(duck.end, now) : duck.end;
    }
}

void EventPlayer::UpdateEffects()
{
    for (Playing& effect : effects) {
        // The same test erases the effect below, with `now` unchanged, so each end is reported
        // once.
        if (effect.end <= now) {
            ReportEnd(effect.posting);
        } else if (output && effect.posting.object && PanOf(effect.posting.object) != effect.pan) {
            effect.pan = PanOf(effect.posting.object);
            output->mixer.SetGroupPan(effect.group, effect.pan);
        }
    }
    std::erase_if(effects, [this](const Playing& effect) { return effect.end <= now; });
}

float EventPlayer::PanOf(Emitter object) const
{
    // A parameter of 100 gives 0.6, and one of -50 gives -0.3.
    return ParameterValue(banks.PanParameter(), object) / FULL_PARAMETER * PAN_WIDTH;
}

void EventPlayer::ControlMusic(const SoundRecipe& recipe, const Callbacks& callbacks)
{
    mix.chord.root = recipe.chordRoot.value_or(mix.chord.root);
    mix.chord.quality = recipe.chordQuality.value_or(mix.chord.quality);

    if (recipe.transport != SoundRecipe::Transport::Leave) {
        isMusicWanted = recipe.transport == SoundRecipe::Transport::Start;
        musicListener = callbacks.onMusic ? callbacks.onMusic : musicListener;
    }
    if (!recipe.music.empty()) {
        SelectPiece(recipe.music);
    }
    // Reached by every recipe that starts, so a piece that the banks could not find is tried again
    // at the next event. A piece chosen while no music is wanted waits for the next start.
    if (isMusicWanted) {
        SwitchToSelectedPiece();
    } else {
        StopMusic(now);
    }
}

void EventPlayer::SelectPiece(std::vector<std::string> choice)
{
    if (std::ranges::find(choice, selectedPiece) != choice.end()) {
        return;
    }
    // Those that have yet to be heard come in any order. A copy draws, so that music changes no seeded game.
    RandomGenerator random = Random::Shared();
    std::ranges::rotate(choice, choice.begin() + random.Range(0, static_cast<int>(choice.size())));
    // Counts how many other pieces were chosen since. One that was never chosen gets the length of
    // the list, which beats all the others: with B, A heard, C scores 2 and wins over A with 1.
    const auto turnsAgo = [this](const std::string& piece) {
        return std::ranges::find(piecesHeard, piece) - piecesHeard.begin();
    };
    selectedPiece = *std::ranges::max_element(choice, {}, turnsAgo);
    std::erase(piecesHeard, selectedPiece);
    piecesHeard.insert(piecesHeard.begin(), selectedPiece);
}

void EventPlayer::SwitchToSelectedPiece()
{
    const std::shared_ptr<const Score> piece = banks.FindPiece(selectedPiece);
    if (!piece || (music && &music->Piece() == piece.get())) {
        return;
    }
    // A change waits for the running piece's next beat; from silence the music starts right away.
    const double start = music ? music->NextBeatAfter(now) : now;
    StopMusic(start);
    // Comes after StopMusic, which needs the old player to note where its piece goes on. A piece
    // without such a note opens at 0. The new group keeps the end of the old one from cutting
    // these notes.
    music.emplace(piece, start, openings[piece.get()]);
    musicGroup = ++lastGroup;
}

void EventPlayer::StopMusic(double time)
{
    if (!music) {
        return;
    }
    openings[&music->Piece()] = music->NextOpening(time);
    if (output) {
        // Notes up to the look-ahead may already be with the mixer, so they have to be ended
        // there.
        output->mixer.EndGroup(musicGroup, time + mixerLead);
    }
    music.reset();
}

void EventPlayer::UpdateMusic()
{
    if (!music) {
        return;
    }
    // Markers are taken as they fall due, but notes well ahead. They are taken without a listener
    // too, so that a later one does not get old beats.
    music->TakeMarkers(now, [this](const Score::Marker& marker, double) {
        if (musicListener) {
            dueCallbacks.push_back(std::bind(musicListener, marker));
        }
    });
    if (output) {
        music->TakeNotes(now + LOOK_AHEAD_SECONDS, [this](const Score::Note& note, double start) {
            ScheduleNote(music->Piece(), note, start + mixerLead, {musicGroup, SoundBus::Music});
        });
    }
}

void EventPlayer::ControlMix(const SoundRecipe& recipe)
{
    for (const std::string& stopped : recipe.stops) {
        StopRecipe(stopped);
    }
    for (const auto& [parameter, value] : recipe.parameters) {
        parameters.Set(parameter, value);
    }
    for (const auto& [bus, isMuted] : recipe.mutes) {
        mix.buses[static_cast<size_t>(bus)].isMuted = isMuted;
    }
    if (recipe.duck) {
        const bool isPassing = recipe.duckSeconds > 0;
        // Without a duration the hold lasts until StopRecipe ends it.
        const double end = isPassing ? now + recipe.duckSeconds : std::numeric_limits<double>::infinity();
        mix.ducks[recipe.name] = {*recipe.duck, end};
    }
}

float EventPlayer::Duck::VolumeAt(double time) const
{
    // Zero until the end, also when that is infinite. A volume of 0.3 is at 0.8 half a second
    // after the end and back at 1 after 0.7 seconds.
    const double sinceEnd = std::max(time - end, 0.0);
    return volume + static_cast<float>(sinceEnd / DUCK_RETURN_SECONDS);
}

float EventPlayer::MusicDuck()
{
    float lowest = 1;
    std::erase_if(mix.ducks, [this](const auto& entry) { return entry.second.VolumeAt(now) >= 1; });
    for (const auto& [recipe, duck] : mix.ducks) {
        lowest = std::min(lowest, duck.VolumeAt(now));
    }
    return lowest;
}

void EventPlayer::UpdateBusGains()
{
    if (!output) {
        return;
    }
    const float duck = MusicDuck();
    for (const SoundBus bus : {SoundBus::Music, SoundBus::SFX}) {
        const BusState& state = mix.buses[static_cast<size_t>(bus)];
        // Muting leaves the set volume alone, so it is there again afterwards. A volume of 0.8
        // with the parameter at 50 gives 0.8 * 0.25 = 0.2, before duck or headroom.
        const float volume = state.isMuted ? 0 : state.volume * VolumeSetBy(banks.VolumeParameterOf(bus));
        output->mixer.SetBusGain(bus,
                                 listenerVolume * (bus == SoundBus::Music ? volume * duck : volume * EFFECTS_HEADROOM));
    }
}

float EventPlayer::VolumeSetBy(SoundId parameter) const
{
    // An id of 0 stands for no parameter and leaves the volume full.
    const float setting = parameter != 0 ? std::clamp(ParameterValue(parameter) / FULL_PARAMETER, 0.0f, 1.0f) : 1;
    // Squared, so that equal moves of a slider sound like equal steps.
    return setting * setting;
}

void EventPlayer::ScheduleNote(const Score& score, const Score::Note& note, double start, const NoteStyle& style)
{
    // A track whose instrument is in a bank that this device does not load is left out.
    const Instrument* loaded = banks.FindInstrument(score.instruments[note.track]);
    if (!loaded || std::min(loaded->gain * style.gain, 1.0f) <= mix.quietestGain) {
        return;
    }
    // A copy, so that the gain and reverb of one note do not build up in the bank's instrument.
    Instrument instrument = *loaded;
    instrument.gain *= style.gain;
    instrument.reverb += style.extraReverb;
    // A slide keeps its written length. Other notes last at least as long as the instrument rings:
    // 0.2 seconds with a ring of 1.5 become 1.5.
    const double duration = note.slide != 0 ? note.duration : std::max(note.duration, instrument.ringSeconds);
    output->mixer.Schedule({.group = style.group,
                            .bus = style.bus,
                            .instrument = instrument,
                            .start = start,
                            .end = start + duration,
                            .key = note.pitch.KeyIn(mix.chord, style.climb),
                            .velocity = note.velocity,
                            .slide = note.slide,
                            .detune = style.detune,
                            .pan = style.pan});
}

} // namespace Engine
