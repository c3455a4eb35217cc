/*
 * Drives the board from frame to frame: Update serves the immediate commands and then calls the
 * step that updateFunction points to. Commands lead to matching, matching to drops, and drops back
 * to UpdateCascade, by way of UpdateCascadeInProgress while dirty cells remain. Dirty cells in
 * theCascadeContext and the command queues decide whether the board has settled; only then are
 * hints, idle commands and the idle report considered. Per-move work is tracked by counters that
 * trail lastMoveSubmitted, so each kind catches up at its own point in the cycle. The model
 * changes at once, while the fences passed along hold back what the view plays.
 */
#include "board/model/ModelBoard.h"

#include "app/debug/Profiled.h"
#include "board/model/Arena.h"
#include "board/model/GameUtils.h"
#include "board/model/IBoardHost.h"
#include "board/model/ModelCell.h"
#include "board/model/commands/ICommandFactory.h"
#include "board/model/commands/ITransitionFactory.h"
#include "board/model/damage/DamageComputer.h"
#include "board/model/matching/MatchMaker.h"
#include "board/model/moves/MoveFinder.h"
#include "board/model/recording/BoardLog.h"
#include "board/model/recording/IEffectFactory.h"
#include "board/model/recording/IViewActionFactory.h"
#include "board/model/recording/IViewBlingActionFactory.h"
#include "board/model/spawning/IPieceSpawner.h"
#include "board/model/structures/ModelPiecePlacer.h"
#include "content/descriptors/Descriptors.h"

#include <utility>

namespace Tessarine::Model {
namespace {

/// Without a match or a command, only a loop of portals and slopes keeps the pieces falling for longer.
constexpr int MOST_DROPS_IN_A_ROW = 20;

// Makes the fence wait for both the action that is playing and those queued behind it. A source
// that plays nothing adds only its queue.
void GateOnViewWork(IFenceAction& fence, const IViewActionSource& source)
{
    if (const IViewAction* current = source.CurrentAction(); current && !current->IsFinished()) {
        fence.AddGate(current);
    }
    fence.AddGates(source.ActionQueue());
}

/// The cell nearest to the middle of the box around all of them; the first such on a tie.
ModelCell* MostCentral(const CellList& cells)
{
    // The list must not be empty, since minmax has no result for an empty range. With X from 0 to
    // 3 the doubled middle is 3, so cells at X 1 and X 2 are both 1 away and the earlier one in
    // the list wins.
    const auto [left, right] = std::ranges::minmax(cells, {}, &ModelCell::X);
    const auto [top, bottom] = std::ranges::minmax(cells, {}, &ModelCell::Y);
    // Doubled, so that a middle between two cells is a whole number.
    const int doubledX = left->X + right->X;
    const int doubledY = top->Y + bottom->Y;
    return std::ranges::min(cells, {}, [&](const ModelCell* cell) {
        const int dx = 2 * cell->X - doubledX;
        const int dy = 2 * cell->Y - doubledY;
        return dx * dx + dy * dy;
    });
}

} // namespace

void ModelBoard::Update()
{
    // A paused board serves no immediate commands either; they stay queued until ResumeCascade. A
    // pause that comes during an update takes effect at the next one.
    if (paused) {
        return;
    }
    isUpdating = true;
    UpdateConnectivity();
    // The queue is emptied before the loop, so a command that adds another immediate command
    // doesn't disturb the iteration; the new one runs at the next update.
    for (ICommand* command : std::exchange(pendingImmediateCommands, {})) {
        const Profiled scope = Profiled::Scope("PendingImmediateCommands");
        RunCommand(*command, nullptr);
    }
    // Normally one step. During a last hurrah the steps repeat until it is over, so each of them
    // has to make progress or this loop would not end.
    do {
        (this->*updateFunction)();
    } while (LastHurrah.InProgress());
    isUpdating = false;
}

void ModelBoard::RunCommand(ICommand& command, IBoardEvent* gate)
{
    BoardLog::Tell(command);
    // Set before the command applies, so that a command which calls KeepPortalsClosed while
    // applying keeps its effect.
    mayRestorePortals = true;
    dropsInARow = 0;
    ApplyAll(command.ApplyCommand(gate));
}

bool ModelBoard::HasPendingCommands() const
{
    return !pendingCommands.empty() || !pendingIdleCommands.empty() || !pendingImmediateCommands.empty();
}

bool ModelBoard::IsAtRest() const
{
    // isUpdating is part of the test because a listener may ask in the middle of a step, when
    // isIdled can already be set though the step has more to do.
    return isIdled && !isUpdating && !HasPendingCommands() && !theCascadeContext.HasDirtyCells();
}

void ModelBoard::UpdateCascade()
{
    if (LastHurrah.WantsAnotherPass()) {
        commandFactory->LastHurrah(cells)->Submit();
    }
    // One move is handled per pass. With two moves outstanding, the second waits for the next
    // settled pass. Listeners may submit work here, which is why IsSettled is asked again below.
    if (IsSettled() && lastMoveSequenced < lastMoveSubmitted && !LastHurrah.HasStarted()) {
        RunPostPlayerMove();
    }
    if (IsSettled() && !RunSettledPass()) {
        return;
    }

    // Reached only when there is work, so listeners hear once that the idle state has ended.
    if (std::exchange(isIdled, false)) {
        OnIdle(false, cascadeCounter);
    }
    // Without commands there is nothing to apply, so dirty cells are matched in this same step.
    // With commands, matching waits for the next step.
    if (pendingCommands.empty()) {
        UpdateMatch();
        return;
    }
    // The blocker is read anew for each command: one of them may win the game, and the view then blocks the rest.
    for (ICommand* command : std::exchange(pendingCommands, {})) {
        RunCommand(*command, cascadeBlocker);
    }
    updateFunction = &ModelBoard::UpdateMatch;
}

void ModelBoard::RunPostPlayerMove()
{
    ++lastMoveSequenced;
    with.SpawnSequencer.AdvanceSequenceCount();
    if (with.SpawnInjector) {
        with.SpawnInjector->AdvanceSequenceCount();
    }
    OnPostPlayerMove();
}

/// Answers whether the cascade has more to do.
bool ModelBoard::RunSettledPass()
{
    // Comes before the idle queue is read, so an idle command added in answer to
    // OnNoMovesRemaining can be taken in this same pass.
    LookForMoves();
    // Only one idle command is released per pass. The next must wait until the effects of this one
    // have settled.
    if (!pendingIdleCommands.empty()) {
        pendingCommands.push_back(pendingIdleCommands.front());
        pendingIdleCommands.erase(pendingIdleCommands.begin());
        return true;
    }
    if ((!isIdled || idleReportRequested) && !LastHurrah.InProgress()) {
        ReportIdle();
    }
    // With 5 moves submitted and 4 processed, the cycle goes on though no cell is dirty:
    // UpdateDrops then reaches RunMidCascadePostMoveCommands, which brings the count to 5.
    return lastMovePostMoveProcessed != lastMoveSubmitted;
}

void ModelBoard::LookForMoves()
{
    with.MoveFinder.Update();
    if (with.MoveFinder.NoMovesRemaining(*this)) {
        // A busy cell postpones the report, and a later settled pass searches again.
        if (std::ranges::none_of(cells, &ModelCell::IsBusy)) {
            OnNoMovesRemaining();
        }
    } else if (!hintIssued) {
        PieceList matchPieces;
        if (const std::optional<PossibleMove> move =
                with.MoveFinder.ChooseAvailableMove(with.MoveChooser, matchPieces)) {
            // hintIssued keeps the choice from being repeated at each settled pass; UpdateDrops
            // clears it. If no move was chosen it stays false and the next pass tries again.
            IssueHint(*move, matchPieces);
            hintIssued = true;
        }
    }
}

void ModelBoard::IssueHint(const PossibleMove& move, const PieceList& matchPieces)
{
    IFenceAction* fence = with.ActionFactory.CreateFenceAction(nullptr);
    GateOnViewWork(*fence, *move.A());
    GateOnViewWork(*fence, *move.B());
    for (const ModelPiece* piece : matchPieces) {
        GateOnViewWork(*fence, *piece);
    }
    // The move is copied into the arena because the one passed in is a local of LookForMoves,
    // while the view plays the hint later.
    with.BlingActionFactory.CreateHintBlingAction(fence, with.Memory.New<PossibleMove>(move), matchPieces);

    if (LastHurrah.HasStarted()) {
        return;
    }
    int index = 0;
    for (ModelCell* destination : portalDestinations) {
        // The delays are staggered: with a PortalHintDelay of 0.5 the portals start at 0.5, 1.0
        // and 1.5, and every second one has its spline unflipped.
        const float startDelay = with.Host.PortalHintDelay() * static_cast<float>(index + 1);
        with.BlingActionFactory.CreatePortalHintBlingAction(
            fence, {.PortalDestination = destination, .FlipSpline = index % 2 == 0, .StartDelay = startDelay});
        ++index;
    }
}

void ModelBoard::ReportIdle()
{
    // Both flags change before OnIdle is raised, so listeners see an idle board and can request a
    // further report without it being lost.
    isIdled = true;
    idleReportRequested = false;
    if (hasDisabledPortals && mayRestorePortals && !LastHurrah.IsCompleted()) {
        mayRestorePortals = false;
        hasDisabledPortals = false;
        DirtyConnectivity(nullptr); // The rebuild restores them.
    }
    OnIdle(true, cascadeCounter);
    // Reset only after it was reported, so the next cascade counts from zero.
    cascadeCounter = 0;
}

void ModelBoard::UpdateMatch()
{
    UpdateConnectivity();
    ResolveDirtyCells(matchGate);
    updateFunction = &ModelBoard::UpdateDrops;
}

void ModelBoard::ResolveDirtyCells(IBoardEvent* gate)
{
    MatchList matches;
    const TransitionList transitions = GenerateMatchTransitions(gate, matches);
    // Cleared after the search has read the cells but before the transitions apply, so that cells
    // dirtied by applying them are kept for the next search.
    theCascadeContext.DirtyMatchCells.clear();
    std::vector<std::vector<CellContents>> before;
    for (const BoardMatch& match : matches) {
        before.push_back(ContentsOf(match.Cells));
    }

    const Profiled scope = Profiled::Scope("Apply Transitions");
    ApplyAll(transitions);
    for (std::size_t i = 0; i < matches.size(); ++i) {
        // Under covers that it doesn't open a match changes nothing, and would be made again and again.
        if (ContentsOf(matches[i].Cells) == before[i]) {
            for (ModelCell* cell : matches[i].Cells) {
                theCascadeContext.DirtyMatchCells.Remove(cell);
            }
        }
    }
}

TransitionList ModelBoard::GenerateMatchTransitions(IBoardEvent* gate, MatchList& matches)
{
    const Profiled scope = Profiled::Scope("Match Transitions");
    TransitionList transitions;
    const bool found = with.MatchMaker.GetMatches(theCascadeContext.DirtyMatchCells.Items(), matches);
    if (found) {
        // The counter is passed before it goes up, so the first round of matches after an idle
        // report is resolved with 0, the next with 1.
        DamageComputer damage(*this, *transitionFactory, with.EffectFactory, gate, nullptr, matches, cascadeCounter,
                              damagePostProcessor);
        transitions = damage.ResolveDamage();
        ++cascadeCounter;
        dropsInARow = 0;
    }

    LastHurrah.OnMatchesSearched(found);
    return transitions;
}

void ModelBoard::UpdateDrops()
{
    // The default next step; it is replaced below if cells are still dirty.
    updateFunction = &ModelBoard::UpdateCascade;

    bool piecesChanged = false;
    for (const auto& [key, processor] : postMoveProcessors) {
        const Profiled scope = Profiled::Scope("Post Match Transitions");
        // The result is gathered with |=, which doesn't short-circuit, so each processor runs even
        // after an earlier one changed pieces.
        piecesChanged |= processor->DoPostMatchTransitions(nullptr, nullptr);
    }
    if (piecesChanged) {
        ResolveDirtyCells(cascadeBlocker);
    }

    UpdateConnectivity();
    DropPieces();
    for (const auto& [key, processor] : postMoveProcessors) {
        const Profiled scope = Profiled::Scope("Post Drop Transitions");
        processor->DoPostDropTransitions(cascadeBlocker, nullptr);
    }
    // At most one shuffle per pass, so several outstanding moves are worked off over several
    // passes.
    if (lastMoveShuffled < lastMoveSubmitted && !shuffleMap.empty()) {
        ++lastMoveShuffled;
        ShuffleLanes();
    }

    if (theCascadeContext.HasDirtyCells()) {
        updateFunction = &ModelBoard::UpdateCascadeInProgress;
        with.BlingActionFactory.CreateHintBlingAction(cascadeBlocker, nullptr, {});
    } else {
        RunMidCascadePostMoveCommands();
    }
    hintIssued = false;
}

void ModelBoard::DropPieces()
{
    const Profiled scope = Profiled::Scope("Drop Transitions");
    // The 21st drop in a row is the first to close the portals, and it does so before the pieces
    // fall. The count isn't reset here, so further drops close them again until a match or
    // command.
    if (++dropsInARow > MOST_DROPS_IN_A_ROW) {
        ClosePortals();
    }
    transitionFactory->DropGroupTransition(nullptr, CellsWhere(cells, &ModelCell::IsFillable))->Apply();
}

void ModelBoard::ClosePortals()
{
    for (ModelCell* exit : portalDestinations) {
        exit->DisablePortal();
        MarkHavingDisabledPortals();
    }
}

void ModelBoard::ShuffleLanes()
{
    TransitionList shuffles;
    for (const int layer : GetAllShuffleMovementLayers()) {
        shuffles.push_back(transitionFactory->ShuffleTransition(cascadeBlocker, layer));
    }
    ApplyAll(shuffles);
    UpdateConnectivity();
}

void ModelBoard::UpdateCascadeInProgress()
{
    // A last hurrah doesn't wait for match detection. Staying in this step would keep the loop in
    // Update turning without progress.
    if (theCascadeContext.WantsMatchDetection() || LastHurrah.HasStarted()) {
        updateFunction = &ModelBoard::UpdateCascade;
        RunMidCascadePostMoveCommands();
    }
}

void ModelBoard::RunMidCascadePostMoveCommands()
{
    for (const auto& [key, processor] : postMoveProcessors) {
        processor->DoMidCascadeTransitions(nullptr, nullptr);
    }
    // The processors above run on every call, but the commands below are created once per
    // submitted move. They land in pendingCommands, which the next UpdateCascade serves.
    if (lastMovePostMoveProcessed >= lastMoveSubmitted) {
        return;
    }
    for (ModelPiecePlacer* placer : piecePlacers) {
        placer->CreatePostMoveCommands(*this, pendingCommands);
    }
    for (ModelCell* cell : cells) {
        cell->CreatePostMoveCommands(*this, *commandFactory, pendingCommands);
    }
    ++lastMovePostMoveProcessed;
}

void ModelBoard::UpdateSwap(ModelCell* a, ModelCell* b)
{
    for (const auto& [key, processor] : postMoveProcessors) {
        processor->DoSwapTransitions(nullptr, nullptr, a, b);
    }
}

void ModelBoard::AdvanceTime()
{
    // Steps the counters back instead of submitting a move: with all at 7 they drop to 6, so the
    // per-move work runs once more while LastMoveSubmitted still answers 7.
    --lastMoveShuffled;
    --lastMoveSequenced;
    --lastMovePostMoveProcessed;
    for (const ModelCell* cell : cells) {
        if (cell->Piece) {
            cell->Piece->AdvanceTime();
        }
    }
    for (const auto& [key, processor] : postMoveProcessors) {
        processor->AdvanceTime();
    }
}

void ModelBoard::BlockCascadeProgression(IBoardEvent* blocker)
{
    // An unfinished fence is extended, so whatever already waits on it also waits for the new
    // blocker. A finished one can't hold anything back and is replaced.
    if (!cascadeBlocker || cascadeBlocker->IsFinished()) {
        cascadeBlocker = with.ActionFactory.CreateFenceAction(nullptr);
    }
    cascadeBlocker->AddGate(blocker);
}

IBoardEvent* ModelBoard::GetEntireBoardFence(IBoardEvent* gate)
{
    IFenceAction* fence = with.ActionFactory.CreateFenceAction(gate);
    for (const ModelCell* cell : cells) {
        GateOnViewWork(*fence, *cell);
    }
    return fence;
}

void ModelBoard::DoASlamDunk(IBoardEvent* gate)
{
    // MostCentral needs at least one cell. With no pieces left the host is notified directly, so
    // it hears of the completion either way.
    if (CellList occupied = CellsWhere(cells, &ModelCell::Piece); !occupied.empty()) {
        DetonateEverything(std::move(occupied), gate);
    } else {
        with.Host.NotifyLastHurrahExplosionComplete();
    }
    paused = true;
}

void ModelBoard::DetonateEverything(CellList occupied, IBoardEvent* gate)
{
    ModelCell* initiator = MostCentral(occupied);
    // The initiator is the center, so it is taken out of the list and isn't passed twice.
    std::erase(occupied, initiator);

    GemDetonation finale;
    finale.Center = initiator;
    finale.Detonator = initiator->Piece;
    finale.Cells = std::move(occupied);
    finale.EffectPrefab = with.EffectFactory.GetLastHurrahDetonationPrefab();
    finale.InitiatorColor = Descriptors::dBlue();
    IModelTransition* detonation = transitionFactory->GemDetonationTransition(gate, std::move(finale), 0);
    detonation->Apply();
    with.BlingActionFactory.CreateGenericBlingAction(
        detonation->OutputFence(), [&host = with.Host] { host.NotifyLastHurrahExplosionComplete(); }, false);

    // A missing or finished gate gives way to the cascade blocker, which may itself be null. The
    // fixtures are collected only after the detonation has applied, so those it already removed
    // are not included.
    IBoardEvent* fixtureGate = gate && !gate->IsFinished() ? gate : cascadeBlocker;
    transitionFactory->DestroyAllFixturesTransition(fixtureGate, CellsWhere(cells, &ModelCell::Fixture))->Apply();
}

} // namespace Tessarine::Model
