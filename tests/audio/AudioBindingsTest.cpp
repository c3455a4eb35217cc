/*
 * Checks that components sound by themselves once they are on an object, without the test posting
 * an event. Start comes first in each test: it brings the game to its title and only then begins
 * to note effects. Played steps the game, returns what was noted and empties the list, so each
 * expectation covers the time since the one before. The objects come from shipped templates or
 * from JSON written in the test.
 */
#include "AudioTest.h"

#include "audio/AudioParticleTracker.h"
#include "audio/MixManager.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"

namespace Kestro::Audio {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST_F(AudioTest, SharedButtonsAndDialogsSoundByThemselves)
{
    Start();
    Build(R"({"from": "AmberButton"})")->Find<Engine::Button>()->Click();
    EXPECT_THAT(Played(), ElementsAre("PLAY_UI_BUTTON_SELECT_GENERIC"));

    const auto dialog = Engine::Instantiate(Engine::LoadTemplate("GenericDialog"));
    // Closed without a step in between, and still both sounds are expected, in order.
    dialog->SetActive(false);
    EXPECT_THAT(Played(), ElementsAre("PLAY_UI_DIALOGBOX_OPEN_SETTINGSMAP", "PLAY_UI_DIALOGBOX_CLOSE_SETTINGSMAP"));

    // The same dialog under another name has to open with another event. It is inactive by now,
    // and so is its copy until it is switched on.
    dialog->SetName("Store");
    Engine::Instantiate(dialog)->SetActive(true);
    EXPECT_THAT(Played(), ElementsAre("PLAY_UI_DIALOGBOX_OPEN_STORE"));

    // Neither an object whose name has no dialog sound nor an event that does not exist may post
    // anything.
    Build(R"({"AudioDialogBoxEvent": {}, "AudioSoundOnStart": {"AudioEvent": "Misspelt"}})");
    EXPECT_THAT(Played(), IsEmpty());
}

TEST_F(AudioTest, SettingsSlidersShowAndSetTheVolumes)
{
    Start();
    // Set before the sliders are built, to show that they take over the current volume instead of
    // starting at their own.
    SoundManager::GetMixManager()->SetSFXVolume(40);
    const auto settings = Build(R"({
        "SettingsAudioSliders": {"musicSlider": "Music", "soundSlider": "Sound"},
        "children": {
            "Music": {"Slider": {"maxValue": 100, "onValueChanged": "OnMusicSliderChanged"}},
            "Sound": {
                "Slider": {"maxValue": 100, "onValueChanged": "OnSoundSliderChanged"},
                "AudioEventOnSlider": {"SliderChangedAudioEvent": "Play_UI_Settings_SFXVolume"}
            }
        }
    })");
    const auto sliders = settings->FindAllInChildren<Engine::Slider>();
    // Taking over the volume must not count as a change made by the player, which would sound.
    EXPECT_THAT(Played(), IsEmpty());
    EXPECT_EQ(sliders[1]->Value(), 40);

    // Music at zero counts as muted. This slider has no AudioEventOnSlider, so the single event
    // expected below belongs to the other one.
    sliders[0]->SetValue(0);
    sliders[1]->SetValue(70);
    EXPECT_TRUE(SoundManager::GetMixManager()->isMusicMuted());
    EXPECT_EQ(ValueOf(AudioRTPCList::OPTIONS_SFX_VOLUME), 70);
    EXPECT_THAT(Played(), ElementsAre("PLAY_UI_SETTINGS_SFXVOLUME"));
}

TEST_F(AudioTest, AParticleTrackerSoundsForItsParticlesLife)
{
    Start();
    const auto source = Engine::Instantiate(Sound().audioParticleTrackerPrefab);
    source->Find<AudioParticleTracker>()->Init(1, {"Play_Current_Move_Start", "Play_Current_Move_Stop"});
    // Just short of the life of 1 given to Init. The further 0.1 completes it and brings the stop
    // event.
    StepSeconds(0.9);
    EXPECT_THAT(Played(), ElementsAre("PLAY_CURRENT_MOVE_START"));

    StepSeconds(0.1);
    EXPECT_THAT(Played(), ElementsAre("PLAY_CURRENT_MOVE_STOP"));
    EXPECT_FALSE(source->IsActiveSelf());
}

TEST_F(AudioTest, APausedParticleSystemStandsStillAndIsSilent)
{
    Start();
    const auto effect = Build(R"({
        "ParticleSystem": {"loop": true, "prewarm": true, "rate": 20, "speed": 1},
        "ParticlePause": {}, "AudioEventOnParticleEffect": {"AudioStartEvent": "Play_Star_Appear"}
    })");
    Step(2);
    const auto system = effect->Find<Engine::ParticleSystem>();
    // Has to end the test on failure, since front() of an empty list is undefined. Prewarming is
    // what fills the system so early.
    ASSERT_GT(system->ParticleCount(), 0);
    const Engine::Vec3 place = system->WorldPositionOf(system->Particles().front());

    StepSeconds(0.5);
    // At speed 1, half a second would have carried a running particle about half a unit away.
    EXPECT_EQ(system->WorldPositionOf(system->Particles().front()), place);
    EXPECT_THAT(Played(), IsEmpty());
}

TEST_F(AudioTest, AWhooshSoundsButAsksToBeReplaced)
{
    Start();
    // Announced before the object is built, because the error comes as a result of building it.
    Testing::ExpectError("has a Whoosh behavior attached");
    Build(R"({"Whoosh": {}})");
    EXPECT_THAT(Played(), ElementsAre("PLAY_GEM_DESTROY_FLYBY"));
}

TEST_F(AudioTest, AnEmptyListOfBanksIsAnError)
{
    Start();
    Testing::ExpectError("has an empty list of sound banks");
    Build(R"({"Audio_PrefabSpecificSoundBanks": {}})");
    // Gives the component a frame in which to complain. The whoosh test gets its frame from
    // Played.
    Step();
}

} // namespace
} // namespace Kestro::Audio
