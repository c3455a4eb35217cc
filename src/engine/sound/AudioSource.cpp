/*
 * Lets an object play one described event at a pitch factor by handing both, with its owner, to
 * the shared EventPlayer.
 */
#include "engine/sound/AudioSource.h"

#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/sound/EventPlayer.h"

namespace Engine {

void AudioSource::Describe(Fields<AudioSource>& fields)
{
    fields.Add("event", &AudioSource::event);
    fields.Add("pitch", &AudioSource::pitch);
}

void AudioSource::Play()
{
    EventPlayer::Instance().PostAtPitch(event, pitch, Owner());
}

} // namespace Engine
