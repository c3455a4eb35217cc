/*
 * Holds the sound banks to the events that code and assets name, and judges what is heard by
 * measuring recordings. The tests of names and pitches read the banks alone. The others follow one
 * order: set the file to record to before the player or level starts, post events or play while
 * the clock advances, terminate the player to finish the file, and then measure it. Audition does
 * this for single events, and the level tests do it with a whole game running.
 */
#include "audio/AudioEventList.h"
#include "engine/assets/Resources.h"
#include "engine/io/Settings.h"
#include "engine/scene/SceneObject.h"
#include "engine/sound/EventPlayer.h"
#include "engine/time/Clock.h"
#include "engine/util/Text.h"
#include "level/dialogs/GameOverDialog.h"
#include "support/LevelTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Recording.h"

#include <regex>
#include <set>

namespace Kestro::Audio {
namespace {

using Engine::Score;
using Engine::SoundBank;

class SoundContentTest : public Testing::EngineTest {
protected:
    SoundContentTest() { banks.LoadAll(); }

    void ExpectKnownInstruments(const Score& score, const std::string& name) const
    {
        for (const std::string& instrument : score.instruments) {
            EXPECT_TRUE(banks.FindInstrument(instrument)) << name << " is played on " << instrument;
        }
    }

    // The fixture's own view of the banks, used for looking things up. What the player has loaded
    // is changed separately.
    Engine::LoadedBanks banks;
};

TEST_F(SoundContentTest, EveryEventHasARecipeAndEveryRecipeAnEvent)
{
    std::set<const Engine::SoundRecipe*> used;
    std::set<std::string> names;
    for (const AudioEvent* event : AudioEventList::All()) {
        const Engine::SoundRecipe* recipe = banks.FindRecipe(std::string(event->Name()));
        EXPECT_TRUE(recipe) << event->Name();
        // A missing recipe puts a null in the set, which does no harm, as no recipe below has that
        // address.
        used.insert(recipe);
    }
    for (const Engine::AssetFile* file : Engine::Resources::Library().FilesEndingIn(SoundBank::FILE_SUFFIX)) {
        const SoundBank& bank = Engine::Resources::Get<SoundBank>(file->Stem());
        for (const Engine::SoundRecipe& recipe : bank.recipes) {
            // The set of names spans all the banks, so two banks may not share a name either.
            EXPECT_TRUE(names.insert(recipe.name).second) << "two recipes are called " << recipe.name;
            // Compares addresses, not names. This relies on FindRecipe returning the very recipe
            // that the bank resource holds; a copy would make every recipe look unused.
            EXPECT_TRUE(used.contains(&recipe)) << recipe.name;
            for (const std::string& piece : recipe.music) {
                EXPECT_TRUE(banks.FindPiece(piece)) << recipe.name << " names " << piece;
            }
            ExpectKnownInstruments(recipe.effect, recipe.name);
        }
        for (const auto& [name, piece] : bank.pieces) {
            ExpectKnownInstruments(*piece, name);
        }
    }
}

/// Plays events one after another into a recording. Each has a slot, which ends with a pause for its echo to die away.
class Audition {
public:
    Audition()
    {
        // Must precede Initialize, which is when the player sets up its output.
        Engine::Settings::Set("sound.recordTo", path);
        player.Initialize();
        player.Banks().LoadAll();
    }

    void Play(std::string_view event)
    {
        // The event gets 0.5 seconds to sound. Then everything is stopped, and the remaining 1.0
        // of the slot is left for the echo.
        player.Post(event);
        Render(SOUNDING_SECONDS);
        player.StopAll();
        Render(SLOT_SECONDS - SOUNDING_SECONDS);
    }

    struct Heard {
        // Measured over the sounding part of the slot, not the pause.
        double loudness;
        /// What was left of the slot before.
        double echoBefore;
    };

    /// Slot by slot. Ends the recording.
    std::vector<Heard> Listen()
    {
        // The file has to be finished before it is read, so nothing can be played after this.
        player.Terminate();
        const Testing::Recording recording(path);
        std::vector<Heard> slots;
        // Slots start at 0, 1.5, 3 and so on. After two events the recording lasts 3 seconds, and
        // a start at 3 is refused because its sounding part would lie beyond the end.
        for (double start = 0; start + SOUNDING_SECONDS < recording.Seconds(); start += SLOT_SECONDS) {
            // The echo is taken from the last tenth of a second before the slot, such as 1.4 to
            // 1.5. The first slot has nothing before it.
            slots.push_back({recording.Loudness(start, start + SOUNDING_SECONDS),
                             start > 0 ? recording.Loudness(start - 0.1, start) : 0});
        }
        return slots;
    }

private:
    static constexpr double SOUNDING_SECONDS = 0.5;
    static constexpr double SLOT_SECONDS = 1.5;

    void Render(double seconds)
    {
        // Lets the player take up the new event or the stop at the present time. The second frame
        // then covers the time that has passed.
        player.RenderFrame();
        Engine::Clock::Advance(Engine::TimeSpan::FromSeconds(seconds));
        player.RenderFrame();
    }

    const std::string path = Testing::ScratchDirectory() + "/audition.wav";
    Engine::EventPlayer& player = Engine::EventPlayer::Instance();
};

TEST_F(SoundContentTest, EveryEffectCanBeHeardWithoutTheSparkleBankAndNoneIsDeafening)
{
    Audition audition;
    // Has to follow the making of the Audition, whose constructor loads all the banks.
    Engine::EventPlayer::Instance().Banks().Unload(Engine::SoundIdOf("Tessarine_Instruments_Sparkles_LD"));
    std::vector<std::string> played;
    for (const AudioEvent* event : AudioEventList::All()) {
        // Relies on every event having a recipe, which the first test checks.
        const Engine::SoundRecipe& recipe = *banks.FindRecipe(std::string(event->Name()));
        // Several events can share a recipe, and each recipe is played once. Those without notes
        // of their own, such as ones that just choose music, have nothing to measure.
        if (!recipe.effect.notes.empty() && std::ranges::count(played, recipe.name) == 0) {
            played.push_back(recipe.name);
            audition.Play(event->Name());
        }
    }

    const std::vector<Audition::Heard> slots = audition.Listen();
    // The slots are matched with the names by position, so a slot too many or too few would blame
    // the wrong recipe.
    ASSERT_EQ(slots.size(), played.size());
    for (std::size_t index = 0; index < slots.size(); ++index) {
        // An effect must stand out from the echo before it as well as from silence. With an echo
        // of 0.002 the floor of 0.0045 decides; with one of 0.004 the effect must exceed 0.006.
        EXPECT_GT(slots[index].loudness, std::max(0.0045, 1.5 * slots[index].echoBefore)) << played[index];
        EXPECT_LT(slots[index].loudness, 0.3) << played[index];
    }
}

TEST_F(SoundContentTest, WhatSoundsAmidTheMusicKeepsToItsChord)
{
    for (const char* event :
         {"PLAY_GEM_MATCH_THREE", "PLAY_GEM_CASCADE", "PLAY_GEM_SWAP_SUCCESS", "PLAY_GEM_DROP_END", "PLAY_SFX_GOOD",
          "PLAY_SFX_LEVELCOMPLETE", "PLAY_SFX_GAMEOVER", "PLAY_CATCHOIR_STARS_3", "PLAY_LASTHURRAH_STARFILL_1",
          "PLAY_UI_HUD_OBJECTIVE_STARFILLED", "PLAY_HUD_LOWMOVESLEFT"}) {
        const Score& effect = banks.FindRecipe(event)->effect;
        for (const Score::Note& note : effect.notes) {
            // A note's track is an index into the instruments of its own score.
            const std::string& instrument = effect.instruments[note.track];
            // These two are treated as having no pitch, so they cannot clash with a chord.
            const bool hasPitch = instrument != "Air" && instrument != "Block";
            EXPECT_TRUE(!hasPitch || note.pitch.kind == Engine::Pitch::Kind::ChordTone) << event << ", " << instrument;
        }
    }
}

TEST_F(SoundContentTest, TheAlarmIsForALevelInPlayAndTheTallysBellForAWonOne)
{
    Audition audition;
    // The same two events are posted before and after the level is won, in slots 1 and 2 and again
    // in 4 and 5. Slots 0 and 3 set the state, which has to outlast the stop at the end of each
    // slot.
    for (const char* event :
         {"PLAY_LEVELLOADED_GAMEPLAY_DEFAULT", "PLAY_LASTHURRAH_MOVESLEFT_TALLY_END", "PLAY_HUD_LOWMOVESLEFT",
          "SET_GAMEPLAY_STATE_GAMEPLAY_WIN", "PLAY_HUD_LOWMOVESLEFT", "PLAY_LASTHURRAH_MOVESLEFT_TALLY_END"}) {
        audition.Play(event);
    }

    const std::vector<Audition::Heard> slots = audition.Listen();
    // Using at makes a recording that is too short throw instead of reading past the end.
    const auto isHeard = [&](int slot) { return slots.at(slot).loudness > 0.004; };
    EXPECT_FALSE(isHeard(1)) << "the last move in play";
    EXPECT_TRUE(isHeard(2)) << "few moves in play";
    EXPECT_FALSE(isHeard(4)) << "few moves left to count";
    EXPECT_TRUE(isHeard(5)) << "the end of the count";
}

TEST_F(SoundContentTest, AssetsNameOnlyEventsThatExist)
{
    // Finds quoted words that start like an event, in the spellings listed. A string with another
    // beginning is not looked at.
    const std::regex eventName(R"re("((?:Cue_)?(?:Play|PLAY|MIX|SET|STOP)_\w+)")re");
    for (const Engine::AssetFile* file : Engine::Resources::Library().FilesEndingIn(".json")) {
        const std::string text = file->read();
        for (std::sregex_token_iterator name(text.begin(), text.end(), eventName, 1), end; name != end; ++name) {
            // "Cue_Play_Star_Appear" becomes PLAY_STAR_APPEAR. The prefix is taken off before the
            // change to capitals, which would hide it.
            const std::string event = Engine::Text::ToUpper(Engine::Text::Replace(name->str(), "Cue_", ""));
            EXPECT_TRUE(AudioEventTools::ContainsEvent(event)) << file->path << " names " << *name;
        }
    }
}

// Tracked lets the test itself be the subscriber when it listens to the player.
class PlayedLevelSoundTest : public Testing::LevelTest, public Engine::Tracked {};

class LevelMusicTest : public PlayedLevelSoundTest, public testing::WithParamInterface<std::string> {};

INSTANTIATE_TEST_SUITE_P(EachPiece, LevelMusicTest, testing::Values("Level", "Frolic", "Reverie", "Challenge"));

TEST_P(LevelMusicTest, SwapsAndMatchesStandOutFromItWithoutClipping)
{
    // Set before Play, so that the recording is in place when the level starts.
    options.soundPath = Testing::ScratchDirectory() + "/level.wav";
    Play(R"(
        r r b y p g g o
        g b r p y o b g
        y p o b g y p r
    )");
    Engine::EventPlayer& player = Engine::EventPlayer::Instance();
    // Adds a recipe made for this test, whose event starts the piece given as the parameter, so
    // each piece can be heard in the same level.
    player.Banks().LoadFromMemory(R"({"recipes": {"Choose": {"events": "CHOOSE", "music": ")" + GetParam() + R"("}}})");
    player.Post("CHOOSE");
    // Gives the piece time to get going, and leaves the two seconds of music alone that are
    // measured before the first swap.
    StepSeconds(3);

    std::map<std::string, std::vector<double>> times;
    player.EventPlayed.Add(this, [&](const std::string&, const std::string& recipe) {
        times[recipe].push_back(Engine::Clock::RealSeconds());
    });
    // Brings the red of c2 up beside two reds. The next swap does the same with the green of h2.
    Swap("c2", "c1");
    Swap("h2", "h1");
    StepSeconds(1);
    // Taken right before the player is terminated, with no step between, because it stands for the
    // end of the recording below.
    const double end = Engine::Clock::RealSeconds();
    EXPECT_EQ(player.CurrentPiece(), GetParam());
    player.Terminate();

    // A recipe that never played gets an empty list here and fails the check, before front() is
    // called on it.
    ASSERT_EQ(times["Swap"].size(), 2U);
    ASSERT_GE(times["Cascade"].size(), 2U);
    const Testing::Recording recording(options.soundPath);
    // Turns clock times into places in the file by counting back from its end. If the clock shows
    // 20 and the recording lasts 15, it began at 5, and a swap at 18 lies at 13.
    const double start = end - recording.Seconds();
    const double firstSwap = times["Swap"].front() - start;
    const double music = recording.Loudness(firstSwap - 2, firstSwap);
    EXPECT_GT(music, 0.01);
    for (const char* recipe : {"Swap", "Cascade"}) {
        for (const double time : times[recipe]) {
            // The 0.2 seconds from each event on, music included, must be more than 15 percent
            // louder than the music alone: above 0.023 if the music measures 0.02.
            EXPECT_GT(recording.Loudness(time - start, time - start + 0.2), 1.15 * music) << recipe << " at " << time;
        }
    }
    // A clipped wave stays flat at its peak, so long flat crests give it away.
    EXPECT_LE(recording.LongestFlatCrest(), 2);
}

TEST_F(PlayedLevelSoundTest, AWinPlaysItsFireworksToTheVictoryMusicAndReachesItsDialog)
{
    options.soundPath = Testing::ScratchDirectory() + "/win.wav";
    // The first match wins and leaves five of the six moves over for the celebration, where the
    // fireworks are.
    SetRules({"CollectRed:3"}, {"Moves:6"});
    Play(R"(
        r r b y p g
        g b r p y o
        y p o b g y
    )");
    Engine::EventPlayer& player = Engine::EventPlayer::Instance();
    std::set<std::string> events;
    player.EventPlayed.Add(this, [&](const std::string& event, const std::string&) { events.insert(event); });

    Board().BoardSwapCommand(Cell("c2"), Cell("c1"));

    EXPECT_TRUE(StepUntil([&] { return player.CurrentPiece() == "Victory"; }));
    // Ends the test if the dialog never comes, since the recording would then say nothing about
    // it.
    ASSERT_TRUE(WaitUntil([] { return Engine::Stage().FindInChildren<Tessarine::GameOverDialog>() != nullptr; }));
    StepSeconds(2);
    player.Terminate();
    EXPECT_THAT(events, testing::Contains("PLAY_LASTHURRAH_FIREWORK_INITIAL"));
    const Testing::Recording recording(options.soundPath);
    const int end = static_cast<int>(recording.Seconds());
    // Each of the last six whole seconds is measured by itself, so that a gap in the music cannot
    // hide behind louder parts. A recording of 31.7 seconds is checked from 25 to 31.
    for (int second = end - 6; second < end; ++second) {
        EXPECT_GT(recording.Loudness(second, second + 1), 0.01) << second << " of " << end;
    }
    EXPECT_LE(recording.LongestFlatCrest(), 2);
}

TEST_F(PlayedLevelSoundTest, AWinReachesItsDialogThoughTheMusicKeepsNoTime)
{
    // Chosen before the level starts. The win must not wait for a beat that the music does not
    // give here.
    Engine::Settings::Set("platform", "WebGL");
    SetRules({"CollectRed:3"}, {"Moves:2"});
    Play("r r b y p g\ng b r p y o\ny p o b g y");

    Board().BoardSwapCommand(Cell("c2"), Cell("c1"));

    EXPECT_TRUE(WaitUntil([] { return Engine::Stage().FindInChildren<Tessarine::GameOverDialog>() != nullptr; }));
}

TEST_F(PlayedLevelSoundTest, TheLoseDialogBringsTheDefeatMusic)
{
    // A single move cannot collect 300, so this match loses the level.
    SetRules({"CollectRed:300"}, {"Moves:1"});
    Play("r r b y p g\ng b r p y o\ny p o b g y");
    Board().BoardSwapCommand(Cell("c2"), Cell("c1"));

    // The back key declines whatever is offered on the way.
    const auto hasLost = [] { return Engine::Stage().FindInChildren<Tessarine::GameOverDialog>() != nullptr; };
    // Waits for the dialog and presses back each time it has not come, four times at most. The
    // loop itself fails nothing; the expectation about the music decides.
    for (int offer = 0; offer < 4 && !WaitUntil(hasLost, 12); ++offer) {
        Testing::PressBack();
    }
    EXPECT_TRUE(StepUntil([] { return Engine::EventPlayer::Instance().CurrentPiece() == "Defeat"; }, 5));
}

} // namespace
} // namespace Kestro::Audio
