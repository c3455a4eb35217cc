/*
 * Turns the model's reports into actions for the board's feedback queue, so that the player sees
 * and hears a result in step with the view. The methods pack their arguments into an action and
 * `Queue` hands it to `ViewBling`, which runs it on a later pass, once it is ready. Model pointers
 * are mostly turned into view handles only then, and tested, as the view may have changed
 * meanwhile. Many lambdas hold this factory or bare pointers, so these must outlive the queued
 * actions.
 */
#include "board/view/feedback/ViewBlingActionFactory.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "audio/SoundManager.h"
#include "board/animation/effects/BoostViewEffects.h"
#include "board/elements/fixtures/AccordionFixture.h"
#include "board/elements/fixtures/OrientationIndicator.h"
#include "board/elements/frame/BoardScreen.h"
#include "board/model/moves/PossibleMove.h"
#include "board/view/BoardViewEvents.h"
#include "board/view/GameStateProxy.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewFixture.h"
#include "board/view/ViewPiece.h"
#include "board/view/effects/Prefabs.h"
#include "board/view/effects/ViewEffect.h"
#include "board/view/feedback/CollectBlingAction.h"
#include "board/view/feedback/PortalHintVisualization.h"
#include "board/view/feedback/ScoreBlingAction.h"
#include "board/view/feedback/ViewBling.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "level/objective/CounterDisplay.h"
#include "shell/hud/Hud.h"

namespace Tessarine::View {

namespace {

using Kestro::Audio::SoundManager;
using When = ViewBlingAction::When;

/// Feedback that sets the stage for a view action, and so also waits until that has its objects.
class ScreenBlingAction final : public GenericBlingAction {
public:
    // Dereferences the action at once, so it must not be null, and it must outlive this object,
    // which keeps a reference.
    ScreenBlingAction(IBoardEvent* fence, IViewAction* screenAction, std::function<void()> show)
        : GenericBlingAction(fence, When::Finished, std::move(show)), screenAction(*screenAction)
    {
    }

    // The cast is reached only for an action that is neither active nor finished. Such an action
    // must also be a `ScheduledAction`, or the cast throws `std::bad_cast`.
    bool IsReady() const override
    {
        // The scheduler may start the action in the very frame in which its objects become free.
        const bool hasItsObjects = screenAction.IsActive() || screenAction.IsFinished() ||
                                   dynamic_cast<const ScheduledAction&>(screenAction).ViewIsReady();
        return GenericBlingAction::IsReady() && hasItsObjects;
    }

private:
    const IViewAction& screenAction;
};

/// False when the view is.
template <class T, class View>
Engine::Handle<T> ComponentOf(Engine::Handle<View> view)
{
    // The word `template` is needed because the type of `Owner()` depends on `View`.
    return view ? view->Owner().template Find<T>() : Engine::Handle<T>();
}

} // namespace

void ViewBlingActionFactory::Queue(std::unique_ptr<ViewBlingAction> action)
{
    board.Bling->AddPendingAction(std::move(action));
}

// For what must follow the view's animation. A null fence makes the action ready at the next pass,
// still not inside this call.
void ViewBlingActionFactory::WhenFinished(IBoardEvent* fence, std::function<void()> run)
{
    Queue(std::make_unique<GenericBlingAction>(fence, When::Finished, std::move(run)));
}

// For what may go along with the animation. A finished fence counts too, as a short one can start
// and end between two passes and would otherwise be missed.
void ViewBlingActionFactory::WhenStarted(IBoardEvent* fence, std::function<void()> run)
{
    Queue(std::make_unique<GenericBlingAction>(fence, When::StartedOrFinished, std::move(run)));
}

IBoardEvent* ViewBlingActionFactory::OutstandingViewActions()
{
    return board.Scheduler().OutstandingBoardEventsFence();
}

void ViewBlingActionFactory::CreateGenericBlingAction(IBoardEvent* fence, std::function<void()> notify,
                                                      bool notifyOnActive)
{
    const When when = notifyOnActive ? When::StartedOrFinished : When::Finished;
    Queue(std::make_unique<GenericBlingAction>(fence, when, std::move(notify)));
}

// The list is copied into the action, so the caller may reuse its own at once.
void ViewBlingActionFactory::CreateScoreBlingAction(IBoardEvent* fence, const CellList& contributingCells, int points)
{
    Queue(std::make_unique<ScoreBlingAction>(board, fence, contributingCells, points));
}

void ViewBlingActionFactory::CreateScoreFlyUpBlingAction(IBoardEvent* fence, const CellList& contributingCells,
                                                         int points, TriggerEvent* onFinished)
{
    Queue(std::make_unique<ScoreFlyUpBlingAction>(board, fence, contributingCells, points, onFinished));
}

// Passes on a difference, not a total: gains of 50 and 30 stay two calls, each in step with its
// own fence.
void ViewBlingActionFactory::CreateUpdateScoreBlingAction(IBoardEvent* fence, int scoreDelta)
{
    WhenStarted(fence, [=, this] { board.GameStateProxy().UpdateScore(scoreDelta); });
}

// Whether the goal is complete is settled by the caller now; the lambda carries that answer and
// does not ask again.
void ViewBlingActionFactory::CreateUpdateGoalBlingAction(IBoardEvent* fence, const GoalDescription* goal, int goalDelta,
                                                         bool isComplete)
{
    WhenStarted(fence, [=, this] { board.GameStateProxy().UpdateGoal(goal, goalDelta, isComplete); });
}

void ViewBlingActionFactory::CreateUpdateLimitBlingAction(IBoardEvent* fence, const LimitDescription* limit,
                                                          int limitDelta, bool shouldWarn)
{
    WhenStarted(fence, [=, this] { board.GameStateProxy().UpdateLimit(limit, limitDelta, shouldWarn); });
}

void ViewBlingActionFactory::CreateUpdateLimitTargetBlingAction(IBoardEvent* fence, const LimitDescription* limit,
                                                                int limitDelta, bool shouldWarn)
{
    WhenStarted(fence, [=, this] { board.GameStateProxy().UpdateLimitTarget(limit, limitDelta, shouldWarn); });
}

// Runs as soon as the fence starts, unlike the final win below, which waits for its end. The proxy
// is told before the app's event goes out.
void ViewBlingActionFactory::CreateGamePendingWinBlingAction(IBoardEvent* fence)
{
    WhenStarted(fence, [this] {
        board.GameStateProxy().NotifyWinGamePending();
        App::EventManager().SendEvent<Events::GameOverWinPending>();
    });
}

// The event names the board's own level, read when the action runs, and not the one passed in.
void ViewBlingActionFactory::CreateGameWonBlingAction(IBoardEvent* fence, const LevelDescription* /*level*/)
{
    WhenFinished(fence, [this] {
        board.GameStateProxy().NotifyWinGame();
        App::EventManager().SendEvent(Events::GameOverWinSequenceCanStart{board.TheLevelDescription});
    });
}

void ViewBlingActionFactory::CreateGameLostBlingAction(IBoardEvent* fence, const LevelDescription* /*level*/,
                                                       const LossDescription* lossDescription)
{
    // The rules only pass the shared asset through; its listeners know it as they know every asset.
    auto* loss = const_cast<LossDescription*>(lossDescription);
    WhenFinished(fence, [this, loss] {
        board.GameStateProxy().NotifyLoseGame(loss);
        App::EventManager().SendEvent(Events::GameOverLossSequenceCanStart{board.TheLevelDescription, loss});
    });
}

// `[=]` copies the whole vector through the reference, so the caller's may go; the events it
// points to must still live when the action runs.
void ViewBlingActionFactory::CreateScoreRunupBlingAction(IBoardEvent* fence, const std::vector<ChainEvent*>& runupChain)
{
    WhenFinished(fence, [=, this] { board.GameStateProxy().NotifyScoreRunupInProgress(runupChain); });
}

void ViewBlingActionFactory::CreateScoreFinalizedBlingAction(IBoardEvent* fence, bool winner, int finalScore, int stars)
{
    WhenFinished(fence, [=, this] { board.GameStateProxy().NotifyScoringFinalized(winner, finalScore, stars); });
}

// Cancels the previous hint, so that one still waiting does not show up after the board has moved
// on. A null move thus withdraws the last hint and queues none.
void ViewBlingActionFactory::CreateHintBlingAction(IBoardEvent* fence, const Model::IPossibleMove* move,
                                                   const Model::PieceList& potentialMatch)
{
    if (outstandingHint) {
        outstandingHint->Cancel();
    }
    if (!move) {
        return;
    }
    // The move is read now and only what its getters return is kept, so it need not live until the
    // action runs. The view handles are looked up at display time.
    const auto display = [this, a = move->A(), b = move->B(), potentialMatch] {
        board.DisplayHint(board.FromHandle(a), board.FromHandle(b), board.FromHandles(potentialMatch));
    };
    auto hint = std::make_unique<GenericBlingAction>(fence, When::Finished, display);
    // Must be taken before the move into the queue, which empties `hint`.
    outstandingHint = hint.get();
    Queue(std::move(hint));
}

void ViewBlingActionFactory::CreatePortalHintBlingAction(IBoardEvent* fence,
                                                         const PortalHintBlingParameters& parameters)
{
    WhenFinished(fence, [=, this] {
        // The win is tested at run time, as it may come after the hint was queued.
        if (const CellHandle exit = board.FromHandle(parameters.PortalDestination); exit && !board.Won()) {
            PortalHintVisualization::ShowLinks(*exit, parameters.FlipSpline, parameters.StartDelay);
        }
    });
}

// Speaks to the app's game state and not to the board's proxy, hence no `this` in the capture. A
// failed swap is also reported only once the fence has finished.
void ViewBlingActionFactory::CreateSwapResultBlingAction(IBoardEvent* fence, bool success, ModelCell* cellA,
                                                         ModelCell* cellB)
{
    WhenFinished(fence, [=] {
        if (success) {
            App::GameState().NotifySwapSuccessful(cellA, cellB);
        } else {
            App::GameState().NotifySwapFailed(cellA, cellB);
        }
    });
}

void ViewBlingActionFactory::CreateSwapAudioBlingAction(IBoardEvent* fence, bool success, ModelCell* cellA)
{
    // `StartedOnly` ties the sound to the motion: a fence that has already finished does not
    // release it, as it would with `WhenStarted`.
    Queue(std::make_unique<GenericBlingAction>(fence, When::StartedOnly, [=, this] {
        const CellHandle cell = board.FromHandle(cellA);
        if (SoundManager* sound = SoundManager::GetInstance(); sound && cell) {
            sound->OnSwap(success, cell->Owner());
        }
    }));
}

void ViewBlingActionFactory::CreateCascadeBlingAction(IBoardEvent* fence)
{
    WhenStarted(fence, [] {
        if (SoundManager* sound = SoundManager::GetInstance()) {
            sound->PlayCascadeEvent();
        }
    });
}

void ViewBlingActionFactory::CreateDropFinishedBlingAction(IBoardEvent* fence, ModelPiece* piece)
{
    WhenFinished(fence, [=, this] {
        if (const PieceHandle view = board.FromHandle(piece)) {
            Kestro::Audio::PlaySound(Kestro::Audio::AudioEventList::PLAY_GEM_DROP_END, view->Owner());
        }
    });
}

// Makes its checks now and not at the fence, so the cell must still hold its piece at the time of
// this call. If the cell has no view or no piece, or the prefab has no sprite renderer, nothing is
// queued.
void ViewBlingActionFactory::CreateHaloGemCollectBlingAction(IBoardEvent* fence, ModelCell* collectedFrom,
                                                             const Model::ISpawnablePiece* piece)
{
    const CellHandle cell = board.FromHandle(collectedFrom);
    const ObjectHandle prefab = piece ? Prefab(*piece) : ObjectHandle();
    if (!cell || !cell->Piece || !prefab) {
        return;
    }
    // The sprite comes from the prefab and not from the piece on the board, so the picture does
    // not depend on how long that piece lasts.
    if (const auto art = prefab->FindInChildren<Engine::SpriteRenderer>()) {
        CreateCollectBlingAction(fence, *collectedFrom, Hud::Instance()->GetCraftingGemTarget(), art->GetSprite(),
                                 board.Bling->haloGemCollectPrefab);
    }
}

void ViewBlingActionFactory::CreateCollectBlingAction(IBoardEvent* fence, const ModelCell& collectedFrom,
                                                      ObjectHandle destination, Engine::Sprite* sprite,
                                                      ObjectHandle effectPrefab)
{
    Queue(std::make_unique<CollectBlingAction>(fence, collectedFrom, destination, sprite, effectPrefab));
}

// The handle is tested when the action runs, so a counter that has gone by then is skipped.
void ViewBlingActionFactory::CreateUpdateCounterBlingAction(IBoardEvent* fence, Engine::Handle<CounterDisplay> counter,
                                                            int countDelta)
{
    WhenStarted(fence, [=] {
        if (counter) {
            counter->IncrementCounter(countDelta);
        }
    });
}

// If either the piece's indicator or the cell to point to is missing at run time, the orientation
// stays as it was.
void ViewBlingActionFactory::SetOrientationBlingAction(IBoardEvent* fence, ModelPiece* piece, ModelCell* pointTo)
{
    WhenFinished(fence, [=, this] {
        const auto indicator = ComponentOf<OrientationIndicator>(board.FromHandle(piece));
        if (const CellHandle cell = board.FromHandle(pointTo); cell && indicator) {
            indicator->SetOrientation(cell->Owner());
        }
    });
}

// Uses the overload that takes a direction and not a target object. The duration is ignored: the
// indicator is set in one call.
void ViewBlingActionFactory::AimRocketBlingAction(IBoardEvent* fence, ModelFixture* fixture, int direction,
                                                  float /*duration*/)
{
    WhenFinished(fence, [=, this] {
        if (const auto indicator = ComponentOf<OrientationIndicator>(board.FromHandle(fixture))) {
            indicator->SetOrientation(direction);
        }
    });
}

void ViewBlingActionFactory::UpdateAccordionStateAction(IBoardEvent* fence, ModelFixture* accordion, bool expanded,
                                                        int movesRemaining)
{
    WhenFinished(fence, [=, this] {
        if (const auto view = ComponentOf<AccordionFixture>(board.FromHandle(accordion))) {
            view->UpdateState(expanded, movesRemaining);
        }
    });
}

// The state is held by value, so later changes to the caller's own do not reach the view.
void ViewBlingActionFactory::UpdateAlchemyStateAction(IBoardEvent* fence, ModelCell* cell,
                                                      Model::AlchemyStateDescription state)
{
    WhenFinished(fence, [=, this] {
        if (const CellHandle view = board.FromHandle(cell)) {
            view->UpdateAlchemyState(state);
        }
    });
}

// Waits for the fence and for the screen action's objects. The cells are turned into view handles
// already here, not when the action runs. Without a prefab nothing is shown; one that exists must
// carry both a `BoardScreen` and a `ViewEffect`.
void ViewBlingActionFactory::CreateBoardScreen(IBoardEvent* fence, const IEffectPrefab* effectPrefab,
                                               const CellList& highlightCells, IViewAction* screenAction,
                                               float duration)
{
    Queue(std::make_unique<ScreenBlingAction>(fence, screenAction, [=, cells = board.FromHandles(highlightCells)] {
        if (const ObjectHandle prefab = Prefab(effectPrefab)) {
            const ObjectHandle screen = Instantiate(prefab);
            screen->Find<BoardScreen>()->FocusCells = cells;
            screen->Find<ViewEffect>()->LockBoardDuration = duration;
        }
    }));
}

// Shares the gate of `CreateBoardScreen`, but hands over the cells alone, through a setter, and
// sets no lock duration. The prefab must carry a `CellHighlightEffect`.
void ViewBlingActionFactory::CreateCellHighlightAction(IBoardEvent* fence, const IEffectPrefab* effectPrefab,
                                                       const CellList& highlightCells, IViewAction* screenAction)
{
    Queue(std::make_unique<ScreenBlingAction>(fence, screenAction, [=, cells = board.FromHandles(highlightCells)] {
        if (const ObjectHandle prefab = Prefab(effectPrefab)) {
            Instantiate(prefab)->Find<CellHighlightEffect>()->SetHighlightCells(cells);
        }
    }));
}

} // namespace Tessarine::View
