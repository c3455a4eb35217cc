#pragma once

#include "board/animation/effects/BlastParts.h"
#include "board/view/effects/ViewEffect.h"

namespace Tessarine::View {

/// The base of the effects of two special gems that are swapped into each other. The initiator is the first gem.
class SwapDetonationEffect : public ViewEffect {
public:
    void SetInstigator(PieceHandle piece) { Instigator = piece; }

protected:
    /// The second gem.
    PieceHandle Instigator;
};

/// Blows the two gems and their targets off the board. Once it flies, the art outlives the effect.
class SwapExplosionEffect : public SwapDetonationEffect {
public:
    static void Describe(Engine::Fields<SwapExplosionEffect>& fields);

protected:
    void OnFirstRun() override;
    void OnDestroy() override;

private:
    void DetachArts();
    void ArmSwappedGem(PieceHandle gem, bool preserveEffects);
    void Arm(Engine::SceneObject& art, Engine::Vec3 velocity);
    void ExplosionDelayExpired();

    Blast blast;
    CellHighlights highlights;
    Colorizer colorizer;
    float gemExplosionDelay = 0.4f;
    float cameraKick = 0.25f;
    bool preserveInitiatorEffects = false;
    bool preserveInstigatorEffects = false;
};

} // namespace Tessarine::View
