/*
 * Drives the sound player with a small bank held in memory and checks what it reports and what it
 * sounds like. Run renders frame by frame and delivers callbacks, which write time and text into a
 * list for tests of timing. Tests of the sound itself record to a WAV file, which is complete once
 * the player has been terminated, and then measure pitch and loudness in windows of it. A
 * recording must be set up before the player is initialized.
 */
#include "engine/sound/EventPlayer.h"

#include "engine/io/Settings.h"
#include "engine/time/Clock.h"
#include "engine/util/Random.h"
#include "support/engine/EngineTest.h"
#include "support/engine/Recording.h"

#include <set>

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;
using Side = Testing::Recording::Side;

// Names are posted in mixed case but match these patterns. Play_Long_Loud fits both Any and Loud
// and is played by Loud, as stopping Any does not end it. SetState("Pace", "Fast") arrives as the
// event SET_PACE_FAST.
constexpr std::string_view BANK = R"({
    "instruments": { "Organ": { "program": 19, "reverb": 0 }, "Whistle": { "program": 78, "reverb": 0 } },
    "recipes": {
        "Any": { "events": "PLAY_*", "step": 1, "tracks": { "Organ": "C4" } },
        "Loud": { "events": "PLAY_*_LOUD", "step": 1, "gap": 0, "tracks": { "Organ": "v127 C3+G3+C4+E4+G4" } },
        "Climb": { "events": "CLIMB", "step": 0.5, "variations": 3, "tracks": { "Whistle": ">C4 @0" } },
        "NewChord": { "events": "SET_CHORD_D", "chordRoot": "D" },
        "Punctual": { "events": "PUNCTUAL", "onBeat": true, "tracks": { "Organ": "C4" } },
        "Hush": { "events": "STOP_ANY", "stop": "Any" },
        "Start": { "events": "START", "musicRuns": true, "music": "Slow" },
        "Hurry": { "events": "SET_PACE_FAST", "music": "Fast" },
        "Phrases": { "events": "SET_PACE_PHRASED", "music": "Phrased" },
        "Turns": { "events": "SET_PACE_ANY", "musicRuns": true, "music": "Slow Phrased Even" }
    },
    "pieces": {
        "Slow": { "tempo": 60, "beatsPerBar": 2, "chords": "C | Am |", "loopFromBar": 2, "tracks": { "Organ": "@0:4 @0:4" } },
        "Phrased": { "tempo": 60, "beatsPerBar": 1, "phraseBars": 2, "chords": "C | F | Am | Em |", "tracks": {} },
        "Even": { "tempo": 60, "beatsPerBar": 1, "chords": "C |", "tracks": {} },
        "Fast": { "tempo": 120, "beatsPerBar": 3, "chords": "G |", "cues": { "Flash": [[1, 2]] }, "tracks": {} }
    }
})";

class EventPlayerTest : public Testing::EngineTest, public Tracked {
protected:
    void Start()
    {
        player.Initialize();
        player.Banks().LoadFromMemory(BANK);
    }

    void StartRecording()
    {
        Settings::Set("sound.recordTo", wavPath);
        Start();
    }

    Testing::Recording EndRecording()
    {
        // Terminating comes first, so that the file is finished before it is read.
        player.Terminate();
        return Testing::Recording(wavPath);
    }

    void Run(double seconds)
    {
        // A power of two adds up without rounding error, so half a second is exactly 32 frames.
        constexpr double FRAME = 1.0 / 64;
        for (const double end = time + seconds; time < end; time += FRAME) {
            player.RenderFrame();
            player.DeliverCallbacks();
            // The clock moves after the callbacks, so a note bears the time at which its frame
            // began.
            Clock::Advance(TimeSpan::FromSeconds(FRAME));
        }
    }

    void PostTracked(std::string_view name)
    {
        // The callback keeps the view, not a copy, so the name must outlive the sound; the tests
        // pass literals.
        player.Post(name, {}, {.onEnd = [this, name](SoundId) { Note(name); }});
    }

    void StartMusic()
    {
        const auto note = [this](const Score::Marker& marker) {
            if (marker.kind == Score::Marker::Kind::Bar || marker.kind == Score::Marker::Kind::Cue) {
                // Chords and cues carry a name, while a plain bar has none and is told by its
                // length in seconds.
                Note(marker.cue.empty() ? fmt::format("bar of {}", marker.duration) : marker.cue);
            }
        };
        player.Post("Start", {}, {.onMusic = note});
    }

    /// Gives the pieces that came each time, with another in between.
    std::vector<std::string> PlayInTurn(int times)
    {
        std::vector<std::string> pieces;
        for (int count = 0; count < times; ++count) {
            // Going through Fast makes the next change to Any a real return, which moves on to the
            // next piece.
            player.SetState("Pace", "Fast");
            player.SetState("Pace", "Any");
            Run(0.1);
            pieces.emplace_back(player.CurrentPiece());
        }
        return pieces;
    }

    void Note(std::string_view what) { heard.push_back(fmt::format("{:.1f} {}", time, what)); }

    EventPlayer& player = EventPlayer::Instance();
    const std::string wavPath = Testing::ScratchDirectory() + "/run.wav";
    std::vector<std::string> heard;
    double time = 0;
};

TEST_F(EventPlayerTest, EveryPostingReportsItsEndOnce)
{
    Start();
    PostTracked("Play_Long_Loud");
    PostTracked("Play_Cut");
    PostTracked("Play_Crowded");
    PostTracked("Unknown");
    // Even an unknown event reports its end through DeliverCallbacks and not from within Post.
    EXPECT_TRUE(heard.empty());
    Run(0.5);
    player.Post("Stop_Any");
    Run(1.5);
    PostTracked("Play_Late");
    player.Terminate();
    // Terminating ends Play_Late, but its report still has to be delivered.
    player.DeliverCallbacks();

    EXPECT_THAT(heard,
                ElementsAre("0.0 Play_Crowded", "0.0 Unknown", "0.5 Play_Cut", "1.0 Play_Long_Loud", "2.0 Play_Late"));
    EXPECT_TRUE(Testing::WasLogged("No loaded sound bank has the event UNKNOWN"));
}

TEST_F(EventPlayerTest, MusicLoopsAndChangesPieceOnTheNextBeat)
{
    Start();
    StartMusic();
    Run(4.25);
    player.SetState("Pace", "Fast");
    Run(1.5);

    EXPECT_THAT(heard,
                ElementsAre("0.0 bar of 2", "0.0 Chord_C_Major", "2.0 bar of 2", "2.0 Chord_A_Minor", "4.0 bar of 2",
                            "4.0 Chord_A_Minor", "5.0 bar of 1.5", "5.0 Chord_G_Major", "5.5 Flash"));
}

TEST_F(EventPlayerTest, APieceThatComesBackOpensWithItsNextPhrase)
{
    Start();
    StartMusic();
    for (int visit = 0; visit < 3; ++visit) {
        player.SetState("Pace", "Phrased");
        Run(1.5);
        player.SetState("Pace", "Fast");
        Run(1);
    }
    std::erase_if(heard, [](const std::string& what) { return what.find("Chord") == what.npos; });

    // The phrases are two bars long and open with C and A minor. The third visit starts over with
    // C; the G in between belongs to Fast.
    EXPECT_THAT(heard, ElementsAre("1.0 Chord_C_Major", "2.0 Chord_G_Major", "3.0 Chord_A_Minor", "5.5 Chord_C_Major"));
}

TEST_F(EventPlayerTest, PiecesTakeTurnsFromAnyOfThem)
{
    std::set<std::string> firstPieces;
    for (int seed = 0; seed < 20; ++seed) {
        Random::Seed(seed);
        Start();
        const std::vector<std::string> round = PlayInTurn(3);
        EXPECT_THAT(round, UnorderedElementsAre("Slow", "Phrased", "Even"));
        // The order is drawn once and then repeated.
        EXPECT_EQ(PlayInTurn(3), round);
        // The first number after seeding is still to come, so the player has not drawn from the
        // game's generator.
        EXPECT_EQ(Random::Value(), RandomGenerator(seed).Value()) << "The game's own numbers have changed.";
        firstPieces.insert(round.front());
        player.Terminate();
    }
    // Over 20 seeds each of the three pieces must have been first at least once.
    EXPECT_EQ(firstPieces.size(), 3U);
}

TEST_F(EventPlayerTest, OfPiecesThatTakeTurnsTheOneThatPlaysGoesOn)
{
    Start();
    const std::string piece = PlayInTurn(1).front();
    player.SetState("Pace", "Any");
    // All three pieces have beats of one second, so this passes a beat on which a change would
    // have come.
    Run(1.5);

    EXPECT_EQ(player.CurrentPiece(), piece);
}

TEST_F(EventPlayerTest, WhatWaitsForABeatComesRightAfterIt)
{
    Start();
    player.EventPlayed.Add(this, [this](const std::string& event, const std::string&) { Note(event); });
    player.Post("Punctual");
    Run(0.25);
    player.Post("Start");
    Run(0.25);
    player.Post("Punctual");
    Run(1);

    // Without music there is no beat to wait for, so the first sounds at once. Music starts at
    // 0.25, its next beat is at 1.25, and the frame after that is at about 1.27, written as 1.3.
    EXPECT_THAT(heard, ElementsAre("0.0 PUNCTUAL", "0.2 START", "1.3 PUNCTUAL"));
}

TEST_F(EventPlayerTest, VariationsGoUpAndDownAgainAndBeginAnewAfterASilence)
{
    StartRecording();
    // The postings fall at 0, 0.5, 1, 1.5 and 4.5 seconds. Each window below starts 0.1 after one
    // of them, leaving out the attack.
    for (const double rest : {0.5, 0.5, 0.5, 3.0, 0.5}) {
        player.Post("Climb");
        Run(rest);
    }

    const Testing::Recording recording = EndRecording();
    const double first = recording.Frequency(0.1, 0.4);
    const double second = recording.Frequency(0.6, 0.9);
    EXPECT_GT(second, 1.2 * first);
    EXPECT_GT(recording.Frequency(1.1, 1.4), 1.1 * second);
    // The fourth posting steps back down to the second pitch, and the fifth, after 3 seconds of
    // rest, returns to the first.
    EXPECT_NEAR(recording.Frequency(1.6, 1.9), second, 0.1 * second);
    EXPECT_NEAR(recording.Frequency(4.6, 4.9), first, 0.1 * first);
}

TEST_F(EventPlayerTest, AnEffectSoundsInTheChordThatComesWithIt)
{
    StartRecording();
    player.Post("Climb");
    // The rest brings the variations back to the first, so only the chord can raise the pitch.
    Run(3);
    player.Post("Climb");
    // The chord changes after the posting but before the next frame, and the effect must still
    // take it. From C to D is a factor of about 1.12.
    player.SetState("Chord", "D");
    Run(0.5);

    const Testing::Recording recording = EndRecording();
    EXPECT_GT(recording.Frequency(3.1, 3.4), 1.1 * recording.Frequency(0.1, 0.4));
}

TEST_F(EventPlayerTest, SuspensionAndLeapsOfTheClockDoNotMoveTheMusicOn)
{
    Start();
    StartMusic();
    Run(0.25);
    // Drops the opening bar, so only what follows the suspension is compared.
    heard.clear();
    player.SetSuspended(true);
    Run(10);
    player.SetSuspended(false);
    // The day would hold 43200 bars of 2 seconds, but a single bar may be heard. The leap is not
    // part of the test's own time, which counts frames.
    Clock::Advance(TimeSpan::FromSeconds(86400));
    Run(0.5);

    EXPECT_THAT(heard, ElementsAre("10.5 bar of 2", "10.5 Chord_A_Minor"));
}

TEST_F(EventPlayerTest, WhatIsMissingIsLoggedAndSilent)
{
    Settings::Set("sound.font", Testing::ScratchDirectory() + "/none.sf2");
    StartRecording();
    EXPECT_EQ(player.Banks().Load("NoSuchBank"), 0U);
    // The misspelt field makes the whole bank count for nothing, and the log names its path.
    EXPECT_EQ(player.Banks().LoadFromMemory(R"({"recipes": {"A": {"evnts": ""}}})"), 0U);
    PostTracked("Play_It");
    Run(1.5);

    EXPECT_EQ(EndRecording().Peak(), 0);
    // Without a font the sound is silent but still ends after its step of 1 second.
    EXPECT_THAT(heard, ElementsAre("1.0 Play_It"));
    for (const char* line : {"none.sf2", "NoSuchBank", "recipes.A: unknown field \"evnts\""}) {
        EXPECT_TRUE(Testing::WasLogged(line)) << line;
    }
}

TEST_F(EventPlayerTest, EachBusFollowsItsOwnVolume)
{
    StartRecording();
    player.Parameters().Set(SoundIdOf("OPTIONS_SFX_VOLUME"), 0);
    player.Post("Play_It");
    Run(1);
    StartMusic();
    Run(1);
    player.Parameters().Set(SoundIdOf("OPTIONS_MUSIC_VOLUME"), 0);
    Run(1);

    const Testing::Recording recording = EndRecording();
    EXPECT_EQ(recording.Loudness(0, 0.95), 0);
    EXPECT_GT(recording.Loudness(1.5, 2), 0.01);
    // The window starts 0.6 seconds after the change, which leaves time for the music to fade.
    EXPECT_LT(recording.Loudness(2.6, 2.9), 0.0001);
}

TEST_F(EventPlayerTest, ASoundFollowsItsObjectsPan)
{
    StartRecording();
    const Handle<SceneObject> object = CreateObject("Gem");
    player.Post("Play_It", object);
    player.Parameters().Set(SoundIdOf("OBJECTPAN"), -100, object);
    Run(0.5);
    // The sound lasts 1 second, so this moves one that is already playing.
    player.Parameters().Set(SoundIdOf("OBJECTPAN"), 100, object);
    Run(0.5);

    const Testing::Recording recording = EndRecording();
    EXPECT_GT(recording.Loudness(0.1, 0.4, Side::Left), 2 * recording.Loudness(0.1, 0.4, Side::Right));
    EXPECT_GT(recording.Loudness(0.6, 0.9, Side::Right), 2 * recording.Loudness(0.6, 0.9, Side::Left));
}

TEST_F(EventPlayerTest, AnEffectCanBePostedAtAnotherPitch)
{
    StartRecording();
    player.Post("Play_It");
    Run(1.5);
    player.PostAtPitch("Play_It", 2);
    Run(1);

    const Testing::Recording recording = EndRecording();
    // Both windows begin 0.2 seconds after their posting, so the same part of the sound is
    // compared, and a pitch of 2 doubles the frequency.
    EXPECT_NEAR(recording.Frequency(1.7, 2.2) / recording.Frequency(0.2, 0.7), 2, 0.1);
}

TEST_F(EventPlayerTest, NotesStillSoundAfterEveryChannelHasBeenUsed)
{
    StartRecording();
    player.Banks().LoadFromMemory(
        R"({"recipes": {"Trill": {"events": "TRILL", "step": 0.02, "tracks": {"Organ": "( C4 D4 )x150"}}}})");
    player.Post("Trill");
    Run(6);

    EXPECT_GT(EndRecording().Loudness(5.6, 5.9), 0.001);
}

TEST_F(EventPlayerTest, APileOfLoudSoundsDoesNotClip)
{
    StartRecording();
    for (int count = 0; count < 20; ++count) {
        // The recipe's gap of 0 lets all twenty sound together, where Any would drop those that
        // come too close.
        player.Post("Play_It_Loud");
    }
    Run(1);

    // The peak is held near 0.85, below the full scale of 1, however much is added up.
    EXPECT_NEAR(EndRecording().Peak(), 0.85, 0.05);
}

} // namespace
} // namespace Engine
