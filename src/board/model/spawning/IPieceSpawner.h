#pragma once

#include "board/model/spawning/ISpawnablePiece.h"

namespace Tessarine::Model {

/// Decides which piece enters the board next. Null means that it has none to give.
class IPieceSpawner {
public:
    virtual ~IPieceSpawner() = default;

    virtual const ISpawnablePiece* GeneratePiece(IRandoms& randoms) = 0;
    /// A piece that shares a colour with `matchDescriptors`.
    virtual const ISpawnablePiece* GenerateMatchingPiece(IRandoms& randoms, const DescriptorList& matchDescriptors) = 0;
};

/// A schedule of spawns that moves on as the level is played.
class ISequencer {
public:
    virtual ~ISequencer() = default;

    /// Every level calls this before it draws: the schedule is a shared asset that keeps its place between levels.
    virtual void Reset(IRandoms& randoms, const ILuckValue* luck) = 0;
    virtual void AdvanceSequenceCount() = 0;
    /// Puts a piece ahead of those that would be drawn.
    virtual void EnqueuePiece(const ISpawnablePiece* piece) = 0;
};

} // namespace Tessarine::Model
