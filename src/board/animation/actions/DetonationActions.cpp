/*
 * Plays detonations and ties the damage they do to what is seen. Constructors hold the pieces and
 * cells involved, views are handed to the effects as targets, and the actions finish when their
 * effects are over. In gem and swap detonations, damageTrigger follows an effect's visual event
 * and is chained to a completed event in OnFinish, so damage does not depend on an effect having
 * appeared. Views of destroyed pieces are removed at the end, since the effects still work on them
 * until then.
 */
#include "board/animation/actions/DetonationActions.h"

#include "board/animation/effects/ExplosionEffects.h"
#include "board/animation/effects/RocketEffect.h"
#include "board/animation/effects/SwapDetonationEffect.h"
#include "board/elements/camera/CameraController.h"
#include "board/model/GameUtils.h"
#include "board/model/ModelCell.h"
#include "board/model/damage/ISwapEvaluator.h"
#include "board/view/BoardProperties.h"

#include <algorithm>

namespace Tessarine::View {

namespace {

/// Far up and to the right, so that trampled gems drift the way the bull runs.
constexpr Engine::Vec3 BULL_EXPLOSION_CENTER{50, 50, 50};
// Turns the middle effect of a swap by 90 degrees about z when the two cells lie in one row.
constexpr Engine::Vec3 QUARTER_TURN{0, 0, 90};

} // namespace

// ChildDetonations are not held here: they are targets for the effect and this action does not
// destroy them.
GemDetonationAction::GemDetonationAction(ViewBoard& board, IBoardEvent* fence, const GemDetonation& detonation,
                                         const Model::PieceList& spokes)
    : GenericAction(board, fence), detonation(detonation), spokes(UseHandles(spokes))
{
    if (detonation.Detonator) {
        UseHandle(detonation.Detonator);
        UseHandle(detonation.Center);
    }
    UseHandles(detonation.Cells);
}

// The centre is checked on its own because the constructor holds it explicitly only together with
// a detonator. A centre that is gone counts as ready, or the action would wait for a view that
// cannot come.
bool GemDetonationAction::ViewIsReady() const
{
    return GenericAction::ViewIsReady() && (board.IsBound(detonation.Center) || IsGone(detonation.Center));
}

void GemDetonationAction::OnStart()
{
    // Kept for Detonate, which may run many frames later, when the cell may no longer be there.
    center = PositionOf(detonation.Center);
    causeEffect = PlayEffect(detonation.CausePrefab, center);
    // With a cause effect the detonation waits for that effect's visual event; without one it
    // happens at once.
    if (causeEffect) {
        causeEffect->SetInstanceTargets({FromHandle(detonation.Detonator)});
    } else {
        Detonate();
    }
}

void GemDetonationAction::OnUpdate(float /*deltaTime*/)
{
    if (!hasDetonated) {
        // The handle is tested again because the cause effect may vanish before its event, and the
        // detonation must still follow.
        if (!causeEffect || causeEffect->IsVisualEventTriggered()) {
            Detonate();
        }
    } else if (IsOver(effect)) {
        FinishAction();
    }
}

void GemDetonationAction::Detonate()
{
    // Set before anything can return, so a detonation without an effect is not tried again on each
    // update.
    hasDetonated = true;
    effect = PlayEffect(detonation.EffectPrefab, center);
    if (!effect) {
        return;
    }
    effect->SetInstanceTargets(FromHandles(spokes));
    effect->SetEffectTargets(FromHandles(detonation.ChildDetonations));
    effect->SetInitiator(FromHandle(detonation.Detonator));
    if (detonation.InitiatorColor) {
        effect->SetInstanceColor(BoardProperties::Instance()->ColorFromDescriptor(detonation.InitiatorColor));
    }
    damageTrigger.ChainTo(effect->VisualEvent());
}

void GemDetonationAction::OnFinish()
{
    DestroyViews(spokes);
    ViewPiece::DestroyAction(FromHandle(detonation.Detonator));
    // Detonate chains nothing when it gets no effect; this lets the damage go ahead in that case
    // too.
    damageTrigger.ChainTo(CompletedEvent::TheEvent());
}

// Indestructible pieces and child detonations are stored but not held, and OnFinish leaves them
// alone.
SwapDetonationAction::SwapDetonationAction(ViewBoard& board, IBoardEvent* fence,
                                           const Model::IAutoSwapMatch& swapAutoMatch,
                                           const Model::PieceList& destroyedPieces,
                                           Model::PieceList indestructiblePieces, Model::PieceList childDetonations)
    : GenericAction(board, fence), swapAutoMatch(swapAutoMatch), destroyedPieces(UseHandles(destroyedPieces)),
      indestructiblePieces(std::move(indestructiblePieces)), childDetonations(std::move(childDetonations)),
      swappedPiece(UseHandle(swapAutoMatch.SwappedPiece())), partnerPiece(UseHandle(swapAutoMatch.PartnerPiece())),
      cellA(UseHandle(swapAutoMatch.CellA())), cellB(UseHandle(swapAutoMatch.CellB()))
{
    // The dark begins when the swap is recorded, not when it starts to play. EndDark in OnFinish
    // is its other half.
    CameraController::BeginDark();
}

void SwapDetonationAction::OnStart()
{
    const PieceHandle swapped = FromHandle(swappedPiece);
    const PieceHandle partner = FromHandle(partnerPiece);
    const CellHandle a = FromHandle(cellA);
    const CellHandle b = FromHandle(cellB);
    // Halfway between the two cells: for x of 2 and 3 that is 2.5.
    const Engine::Vec3 middle = Engine::Lerp(a->Position(), b->Position(), 0.5f);

    // The calls come in pairs with the two pieces' roles exchanged, so that each side's effects
    // see their own piece first and the other as its counterpart.
    PlayEffects(swapAutoMatch.EffectsSwappedPiece(), {PositionOf(swappedPiece), swapped, partner});
    PlayEffects(swapAutoMatch.EffectsPartnerPiece(), {PositionOf(partnerPiece), partner, swapped});
    PlayEffects(swapAutoMatch.EffectsCellA(), {a->Position(), a->Piece, b->Piece});
    PlayEffects(swapAutoMatch.EffectsCellB(), {b->Position(), b->Piece, a->Piece});
    // Cells with the same Y are side by side, and only then is the middle effect turned.
    PlayEffects(swapAutoMatch.EffectsSwapMiddle(), {middle, b->Piece, a->Piece, a->Y == b->Y});
}

void SwapDetonationAction::PlayEffects(const std::vector<const IEffectPrefab*>& prefabs, const Staging& staging)
{
    for (const IEffectPrefab* prefab : prefabs) {
        const auto effect = PlayEffect<SwapDetonationEffect>(prefab, staging.position);
        // A prefab that yields no SwapDetonationEffect is passed over, so the list holds only
        // effects that were really made.
        if (!effect) {
            continue;
        }
        if (staging.isTurned) {
            effect->Owner().SetEuler(QUARTER_TURN);
        }
        effect->SetInstanceTargets(FromHandles(destroyedPieces));
        effect->SetInstanceIndestructibleTargets(FromHandles(indestructiblePieces));
        effect->SetEffectTargets(FromHandles(childDetonations));
        effect->SetInitiator(staging.initiator);
        effect->SetInstigator(staging.instigator);
        damageTrigger.ChainTo(effect->VisualEvent());
        effects.push_back(effect);
    }
}

void SwapDetonationAction::OnUpdate(float /*deltaTime*/)
{
    // True for an empty list as well, so a swap without effects ends on its first update.
    if (std::ranges::all_of(effects, IsOver)) {
        FinishAction();
    }
}

void SwapDetonationAction::OnFinish()
{
    CameraController::EndDark();
    DestroyViews(destroyedPieces);
    DestroyViews({swappedPiece, partnerPiece});
    damageTrigger.ChainTo(CompletedEvent::TheEvent());
}

// The doomed cells are picked at recording, by what they hold at that time. All the given cells
// are held, including those that were not picked.
ExplosionAction::ExplosionAction(ViewBoard& board, IBoardEvent* fence, const Model::CellList& cells,
                                 const IEffectPrefab* effectPrefab, float delay)
    : GenericAction(board, fence), doomedCells(Model::CellsWhere(cells, &Model::ModelCell::HasMatchDestructablePiece)),
      effectPrefab(effectPrefab), delay(delay)
{
    UseHandles(cells);
}

void ExplosionAction::OnUpdate(float deltaTime)
{
    if (delay.Waits(deltaTime)) {
        return;
    }
    // The flag lets the explosion happen once, on the first update after the delay; later updates
    // only wait for the effect.
    if (!std::exchange(hasExploded, true)) {
        Explode();
    }
    if (IsOver(effect)) {
        FinishAction();
    }
}

void ExplosionAction::Explode()
{
    effect = PlayEffect<BullExplosionEffect>(effectPrefab, BULL_EXPLOSION_CENTER);
    if (!effect) {
        return;
    }
    ViewPieces targets;
    // Views are looked up at the moment of the explosion. If one of three doomed cells has lost
    // its piece by then, the effect gets two targets.
    for (const CellHandle& cell : FromHandles(doomedCells)) {
        if (cell && cell->Piece) {
            targets.push_back(cell->Piece);
        }
    }
    effect->SetInstanceTargets(std::move(targets));
}

LightRocketAction::LightRocketAction(ViewBoard& board, IBoardEvent* fence, Model::ModelFixture* rocket,
                                     Model::ModelCell* explosionCell, const Model::PieceList& verticalPieces,
                                     const Model::PieceList& explosionPieces,
                                     const Model::FixtureList& explosionFixtures)
    : GenericAction(board, fence), rocket(UseHandle(rocket)), explosionCell(UseHandle(explosionCell)),
      verticalPieces(UseHandles(verticalPieces)), explosionPieces(UseHandles(explosionPieces)),
      explosionFixtures(UseHandles(explosionFixtures))
{
}

// The whole show is left to the effect, which gets the views as they are at the start.
void LightRocketAction::OnStart()
{
    effect = RocketEffect::Create(BoardProperties::Instance()->RocketEffectPrefab, FromHandle(rocket),
                                  FromHandle(explosionCell), FromHandles(verticalPieces), FromHandles(explosionPieces),
                                  FromHandles(explosionFixtures));
}

void LightRocketAction::OnUpdate(float /*deltaTime*/)
{
    if (IsOver(effect)) {
        FinishAction();
    }
}

// Pieces and rocket go only now, as the effect was given their views. The explosion's fixtures
// were given to it as well but are not destroyed here.
void LightRocketAction::OnFinish()
{
    DestroyViews(explosionPieces);
    DestroyViews(verticalPieces);
    ViewFixture::DestroyAction(FromHandle(rocket));
}

} // namespace Tessarine::View
