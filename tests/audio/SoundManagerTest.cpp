/*
 * Drives the sound layer from the game's side and checks what comes out at the player. Apart from
 * the event lookup, the tests boot the game, post sound events, send game events or change
 * settings, step time, and then read the names from Played(), the parameter values from ValueOf()
 * or the player's own state. Played() hands over what was heard since its last call, so each check
 * begins a new list and its place among the calls matters. Options and platform settings that
 * shape start-up are set before Start().
 */
#include "AudioTest.h"

#include "app/events/EventManager.h"
#include "app/platform/HardwareDevice.h"
#include "app/platform/IPlatform.h"
#include "audio/MixManager.h"
#include "audio/MusicEvents.h"
#include "audio/MusicManager.h"
#include "audio/PanHandler.h"
#include "audio/SoundBankManager.h"
#include "board/view/BoardViewEvents.h"
#include "engine/io/Settings.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "features/crafting/ICraftLabs.h"
#include "features/crafting/Recipes.h"
#include "level/boosts/Boosts.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/LocalStorage.h"
#include "support/engine/Recording.h"
#include "ui/dialogs/DialogManager.h"

namespace Kestro::Audio {
namespace {

using Engine::SoundIdOf;
using Tessarine::App;
using testing::AnyOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

TEST(AudioEventTest, EventsAreFoundByTheirIdAndTheirExactName)
{
    // Pins two ids at compile time, so a change to the hash stops the build instead of silently
    // giving the same names other ids.
    static_assert(SoundIdOf("A") == 0x050c5d7e && SoundIdOf("FooBar") == 0x31f0b262);
    for (AudioEvent* event : AudioEventList::All()) {
        EXPECT_EQ(AudioEventTools::FindEvent(event->ID()), event);
        EXPECT_EQ(AudioEventTools::FindEvent(event->Name()), event);
    }
    // The lookup by name respects case: the event is called PLAY_GEM_CASCADE, and its lower-case
    // spelling is not found.
    EXPECT_FALSE(AudioEventTools::ContainsEvent("play_gem_cascade"));
}

// Four postings of the shimmer give three sounds, because the fourth comes while three are still
// running. An unknown name adds nothing to the list and raises no error.
TEST_F(AudioTest, ALimitedEventIsDroppedUntilOneOfItsPostingsEnds)
{
    Start();
    AudioEvent& shimmer = AudioEventList::PLAY_CRYSTAL_SHIMMER;
    for (int count = 0; count < 4; ++count) {
        // Posting by string accepts the lower-case spelling, unlike ContainsEvent.
        Sound().PlaySoundEvent("play_crystal_shimmer");
    }
    Sound().PlaySoundEvent("NoSuchEvent");
    EXPECT_THAT(Played(), SizeIs(3));

    // The count falls only as time is stepped and the sounds end. The list was emptied by the
    // check above, so the single entry below is the new posting.
    EXPECT_TRUE(StepUntil([&] { return shimmer.CurrentInstanceCount == 0; }));
    Sound().PlaySoundEvent(shimmer);
    EXPECT_THAT(Played(), SizeIs(1));
}

TEST_F(AudioTest, CascadesAreCountedFromTheLastSwap)
{
    Start();
    Sound().PlayCascadeEvent();
    Sound().PlayCascadeEvent();
    EXPECT_EQ(ValueOf(AudioRTPCList::CASCADECOUNT), 2);
    // Even a failed swap starts the count again, so the next cascade reads 1 rather than 3. The
    // swap also posts its own sound, which is why the list holds four entries.
    Sound().OnSwap(false, {});
    Sound().PlayCascadeEvent();
    EXPECT_EQ(ValueOf(AudioRTPCList::CASCADECOUNT), 1);
    EXPECT_THAT(Played(),
                ElementsAre("PLAY_GEM_CASCADE", "PLAY_GEM_CASCADE", "PLAY_GEM_SWAP_FAIL", "PLAY_GEM_CASCADE"));
}

TEST_F(AudioTest, EveryBoostSoundsWhenItIsPickedAndWhenItIsSpent)
{
    Start();
    for (Tessarine::BoostDescription* boost : Tessarine::Boosts::All()->Items()) {
        Sound().GamePlayBoostSelected(boost);
        App::EventManager().SendEvent(Tessarine::Events::BoostSpent{boost});
        // Deselecting after the boost was spent must stay silent: the list below has room for the
        // pick and the spending only. Without the BoostSpent event the same call posts a cancel
        // sound, as the Hammer case after the loop shows.
        Sound().GamePlayBoostDeselected();
        EXPECT_THAT(Played(), ElementsAre(HasSubstr("BOOST_SELECT_"), HasSubstr("BOOST_SPENT_"))) << boost->Name();
    }
    Sound().GamePlayBoostSelected(Tessarine::Boosts::Hammer());
    Sound().GamePlayBoostDeselected();
    EXPECT_THAT(Played(), ElementsAre(HasSubstr("BOOST_SELECT_"), HasSubstr("BOOST_CANCEL")));
}

TEST_F(AudioTest, ACraftIsHeardFromItsStartToItsPayout)
{
    Start();
    Tessarine::Crafting::ICraftLab& lab = *Tessarine::Metagame().CraftingLabs()->GetLab(0);
    lab.BeginCrafting(*Tessarine::Recipes::Hammer(), false);
    EXPECT_THAT(Played(), ElementsAre("PLAY_UI_CRAFTING_STARTED_HAMMER", "PLAY_UI_CRAFTING_OPEN_ACTIVERECIPE_HAMMER"));

    // Takes off half of the total time, whatever the recipe's length, so the expected progress
    // needs no knowledge of the recipe. The parameter is a fraction: half done reads 0.5, not 50.
    lab.ReduceTimeRemaining(Engine::TimeSpan::FromSeconds(lab.TimeTotal().TotalSeconds() / 2));
    StepSeconds(1.1);
    EXPECT_NEAR(ValueOf(AudioRTPCList::CRAFTINGPERCENTCOMPLETE), 0.5, 0.01);

    // Hurry ends the remaining half and Redeem collects the result; each adds one event. The two
    // starting events were already taken by the earlier Played().
    lab.Hurry(false);
    lab.Redeem();
    EXPECT_THAT(Played(), ElementsAre("PLAY_UI_CRAFTING_FINISHED_HAMMER", "PLAY_UI_CRAFTING_REDEEMED_HAMMER"));
}

TEST_F(AudioTest, ANewPlayerReadsTheTermsToMusic)
{
    // Boot() with a wait for the scene stands in for Start() here, because the check belongs to
    // the legal screen itself.
    Boot();
    WaitForScene("LegalScreen");
    Step(2);
    EXPECT_EQ(player.CurrentPiece(), "Title");
}

// Measures the real loudness of a recorded drone instead of reading a parameter. Steps 1 to 3 have
// a dialog open, then dialog and boost together, then the boost alone. All three must give the
// same 0.55 of the free volume, so two reasons to hold the music back do not add up, and ending
// one of them does not release it. Step 4 ends the last reason and the volume returns.
TEST_F(AudioTest, TheMusicStepsBackWhileADialogIsOpenOrABoostIsAimed)
{
    // The recording path has to be in the options before Start() sets up the player.
    options.soundPath = Testing::ScratchDirectory() + "/held.wav";
    Start();
    // The piece must sound steadily, or the loudness of the steps could not be compared. At tempo
    // 60 a beat lasts one second, so one bar of 30 beats outlasts the 24 seconds stepped here: 4
    // at first and 4 for each of the five steps.
    player.Banks().LoadFromMemory(R"({
        "instruments": { "Organ": { "program": 19, "reverb": 0 } },
        "recipes": { "Drone": { "events": "DRONE", "music": "Drone" } },
        "pieces": { "Drone": { "tempo": 60, "beatsPerBar": 30, "chords": "C |", "tracks": { "Organ": "C4:60" } } }
    })");
    player.Post("DRONE");
    StepSeconds(4);

    Tessarine::BoostDescription* hammer = Tessarine::Boosts::All()->Items().front();
    Engine::Handle<Engine::SceneObject> dialog;
    // The first step does nothing and gives the reference volume. The order of the others matters,
    // as each builds on the state its predecessor left.
    const std::function<void()> steps[] = {
        [] {},
        [&] { dialog = Tessarine::DialogManager::Instance()->ShowGenericDialog({}); },
        [&] { Sound().GamePlayBoostSelected(hammer); },
        [&] { Engine::Destroy(dialog); },
        [&] { App::EventManager().SendEvent(Tessarine::Events::BoostSpent{hammer}); },
    };
    for (const auto& step : steps) {
        step();
        StepSeconds(4);
    }
    // The recording is read only after the player has ended, so that its last moment is the end of
    // the last step.
    player.Terminate();

    const Testing::Recording recording(options.soundPath);
    const auto volumeAfter = [&](int step) {
        // Counts back from the end, so the time spent in Start() does not matter. With five steps,
        // step 4 ends at the recording's end and step 0 ends 16 seconds earlier. The subtraction
        // is unsigned, so step must not exceed 4.
        const double end = recording.Seconds() - 4.0 * static_cast<double>(std::size(steps) - 1 - step);
        // Uses the last second of a step, when any fade has had three seconds to finish, and stops
        // 0.1 s short so the next step cannot leak in.
        return recording.Loudness(end - 1, end - 0.1);
    };
    for (const int held : {1, 2, 3}) {
        EXPECT_NEAR(volumeAfter(held) / volumeAfter(0), 0.55, 0.05) << held;
    }
    EXPECT_NEAR(volumeAfter(4) / volumeAfter(0), 1, 0.05);
}

TEST_F(AudioTest, ScenesChooseTheirMusic)
{
    Start();
    EXPECT_EQ(player.CurrentPiece(), "Title");

    Engine::World::Instance().SceneLoaded("IslandMapMain");
    // The second scene follows at once, yet the map event is expected a single time for both.
    // Either of two pieces may then be playing.
    Engine::World::Instance().SceneLoaded("LevelMenuTransition");
    EXPECT_THAT(Played(), ElementsAre("PLAY_LEVELLOADED_MAP"));
    EXPECT_THAT(player.CurrentPiece(), AnyOf("Map", "Stroll"));

    Sound().PlaySoundEvent(AudioEventList::PLAY_LEVELLOADED_GAMEPLAY_DAILYCHALLENGE);
    Sound().PlaySoundEvent(AudioEventList::PLAY_POL_EXTRAMOVES_GAMEPLAYRESUMED_DAILYCHALLENGE);
    Step();
    EXPECT_EQ(player.CurrentPiece(), "Challenge");
}

TEST_F(AudioTest, TheMusicsBarsBeatsAndChordsReachTheGameWithoutADevice)
{
    Start();
    std::string pulse;
    std::vector<std::string> cues;
    namespace Events = Tessarine::Events;
    Step(2);
    // Both listeners write to one string, so it records the order across the two event types: one
    // bar signal between the second and the third beat.
    App::EventManager().RegisterListenerForEvent<Events::MusicBar>(this, [&](const auto&) { pulse += '|'; });
    App::EventManager().RegisterListenerForEvent<Events::MusicBeat>(this, [&](const auto&) { pulse += '.'; });
    App::EventManager().RegisterListenerForEvent<Events::MusicString>(
        this, [&](const auto& cue) { cues.push_back(cue.callback); });
    // Cues sent to the game and events posted at the player share one list, which shows that the
    // chord's string arrives before the two SET_ events. The prefix keeps other sounds out.
    player.EventPlayed.Add(this, [&](const std::string& event, const std::string&) {
        if (event.starts_with("SET_")) {
            cues.push_back(event);
        }
    });
    StepSeconds(3.3);

    EXPECT_EQ(pulse, "..|...");
    EXPECT_THAT(cues, ElementsAre("Chord_G_Major", "SET_CHORD_CENTER_G", "SET_CHORD_QUALITY_MAJOR"));
}

// A beat of 0.5 s is reported and 0.15 s pass, so beats lie at 0.5 and 1.0 and eighth notes at
// every 0.25 on that clock, while results are counted from now. One second from now is 1.15, the
// next eighth is 1.25, and 1.25 - 0.15 gives 1.1. Likewise 0.05 leads to 0.2, then 0.25, and gives
// 0.1.
TEST_F(AudioTest, DurationsSnapToTheMusicUnlessItIsMuted)
{
    Start();
    MusicManager& music = *SoundManager::GetMusicManager();
    music.BeatCallback(0.5f);
    StepSeconds(0.15);

    EXPECT_NEAR(music.ConvertDurationToNextSyncedEighthNote(1), 1.1, 0.001);
    EXPECT_NEAR(music.ConvertDurationToNextSyncedEighthNote(0.05f), 0.1, 0.001);
    // The plain beat conversion may shorten a duration: 0.4 from now is 0.55, which goes to the
    // beat at 0.5 and gives 0.35. Rounding up goes on to the beat at 1.0 and gives 0.85.
    EXPECT_NEAR(music.ConvertDurationToNextSyncedBeat(0.4f), 0.35, 0.001);
    EXPECT_NEAR(music.RoundUpToNextSyncedBeat(0.4f), 0.85, 0.001);
    SoundManager::GetMixManager()->SetMusicVolume(0);
    // With the volume at 0 there is no music to follow, and the duration comes back unchanged.
    EXPECT_EQ(music.ConvertDurationToNextSyncedEighthNote(1), 1);
}

TEST_F(AudioTest, VolumesAreKeptInTheProfileAndRestoredFromIt)
{
    Start();
    SoundManager::GetMixManager()->SetMusicVolume(30);
    EXPECT_EQ(Tessarine::Profile().GetMusicVolume(), 30);

    Tessarine::Profile().SetSFXVolume(60);
    // A second manager on the same engine plays the part of a later run. The SFX volume was
    // changed in the profile alone, so the 60 can reach the parameter only if the constructor
    // reads the profile and passes it on.
    const MixManager nextRun(*Sound().SoundEngine(), Sound());
    EXPECT_EQ(nextRun.GetMusicVolume(), 30);
    EXPECT_EQ(ValueOf(AudioRTPCList::OPTIONS_MUSIC_VOLUME), 30);
    EXPECT_EQ(ValueOf(AudioRTPCList::OPTIONS_SFX_VOLUME), 60);
}

// The earlier run happens in the child process of a death test. Nothing it sets in memory reaches
// this process, so the volumes checked afterwards must have come through storage.
TEST_F(AudioTest, VolumesOutliveTheProcess)
{
    const auto earlierRun = [this] {
        Start();
        SoundManager::GetMixManager()->SetMusicVolume(0);
        SoundManager::GetMixManager()->SetSFXVolume(60);
        // Waits for two save intervals, since the periodic save is what must write the volumes.
        StepSeconds(2 * Tessarine::Persistence::LocalStorage::LocalSaveFrequency);
        // Leaves without destructors or exit handlers, so no save made on an orderly shutdown can
        // help.
        std::_Exit(0);
    };
    ASSERT_EXIT(earlierRun(), testing::ExitedWithCode(0), "");

    Start();
    EXPECT_TRUE(SoundManager::GetMixManager()->isMusicMuted());
    EXPECT_EQ(ValueOf(AudioRTPCList::OPTIONS_MUSIC_VOLUME), 0);
    EXPECT_EQ(ValueOf(AudioRTPCList::OPTIONS_SFX_VOLUME), 60);
}

TEST_F(AudioTest, PausingSuspendsTheSoundAndQuittingEndsIt)
{
    Start();
    Engine::World::Instance().SetPaused(true);
    EXPECT_TRUE(player.IsSuspended());
    Engine::World::Instance().SetPaused(false);
    EXPECT_FALSE(player.IsSuspended());

    // Leaves a sound running when the world shuts down, so the zero count below also shows that
    // running instances are cleared. The posting after Shutdown() must be ignored, neither counted
    // nor reviving the player.
    Sound().PlaySoundEvent(AudioEventList::PLAY_GEM_DROP_END);
    Engine::World::Instance().Shutdown();
    PlaySound(AudioEventList::PLAY_GEM_DROP_END);
    EXPECT_FALSE(player.IsInitialized());
    EXPECT_EQ(AudioEventList::PLAY_GEM_DROP_END.CurrentInstanceCount, 0);
}

TEST_F(AudioTest, ObjectsArePannedByTheirPlace)
{
    Start();
    const auto gem = Engine::CreateObject("Gem");
    // Runs once with an orthographic camera and once with the camera's default lens. Doubled
    // braces in the format string are literal ones; the single pair takes the lens.
    for (const char* lens : {R"({"orthographic": true})", "{}"}) {
        const auto camera =
            Build(fmt::format(R"({{"position": [1, 0, -14], "Camera": {}}})", lens))->Find<Engine::Camera>();
        // Viewport x = 1 is the right edge of the view, which must give a pan of 100. The camera
        // stands at x = 1, so a pan taken from the world's origin would not fit.
        gem->SetPosition(camera->ViewportToWorld({1, 0.5f, 14}));
        EXPECT_NEAR(PanHandler::SetPanWithCameraView(gem, camera), 100, 0.01) << lens;
    }

    gem->SetPosition({0, 0, 0});
    Sound().BeginCloudDrag(gem);
    // A move of 2.5 units to the left gives a pan of -50, or 20 for each unit. The speed of 25 is
    // those 2.5 units over 0.1 s, not over the 0.15 s stepped.
    gem->SetPosition({-2.5f, 0, 0});
    StepSeconds(0.15);
    EXPECT_EQ(ValueOf(AudioRTPCList::OBJECTPAN, gem), -50);
    EXPECT_NEAR(ValueOf(AudioRTPCList::OBJECTSPEED, gem), 25, 0.01);
    Sound().EndCloudDrag(gem);

    Sound().StartArticulatingSound(gem);
    // At 20 a unit, 7 would come to 140; the pan stops at its limit instead.
    gem->SetPosition({7, 0, 0});
    StepSeconds(0.1);
    EXPECT_EQ(ValueOf(AudioRTPCList::OBJECTPAN, gem), PanHandler::MAX_PAN_ABSOLUTE_VALUE);
    // The gem goes while its sound is still being articulated. The steps after it pass if the
    // updates cope with an object that no longer exists.
    Engine::Destroy(gem);
    StepSeconds(0.2);
}

TEST_F(AudioTest, OnlyAHighClassDeviceLoadsTheSparkleBank)
{
    Start();
    using DeviceCaps = Tessarine::Platform::HardwareDevice::DeviceCaps;
    for (const DeviceCaps caps : {DeviceCaps::Medium, DeviceCaps::High}) {
        // Emptied on each pass, so that a bank found loaded was loaded for this device class. The
        // class must be set before the banks are chosen.
        player.Banks().Clear();
        App::Platform().HardwareDevice().SetPerfCaps(caps);
        SoundManager::GetSoundBankManager()->LoadGlobalSoundBanks();
        Sound().SetAudioQuality();

        EXPECT_EQ(player.Banks().IsLoaded(SoundIdOf("Tessarine_Instruments_Sparkles_LD")), caps == DeviceCaps::High);
        EXPECT_EQ(ValueOf(AudioRTPCList::DEVICEQUALITYSETTING), caps == DeviceCaps::High ? 100 : 50);
    }
}

// The list order carries the test: the bank before the missing one is unloaded, while the one
// after it stays, because unloading ends at the failed entry.
TEST_F(AudioTest, UnloadingStopsAtABankThatDidNotLoad)
{
    Start();
    SoundBankManager& banks = *SoundManager::GetSoundBankManager();
    banks.CueUnloadSoundBanks(banks.LoadSoundBanks({"Tessarine_Media", "Missing", "Tessarine_Music"}));
    banks.ClearLevelSpecificSoundBanks();

    EXPECT_FALSE(player.Banks().IsLoaded(SoundIdOf("Tessarine_Media")));
    EXPECT_TRUE(player.Banks().IsLoaded(SoundIdOf("Tessarine_Music")));
}

TEST_F(AudioTest, ACharmsBankGivesItItsOwnSoundWhileItIsLoaded)
{
    Start();
    SoundBankManager& banks = *SoundManager::GetSoundBankManager();
    Engine::TextAsset charm;
    charm.text = R"({"recipes": {"Heartbeat": {"events": "PLAY_CHARM_HEARTS", "tracks": {"Drum": "C3 C3"}}}})";

    banks.LoadSoundBankFromAssetBundle(charm);
    // Loading the same asset twice is not counted: a single unload removes the bank, and the event
    // falls back from Heartbeat to the general Charm recipe.
    banks.LoadSoundBankFromAssetBundle(charm);
    EXPECT_EQ(player.Banks().FindRecipe("PLAY_CHARM_HEARTS")->name, "Heartbeat");
    banks.UnloadSoundBankFromAssetBundle(charm);
    EXPECT_EQ(player.Banks().FindRecipe("PLAY_CHARM_HEARTS")->name, "Charm");
}

TEST_F(AudioTest, TheWebBuildPlaysButCountsNothingAndKeepsNoTime)
{
    // Must precede Start(), which is to come up as the web build.
    Engine::Settings::Set("platform", "WebGL");
    Start();
    Sound().PlaySoundEvent(AudioEventList::PLAY_GEM_DROP_END);
    EXPECT_EQ(AudioEventList::PLAY_GEM_DROP_END.CurrentInstanceCount, 0);
    EXPECT_THAT(Played(), ElementsAre("PLAY_GEM_DROP_END"));

    StepSeconds(1);
    EXPECT_EQ(player.CurrentPiece(), "Title");
    // Without beat times a duration of 1 comes back as 0 or less, although the piece is playing.
    // Muted music differs: there the duration is returned unchanged.
    EXPECT_LE(SoundManager::GetMusicManager()->ConvertDurationToNextSyncedEighthNote(1), 0);
}

} // namespace
} // namespace Kestro::Audio
