/*
 * Blows pieces off the board, in a general form and two variants that share one sequence. On the
 * first run Explode takes the art of the targets, arms it with a velocity and, when
 * gemExplosionDelay is over, calls ExplosionDelayExpired, which releases the blast; ThrowInitiator
 * handles the initiating piece in a routine of its own. The bull and frost variants override steps
 * such as who is spared, how art is armed and what happens at the release. OnDestroy ends the
 * darkness, the highlights and the art.
 */
#include "board/animation/effects/ExplosionEffects.h"

#include "app/Constants.h"
#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "board/animation/effects/FreeFallEffect.h"
#include "board/elements/pieces/BombPiece.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewFixture.h"
#include "board/view/ViewPiece.h"
#include "content/descriptors/Descriptors.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/time/Clock.h"

namespace Tessarine::View {

using Engine::SceneObject;
using Kestro::Audio::AudioEventList;

namespace {

constexpr int MOST_FLYBY_SOUNDS = 8;
/// Real seconds of one frame that may go into detaching art.
constexpr double FRAME_BUDGET = 0.025;
constexpr float FREEZE_DELAY_AT_CENTER = 0.3f;
constexpr float FREEZE_DELAY_PER_CELL = 0.2f;

} // namespace

void ExplosionEffect::Describe(Engine::Fields<ExplosionEffect>& fields)
{
    fields.Base<ViewEffect>();
    fields.Add("Blast", &ExplosionEffect::blast);
    fields.Add("Highlights", &ExplosionEffect::highlights);
    fields.Add("Colorizer", &ExplosionEffect::colorizer);
    fields.Add("GemExplosionDelay", &ExplosionEffect::gemExplosionDelay);
    fields.Add("CameraKick", &ExplosionEffect::cameraKick);
    fields.Add("PreserveInitiatorEffects", &ExplosionEffect::preserveInitiatorEffects);
    fields.Add("DarkenCamera", &ExplosionEffect::darkenCamera);
    fields.Add("InitiatorDelay", &ExplosionEffect::initiatorDelay);
}

void ExplosionEffect::OnFirstRun()
{
    ViewEffect::OnFirstRun();
    if (darkenCamera) {
        darkness.Begin();
    }
    colorizer.ColorizeEffects(Initiator);
    StartRoutine(Explode());
    if (Initiator) {
        StartRoutine(ThrowInitiator());
    }
}

void ExplosionEffect::OnDestroy()
{
    // A second end for the darkness, for an effect that is destroyed before the board unlocks.
    darkness.End();
    highlights.ReleaseAll();
    blast.DestroyArt();
}

Engine::Routine ExplosionEffect::Explode()
{
    const double startTime = Engine::Time::Now();
    double shareStart = Engine::Clock::RealSeconds();
    int flybyCount = 0;
    for (const PieceHandle& target : Targets) {
        // The loop can span several frames, so a target may be gone by its turn and the handle is
        // tested each time.
        const ObjectHandle art = target && !GemIsNotTargetable(*target) ? TakeArtOf(*target) : ObjectHandle();
        if (!art) {
            continue;
        }
        if (flybyCount++ < MOST_FLYBY_SOUNDS) {
            Kestro::Audio::PlaySound(AudioEventList::PLAY_GEM_DESTROY_FLYBY, art);
        }
        ArmTarget(*art);
        // Tested after a target is armed, so a slow one cannot stall the loop: it gets through at
        // least one before it yields.
        if (Engine::Clock::RealSeconds() - shareStart > FRAME_BUDGET) {
            co_await Engine::NextFrame();
            shareStart = Engine::Clock::RealSeconds();
        }
    }
    // Time spent on detaching counts toward the delay: with a delay of 0.5 and 0.1 seconds used
    // up, 0.4 remain. If detaching took longer than the delay, the wait is 0.
    co_await Engine::Seconds(std::max(gemExplosionDelay - (Engine::Time::Now() - startTime), 0.0));
    ExplosionDelayExpired();
}

ObjectHandle ExplosionEffect::TakeArtOf(ViewPiece& piece)
{
    const ObjectHandle art = piece.DetachArt();
    if (art) {
        if (highlights.HasSprite()) {
            HighlightTarget(*art, piece.Owner().Position());
        }
        LiftAboveDarkness(*art);
    }
    return art;
}

Engine::Routine ExplosionEffect::ThrowInitiator()
{
    const ObjectHandle art = preserveInitiatorEffects ? Initiator->DetachArt() : Initiator->DetachArtAndKillEffects();
    if (!art) {
        co_return;
    }
    highlights.HighlightCell(*this, art->Position());
    LiftAboveDarkness(*art);
    if (initiatorDelay > 0) {
        co_await Engine::Seconds(initiatorDelay);
    }
    ArmInitiator(*art);
}

void ExplosionEffect::LiftAboveDarkness(SceneObject& art) const
{
    if (darkenCamera) {
        CameraController::LiftAboveDarkness(art);
    }
}

bool ExplosionEffect::GemIsNotTargetable(const ViewPiece& piece) const
{
    return piece.HasDescriptor(Descriptors::dCrafting());
}

void ExplosionEffect::HighlightTarget(SceneObject& art, Engine::Vec3 position)
{
    // Lifts the art even when darkenCamera is off; TakeArtOf comes here only if the highlights
    // have a sprite.
    CameraController::LiftAboveDarkness(art);
    highlights.HighlightCell(*this, position);
}

void ExplosionEffect::ArmTarget(SceneObject& art)
{
    blast.Hold(art, blast.VelocityAt(art.Position(), Owner().Position()));
}

void ExplosionEffect::ArmInitiator(SceneObject& art)
{
    // After a delay the initiator flies as soon as it is armed, since the release may be over by
    // then: with initiatorDelay 1 and gemExplosionDelay 0.5 it comes half a second later. Without
    // a delay it is held like the targets.
    blast.Hold(art, blast.VelocityTowardViewer())->SetEnabled(initiatorDelay != 0);
}

void ExplosionEffect::ExplosionDelayExpired()
{
    TriggerVisualEvent();
    blast.Release();
    CameraController::Instance()->Kick(cameraKick);
}

bool BullExplosionEffect::GemIsNotTargetable(const ViewPiece& piece) const
{
    const CellHandle cell = piece.OwnerCell();
    const bool isCaged = cell && cell->Fixture && cell->Fixture->HasDescriptor(Descriptors::dCage());
    return isCaged || ExplosionEffect::GemIsNotTargetable(piece);
}

void BullExplosionEffect::HighlightTarget(SceneObject& art, Engine::Vec3 position)
{
    // Takes the place of the lift in the base method; TakeArtOf still lifts the art afterwards if
    // the camera is darkened.
    art.SetLayerRecursively(Constants::Instance().PhysicsLayer);
    highlights.HighlightCell(*this, position, EffectColor);
}

void BullExplosionEffect::ArmInitiator(SceneObject& art)
{
    // Enabled whatever initiatorDelay is, so the bull does not wait for the gems to be released.
    blast.Hold(art, blast.VelocityTowardViewer())->SetEnabled(true);
}

void BullExplosionEffect::ExplosionDelayExpired()
{
    TriggerVisualEvent();
    blast.Release();
}

void FrostExplosionEffect::Describe(Engine::Fields<FrostExplosionEffect>& fields)
{
    fields.Base<ExplosionEffect>();
    fields.Add("frostEffectPrefab", &FrostExplosionEffect::frostEffectPrefab);
    fields.Add("explosionRotationSpeed", &FrostExplosionEffect::explosionRotationSpeed);
    fields.Add("proximityForceMod", &FrostExplosionEffect::proximityForceMod);
}

void FrostExplosionEffect::ArmTarget(SceneObject& art)
{
    const Engine::Vec3 center = Owner().Position();
    const auto faller = blast.Hold(art, blast.VelocityAt(art.Position(), center, proximityForceMod));
    // The faller's body takes its spin from this value, so zero leaves the turning to SetSpin.
    faller->InitialAngularVelocity = {};
    // Pieces left of the centre turn one way and the others the opposite way, those exactly on the
    // centre line included.
    faller->SetSpin(art.Position().x < center.x ? explosionRotationSpeed : -explosionRotationSpeed);
    faller->EnableCollider(false);

    // Frost reaches near pieces first: at distance 0 after 0.3 seconds, at distance 2 after 0.3 +
    // 0.2 * 2 = 0.7.
    const float distance = Blast::Outward(center, art.Position()).second;
    StartRoutine(FrostPieceRoutine(art, FREEZE_DELAY_AT_CENTER + FREEZE_DELAY_PER_CELL * distance));
}

void FrostExplosionEffect::ArmInitiator(SceneObject& art)
{
    const auto faller = blast.Hold(art, blast.VelocityTowardViewer());
    faller->InitialAngularVelocity = {};
    faller->EnableCollider(false);
    faller->SetEnabled(initiatorDelay != 0);
    if (const auto bomb = Initiator.As<BombPiece>()) {
        StartRoutine(FrostPieceRoutine(art, FREEZE_DELAY_AT_CENTER));
        bomb->HideLabel();
    }
}

// Takes a handle and not a reference, since the routine resumes after its caller has returned,
// when the art may be gone.
Engine::Routine FrostExplosionEffect::FrostPieceRoutine(ObjectHandle art, float delay)
{
    co_await Engine::Seconds(delay);
    if (art && frostEffectPrefab) {
        const ObjectHandle frost = Engine::Instantiate(frostEffectPrefab, art->Position());
        frost->SetParent(art);
        frost->SetLayerRecursively(art->Layer());
    }
}

void FrostExplosionEffect::ExplosionDelayExpired()
{
    for (const auto& faller : blast.FreeFallers()) {
        if (faller) {
            Kestro::Audio::PlaySound(AudioEventList::PLAY_FROSTBLOOM_SHARDS);
        }
    }
    ExplosionEffect::ExplosionDelayExpired();
}

} // namespace Tessarine::View
