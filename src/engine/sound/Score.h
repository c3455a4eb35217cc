#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// A triad.
struct Chord {
    enum class Quality { Major, Minor, Sus9 };

    /// "C", "Ebm" or "Gsus". Throws for anything else.
    static Chord Parse(std::string_view text);
    /// "Major", "Minor" or "Sus9". Throws for anything else.
    static Quality ParseQuality(std::string_view name);

    /// "Eb_Minor".
    std::string Name() const;
    bool Contains(int key) const;

    /// Semitones above C.
    int root = 0;
    Quality quality = Quality::Major;
};

/// A fixed key, or a place among the tones of a chord or scale, counted upwards from a key.
struct Pitch {
    enum class Kind : std::uint8_t { Fixed, ChordTone, ScaleTone };

    /// The MIDI key under that chord, `climb` tones higher unless it is fixed.
    int KeyIn(const Chord& chord, int climb = 0) const;

    Kind kind = Kind::Fixed;
    int key = 60;
    int tone = 0;
};

/// Notes on a time line in seconds: a sound effect, or a piece of music with bars and cues.
struct Score {
    struct Note {
        double time = 0;
        double duration = 0;
        Pitch pitch;
        /// Semitones that the note glides over its duration.
        int slide = 0;
        int velocity = 0;
        /// An index into `instruments`.
        size_t track = 0;
    };

    struct Marker {
        enum class Kind { Bar, Beat, Grid, Cue };

        double time = 0;
        Kind kind = Kind::Cue;
        /// Until the next marker of its kind; 0 for a cue.
        float duration = 0;
        std::string cue;
    };

    std::vector<std::string> instruments;
    /// Both in order of time.
    std::vector<Note> notes;
    std::vector<Marker> markers;

    double length = 0;
    /// Music only.
    double beatSeconds = 0;
    double loopStart = 0;
    /// A piece that comes back opens with the phrase after the one it was left in; with 0, from the beginning.
    double phraseSeconds = 0;
};

/// "C4" is 60; "F#3" and "Bb5" are understood. Throws for anything else.
int ParseKey(std::string_view text);

} // namespace Engine
