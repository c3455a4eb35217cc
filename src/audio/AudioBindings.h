#pragma once

#include "engine/scene/Component.h"

#include <string>
#include <vector>

// Components that give an object its sounds from data. A name that is no event is silent.

namespace Engine {
class Slider;
class TextAsset;
} // namespace Engine

namespace Kestro::Audio {

class AudioRTPC;

/// Lets an animation play a sound: `"events": [[0.2, "PlayAnimationFrameEvent", "Play_Star_Appear"]]`.
class AudioEventOnAnimationFrame : public Engine::Component {
public:
    static void Describe(Engine::Fields<AudioEventOnAnimationFrame>& fields);

    void PlayAnimationFrameEvent(std::string_view eventName);
};

/// Plays a sound on its object's first frame.
class AudioSoundOnStart : public Engine::Component {
public:
    static void Describe(Engine::Fields<AudioSoundOnStart>& fields);

    std::string AudioEvent;

private:
    void OnFirstRun() override;
};

/// Plays a sound when the button or toggle on its object is used.
class UIButtonAudioEvent : public Engine::Component {
public:
    static void Describe(Engine::Fields<UIButtonAudioEvent>& fields);

    void OnClick() { TriggerEvent(); }
    void TriggerEvent();

    std::string audioEvent;

private:
    void OnCreate() override;
    void OnFirstRun() override;
};

/// Plays a sound as the slider on its object moves.
class AudioEventOnSlider : public Engine::Component {
public:
    static void Describe(Engine::Fields<AudioEventOnSlider>& fields);

    /// Follows the slider, ahead of the first frame.
    void Init();
    void UpdateSliderValue(float value);

    std::string SliderChangedAudioEvent;
    /// Whether the value also goes to the parameter `SliderRTPC`.
    bool UpdateRTPC = false;
    const AudioRTPC* SliderRTPC = nullptr;

private:
    void OnFirstRun() override { Init(); }
};

/// Plays the opening and closing sounds that are named after its object.
class AudioDialogBoxEvent : public Engine::Component {
public:
    static void Describe(Engine::Fields<AudioDialogBoxEvent>& fields);

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    std::string DialogName;
    /// The dialog whose sounds to borrow if this one has none; empty to stay silent.
    std::string fallbackName;
};

/// Carries a charm's sound bank, for SoundBankManager::LoadSoundBankFromAssetBundle.
class AudioAssetReference : public Engine::Component {
public:
    static void Describe(Engine::Fields<AudioAssetReference>& fields);

    Engine::TextAsset* audioAsset = nullptr;
};

/// Loads the banks that only its object needs.
class Audio_PrefabSpecificSoundBanks : public Engine::Component {
public:
    static void Describe(Engine::Fields<Audio_PrefabSpecificSoundBanks>& fields);

private:
    void OnFirstRun() override;

    std::vector<std::string> soundBanks;
};

/// Ties two sliders, which run from 0 to 100, to the player's volumes.
class SettingsAudioSliders : public Engine::Component {
public:
    static void Describe(Engine::Fields<SettingsAudioSliders>& fields);

    void OnMusicSliderChanged();
    void OnSoundSliderChanged();

private:
    void OnFirstRun() override;

    Engine::Handle<Engine::Slider> musicSlider;
    Engine::Handle<Engine::Slider> soundSlider;
};

} // namespace Kestro::Audio
