/*
 * Rearranges pieces among a set of cells, either to bring back a possible move or because the
 * player asked for it. A planner works out the complete arrangement first; only then are the
 * actions recorded and the model's pieces moved. An automatic scramble that finds no arrangement
 * with a move leaves the pieces alone and reports the failure.
 */
#include "board/transitions/moving/Scramble.h"

#include "board/transitions/moving/ScramblePlanner.h"

namespace Tessarine::Model {

ScrambleTransition::ScrambleTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells,
                                       ScrambleOptions options, IBoardStage& stage)
    : ModelTransition(inputFence, board, std::move(cells)), options(std::move(options)), stage(stage)
{
}

void ScrambleTransition::OnApply()
{
    ScramblePlanner planner(inputCells, options.NoScrambleDescriptors, board.Randoms());
    if (const std::optional<PieceMoveMap> arrangement = planner.ArrangeWithMove()) {
        Rearrange(*arrangement);
    } else if (options.PlayerInvoked) {
        // The same planner can be used again: a failed ArrangeWithMove gives up before it assigns
        // anything.
        Rearrange(planner.ArrangeAtRandom());
    } else {
        board.NotifyScrambleFailed(this);
    }
}

void ScrambleTransition::Rearrange(const PieceMoveMap& arrangement)
{
    CellList cells;
    for (const auto& [cell, piece] : arrangement) {
        cells.push_back(cell);
    }

    IViewAction* reparent = AddAction(ActionFactory().CreateReparentAction(inputFence, arrangement));
    IViewAction* scramble = AddAction(ActionFactory().CreateScrambleAction(reparent, cells, options.PlayerInvoked,
                                                                           options.EffectPrefab, options.CenterCell));
    // Matches are held back until the scramble has been shown, although the model is rearranged
    // right away below.
    board.HoldMatchesUntil(scramble);
    if (!options.PlayerInvoked) {
        // Or the gems could fall on, out of their new move, and be scrambled for ever.
        board.KeepPortalsClosed();
        BlingFactory().CreateGenericBlingAction(
            scramble, [this] { stage.NotifyScrambleBegin(); }, true);
    }

    // Every cell is emptied before any is filled, since targets overlap: if two cells trade
    // pieces, the first would otherwise receive its new piece while still holding the old.
    for (ModelCell* cell : cells) {
        cell->DetachPiece();
    }
    for (const auto& [cell, piece] : arrangement) {
        cell->AttachPiece(piece);
    }
    board.SubmitDirtyCells(cells);
}

ScrambleCommand::ScrambleCommand(ModelBoard& board, const CellList& cells, ScrambleOptions options, IBoardStage& stage)
    : AlwaysAcceptedCommand(board, cells), options(std::move(options)), stage(stage)
{
}

TransitionList ScrambleCommand::ApplyCommand(IBoardEvent* gate)
{
    return {Make<ScrambleTransition>(gate, InputCells(), options, stage)};
}

} // namespace Tessarine::Model
