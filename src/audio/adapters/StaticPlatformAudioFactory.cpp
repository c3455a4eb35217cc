/*
 * Picks one platform's pair of audio adapters and hands out references to them. The factory
 * chooses among the contexts, the chosen context creates an AudioPlatform, and that one object
 * makes both the sound engine and the music callback, so the two are from the same platform. All
 * of it lives in one static that the first call of either accessor builds. Neither accessor
 * initialises its adapter.
 */
#include "audio/adapters/StaticPlatformAudioFactory.h"

#include "app/platform/os/OrreryPlatformFactory.h"
#include "audio/adapters/SonarelSoundEngine.h"
#include "audio/adapters/WeftraSoundEngine.h"

namespace PlatformAudio {

namespace {

/// Makes the adapters of one platform.
class AudioPlatform {
public:
    virtual ~AudioPlatform() = default;

    virtual std::unique_ptr<SoundEngine> MakeSoundEngine() const = 0;
    virtual std::unique_ptr<MusicCallback> MakeMusicCallback() const = 0;
};

// Fixes the pairing at compile time. Both adapters are made without arguments, so each needs a
// default constructor.
template <class Sound, class Music>
class AudioPlatformOf final : public AudioPlatform {
public:
    std::unique_ptr<SoundEngine> MakeSoundEngine() const override { return std::make_unique<Sound>(); }
    std::unique_ptr<MusicCallback> MakeMusicCallback() const override { return std::make_unique<Music>(); }
};

template <class Platform>
class ContextOf final : public OrreryPlatform::OrreryPlatformContext<AudioPlatform> {
public:
    void BuildDependencies() override {}
    std::unique_ptr<AudioPlatform> Create() override { return std::make_unique<Platform>(); }
};

using MobileAudioPlatform = AudioPlatformOf<SonarelSoundEngine, SonarelMusicCallback>;
using WebGLAudioPlatform = AudioPlatformOf<WeftraSoundEngine, WeftraMusicCallback>;
using MobileAudioPlatformContext = ContextOf<MobileAudioPlatform>;
using WebGLAudioPlatformContext = ContextOf<WebGLAudioPlatform>;

/// The adapters, with all that went into choosing them.
struct Adapters {
    // Members are built in the order they are declared, and the initialisers below read members
    // above them. Moving a line up past one that it reads would use an object before it exists.
    OrreryAdapter::OrreryApplicationFacade appFacade;
    MobileAudioPlatformContext mobileContext;
    WebGLAudioPlatformContext webGlContext;
    // The mobile context fills two of the three slots, so two of the factory's choices end in the
    // same Sonarel adapters.
    OrreryAdapter::OrreryPlatformFactory<AudioPlatform> factory{appFacade, mobileContext, mobileContext, webGlContext};
    std::unique_ptr<AudioPlatform> audioPlatform = factory.Create();
    std::unique_ptr<SoundEngine> soundEngine = audioPlatform->MakeSoundEngine();
    std::unique_ptr<MusicCallback> musicCallback = audioPlatform->MakeMusicCallback();
};

const Adapters& ChosenAdapters()
{
    // A local static is built once, even if several threads arrive together. The const covers the
    // pointers but not what they point to, which is why the accessors can return references that
    // allow changes.
    static const Adapters adapters;
    return adapters;
}

} // namespace

SoundEngine& StaticPlatformAudioFactory::SoundEngine()
{
    return *ChosenAdapters().soundEngine;
}

MusicCallback& StaticPlatformAudioFactory::MusicCallback()
{
    return *ChosenAdapters().musicCallback;
}

} // namespace PlatformAudio
