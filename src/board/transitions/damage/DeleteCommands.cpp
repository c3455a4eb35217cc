/*
 * Turns requests to delete cells or set off gems into matches for ResolveDamage, or straight into
 * a transition for a plain deletion. Pieces that should go off are armed with MakeBombBlowUpable
 * before the damage is resolved. PowerGemMatches does not arm anything, so its caller has to.
 */
#include "board/transitions/damage/DeleteCommands.h"

#include "board/model/damage/Keystones.h"
#include "board/transitions/damage/PieceDamage.h"

namespace Tessarine::Model {

DeleteGroupCommand::DeleteGroupCommand(ModelBoard& board, const CellList& cells, bool hammerEffect)
    : AlwaysAcceptedCommand(board, cells), hammerEffect(hammerEffect)
{
}

TransitionList DeleteGroupCommand::ApplyCommand(IBoardEvent* gate)
{
    // MakeMatch reads the first cell, so an empty list has to stop here. No match event is raised
    // for it.
    if (InputCells().empty()) {
        return {};
    }
    const MatchList matches{MakeMatch()};
    for (ModelCell* cell : InputCells()) {
        if (cell->Piece) {
            cell->Piece->MakeBombBlowUpable();
        }
    }

    TransitionList transitions = ResolveDamage(gate, matches);
    OnMatchEvent(board, matches, 1, false);
    return transitions;
}

// Only the first cell is looked at for a cube that needs a colour.
BoardMatch DeleteGroupCommand::MakeMatch() const
{
    BoardMatch match{hammerEffect ? BoardMatch::Type::HammerBoost : BoardMatch::Type::Delete, InputCells()};
    const ModelCell* first = InputCell();
    if (!first->HasDamageBlocker() && first->ContainsCube()) {
        match.Keystone = FirstPlainColoredCell(board.ActiveCells());
    }
    // The keystone is damaged along with the group, though the arming loop goes over the input
    // cells alone.
    if (match.Keystone) {
        match.Cells.push_back(match.Keystone);
    }
    return match;
}

TransitionList DestroyPieceCommand::ApplyCommand(IBoardEvent* gate)
{
    return {Make<DeleteGroupTransition>(gate, InputCells(), 0, 0, nullptr)};
}

DetonateBombCommand::DetonateBombCommand(ModelBoard& board, ModelCell* cell, ModelPiece* theBomb)
    : ModelCommand(board, {cell}), theBomb(theBomb)
{
}

TransitionList DetonateBombCommand::ApplyCommand(IBoardEvent* gate)
{
    // A bomb without an owner is no longer in a cell. Leaving here also avoids drawing a random
    // keystone for it.
    if (!theBomb->Owner) {
        return {};
    }
    ModelCell* keystone = RandomColorKeystone(board.ActiveCells(), board.Randoms());
    theBomb->MakeBombBlowUpable();
    return ResolveDamage(gate, {{BoardMatch::Type::Delete, {theBomb->Owner}, keystone}});
}

MatchList PowerGemMatches(CellSpan initiators, CellSpan colorCells)
{
    if (colorCells.empty()) {
        return {};
    }
    MatchList matches;
    for (ModelCell* initiator : initiators) {
        matches.push_back({BoardMatch::Type::Delete, {initiator}, colorCells.front()});
        // The last colour is never dropped, so `front` stays valid. Three hypercubes with colours
        // A and B get A, B and B; a gem that is not a hypercube uses the front colour and leaves
        // it there.
        if (colorCells.size() > 1 && initiator->ContainsHyperCube()) {
            colorCells = colorCells.subspan(1);
        }
    }
    return matches;
}

} // namespace Tessarine::Model
