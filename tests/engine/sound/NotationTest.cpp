/*
 * Parses short strings of musical notation into scores and checks the keys, times and slides that
 * come out. Effects count time in steps of a given length, while pieces are also bound to bars and
 * chords.
 */
#include "engine/sound/Notation.h"

#include "engine/core/Json.h"

#include <gmock/gmock.h>

namespace Engine {
namespace {

using testing::ElementsAre;

std::vector<int> KeysOf(const Score& score, const Chord& chord = {}, int climb = 0)
{
    std::vector<int> keys;
    for (const Score::Note& note : score.notes) {
        keys.push_back(note.pitch.KeyIn(chord, climb));
    }
    return keys;
}

Score Effect(const std::string& notes)
{
    return Notation::ReadEffect({{"step", 0.5}, {"tracks", {{"Harp", notes}}}});
}

Score Piece(const std::string& notes)
{
    return Notation::ReadPiece(
        {{"tempo", 60}, {"beatsPerBar", 2}, {"chords", "C | Am G |"}, {"tracks", {{"Harp", notes}}}});
}

TEST(NotationTest, ReadsNotesRestsChordsSlidesAndRepeats)
{
    // With steps of 0.5 seconds, C4 takes 1 and the rest 0.5, so the pair starts at 1.5 and ends
    // at 2. The repeated slide lasts 0.25 each time, at 2 and 2.25, which gives the length of 2.5.
    const Score score = Effect("C4:2 r v40 F#4+Bb4 ( A4~A5:0.5 )x2");

    EXPECT_THAT(KeysOf(score), ElementsAre(60, 66, 70, 69, 69));
    EXPECT_EQ(score.notes[2].time, 1.5);
    EXPECT_EQ(score.notes[2].velocity, 40);
    EXPECT_EQ(score.notes[4].time, 2.25);
    EXPECT_EQ(score.notes[4].slide, 12);
    EXPECT_EQ(score.length, 2.5);
}

TEST(NotationTest, TonesFollowTheChordOrTheScaleAndClimb)
{
    const Score score = Effect(">C4 @0 @1 @3 ^0 ^4 C4");

    // From C4 upwards the tones of G are 62, 67, 71 and 74, so @3 is 74. A climb of 1 moves @ and
    // ^ tones up one place, but not the plain C4.
    EXPECT_THAT(KeysOf(score, Chord::Parse("G")), ElementsAre(62, 67, 74, 60, 69, 60));
    EXPECT_THAT(KeysOf(score, Chord::Parse("Am"), 1), ElementsAre(64, 69, 76, 62, 72, 60));
}

TEST(NotationTest, APieceIsPlayedToItsOwnChords)
{
    // From F4 the nearest tones upwards are 67 in C, 69 in Am and 67 in G; the last two chords
    // share a bar of 4 steps.
    EXPECT_THAT(KeysOf(Piece(">F4 @0:4 | @0:2 @0:2 |")), ElementsAre(67, 69, 67));
}

TEST(NotationTest, RejectsFaults)
{
    // The chords span two bars, 8 steps in all. Some entries add up to 8 and fail by their content
    // or by a misplaced bar line, while "C4:4 |" is too short.
    for (const char* notes : {"H4:8", "C:8", "C4:x", "v200 C4:8", "C4:3 | C4:5", "C4:4 |", "C4:4 )x2"}) {
        EXPECT_ANY_THROW(Piece(notes)) << notes;
    }
}

} // namespace
} // namespace Engine
