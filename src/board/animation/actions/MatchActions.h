#pragma once

#include "board/animation/Motion.h"
#include "board/animation/actions/GenericAction.h"
#include "board/animation/effects/EffectSpawning.h"
#include "board/view/BoardProperties.h"

// What a match does to its pieces and to the fixtures around it.
namespace Tessarine::View {

/// Shrinks a group of pieces away, under an effect if it is given one.
class DeleteGroupAction final : public GenericAction<IDamageAction> {
public:
    DeleteGroupAction(ViewBoard& board, IBoardEvent* fence, const Model::CellList& cells,
                      const Model::PieceList& pieces, int cascadeNumber, const IEffectPrefab* effectPrefab);

    IBoardEvent* SplosionTrigger() override { return &effectChainEvent; }

private:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnFinish() override { DestroyViews(pieces); }

    const BoardProperties::ShrinkDescription& Shrink() const;

    Model::PieceList pieces;
    Model::CellList cells;
    int cascadeNumber;
    const IEffectPrefab* effectPrefab;
    EffectHandle effect;
    ChainEvent effectChainEvent;
    float activeTime = 0;
};

/// Draws pieces into the cell in which a special gem is made.
class CombineGroupAction final : public GenericAction<IDamageAction> {
public:
    CombineGroupAction(ViewBoard& board, IBoardEvent* fence, const Model::CellList& cells,
                       const Model::PieceList& pieces, Model::ModelCell* toCell);

    IBoardEvent* SplosionTrigger() override { return &hasStarted; }

private:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnFinish() override { DestroyViews(pieces); }

    Model::PieceList pieces;
    Model::ModelCell* toCell;
    HasStartedEvent hasStarted{this};
    std::vector<Slide> slides;
    float activeTime = 0;
};

/// Shows a hit on some fixtures and breaks others.
class DamageFixturesAction final : public GenericAction<> {
public:
    DamageFixturesAction(ViewBoard& board, IBoardEvent* fence, const Model::FixtureList& damaged,
                         const Model::FixtureList& destroyed);

private:
    void OnStart() override;
    void OnFinish() override;

    Model::FixtureList damagedFixtures;
    Model::FixtureList destroyedFixtures;
};

} // namespace Tessarine::View
