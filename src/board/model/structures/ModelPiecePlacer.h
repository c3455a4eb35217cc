#pragma once

#include "board/model/ModelFwd.h"

namespace Tessarine::Model {

/// Once per player move, replaces the piece in a random one of its cells. This is how butterflies hatch.
class ModelPiecePlacer {
public:
    /// Unless `ignoreMatch` is set, the new piece has the colour of the one that it replaces.
    ModelPiecePlacer(ICommandFactory& commandFactory, CellSpan cells, IPieceSpawner& spawner, ISequencer& sequencer,
                     IRandoms& randoms, bool ignoreMatch);
    ModelPiecePlacer(const ModelPiecePlacer&) = delete;
    ModelPiecePlacer& operator=(const ModelPiecePlacer&) = delete;

    /// Takes a cell off all its placers and gives it to others. Placers stay with positions when cells move.
    static void Reassign(ModelCell* cell, const std::vector<ModelPiecePlacer*>& placers);

    void AddMe(ModelCell* cell);
    void RemoveMe(ModelCell* cell);
    const CellList& Cells() const { return cells; }

    void CreatePostMoveCommands(IModelBoard& board, CommandList& commands);

private:
    const ISpawnablePiece* ReplacementFor(const ModelCell& cell, const DescriptorArray& spared);

    ICommandFactory& commandFactory;
    IRandoms& randoms;
    IPieceSpawner& spawner;
    ISequencer& sequencer;
    CellList cells;
    bool generateMatchingPiece;
};

} // namespace Tessarine::Model
