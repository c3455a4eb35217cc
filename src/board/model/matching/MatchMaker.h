#pragma once

#include "board/model/matching/MatchCheckers.h"

namespace Tessarine::Model {

/// Finds matches.
class IMatchMaker {
public:
    virtual ~IMatchMaker() = default;

    /// Replaces `boardMatches` by the matches that include one of the (distinct) cells; false when there are none.
    virtual bool GetMatches(CellSpan inputCells, MatchList& boardMatches) = 0;
    /// Whether any of the cells is part of a match.
    virtual bool TestMatches(CellSpan cells) const = 0;
    virtual bool TestMatch(ModelCell* cell) const = 0;
};

/// Runs the checkers, largest shape first; a cell that one match has claimed joins no other. Not re-entrant.
class MatchMaker final : public IMatchMaker {
public:
    explicit MatchMaker(const IMatchCheckerFactory& factory);

    bool GetMatches(CellSpan inputCells, MatchList& boardMatches) override;
    bool TestMatches(CellSpan cells) const override;
    bool TestMatch(ModelCell* cell) const override;

private:
    std::unique_ptr<IMatchChecker> dudor3Checker;
    std::unique_ptr<IMatchChecker> matchSquareChecker;
    std::unique_ptr<IMatchChecker> match4Checker;
    std::unique_ptr<IMatchChecker> match5Checker;
    std::unique_ptr<IMatchChecker> match6Checker;
    std::unique_ptr<IMatchChecker> matchDoubleChecker;
    ScratchpadHashSet<ModelCell*> resolvedCells;
    ScratchpadList<ModelCell*> dudor3FilterPass;
    ScratchpadList<ModelCell*> match4FilterPass;
};

} // namespace Tessarine::Model
