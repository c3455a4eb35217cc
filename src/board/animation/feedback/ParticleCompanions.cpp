/*
 * Gives particle systems sounds, and can hold their particles still. A system that is not followed
 * gets one sound after its start delay, from `OnUpdate` through `PlayOnce`. A followed one borrows
 * sound objects from the pool, and `FollowParticles` runs on a timer that moves the active ones
 * and starts the idle ones on new particles. The borrowed objects must go back to the pool, which
 * happens before a level or map scene loads or when the component is destroyed.
 */
#include "board/animation/feedback/ParticleCompanions.h"

#include "app/App.h"
#include "app/ObjectPoolManager.h"
#include "app/flow/IGameStateProvider.h"
#include "audio/SoundManager.h"
#include "engine/core/Log.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/platform/Diagnostics.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

namespace Tessarine::View {

using Engine::Particle;

namespace {

// Seconds between two rounds of `FollowParticles`, so five rounds a second. It is also the
// greatest age at which a particle still counts as new.
constexpr float UPDATE_FREQUENCY = 0.2f;

} // namespace

void AudioEventOnParticleEffect::Describe(Engine::Fields<AudioEventOnParticleEffect>& fields)
{
    fields.Add("AudioStartEvent", &AudioEventOnParticleEffect::AudioStartEvent);
    fields.Add("AudioStopEvent", &AudioEventOnParticleEffect::AudioStopEvent);
    fields.Add("UpdatePosition", &AudioEventOnParticleEffect::UpdatePosition);
    fields.Add("MaxSoundSources", &AudioEventOnParticleEffect::MaxSoundSources);
    fields.Add("ManualSoundSourceLifetime", &AudioEventOnParticleEffect::ManualSoundSourceLifetime);
}

void AudioEventOnParticleEffect::OnFirstRun()
{
    particleSystem = Owner().Find<Engine::ParticleSystem>();
    // Without a system or a start event there is nothing to play, and following needs a looping
    // system. `hasStarted` is set so that an update that still arrives stops before it touches
    // `particleSystem`.
    if (!particleSystem || AudioStartEvent.empty() || (UpdatePosition && !particleSystem->loop)) {
        hasStarted = true;
        Engine::Destroy(this);
    } else if (UpdatePosition) {
        hasStarted = true;
        TakeSoundSources();
        CallEvery(0, UPDATE_FREQUENCY, [this] { FollowParticles(); });
    }
}

void AudioEventOnParticleEffect::OnUpdate()
{
    if (!hasStarted && particleSystem->IsPlaying()) {
        // Set before the delayed call, or every update during the delay would schedule another
        // sound.
        hasStarted = true;
        CallAfter(particleSystem->delay, [this] { PlayOnce(); });
    }
}

void AudioEventOnParticleEffect::PlayOnce()
{
    Kestro::Audio::PlaySound(AudioStartEvent, Owner());
    Engine::Destroy(this, particleSystem->duration);
}

void AudioEventOnParticleEffect::TakeSoundSources()
{
    const Kestro::Audio::SoundManager* sound = Kestro::Audio::SoundManager::GetInstance();
    // With no sound manager or prefab the list stays empty, and the timer finds nothing to move.
    if (!sound || !sound->audioParticleTrackerPrefab) {
        return;
    }
    sourceTemplate = sound->audioParticleTrackerPrefab;
    for (int index = 0; index < MaxSoundSources; ++index) {
        soundSources.push_back(ObjectPoolManager::Instance()->GetObjectFromPool(sourceTemplate));
        // An inactive source means one that is free to take a new particle.
        soundSources.back()->SetActive(false);
    }
    App::GameState().OnAboutToLoadIntoLevelScene.Add(this, &AudioEventOnParticleEffect::ReleaseSoundSources);
    App::GameState().OnAboutToLoadIntoMapScene.Add(this, &AudioEventOnParticleEffect::ReleaseSoundSources);
}

void AudioEventOnParticleEffect::ReleaseSoundSources()
{
    const auto pool = ObjectPoolManager::Instance();
    // The list is emptied as it is read, so a scene change followed by `OnDestroy` returns each
    // source once.
    for (const ObjectHandle& source : std::exchange(soundSources, {})) {
        if (pool && source) {
            pool->ReleaseObjectToPool(sourceTemplate, source);
        }
    }
}

void AudioEventOnParticleEffect::FollowParticles()
{
    // The search for the nearest particle needs at least one, as the minimum of an empty range is
    // undefined.
    if (particleSystem->ParticleCount() == 0) {
        return;
    }
    for (const ObjectHandle& source : soundSources) {
        if (source->IsActiveSelf()) {
            FollowNearestParticle(*source);
        } else {
            StartOnYoungParticle(*source);
        }
    }
}

void AudioEventOnParticleEffect::FollowNearestParticle(Engine::SceneObject& source) const
{
    // A source does not remember its particle. With particles 0.3 and 2 units away it moves to the
    // first, and when that one dies it passes to whichever is nearest then.
    const Particle nearest = std::ranges::min(particleSystem->Particles(), {}, [&](const Particle& particle) {
        return glm::distance(particleSystem->WorldPositionOf(particle), source.Position());
    });
    source.SetPosition(particleSystem->WorldPositionOf(nearest));
}

void AudioEventOnParticleEffect::StartOnYoungParticle(Engine::SceneObject& source) const
{
    const auto particles = particleSystem->Particles();
    const auto young = std::ranges::find_if(particles, [](const Particle& one) { return one.age <= UPDATE_FREQUENCY; });
    if (young == particles.end()) {
        return;
    }
    source.SetPosition(particleSystem->WorldPositionOf(*young));
    source.SetActive(true);
    // The tracker is told how long the particle has left, so that the sound can be matched to it.
    source.Find<Kestro::Audio::AudioParticleTracker>()->Init(
        young->RemainingLife(), {AudioStartEvent, AudioStopEvent, ManualSoundSourceLifetime});
}

void Whoosh::Describe(Engine::Fields<Whoosh>& fields)
{
    fields.Add("audioEvent", &Whoosh::audioEvent);
}

void Whoosh::OnFirstRun()
{
    Engine::Log::Error("gameObject {0} has a Whoosh behavior attached", Owner().Name());
    Engine::Diagnostics::BreakIntoDebugger();
    Kestro::Audio::PlaySound(audioEvent, Owner());
}

// Pausing again at each update also catches a system that was set playing in the meantime.
void ParticlePause::OnUpdate()
{
    Owner().Find<Engine::ParticleSystem>()->Pause();
}

} // namespace Tessarine::View
