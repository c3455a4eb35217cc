/*
 * Queues what the game wants to tell the player and runs each piece of news once the event it is
 * fenced on has come far enough. The Create methods fill the queue, and Update, called once per
 * frame, runs what is ready and keeps the rest. The results land in the public fields, where a
 * test reads them. News that leaves no trace there is either queued with an empty callback, so
 * that the board does not count as settled too early, or dropped.
 */
#pragma once

#include "board/model/moves/PossibleMove.h"
#include "board/model/recording/IViewBlingActionFactory.h"
#include "board/model/scheduling/ActionScheduler.h"

#include <functional>
#include <optional>
#include <vector>

namespace Testing {

using namespace Tessarine;

/// A feedback queue that keeps only what the player would learn of the game.
class StandInFeedback final : public IViewBlingActionFactory {
public:
    explicit StandInFeedback(ActionScheduler& scheduler) : scheduler(scheduler) {}

    int Score = 0;
    int GoalProgress = 0;
    std::optional<int> FinalScore;
    bool Won = false;
    // Null until a loss has been reported and its fence has finished. The description is not
    // owned.
    const LossDescription* Loss = nullptr;
    std::optional<Model::PossibleMove> Hint;

    bool IsDrained() const { return waiting.empty(); }

    void Update()
    {
        // Callbacks may queue more feedback, so they run from a second list while the first one
        // takes the additions. Such an addition waits for the next update even if its fence has
        // finished. It can also overtake: if A is ready and adds C while B is not ready, the queue
        // is then C, B.
        current.swap(waiting);
        for (Feedback& feedback : current) {
            if (feedback.IsReady()) {
                feedback.Run();
            } else {
                waiting.push_back(std::move(feedback));
            }
        }
        current.clear();
    }

    IBoardEvent* OutstandingViewActions() override { return scheduler.OutstandingBoardEventsFence(); }

    void CreateGenericBlingAction(IBoardEvent* fence, std::function<void()> notify, bool notifyOnActive) override
    {
        waiting.push_back({fence, notifyOnActive, std::move(notify)});
    }

    void CreateScoreFlyUpBlingAction(IBoardEvent* fence, const CellList&, int, TriggerEvent* onFinished) override
    {
        After(fence, [onFinished] { onFinished->Trigger(); });
    }

    void CreateUpdateScoreBlingAction(IBoardEvent* fence, int scoreDelta) override
    {
        // The final true lets the score count as soon as the fence is active, whereas the news
        // queued through After waits until its fence has finished.
        CreateGenericBlingAction(
            fence, [this, scoreDelta] { Score += scoreDelta; }, true);
    }

    void CreateUpdateGoalBlingAction(IBoardEvent* fence, const GoalDescription*, int goalDelta, bool) override
    {
        CreateGenericBlingAction(
            fence, [this, goalDelta] { GoalProgress += goalDelta; }, true);
    }

    void CreateUpdateLimitBlingAction(IBoardEvent* fence, const LimitDescription*, int, bool) override
    {
        // Nothing to record, but the entry keeps IsDrained false until the fence has finished.
        After(fence, [] {});
    }

    void CreateGameWonBlingAction(IBoardEvent* fence, const LevelDescription*) override
    {
        After(fence, [this] { Won = true; });
    }

    void CreateGameLostBlingAction(IBoardEvent* fence, const LevelDescription*,
                                   const LossDescription* lossDescription) override
    {
        After(fence, [this, lossDescription] { Loss = lossDescription; });
    }

    void CreateScoreRunupBlingAction(IBoardEvent* fence, const std::vector<ChainEvent*>& runupChain) override
    {
        // The list is copied into the callback because the reference may be gone by the time it
        // runs. The events themselves are not copied and must live until then.
        After(fence, [runupChain] {
            for (ChainEvent* step : runupChain) {
                step->ChainTo(CompletedEvent::TheEvent());
            }
        });
    }

    void CreateScoreFinalizedBlingAction(IBoardEvent* fence, bool, int finalScore, int) override
    {
        After(fence, [this, finalScore] { FinalScore = finalScore; });
    }

    void CreateHintBlingAction(IBoardEvent*, const Model::IPossibleMove* move, const Model::PieceList&) override
    {
        // Set at once, without the queue or the fence. The move is rebuilt from its two ends, so
        // the hint outlives the object passed in, and a null move clears an earlier hint.
        Hint = move ? std::optional(Model::PossibleMove(move->A(), move->B())) : std::nullopt;
    }

    void UpdateAccordionStateAction(IBoardEvent* fence, ModelFixture*, bool, int) override
    {
        After(fence, [] {});
    }

    void UpdateAlchemyStateAction(IBoardEvent* fence, ModelCell*, Model::AlchemyStateDescription) override
    {
        After(fence, [] {});
    }

    // From here on nothing is queued, so these calls do not delay settling.
    void CreateScoreBlingAction(IBoardEvent*, const CellList&, int) override {}
    void CreateUpdateLimitTargetBlingAction(IBoardEvent*, const LimitDescription*, int, bool) override {}
    void CreateGamePendingWinBlingAction(IBoardEvent*) override {}
    void CreatePortalHintBlingAction(IBoardEvent*, const PortalHintBlingParameters&) override {}
    void CreateSwapResultBlingAction(IBoardEvent*, bool, ModelCell*, ModelCell*) override {}
    void CreateSwapAudioBlingAction(IBoardEvent*, bool, ModelCell*) override {}
    void CreateCascadeBlingAction(IBoardEvent*) override {}
    void CreateDropFinishedBlingAction(IBoardEvent*, ModelPiece*) override {}
    void CreateHaloGemCollectBlingAction(IBoardEvent*, ModelCell*, const Model::ISpawnablePiece*) override {}
    void SetOrientationBlingAction(IBoardEvent*, ModelPiece*, ModelCell*) override {}
    void AimRocketBlingAction(IBoardEvent*, ModelFixture*, int, float) override {}
    void CreateBoardScreen(IBoardEvent*, const IEffectPrefab*, const CellList&, IViewAction*, float) override {}
    void CreateCellHighlightAction(IBoardEvent*, const IEffectPrefab*, const CellList&, IViewAction*) override {}

private:
    struct Feedback {
        // A null fence is ready at once, though its callback still waits for the next update.
        bool IsReady() const { return !Fence || Fence->IsFinished() || (RunsWhenActive && Fence->IsActive()); }

        const IBoardEvent* Fence;
        bool RunsWhenActive;
        std::function<void()> Run;
    };

    void After(IBoardEvent* fence, std::function<void()> run) { waiting.push_back({fence, false, std::move(run)}); }

    ActionScheduler& scheduler;
    std::vector<Feedback> waiting;
    std::vector<Feedback> current;
};

} // namespace Testing
