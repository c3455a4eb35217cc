#pragma once

#include "board/model/ModelFwd.h"

#include <string>

// Plain records that carry one board element's values between the view and the model.

namespace Tessarine::Model {
inline namespace GameElementParameters {

/// What a cell is built from.
struct ModelCellParameters {
    std::string CellName{};
    int X = 0;
    int Y = 0;
    /// Set for spawn points only.
    IPieceSpawner* Spawner = nullptr;
    /// Set for a spawn point with a sequence of its own, which advances with every piece spawned there.
    ISequencer* SpawnSequencer = nullptr;
    IRandoms* RandomSource = nullptr;
    IModelBoard* Board = nullptr;
    /// Added to the cell's piece before play starts.
    DescriptorArray AppendDescriptors{};
    AlchemyStateDescription AlchemyState = AlchemyStateDescription::Disabled;
    /// The initial fill leaves the cell empty.
    bool BlockInitialSpawn = false;
};

/// What every super boost is told.
struct BoostParameters {
    /// Pieces with any of these are left alone.
    DescriptorArray DescriptorsToExclude{};
    bool PlayerInvoked = false;
};

/// The starwhal gives `NewDescriptor` to the pieces of `NumCellsToChange` cells.
struct StarwhalParameters : BoostParameters {
    int NumCellsToChange = 0;
    const Descriptor* NewDescriptor = nullptr;
    /// Seconds before the conversion effect plays on each cell.
    float TimeDelayForEffect = 0;
};

/// One falling piece.
struct FallParameters {
    ModelPiece* FallingPiece = nullptr;
    /// Null for a piece that has just been spawned.
    ModelCell* FallingFrom = nullptr;
};

/// One move of a cloud group onto an anchor.
struct AnchorGroupParameters {
    CloudNodeCollection* CellCollection = nullptr;
    CloudNodeAnchor* Anchor = nullptr;
};

} // namespace GameElementParameters
} // namespace Tessarine::Model
