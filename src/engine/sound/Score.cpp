/*
 * Turns the written names of notes and chords into numbers, and works out which key a Pitch sounds
 * under a given chord. Both parsers let TakePitchClass cut the note off the front of the text,
 * then judge what is left: an octave digit for a key, a suffix for a chord. KeyIn reads only the
 * pitch and its arguments, so one pitch can be resolved anew under each chord.
 */
#include "engine/sound/Score.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <stdexcept>

namespace Engine {

namespace {

constexpr int OCTAVE = 12;
constexpr int HIGHEST_KEY = 127;
constexpr std::array<std::string_view, OCTAVE> ROOT_NAMES = {"C",  "Db", "D",  "Eb", "E",  "F",
                                                             "Gb", "G",  "Ab", "A",  "Bb", "B"};

/// In the order of Chord::Quality.
struct QualityInfo {
    std::string_view name;
    std::string_view suffix;
    int middleInterval;
};
constexpr std::array<QualityInfo, 3> QUALITIES = {{{"Major", "", 4}, {"Minor", "m", 3}, {"Sus9", "sus", 2}}};
constexpr int FIFTH = 7;

/// The major pentatonic scale, which clashes with no chord of its key.
constexpr std::array SCALE = {0, 2, 4, 7, 9};

/// Takes a letter and its accidental off the front of the text, and gives the semitones above C.
int TakePitchClass(std::string_view& text)
{
    const auto natural = std::ranges::find(ROOT_NAMES, text.substr(0, 1));
    if (natural == ROOT_NAMES.end()) {
        throw std::runtime_error(fmt::format("\"{}\" does not begin with the name of a note", text));
    }
    // An accidental can leave the octave: "Cb" gives -1 and "B#" gives 12, which callers must
    // allow for.
    const int accidental = text.substr(1).starts_with('#') - text.substr(1).starts_with('b');
    text.remove_prefix(accidental == 0 ? 1 : 2);
    return static_cast<int>(natural - ROOT_NAMES.begin()) + accidental;
}

Chord::Quality FindQuality(std::string_view text, std::string_view QualityInfo::*spelling)
{
    const auto found = std::ranges::find(QUALITIES, text, spelling);
    if (found == QUALITIES.end()) {
        throw std::runtime_error(fmt::format("\"{}\" is no kind of chord", text));
    }
    return static_cast<Chord::Quality>(found - QUALITIES.begin());
}

// Tone 0 is the first chord key at or above the given one: from 60 in C major, tone 2 passes 60
// and 64 and gives 67. When the keys run out the result is 127, whether or not the chord contains
// it.
int ChordToneAbove(int key, const Chord& chord, int tone)
{
    for (; key < HIGHEST_KEY; ++key) {
        if (chord.Contains(key) && tone-- == 0) {
            break;
        }
    }
    return key;
}

int ScaleToneAbove(int tonic, int tone)
{
    // With tonic 60, tone 7 is one octave plus entry 2 of the scale: 60 + 12 + 4 = 76. The tone
    // must not be negative, as its remainder is an index.
    const int count = static_cast<int>(SCALE.size());
    return std::min(tonic + tone / count * OCTAVE + SCALE[static_cast<size_t>(tone % count)], HIGHEST_KEY);
}

} // namespace

int ParseKey(std::string_view text)
{
    std::string_view octave = text;
    const int pitchClass = TakePitchClass(octave);
    if (octave.size() != 1 || octave[0] < '0' || octave[0] > '8') {
        throw std::runtime_error(fmt::format("the note \"{}\" needs an octave from 0 to 8", text));
    }
    return (octave[0] - '0' + 1) * OCTAVE + pitchClass;
}

Chord Chord::Parse(std::string_view text)
{
    // Wraps -1 to 11 and 12 to 0, since Name uses the root as an index.
    const int root = (TakePitchClass(text) + OCTAVE) % OCTAVE;
    return {root, FindQuality(text, &QualityInfo::suffix)};
}

Chord::Quality Chord::ParseQuality(std::string_view name)
{
    return FindQuality(name, &QualityInfo::name);
}

std::string Chord::Name() const
{
    return fmt::format("{}_{}", ROOT_NAMES[static_cast<size_t>(root)], QUALITIES[static_cast<size_t>(quality)].name);
}

bool Chord::Contains(int key) const
{
    // The added octave keeps the remainder from going negative below the root: key 0 with root 7
    // gives 5.
    const int interval = (key + OCTAVE - root) % OCTAVE;
    return interval == 0 || interval == FIFTH || interval == QUALITIES[static_cast<size_t>(quality)].middleInterval;
}

int Pitch::KeyIn(const Chord& chord, int climb) const
{
    if (kind == Kind::Fixed) {
        return key;
    }
    return kind == Kind::ChordTone ? ChordToneAbove(key, chord, tone + climb) : ScaleToneAbove(key, tone + climb);
}

} // namespace Engine
