/*
 * Blows two swapped gems and their targets off the board in two stages. The first run detaches
 * their art and arms it, which gives it a highlight, a sound and a velocity, and hands it to the
 * blast to hold. When the delay has passed, the visual event is raised, the blast lets the art go
 * and the camera gets a kick.
 */
#include "board/animation/effects/SwapDetonationEffect.h"

#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "board/elements/camera/CameraController.h"
#include "board/view/ViewPiece.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

void SwapExplosionEffect::Describe(Engine::Fields<SwapExplosionEffect>& fields)
{
    fields.Base<ViewEffect>();
    fields.Add("Blast", &SwapExplosionEffect::blast);
    fields.Add("Highlights", &SwapExplosionEffect::highlights);
    fields.Add("Colorizer", &SwapExplosionEffect::colorizer);
    fields.Add("GemExplosionDelay", &SwapExplosionEffect::gemExplosionDelay);
    fields.Add("CameraKick", &SwapExplosionEffect::cameraKick);
    fields.Add("PreserveInitiatorEffects", &SwapExplosionEffect::preserveInitiatorEffects);
    fields.Add("PreserveInstigatorEffects", &SwapExplosionEffect::preserveInstigatorEffects);
}

void SwapExplosionEffect::OnFirstRun()
{
    ViewEffect::OnFirstRun();
    colorizer.ColorizeEffects(Initiator);
    CallAfter(gemExplosionDelay, [this] { ExplosionDelayExpired(); });
    DetachArts();
}

void SwapExplosionEffect::OnDestroy()
{
    highlights.ReleaseAll();
    // This matters when the effect ends before the delay has passed; art already released has been
    // forgotten by then and flies on.
    blast.DestroyArt();
}

void SwapExplosionEffect::DetachArts()
{
    for (const PieceHandle& target : Targets) {
        // A target that has gone, or has no art left to give, is passed over.
        if (const ObjectHandle art = target ? target->DetachArt() : ObjectHandle()) {
            Arm(*art, blast.VelocityAt(art->Position(), Owner().Position()));
        }
    }
    ArmSwappedGem(Initiator, preserveInitiatorEffects);
    ArmSwappedGem(Instigator, preserveInstigatorEffects);
}

void SwapExplosionEffect::ArmSwappedGem(PieceHandle gem, bool preserveEffects)
{
    if (!gem) {
        return;
    }
    if (const ObjectHandle art = preserveEffects ? gem->DetachArt() : gem->DetachArtAndKillEffects()) {
        // The swapped gems fly at the viewer, while the targets get a velocity worked out from
        // their place relative to the effect.
        Arm(*art, blast.VelocityTowardViewer());
    }
}

void SwapExplosionEffect::Arm(Engine::SceneObject& art, Engine::Vec3 velocity)
{
    highlights.HighlightCell(*this, art.Position());
    CameraController::LiftAboveDarkness(art);
    Kestro::Audio::PlaySound(Kestro::Audio::AudioEventList::PLAY_GEM_DESTROY_FLYBY, art);
    blast.Hold(art, velocity);
}

void SwapExplosionEffect::ExplosionDelayExpired()
{
    TriggerVisualEvent();
    // Release must come before Forget, which gives up the blast's hold on the art so that
    // OnDestroy leaves it alone.
    blast.Release();
    blast.Forget();
    CameraController::Instance()->Kick(cameraKick);
}

} // namespace Tessarine::View
