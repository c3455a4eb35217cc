/*
 * Picks a random cell from its list, asks the spawner for a piece to go there and issues a command
 * to place it. Cells and placers refer to each other, so both lists have to change together, which
 * `AddMe` and `RemoveMe` take care of.
 */
#include "board/model/structures/ModelPiecePlacer.h"

#include "board/model/IBoardHost.h"
#include "board/model/IModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/Randoms.h"
#include "board/model/commands/ICommandFactory.h"
#include "board/model/spawning/IPieceSpawner.h"

namespace Tessarine::Model {

ModelPiecePlacer::ModelPiecePlacer(ICommandFactory& commandFactory, CellSpan watched, IPieceSpawner& spawner,
                                   ISequencer& sequencer, IRandoms& randoms, bool ignoreMatch)
    : commandFactory(commandFactory), randoms(randoms), spawner(spawner), sequencer(sequencer),
      generateMatchingPiece(!ignoreMatch)
{
    for (ModelCell* cell : watched) {
        AddMe(cell);
    }
}

void ModelPiecePlacer::Reassign(ModelCell* cell, const std::vector<ModelPiecePlacer*>& placers)
{
    // `RemoveMe` shrinks the list that is being read, so the loop takes the front until none is
    // left.
    while (!cell->PiecePlacers.empty()) {
        cell->PiecePlacers.front()->RemoveMe(cell);
    }
    for (ModelPiecePlacer* placer : placers) {
        placer->AddMe(cell);
    }
}

void ModelPiecePlacer::AddMe(ModelCell* cell)
{
    cell->PiecePlacers.push_back(this);
    cells.push_back(cell);
}

void ModelPiecePlacer::RemoveMe(ModelCell* cell)
{
    std::erase(cell->PiecePlacers, this);
    std::erase(cells, cell);
}

void ModelPiecePlacer::CreatePostMoveCommands(IModelBoard& board, CommandList& commands)
{
    // A copy, so that cells already tried can be struck off without leaving the placer.
    CellList candidates = cells;
    ModelCell* chosen = nullptr;
    const ISpawnablePiece* piece = nullptr;
    while (!piece && !candidates.empty()) {
        const auto drawn = candidates.begin() + randoms.Range(0, static_cast<int>(candidates.size()));
        chosen = *drawn;
        candidates.erase(drawn);
        piece = ReplacementFor(*chosen, board.Host().NoScrambleList());
    }
    // This happens once per call, even when no cell could take a piece. It follows the draw, so a
    // spawner that is also the sequencer still draws from the step before the advance.
    sequencer.AdvanceSequenceCount();
    if (piece) {
        commands.push_back(commandFactory.Place({chosen}, piece));
    }
}

const ISpawnablePiece* ModelPiecePlacer::ReplacementFor(const ModelCell& cell, const DescriptorArray& spared)
{
    // The test for a missing piece must precede the look at its descriptors. Null sends the caller
    // on to another cell.
    if (cell.IsFrozen() || !cell.Piece || cell.Piece->HasAnyDescriptor(spared)) {
        return nullptr;
    }
    return generateMatchingPiece ? spawner.GenerateMatchingPiece(randoms, cell.Piece->MatchDescriptors)
                                 : spawner.GeneratePiece(randoms);
}

} // namespace Tessarine::Model
