#pragma once

#include "board/animation/actions/GenericAction.h"
#include "board/model/recording/ActionRecords.h"

namespace Tessarine::View {

class FireCannonProjectileEffect;

/// A cannon's shot: the piece in it flies along a line of cells, smashes what is there, and rests in the last.
class FireCannonAction final : public GenericAction<> {
public:
    /// The model fills the records afterwards, nearest first, and queues the action on their cells and pieces.
    FireCannonAction(ViewBoard& board, IBoardEvent* fence, Model::ModelCell* cannonCell, Model::ModelFixture* cannon,
                     Model::ModelPiece* pieceToFire, const std::vector<CannonRecord>& records,
                     const IEffectPrefab* projectileEffectPrefab);

    bool ViewIsReady() const override;

private:
    void ActivateView() override;
    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnFinish() override;

    void DressProjectile();
    void Fly(float distance);
    void Hit(const CannonRecord& record);
    void KnockNextTargetAway() const;
    /// False for a shot that has nowhere to go, and once the cell has crumbled away.
    CellHandle LastCell() const;
    bool IsFlying() const { return projectile && nextTarget < records.size(); }

    Model::ModelCell* cannonCell;
    Model::ModelFixture* cannon;
    Model::ModelPiece* pieceToFire;
    const std::vector<CannonRecord>& records;
    const IEffectPrefab* projectileEffectPrefab;
    ObjectHandle projectile;
    Engine::Handle<FireCannonProjectileEffect> projectileEffect;
    std::size_t nextTarget = 0;
    float projectileSpeed = 0;
};

} // namespace Tessarine::View
