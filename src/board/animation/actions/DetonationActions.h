#pragma once

#include "board/animation/actions/GenericAction.h"
#include "board/animation/effects/EffectSpawning.h"
#include "board/model/recording/ActionRecords.h"

// The actions that blow pieces up. Each starts its effects, waits for them, and removes what they have hit.
namespace Tessarine::View {

/// A special gem going off over its cells, after the effect of whatever set it off.
class GemDetonationAction final : public GenericAction<IDamageAction> {
public:
    GemDetonationAction(ViewBoard& board, IBoardEvent* fence, const GemDetonation& detonation,
                        const Model::PieceList& spokes);

    bool ViewIsReady() const override;
    IBoardEvent* SplosionTrigger() override { return &damageTrigger; }

private:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnFinish() override;

    void Detonate();

    GemDetonation detonation;
    Model::PieceList spokes;
    Engine::Vec3 center{};
    EffectHandle causeEffect;
    EffectHandle effect;
    bool hasDetonated = false;
    ChainEvent damageTrigger;
};

/// Two special gems swapped into each other. The board is dark from the moment it is recorded.
class SwapDetonationAction final : public GenericAction<IDamageAction> {
public:
    SwapDetonationAction(ViewBoard& board, IBoardEvent* fence, const Model::IAutoSwapMatch& swapAutoMatch,
                         const Model::PieceList& destroyedPieces, Model::PieceList indestructiblePieces,
                         Model::PieceList childDetonations);

    IBoardEvent* SplosionTrigger() override { return &damageTrigger; }

private:
    /// Where a list of effects plays, and for whom.
    struct Staging {
        Engine::Vec3 position{};
        PieceHandle initiator;
        PieceHandle instigator;
        bool isTurned = false;
    };

    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnFinish() override;

    void PlayEffects(const std::vector<const IEffectPrefab*>& prefabs, const Staging& staging);

    const Model::IAutoSwapMatch& swapAutoMatch;
    Model::PieceList destroyedPieces;
    Model::PieceList indestructiblePieces;
    Model::PieceList childDetonations;
    Model::ModelPiece* swappedPiece;
    Model::ModelPiece* partnerPiece;
    Model::ModelCell* cellA;
    Model::ModelCell* cellB;
    std::vector<EffectHandle> effects;
    ChainEvent damageTrigger;
};

/// The wild bull trampling some cells. It only throws the pieces' art; other actions remove the pieces.
class ExplosionAction final : public GenericAction<> {
public:
    ExplosionAction(ViewBoard& board, IBoardEvent* fence, const Model::CellList& cells,
                    const IEffectPrefab* effectPrefab, float delay);

private:
    void OnStart() override { board.DisableControl(); }
    void OnUpdate(float deltaTime) override;
    void OnFinish() override { board.EnableControl(); }

    void Explode();

    /// Those whose pieces the model is about to destroy. A shielded gem stays, and must keep its art.
    Model::CellList doomedCells;
    const IEffectPrefab* effectPrefab;
    Countdown delay;
    EffectHandle effect;
    bool hasExploded = false;
};

/// A rocket flying to its target and exploding there.
class LightRocketAction final : public GenericAction<> {
public:
    LightRocketAction(ViewBoard& board, IBoardEvent* fence, Model::ModelFixture* rocket,
                      Model::ModelCell* explosionCell, const Model::PieceList& verticalPieces,
                      const Model::PieceList& explosionPieces, const Model::FixtureList& explosionFixtures);

private:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnFinish() override;

    Model::ModelFixture* rocket;
    Model::ModelCell* explosionCell;
    /// Those on the rocket's path.
    Model::PieceList verticalPieces;
    Model::PieceList explosionPieces;
    Model::FixtureList explosionFixtures;
    EffectHandle effect;
};

} // namespace Tessarine::View
