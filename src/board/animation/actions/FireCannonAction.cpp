/*
 * Flies the piece in a cannon through a list of recorded targets, then settles it in the last one.
 * The action claims the recorded cells and pieces when it activates, and Hit gives them back one
 * by one as the projectile arrives. OnUpdate advances the flight, and nextTarget marks how far it
 * has come. Once the targets are used up, the action waits for the last cell to be empty before
 * the fired piece is attached there.
 */
#include "board/animation/actions/FireCannonAction.h"

#include "app/Constants.h"
#include "board/animation/effects/EffectSpawning.h"
#include "board/animation/effects/FireCannonProjectileEffect.h"
#include "board/animation/effects/FreeFallEffect.h"
#include "board/elements/camera/CameraController.h"
#include "board/elements/fixtures/RocketFixture.h"
#include "board/view/BoardProperties.h"
#include "engine/physics/Body.h"

namespace Tessarine::View {

using Engine::Vec3;

namespace {

/// Of the kick at the shot.
constexpr float LANDING_KICK_SHARE = 0.65f;
constexpr float TRAIL_FADE_SECONDS = 1.5f;

} // namespace

// The records are kept by reference and not read here, since they are filled later. That is why
// they bypass UseHandle, and why ViewIsReady and ActivateView go through them separately. The list
// must outlive the action.
FireCannonAction::FireCannonAction(ViewBoard& board, IBoardEvent* fence, Model::ModelCell* cannonCell,
                                   Model::ModelFixture* cannon, Model::ModelPiece* pieceToFire,
                                   const std::vector<CannonRecord>& records,
                                   const IEffectPrefab* projectileEffectPrefab)
    : GenericAction(board, fence), cannonCell(UseHandle(cannonCell)), cannon(UseHandle(cannon)),
      pieceToFire(UseHandle(pieceToFire)), records(records), projectileEffectPrefab(projectileEffectPrefab)
{
}

bool FireCannonAction::ViewIsReady() const
{
    return GenericAction::ViewIsReady() && std::ranges::all_of(records, [this](const CannonRecord& record) {
               return IsReady(record.Cell) && (!record.Piece || IsReady(record.Piece));
           });
}

void FireCannonAction::ActivateView()
{
    GenericAction::ActivateView();
    for (const CannonRecord& record : records) {
        // Paired with the releases in Hit, which free each target as soon as it is struck rather
        // than at the end of the action.
        record.Cell->BeginAction(this);
        if (record.Piece) {
            record.Piece->BeginAction(this);
        }
    }
}

void FireCannonAction::OnStart()
{
    const BoardProperties& properties = *BoardProperties::Instance();
    projectile = FromHandle(pieceToFire)->Owner();
    projectile->SetPosition(PositionOf(cannon));
    projectileSpeed = properties.SlingshotInitialSpeed;
    // Must come before KnockNextTargetAway, which takes the spin, gravity and impact force from
    // the projectile effect and does nothing without it.
    DressProjectile();
    if (const auto barrel = FromHandle(cannon).As<RocketFixture>()) {
        barrel->PlayFireAnimation();
    }
    CameraController::Instance()->Kick(properties.SlingshotCameraKick);
    CameraController::Instance()->ShakeForSeconds(properties.SlingshotCameraShake,
                                                  properties.SlingshotCameraShakeDuration);
    KnockNextTargetAway();
}

void FireCannonAction::DressProjectile()
{
    const ObjectHandle effectTemplate = Prefab(projectileEffectPrefab);
    // Without a template or a target the piece flies undressed; later code therefore tests
    // projectileEffect before using it. The check also protects records.front() below.
    if (!effectTemplate || records.empty()) {
        return;
    }
    const ObjectHandle effect = Engine::Instantiate(effectTemplate, projectile);
    effect->SetLocalPosition({});
    effect->SetLayerRecursively(Constants::Instance().RocketLayer);
    projectileEffect = effect->Find<FireCannonProjectileEffect>();
    projectileEffect->SetPrimaryEffect(Engine::Normalized(PositionOf(records.front().Cell) - projectile->Position()));
}

void FireCannonAction::OnUpdate(float deltaTime)
{
    if (IsFlying()) {
        // A view may still occupy the last cell after its piece was told to destroy itself.
        // Finishing waits for that, so that the fired piece does not land on top of it.
        Fly(projectileSpeed * deltaTime);
    } else if (const CellHandle last = LastCell(); !last || !last->Piece) {
        FinishAction();
    }
}

CellHandle FireCannonAction::LastCell() const
{
    return records.empty() ? CellHandle() : FromHandle(records.back().Cell);
}

void FireCannonAction::Fly(float distance)
{
    // One frame can pass several targets. With a distance of 1.0 and the next cell 0.4 away, that
    // cell is hit and the remaining 0.6 is spent towards the one after it.
    while (distance > 0 && IsFlying()) {
        const CannonRecord& target = records[nextTarget];
        const Vec3 way = PositionOf(target.Cell) - projectile->Position();
        const Vec3 direction = Engine::Normalized(way);
        if (projectileEffect) {
            // Gives the effect's physics bodies the velocity of the flight, since the projectile
            // itself is moved by setting its position.
            for (const auto& body : projectileEffect->Owner().FindAllInChildren<Engine::Body>()) {
                body->velocity = direction * projectileSpeed;
            }
        }
        if (distance <= glm::length(way)) {
            projectile->SetPosition(projectile->Position() + direction * distance);
            return;
        }
        Hit(target);
        distance -= glm::length(way);
    }
}

void FireCannonAction::Hit(const CannonRecord& record)
{
    record.Trigger->Trigger();
    record.Cell->ReleaseFromAction();
    if (record.Piece) {
        record.Piece->ReleaseFromAction();
        ViewPiece::DestroyAction(FromHandle(record.Piece));
    }
    ViewFixture::DestroyAction(FromHandle(record.Fixture));

    projectile->SetPosition(PositionOf(record.Cell));
    // Each hit scales the speed: a falloff of 0.9 turns 10 into 9, then 8.1. The rest of the
    // current frame still uses the distance worked out at the old speed.
    projectileSpeed *= BoardProperties::Instance()->SlingshotImpactFalloff;
    ++nextTarget;
    // Needs the advanced nextTarget, so that it throws the piece after the one just hit.
    KnockNextTargetAway();
}

// Throws only the art of the upcoming piece, while the projectile is still on its way. The piece
// itself stays in its cell until Hit destroys it. After the last target there is nothing left to
// throw.
void FireCannonAction::KnockNextTargetAway() const
{
    const PieceHandle piece = IsFlying() ? FromHandle(records[nextTarget].Piece) : PieceHandle();
    const ObjectHandle art = piece && projectileEffect ? piece->DetachArt() : ObjectHandle();
    if (!art) {
        return;
    }
    art->SetLayerRecursively(Constants::Instance().RocketLayer);
    const auto fall = art->Add<FreeFallEffect>();
    fall->SetSpin(projectileEffect->SpinRate);
    fall->SetGravity(projectileEffect->UseGravity);
    fall->EnableCollider(false);
    fall->InitialVelocity = projectileEffect->GetImpactForce();
}

void FireCannonAction::OnFinish()
{
    CameraController::Instance()->Kick(BoardProperties::Instance()->SlingshotCameraKick * LANDING_KICK_SHARE);
    // A shot without targets leaves the piece attached to the cannon's cell.
    if (!records.empty()) {
        FromHandle(cannonCell)->DetachPiece();
    }
    // By now it may have crumbled away, or be on its way along a conveyor.
    if (const CellHandle last = LastCell()) {
        // Attached before the local position is cleared, so that the zero offset is relative to
        // its new place.
        last->AttachPiece(FromHandle(pieceToFire));
        projectile->SetLocalPosition({});
    }
    if (projectileEffect) {
        projectileEffect->HidePrimaryEffect();
        projectileEffect->StopTrailEffect();
        // Destruction is delayed so that the trail, which has just stopped, has time to fade.
        Engine::Destroy(projectileEffect->Owner(), TRAIL_FADE_SECONDS);
    }
}

} // namespace Tessarine::View
