#pragma once

#include "board/model/Collections.h"
#include "board/model/matching/BoardMatch.h"

namespace Tessarine::Model {

/// Turns what was destroyed into points.
class IMatchScorer {
public:
    virtual ~IMatchScorer() = default;

    /// All the matches of one cascade step, leaving out those that touch a cell which has been scored already.
    virtual int ScoreRegularMatches(const MatchList& matches, int cascadeNumber, const CellSet& scoredCells) const = 0;
    virtual int ScoreDetonation(const ModelPiece& detonator, CellSpan deletedCells) const = 0;
    /// The bonus for destroying a piece with this descriptor; 0 when there is none.
    virtual int BonusPointsForDescriptor(const Descriptor* descriptor) const = 0;
};

} // namespace Tessarine::Model
