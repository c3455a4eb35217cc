#pragma once

#include "board/animation/effects/BlastParts.h"
#include "board/elements/camera/CameraController.h"
#include "board/view/effects/ViewEffect.h"

namespace Tessarine::View {

/// Lifts the art off its targets, holds it still for a moment, and blows it off the board. The art goes with the
/// effect at the latest.
class ExplosionEffect : public ViewEffect {
public:
    static void Describe(Engine::Fields<ExplosionEffect>& fields);

protected:
    void OnFirstRun() override;
    void OnBoardUnlocked() override { darkness.End(); }
    void OnDestroy() override;

    virtual bool GemIsNotTargetable(const ViewPiece& piece) const;
    virtual void HighlightTarget(Engine::SceneObject& art, Engine::Vec3 position);
    virtual void ArmTarget(Engine::SceneObject& art);
    virtual void ArmInitiator(Engine::SceneObject& art);
    virtual void ExplosionDelayExpired();

    Blast blast;
    CellHighlights highlights;
    bool preserveInitiatorEffects = false;
    float initiatorDelay = 0;

private:
    Engine::Routine Explode();
    Engine::Routine ThrowInitiator();
    /// False when the piece had no art to give.
    ObjectHandle TakeArtOf(ViewPiece& piece);
    void LiftAboveDarkness(Engine::SceneObject& art) const;

    Colorizer colorizer;
    float gemExplosionDelay = 0;
    float cameraKick = 0.25f;
    /// For as long as the board is locked.
    bool darkenCamera = false;
    DarkRequest darkness;
};

/// The wild bull's trampling: it spares caged gems, colours its highlights and leaves the camera alone.
class BullExplosionEffect : public ExplosionEffect {
public:
    BullExplosionEffect() { preserveInitiatorEffects = true; }

protected:
    bool GemIsNotTargetable(const ViewPiece& piece) const override;
    void HighlightTarget(Engine::SceneObject& art, Engine::Vec3 position) override;
    void ArmInitiator(Engine::SceneObject& art) override;
    void ExplosionDelayExpired() override;
};

/// A bomb going off: frost spreads over the gems around it, and then they break away.
class FrostExplosionEffect : public ExplosionEffect {
public:
    static void Describe(Engine::Fields<FrostExplosionEffect>& fields);

protected:
    bool GemIsNotTargetable(const ViewPiece& /*piece*/) const override { return false; }
    void ArmTarget(Engine::SceneObject& art) override;
    void ArmInitiator(Engine::SceneObject& art) override;
    void ExplosionDelayExpired() override;

private:
    Engine::Routine FrostPieceRoutine(ObjectHandle art, float delay);

    ObjectHandle frostEffectPrefab;
    /// Degrees a second.
    float explosionRotationSpeed = 150;
    /// Weakens the push away from the centre.
    float proximityForceMod = 0.65f;
};

} // namespace Tessarine::View
