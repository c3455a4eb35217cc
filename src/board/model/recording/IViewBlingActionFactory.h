#pragma once

#include "board/model/ModelFwd.h"

#include <functional>
#include <vector>

namespace Tessarine {

namespace Model {
enum class AlchemyStateDescription;
}

/// The hint for one portal destination.
struct PortalHintBlingParameters {
    Model::ModelCell* PortalDestination = nullptr;
    bool FlipSpline = false;
    float StartDelay = 0.0f;
};

/// How the model records one-shot feedback: numbers, sounds, hints, and the game state that the player gets to see.
///
/// Feedback reserves nothing and waits only for its fence (null: no wait).
class IViewBlingActionFactory {
protected:
    using ModelCell = Model::ModelCell;
    using ModelPiece = Model::ModelPiece;
    using ModelFixture = Model::ModelFixture;
    using CellList = Model::CellList;

public:
    virtual ~IViewBlingActionFactory() = default;

    /// A new fence that finishes when all view work recorded so far has.
    virtual IBoardEvent* OutstandingViewActions() = 0;

    /// Calls back when the fence has finished or, with `notifyOnActive`, as soon as it has started.
    virtual void CreateGenericBlingAction(IBoardEvent* fence, std::function<void()> notify, bool notifyOnActive) = 0;

    // Score, goals, limits and the end of the game.
    virtual void CreateScoreBlingAction(IBoardEvent* fence, const CellList& contributingCells, int points) = 0;
    virtual void CreateScoreFlyUpBlingAction(IBoardEvent* fence, const CellList& contributingCells, int points,
                                             TriggerEvent* onFinished) = 0;
    virtual void CreateUpdateScoreBlingAction(IBoardEvent* fence, int scoreDelta) = 0;
    virtual void CreateUpdateGoalBlingAction(IBoardEvent* fence, const GoalDescription* goal, int goalDelta,
                                             bool isComplete) = 0;
    virtual void CreateUpdateLimitBlingAction(IBoardEvent* fence, const LimitDescription* limit, int limitDelta,
                                              bool shouldWarn) = 0;
    virtual void CreateUpdateLimitTargetBlingAction(IBoardEvent* fence, const LimitDescription* limit, int limitDelta,
                                                    bool shouldWarn) = 0;
    virtual void CreateGamePendingWinBlingAction(IBoardEvent* fence) = 0;
    virtual void CreateGameWonBlingAction(IBoardEvent* fence, const LevelDescription* level) = 0;
    virtual void CreateGameLostBlingAction(IBoardEvent* fence, const LevelDescription* level,
                                           const LossDescription* lossDescription) = 0;
    virtual void CreateScoreRunupBlingAction(IBoardEvent* fence, const std::vector<ChainEvent*>& runupChain) = 0;
    virtual void CreateScoreFinalizedBlingAction(IBoardEvent* fence, bool winner, int finalScore, int stars) = 0;

    // Hints.
    /// Withdraws every hint that still waits; without a move that is all it does.
    virtual void CreateHintBlingAction(IBoardEvent* fence, const Model::IPossibleMove* move,
                                       const Model::PieceList& potentialMatch) = 0;
    virtual void CreatePortalHintBlingAction(IBoardEvent* fence, const PortalHintBlingParameters& parameters) = 0;

    // Moves and cascades.
    virtual void CreateSwapResultBlingAction(IBoardEvent* fence, bool success, ModelCell* cellA, ModelCell* cellB) = 0;
    virtual void CreateSwapAudioBlingAction(IBoardEvent* fence, bool success, ModelCell* cellA) = 0;
    virtual void CreateCascadeBlingAction(IBoardEvent* fence) = 0;
    virtual void CreateDropFinishedBlingAction(IBoardEvent* fence, ModelPiece* piece) = 0;
    virtual void CreateHaloGemCollectBlingAction(IBoardEvent* fence, ModelCell* collectedFrom,
                                                 const Model::ISpawnablePiece* piece) = 0;

    // Board elements and boosts.
    virtual void SetOrientationBlingAction(IBoardEvent* fence, ModelPiece* piece, ModelCell* pointTo) = 0;
    virtual void AimRocketBlingAction(IBoardEvent* fence, ModelFixture* fixture, int direction, float duration) = 0;
    virtual void UpdateAccordionStateAction(IBoardEvent* fence, ModelFixture* accordion, bool expanded,
                                            int movesRemaining) = 0;
    virtual void UpdateAlchemyStateAction(IBoardEvent* fence, ModelCell* cell,
                                          Model::AlchemyStateDescription state) = 0;
    /// These two also wait until the objects of `screenAction` are free for it.
    virtual void CreateBoardScreen(IBoardEvent* fence, const IEffectPrefab* effectPrefab,
                                   const CellList& highlightCells, IViewAction* screenAction, float duration) = 0;
    virtual void CreateCellHighlightAction(IBoardEvent* fence, const IEffectPrefab* effectPrefab,
                                           const CellList& highlightCells, IViewAction* screenAction) = 0;
};

} // namespace Tessarine
