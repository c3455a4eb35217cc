/*
 * Adds the audio components and content types to the type registry that the caller passes in; a
 * type left out of these lists is not added here.
 */
#include "audio/AudioTypes.h"

#include "audio/AudioBindings.h"
#include "audio/AudioIds.h"
#include "audio/AudioParticleTracker.h"
#include "audio/AudioPluginManager.h"
#include "audio/SoundManager.h"
#include "engine/reflect/TypeRegistry.h"

namespace Tessarine {

void RegisterAudioTypes(Engine::TypeRegistry& types)
{
    using namespace Kestro::Audio;
    types.Add<SoundManager, AudioPluginManager, AudioParticleTracker>();
    types.Add<AudioEventOnAnimationFrame, AudioSoundOnStart, AudioDialogBoxEvent>();
    types.Add<UIButtonAudioEvent, AudioEventOnSlider, SettingsAudioSliders>();
    // `Content` is found through the enclosing Tessarine namespace, not through the
    // using-directive above.
    types.Add<Content::AudioIdDescription, Content::AudioIdList>();
    types.Add<AudioAssetReference, Audio_PrefabSpecificSoundBanks>();
}

} // namespace Tessarine
