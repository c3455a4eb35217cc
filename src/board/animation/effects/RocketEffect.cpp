/*
 * Flies a rocket's art in a straight line to a cell and sets off a blast there. Create hands over
 * the fixture, the goal and the targets, which the first run needs to detach the art and drop the
 * gems on the path. Each update then moves the effect's own object until it arrives, and Explode
 * ends the flight, starts the flames and throws the fixtures.
 */
#include "board/animation/effects/RocketEffect.h"

#include "board/animation/effects/BlastParts.h"
#include "board/animation/effects/EffectSpawning.h"
#include "board/animation/effects/FreeFallEffect.h"
#include "board/animation/effects/ShardsEffect.h"
#include "board/elements/camera/CameraController.h"
#include "board/view/BoardProperties.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewFixture.h"
#include "board/view/ViewPiece.h"
#include "board/view/decor/SetRenderLayer.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/Time.h"

namespace Tessarine::View {

void RocketEffect::Describe(Engine::Fields<RocketEffect>& fields)
{
    fields.Base<ViewEffect>();
    fields.Add("RocketSpeed", &RocketEffect::rocketSpeed);
    fields.Add("FixtureForce", &RocketEffect::fixtureForce);
}

Engine::Handle<RocketEffect> RocketEffect::Create(ObjectHandle effectTemplate, FixtureHandle rocketFixture,
                                                  CellHandle explosionCell, ViewPieces verticalPieces,
                                                  ViewPieces explosionPieces, ViewFixtures explosionFixtures)
{
    const auto effect = PlayEffect<RocketEffect>(effectTemplate, rocketFixture->Owner().Position());
    if (effect) {
        effect->rocketFixture = rocketFixture;
        // The position is copied, so the flight does not depend on the cell later. Both the cell
        // and the rocket's fixture must exist when this is called.
        effect->explosionPosition = explosionCell->Position();
        effect->explosionTargets = std::move(explosionPieces);
        effect->explosionFixtures = std::move(explosionFixtures);
        // The gems on the path become this effect's targets; those of the blast are kept back for
        // the flames.
        effect->SetInstanceTargets(std::move(verticalPieces));
    }
    return effect;
}

void RocketEffect::OnFirstRun()
{
    ViewEffect::OnFirstRun();
    rocket = rocketFixture->DetachArt();
    if (rocket) {
        // As a child the art follows the effect's object, which is what OnUpdate moves.
        rocket->SetParent(Owner());
        // It flies over the gems.
        for (const auto& layer : rocket->FindAllInChildren<SetRenderLayer>()) {
            layer->UpdateLayerDetails(RenderLayerTarget::Foreground, 0, SetRenderLayer::KEEP_ORDER);
        }
    }
    for (const PieceHandle& piece : Targets) {
        if (const ObjectHandle art = piece ? piece->DetachArt() : ObjectHandle()) {
            // The gems start to fall together at launch, not as the rocket passes them, and
            // without a push, since the initial velocity is left at zero.
            art->Add<FreeFallEffect>();
        }
    }
}

void RocketEffect::OnUpdate()
{
    if (!rocketIsFlying) {
        return;
    }
    const float step = rocketSpeed * Engine::Time::Delta();
    // Measured before the move: at speed 5 and 0.02 seconds a step is 0.1 cells, so a rocket 0.08
    // cells away lands on the goal in this frame and explodes there.
    const bool arrives = glm::distance(Owner().Position(), explosionPosition) <= step;
    Owner().SetPosition(Engine::MoveTowards(Owner().Position(), explosionPosition, step));
    if (arrives) {
        Explode();
    }
}

void RocketEffect::Explode()
{
    // Stops further updates from exploding again, and lets IsFinished look to the flames instead.
    rocketIsFlying = false;
    flames = PlayEffect(BoardProperties::Instance()->FlameGemDetonationEffect, explosionPosition);
    if (flames) {
        flames->SetInstanceTargets(explosionTargets);
    }
    ThrowFixtures();
    Engine::Destroy(rocket);
}

void RocketEffect::ThrowFixtures() const
{
    Blast blast;
    blast.force = fixtureForce;
    for (const FixtureHandle& fixture : explosionFixtures) {
        if (const ObjectHandle art = fixture ? fixture->DetachArt() : ObjectHandle()) {
            CameraController::LiftAboveDarkness(*art);
            // Enabled at once, so that the art flies without the delay that SwapExplosionEffect
            // keeps between holding and release.
            blast.Hold(*art, blast.VelocityAt(art->Position(), explosionPosition))->SetEnabled(true);
            art->Add<ShardsEffect>();
        }
    }
}

} // namespace Tessarine::View
