#pragma once

#include "board/model/ModelFwd.h"

namespace Tessarine::Model {

/// Estimates what a swap is worth.
class IMoveScorer {
public:
    virtual ~IMoveScorer() = default;

    /// Fills in the move's value and matches, and answers whether the swap would do anything.
    virtual bool ScoreMove(PossibleMove& move) = 0;
};

/// Tries the swap on the model and takes it back.
class MoveScorer final : public IMoveScorer {
public:
    MoveScorer(IMatchMaker& matchMaker, const ISwapEvaluator& swapEvaluator);

    bool ScoreMove(PossibleMove& move) override;

private:
    IMatchMaker& matchMaker;
    const ISwapEvaluator& swapEvaluator;
};

} // namespace Tessarine::Model
