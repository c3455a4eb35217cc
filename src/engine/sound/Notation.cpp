/*
 * Turns the text form of effects and pieces into scores with notes sorted by time. Both go through
 * ReadTracks, which runs a TrackReader over each track and lets it append notes. An effect has no
 * bars, takes its length from its longest track and keeps pitches that depend on a chord as they
 * are. A piece reads its chord chart first, because this sets the length that its tracks are
 * checked against; its pitches are then fixed by the chords, and pulse, cues and chord changes
 * become markers.
 */
#include "engine/sound/Notation.h"

#include "engine/core/Json.h"
#include "engine/util/Text.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Engine::Notation {

namespace {

constexpr double DEFAULT_STEP_SECONDS = 0.06;
constexpr int STEPS_PER_BEAT = 2;
constexpr int DEFAULT_VELOCITY = 80;
constexpr int LOUDEST = 127;
constexpr int MOST_REPEATS = 256;
// In seconds. Times added up from steps are rarely exact.
constexpr double TOLERANCE = 1e-4;

using Marker = Score::Marker;

template <class Number>
Number ParseNumber(std::string_view text, Number least, Number most)
{
    Number number{};
    const auto [end, problem] = std::from_chars(text.begin(), text.end(), number);
    // The whole text must be a number, so "12x" is refused. The range is tested in this negated
    // form so that NaN is refused as well.
    if (problem != std::errc() || end != text.end() || !(number >= least && number <= most)) {
        throw std::runtime_error(fmt::format("\"{}\" is not a number from {} to {}", text, least, most));
    }
    return number;
}

std::vector<std::string> Words(std::string_view text)
{
    return Text::Split(text, ' ', Text::Empties::Remove);
}

/// Writes out each "( ... )x3".
std::string WithoutRepeats(std::string text)
{
    // The first ")x" and the nearest "(" before it enclose an innermost repeat, so nesting
    // resolves from the inside: "(a (b)x2 c)x2" becomes "(a b b c)x2" and then "a b b c a b b c".
    for (size_t close = text.find(")x"); close != std::string::npos; close = text.find(")x")) {
        const size_t open = text.rfind('(', close);
        if (open == std::string::npos) {
            throw std::runtime_error("a repeat has no beginning");
        }
        // The count runs to the next space or the end, so a bar line or bracket right behind it
        // makes the number invalid.
        const size_t end = std::min(text.find(' ', close), text.size());
        const int count = ParseNumber(std::string_view(text).substr(close + 2, end - close - 2), 1, MOST_REPEATS);
        const std::vector copies(static_cast<size_t>(count), text.substr(open + 1, close - open - 1));
        text.replace(open, end - open, Text::Join(copies, " "));
    }
    return text;
}

/// Adds one track's notes to a score, word by word.
class TrackReader {
public:
    TrackReader(Score& score, double stepSeconds, double barSeconds)
        : score(score), stepSeconds(stepSeconds), barSeconds(barSeconds)
    {
    }

    /// Gives the time at which the track ends.
    double Read(const std::string& text)
    {
        for (const std::string& word : Words(WithoutRepeats(text))) {
            ReadWord(word);
        }
        return time;
    }

private:
    // The first character decides the kind of word. A velocity such as "v90" and a lowest key
    // after ">" hold for the notes that follow in this track.
    void ReadWord(std::string_view word)
    {
        if (word == "|") {
            CheckBarLine();
        } else if (word.starts_with('v')) {
            velocity = ParseNumber(word.substr(1), 1, LOUDEST);
        } else if (word.starts_with('>')) {
            lowestKey = ParseKey(word.substr(1));
        } else {
            ReadNotes(word);
        }
    }

    void CheckBarLine() const
    {
        // The remainder is the distance to the nearest bar line, on either side, so a time just
        // short of it passes too. With bars of 2 seconds, 3.5 gives -0.5 and the fault names bar
        // 2.
        if (barSeconds > 0 && std::abs(std::remainder(time, barSeconds)) > TOLERANCE) {
            throw std::runtime_error(fmt::format("a bar line falls inside bar {}", std::ceil(time / barSeconds)));
        }
    }

    // Pitches joined by "+" start together and time moves on once for all of them. "r:2" is a rest
    // of two steps; without a colon a word lasts one step.
    void ReadNotes(std::string_view word)
    {
        const size_t colon = word.find(':');
        const double steps = colon == word.npos ? 1 : ParseNumber(word.substr(colon + 1), 0.0, 1000.0);
        const std::string_view pitches = word.substr(0, colon);
        if (pitches != "r") {
            for (const std::string& pitch : Text::Split(pitches, '+')) {
                AddNote(pitch, steps * stepSeconds);
            }
        }
        time += steps * stepSeconds;
    }

    void AddNote(std::string_view text, double duration)
    {
        const size_t tilde = text.find('~');
        const Pitch pitch = ParsePitch(text.substr(0, tilde));
        const int slide = tilde == text.npos ? 0 : ParseKey(text.substr(tilde + 1)) - pitch.key;
        // ReadTracks adds the track's instrument before reading its notes, so the last one is this
        // track's.
        score.notes.push_back({time, duration, pitch, slide, velocity, score.instruments.size() - 1});
    }

    // "@" counts chord tones and "^" scale tones, both with the lowest key as their base. Such a
    // pitch becomes a key once a chord is known.
    Pitch ParsePitch(std::string_view text) const
    {
        if (!text.starts_with('@') && !text.starts_with('^')) {
            return {Pitch::Kind::Fixed, ParseKey(text)};
        }
        const Pitch::Kind kind = text.starts_with('@') ? Pitch::Kind::ChordTone : Pitch::Kind::ScaleTone;
        return {kind, lowestKey, ParseNumber(text.substr(1), 0, LOUDEST)};
    }

    Score& score;
    double stepSeconds;
    double barSeconds;
    double time = 0;
    int velocity = DEFAULT_VELOCITY;
    int lowestKey = Pitch().key;
};

/// With bars, every track must fill the score's length exactly. Without, the longest track sets it.
void ReadTracks(const Json& tracks, double stepSeconds, double barSeconds, Score& score)
{
    for (const auto& [name, text] : tracks.items()) {
        // What follows "#" is cut off, so that several tracks can share an instrument although
        // their names in the object differ.
        score.instruments.push_back(name.substr(0, name.find('#')));
        try {
            const double end = TrackReader(score, stepSeconds, barSeconds).Read(JoinedLines(text));
            if (barSeconds == 0) {
                score.length = std::max(score.length, end);
            } else if (std::abs(end - score.length) > TOLERANCE) {
                throw std::runtime_error(
                    fmt::format("{:g} bars, not {:g}", end / barSeconds, score.length / barSeconds));
            }
        } catch (const std::exception& fault) {
            throw std::runtime_error(fmt::format("track {}: {}", name, fault.what()));
        }
    }
    // Tracks are appended one after another, so times jump back at each new track. MusicPlayer
    // needs them in order.
    std::ranges::stable_sort(score.notes, {}, &Score::Note::time);
}

struct ChordChange {
    double time;
    Chord chord;
};

/// The chords of one bar share it evenly. The chart sets the score's length.
std::vector<ChordChange> ReadChordChart(const Json& chart, double barSeconds, Score& score)
{
    std::vector<ChordChange> changes;
    for (const std::string& bar : Text::Split(WithoutRepeats(JoinedLines(chart)), '|')) {
        const std::vector<std::string> names = Words(bar);
        for (size_t index = 0; index < names.size(); ++index) {
            const double share = static_cast<double>(index) / static_cast<double>(names.size());
            // In a bar of 2 seconds, two chords fall at 0 and 1 second from its beginning.
            changes.push_back({score.length + share * barSeconds, Chord::Parse(names[index])});
        }
        // A bar without chords, as before a leading "|" or behind a trailing one, takes no time.
        score.length += names.empty() ? 0 : barSeconds;
    }
    return changes;
}

void FixPitches(const std::vector<ChordChange>& changes, Score& score)
{
    for (Score::Note& note : score.notes) {
        // Finds the first change after the note; the one before it is in force. The tolerance
        // gives a note that falls a hair short of a change the new chord. There is one to step
        // back to: the first chord lies at 0, and ReadPiece refuses a chart without chords because
        // its length is 0.
        const auto next = std::ranges::upper_bound(changes, note.time + TOLERANCE, {}, &ChordChange::time);
        note.pitch = {Pitch::Kind::Fixed, note.pitch.KeyIn(std::prev(next)->chord)};
    }
}

void AddPulse(int beatsPerBar, Score& score)
{
    const auto beat = static_cast<float>(score.beatSeconds);
    // Rounded, since the length is a sum of bars and may be slightly off.
    const long stepCount = std::lround(score.length / score.beatSeconds) * STEPS_PER_BEAT;
    for (long step = 0; step < stepCount; ++step) {
        // Worked out from the step's number, so that errors do not add up. With 4 beats to the
        // bar, step 0 gets a bar, a beat and a grid marker, step 1 just a grid marker, and step 8
        // begins the next bar.
        const double time = static_cast<double>(step) * score.beatSeconds / STEPS_PER_BEAT;
        if (step % (beatsPerBar * STEPS_PER_BEAT) == 0) {
            score.markers.push_back({time, Marker::Kind::Bar, beat * static_cast<float>(beatsPerBar), {}});
        }
        if (step % STEPS_PER_BEAT == 0) {
            score.markers.push_back({time, Marker::Kind::Beat, beat, {}});
        }
        score.markers.push_back({time, Marker::Kind::Grid, beat / STEPS_PER_BEAT, {}});
    }
}

/// Each cue has a list of places [bar, beat], counted from 1.
void AddCues(const Json& cues, double barSeconds, Score& score)
{
    for (const auto& [cue, places] : cues.items()) {
        for (const auto& [bar, beat] : places.get<std::vector<std::pair<double, double>>>()) {
            // With 4 beats of 0.5 seconds to the bar, [3, 2] gives 2 * 2 + 1 * 0.5 = 4.5 seconds.
            const double time = (bar - 1) * barSeconds + (beat - 1) * score.beatSeconds;
            if (time < 0 || time >= score.length) {
                throw std::runtime_error(fmt::format("the cue {} lies outside the piece", cue));
            }
            score.markers.push_back({time, Marker::Kind::Cue, 0, cue});
        }
    }
}

} // namespace

std::string JoinedLines(const Json& text)
{
    return text.is_array() ? Text::Join(text.get<std::vector<std::string>>(), " ") : text.get<std::string>();
}

Score ReadEffect(const Json& recipe)
{
    Score score;
    // A bar length of 0 tells ReadTracks that there are no bars.
    ReadTracks(recipe.at("tracks"), recipe.value("step", DEFAULT_STEP_SECONDS), 0, score);
    return score;
}

Score ReadPiece(const Json& piece)
{
    // At least 1, since AddPulse divides by it and a bar length of 0 would turn off the checks on
    // bars.
    const int beatsPerBar = std::max(piece.at("beatsPerBar").get<int>(), 1);
    Score score;
    // A tempo of 120 gives beats of 0.5 seconds.
    score.beatSeconds = 60 / std::clamp(piece.at("tempo").get<double>(), 10.0, 600.0);
    const double barSeconds = score.beatSeconds * beatsPerBar;

    const std::vector<ChordChange> changes = ReadChordChart(piece.at("chords"), barSeconds, score);
    score.loopStart = (piece.value("loopFromBar", 1) - 1) * barSeconds;
    // Also refuses an empty chart, whose length is 0.
    if (score.loopStart < 0 || score.loopStart > score.length - TOLERANCE) {
        throw std::runtime_error("the loop begins outside the piece");
    }
    score.phraseSeconds = piece.value("phraseBars", 0) * barSeconds;
    ReadTracks(piece.at("tracks"), score.beatSeconds / STEPS_PER_BEAT, barSeconds, score);
    FixPitches(changes, score);

    AddPulse(beatsPerBar, score);
    AddCues(piece.value("cues", Json::object()), barSeconds, score);
    for (const ChordChange& change : changes) {
        score.markers.push_back({change.time, Marker::Kind::Cue, 0, "Chord_" + change.chord.Name()});
    }
    // Stable, so markers at the same time stay in the order added: bar, beat, grid, cues, then
    // chords.
    std::ranges::stable_sort(score.markers, {}, &Marker::time);
    return score;
}

} // namespace Engine::Notation
