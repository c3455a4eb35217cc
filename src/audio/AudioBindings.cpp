/*
 * Connects sounds to what happens on an object: animation frames, clicks, slider moves, and
 * dialogs that open or close. Describe gives each component its named fields and methods, the
 * lifecycle methods attach listeners or play at once, and most paths end in PlaySound. Some sounds
 * are tied to the object and some are not, which matters when the object is about to be hidden.
 * Sound banks and the two volume sliders go through managers fetched from SoundManager, and are
 * skipped when there is none.
 */
#include "audio/AudioBindings.h"

#include "app/App.h"
#include "audio/MixManager.h"
#include "audio/SoundBankManager.h"
#include "audio/SoundManager.h"
#include "engine/assets/Asset.h"
#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/util/Text.h"

namespace Kestro::Audio {

namespace {

constexpr const char* DIALOG_OPEN = "Play_UI_DialogBox_Open_";
constexpr const char* DIALOG_CLOSE = "Play_UI_DialogBox_Close_";

} // namespace

void AudioEventOnAnimationFrame::Describe(Engine::Fields<AudioEventOnAnimationFrame>& fields)
{
    fields.Method("PlayAnimationFrameEvent", &AudioEventOnAnimationFrame::PlayAnimationFrameEvent);
}

void AudioEventOnAnimationFrame::PlayAnimationFrameEvent(std::string_view eventName)
{
    using Tessarine::App;
    // An animation may already run before the app is set up, so its existence is checked before
    // its state. The object's parents must be active as well.
    if (App::HasInstance() && App::Instance().IsInitialized() && Owner().IsActiveInHierarchy()) {
        PlaySound(eventName, Owner());
    }
}

void AudioSoundOnStart::Describe(Engine::Fields<AudioSoundOnStart>& fields)
{
    fields.Add("AudioEvent", &AudioSoundOnStart::AudioEvent);
}

void AudioSoundOnStart::OnFirstRun()
{
    PlaySound(AudioEvent, Owner());
}

void UIButtonAudioEvent::Describe(Engine::Fields<UIButtonAudioEvent>& fields)
{
    fields.Add("audioEvent", &UIButtonAudioEvent::audioEvent);
    // OnClick is left out: it would catch a button's binding that is meant for an object further up.
    fields.Method("TriggerEvent", &UIButtonAudioEvent::TriggerEvent);
}

void UIButtonAudioEvent::OnCreate()
{
    // The sound's name is read at the click, not here, so a later change to audioEvent takes
    // effect.
    if (const auto button = Owner().Find<Engine::Button>()) {
        // Without regard to the object, which the click may just have hidden.
        button->Clicked.Add(this, [this] { PlaySound(audioEvent); });
    }
}

void UIButtonAudioEvent::OnFirstRun()
{
    // Only now, so that a screen can set its toggles up in silence.
    if (const auto toggle = Owner().Find<Engine::Toggle>()) {
        // The new value is ignored: switching on and switching off sound the same. This path goes
        // through TriggerEvent and so is silent if the object is inactive, unlike the button's.
        toggle->ValueChanged.Add(this, [this](bool) { OnClick(); });
    }
}

void UIButtonAudioEvent::TriggerEvent()
{
    // Looks at the object's own flag only, so an inactive parent does not silence it.
    if (Owner().IsActiveSelf()) {
        PlaySound(audioEvent);
    }
}

void AudioEventOnSlider::Describe(Engine::Fields<AudioEventOnSlider>& fields)
{
    fields.Add("SliderChangedAudioEvent", &AudioEventOnSlider::SliderChangedAudioEvent);
    fields.Add("UpdateRTPC", &AudioEventOnSlider::UpdateRTPC);
    fields.Method("UpdateSliderValue", &AudioEventOnSlider::UpdateSliderValue);
}

void AudioEventOnSlider::Init()
{
    if (const auto slider = Owner().Find<Engine::Slider>()) {
        // Init can be called early and runs again on the first frame. Without the removal, each
        // move would then be handled twice.
        slider->ValueChanged.RemoveAll(this);
        slider->ValueChanged.Add(this, &AudioEventOnSlider::UpdateSliderValue);
    }
}

void AudioEventOnSlider::UpdateSliderValue(float value)
{
    SoundManager* soundManager = SoundManager::GetInstance();
    // The parameter is set before the sound is played, so the new value is in place when the sound
    // starts. The sound itself does not depend on these conditions.
    if (soundManager && UpdateRTPC && SliderRTPC) {
        soundManager->SetGameParameter(*SliderRTPC, value, Owner());
    }
    PlaySound(SliderChangedAudioEvent, Owner());
}

void AudioDialogBoxEvent::Describe(Engine::Fields<AudioDialogBoxEvent>& fields)
{
    fields.Add("fallbackName", &AudioDialogBoxEvent::fallbackName);
}

void AudioDialogBoxEvent::OnCreate()
{
    // An instance named "Shop(Clone)" becomes "Shop", and the event looked up is
    // "PLAY_UI_DIALOGBOX_OPEN_SHOP". Only the opening sound is checked; if it is absent, the
    // closing one is borrowed from fallbackName too.
    DialogName = Engine::Text::Replace(Owner().Name(), "(Clone)", "");
    if (!AudioEventTools::ContainsEvent(Engine::Text::ToUpper(DIALOG_OPEN + DialogName))) {
        DialogName = fallbackName;
    }
}

void AudioDialogBoxEvent::OnEnable()
{
    PlaySound(DIALOG_OPEN + DialogName);
}

void AudioDialogBoxEvent::OnDisable()
{
    // An object can also be disabled because the world is no longer playing, and then no closing
    // sound is wanted.
    if (Engine::World::Instance().IsPlaying()) {
        PlaySound(DIALOG_CLOSE + DialogName);
    }
}

void AudioAssetReference::Describe(Engine::Fields<AudioAssetReference>& fields)
{
    fields.Add("audioAsset", &AudioAssetReference::audioAsset);
}

void Audio_PrefabSpecificSoundBanks::Describe(Engine::Fields<Audio_PrefabSpecificSoundBanks>& fields)
{
    fields.Add("soundBanks", &Audio_PrefabSpecificSoundBanks::soundBanks);
}

void Audio_PrefabSpecificSoundBanks::OnFirstRun()
{
    if (soundBanks.empty()) {
        Engine::Log::Error("AUDIO: The Prefab {0} has an empty list of sound banks (.bnk files) to load",
                           Owner().Name());
    } else if (SoundBankManager* banks = SoundManager::GetSoundBankManager()) {
        // The banks are loaded first, and what the load returns is then handed on to be cued for
        // unloading.
        banks->CueUnloadSoundBanks(banks->LoadSoundBanks(soundBanks));
    }
}

void SettingsAudioSliders::Describe(Engine::Fields<SettingsAudioSliders>& fields)
{
    fields.Add("musicSlider", &SettingsAudioSliders::musicSlider);
    fields.Add("soundSlider", &SettingsAudioSliders::soundSlider);
    fields.Method("OnMusicSliderChanged", &SettingsAudioSliders::OnMusicSliderChanged);
    fields.Method("OnSoundSliderChanged", &SettingsAudioSliders::OnSoundSliderChanged);
}

void SettingsAudioSliders::OnFirstRun()
{
    // Here the values go from the mixer to the sliders; the two handlers below carry them back.
    // Without a mix manager the sliders keep the values they have.
    if (const MixManager* mixManager = SoundManager::GetMixManager()) {
        musicSlider->SetValueQuietly(mixManager->GetMusicVolume());
        soundSlider->SetValueQuietly(mixManager->GetSFXVolume());
    }
}

void SettingsAudioSliders::OnMusicSliderChanged()
{
    // The handler gets no argument, so it reads the slider, which must be set.
    if (MixManager* mixManager = SoundManager::GetMixManager()) {
        mixManager->SetMusicVolume(musicSlider->Value());
    }
}

void SettingsAudioSliders::OnSoundSliderChanged()
{
    if (MixManager* mixManager = SoundManager::GetMixManager()) {
        mixManager->SetSFXVolume(soundSlider->Value());
    }
}

} // namespace Kestro::Audio
