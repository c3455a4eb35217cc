/*
 * Turns requests from the model into view actions for one board. The model calls through
 * `IViewBlingActionFactory` and so needs no view types; each request brings a fence event along
 * with the data that its feedback shows. The methods share two pieces of state: the board, and a
 * handle to the hint that may still be waiting. Actions are handed to `Queue` as unique pointers,
 * so ownership leaves the method that built them. The factory holds the board by reference and
 * must not be used after the board is gone.
 */
#pragma once

#include "board/model/recording/IViewBlingActionFactory.h"
#include "board/view/ViewFwd.h"
#include "board/view/feedback/ViewBlingAction.h"

#include <memory>

namespace Engine {
class Sprite;
} // namespace Engine

namespace Tessarine {
class CounterDisplay;
} // namespace Tessarine

namespace Tessarine::View {

/// Puts the feedback that the model records on the board's feedback queue.
class ViewBlingActionFactory final : public IViewBlingActionFactory {
public:
    // Explicit, so a `ViewBoard` never turns into a factory by an implicit conversion. The
    // reference is bound here for good, so another board needs another factory.
    explicit ViewBlingActionFactory(ViewBoard& board) : board(board) {}

    IBoardEvent* OutstandingViewActions() override;
    // The callback comes by value, and the `std::function` owns copies of what it captured by
    // value. Anything captured by reference must still exist when the callback runs.
    void CreateGenericBlingAction(IBoardEvent* fence, std::function<void()> notify, bool notifyOnActive) override;
    void CreateScoreBlingAction(IBoardEvent* fence, const CellList& contributingCells, int points) override;
    // `onFinished` is a plain pointer, so the signature passes no ownership of the event and does
    // not keep it alive.
    void CreateScoreFlyUpBlingAction(IBoardEvent* fence, const CellList& contributingCells, int points,
                                     TriggerEvent* onFinished) override;
    // Takes a change to the score, whereas `CreateScoreFinalizedBlingAction` takes the score
    // itself.
    void CreateUpdateScoreBlingAction(IBoardEvent* fence, int scoreDelta) override;
    void CreateUpdateGoalBlingAction(IBoardEvent* fence, const GoalDescription* goal, int goalDelta,
                                     bool isComplete) override;
    void CreateUpdateLimitBlingAction(IBoardEvent* fence, const LimitDescription* limit, int limitDelta,
                                      bool shouldWarn) override;
    void CreateUpdateLimitTargetBlingAction(IBoardEvent* fence, const LimitDescription* limit, int limitDelta,
                                            bool shouldWarn) override;
    void CreateGamePendingWinBlingAction(IBoardEvent* fence) override;
    void CreateGameWonBlingAction(IBoardEvent* fence, const LevelDescription* level) override;
    void CreateGameLostBlingAction(IBoardEvent* fence, const LevelDescription* level,
                                   const LossDescription* lossDescription) override;
    // The vector comes by reference and its events by plain pointer, so work that is put off past
    // this call needs its own copy of the list.
    void CreateScoreRunupBlingAction(IBoardEvent* fence, const std::vector<ChainEvent*>& runupChain) override;
    void CreateScoreFinalizedBlingAction(IBoardEvent* fence, bool winner, int finalScore, int stars) override;
    void CreateHintBlingAction(IBoardEvent* fence, const Model::IPossibleMove* move,
                               const Model::PieceList& potentialMatch) override;
    void CreatePortalHintBlingAction(IBoardEvent* fence, const PortalHintBlingParameters& parameters) override;
    void CreateSwapResultBlingAction(IBoardEvent* fence, bool success, ModelCell* cellA, ModelCell* cellB) override;
    void CreateSwapAudioBlingAction(IBoardEvent* fence, bool success, ModelCell* cellA) override;
    void CreateCascadeBlingAction(IBoardEvent* fence) override;
    void CreateDropFinishedBlingAction(IBoardEvent* fence, ModelPiece* piece) override;
    void CreateHaloGemCollectBlingAction(IBoardEvent* fence, ModelCell* collectedFrom,
                                         const Model::ISpawnablePiece* piece) override;
    void SetOrientationBlingAction(IBoardEvent* fence, ModelPiece* piece, ModelCell* pointTo) override;
    void AimRocketBlingAction(IBoardEvent* fence, ModelFixture* fixture, int direction, float duration) override;
    void UpdateAccordionStateAction(IBoardEvent* fence, ModelFixture* accordion, bool expanded,
                                    int movesRemaining) override;
    void UpdateAlchemyStateAction(IBoardEvent* fence, ModelCell* cell, Model::AlchemyStateDescription state) override;
    void CreateBoardScreen(IBoardEvent* fence, const IEffectPrefab* effectPrefab, const CellList& highlightCells,
                           IViewAction* screenAction, float duration) override;
    void CreateCellHighlightAction(IBoardEvent* fence, const IEffectPrefab* effectPrefab,
                                   const CellList& highlightCells, IViewAction* screenAction) override;

    // These two name objects of the HUD, so they are not the model's to record.
    /// Flies `effectPrefab`, whose `Image` shows the sprite, from the cell to the destination.
    void CreateCollectBlingAction(IBoardEvent* fence, const ModelCell& collectedFrom, ObjectHandle destination,
                                  Engine::Sprite* sprite, ObjectHandle effectPrefab);
    // The counter is passed as a handle and not as a reference, in contrast to the cell of
    // `CreateCollectBlingAction`.
    void CreateUpdateCounterBlingAction(IBoardEvent* fence, Engine::Handle<CounterDisplay> counter, int countDelta);

private:
    // Takes the action over. The caller's pointer is null after the move, so a handle that is
    // still needed, such as one for `outstandingHint`, has to be taken before the call.
    void Queue(std::unique_ptr<ViewBlingAction> action);
    void WhenFinished(IBoardEvent* fence, std::function<void()> run);
    void WhenStarted(IBoardEvent* fence, std::function<void()> run);

    // A reference member also rules out assigning one factory to another.
    ViewBoard& board;
    /// Each hint withdraws the one before it, so at most one waits.
    Engine::Handle<ViewBlingAction> outstandingHint;
};

} // namespace Tessarine::View
