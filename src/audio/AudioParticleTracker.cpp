/*
 * Gives one particle its sounds: Init plays the start event, keeps the pan up to date on a timer
 * and schedules DestroyParticle, which plays the stop event and releases the object.
 */
#include "audio/AudioParticleTracker.h"

#include "audio/SoundManager.h"
#include "engine/scene/SceneObject.h"

namespace Kestro::Audio {

namespace {

constexpr float PAN_INTERVAL_SECONDS = 0.2f;
/// The sound stops just before its particle goes.
constexpr float LIFETIME_MARGIN_SECONDS = 0.01f;

} // namespace

void AudioParticleTracker::Init(float particleRemainingLifetime, const ParticleSounds& owner)
{
    // The object is reused, so calls left from an earlier particle must not end this one.
    CancelCalls();
    stopEvent = owner.AudioStopEvent;
    PlaySound(owner.AudioStartEvent, Owner());

    const float manual = owner.ManualSoundSourceLifetime;
    // A particle with 2 seconds left stops at 1.99, unless a manual lifetime replaces that.
    CallAfter(manual != 0 ? manual : particleRemainingLifetime - LIFETIME_MARGIN_SECONDS,
              [this] { DestroyParticle(); });
    UpdatePan();
    CallEvery(PAN_INTERVAL_SECONDS, PAN_INTERVAL_SECONDS, [this] { UpdatePan(); });
}

void AudioParticleTracker::UpdatePan()
{
    if (SoundManager* manager = SoundManager::GetInstance()) {
        manager->SetObjectPan(Owner());
    }
}

void AudioParticleTracker::DestroyParticle()
{
    CancelCalls();
    PlaySound(stopEvent, Owner());
    Owner().SetActive(false);
}

} // namespace Kestro::Audio
