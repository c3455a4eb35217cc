/*
 * Turns a set of cells into a list of matches that share no cell. A prepass sorts the cells by the
 * lines they lie on, then the checkers run in a fixed order over those lists, all claiming cells
 * in one shared set. The yes-or-no tests skip this and ask only for the smallest shapes.
 */
#include "board/model/matching/MatchMaker.h"

#include "app/debug/Profiled.h"
#include "board/model/ModelCell.h"

namespace Tessarine::Model {
namespace {

void ClaimMatches(const IMatchChecker& checker, CellSpan cells, CellSet& resolved, MatchList& matches)
{
    // The checker does not test its start cell, so unmatchable and claimed cells must be dropped
    // here.
    for (ModelCell* cell : cells) {
        if (!cell->IsMatchable() || resolved.Contains(cell)) {
            continue;
        }
        if (std::optional<BoardMatch> match = checker.Check(cell, resolved)) {
            // Claim the cells before the move below, which may empty the match's list.
            resolved.AddRange(match->Cells);
            matches.push_back(std::move(*match));
        }
    }
}

} // namespace

MatchMaker::MatchMaker(const IMatchCheckerFactory& factory)
    : dudor3Checker(factory.CreateDudor3Checker()), matchSquareChecker(factory.CreateMatchSquareChecker()),
      match4Checker(factory.CreateMatch4Checker()), match5Checker(factory.CreateMatch5Checker()),
      match6Checker(factory.CreateMatch6Checker()), matchDoubleChecker(factory.CreateMatchDoubleChecker())
{
}

bool MatchMaker::GetMatches(CellSpan inputCells, MatchList& boardMatches)
{
    boardMatches.clear();
    const auto resolved = resolvedCells.Borrow();

    // Every shape but the square contains a line of three, and few lines are longer, so the costly checkers only see
    // the cells that lie on one.
    const auto onALine = dudor3FilterPass.Borrow();
    const auto onALongLine = match4FilterPass.Borrow();
    for (ModelCell* cell : inputCells) {
        const Profiled scope = Profiled::Scope("MatchMaker (Prepass)");
        // The prepass ignores claims, so a listed cell may have lost its line by the time a
        // checker looks again.
        if (dudor3Checker->Check(cell)) {
            onALine->push_back(cell);
            if (match4Checker->Check(cell)) {
                onALongLine->push_back(cell);
            }
        }
    }

    const Profiled scope = Profiled::Scope("MatchMaker (Checks)");
    // The order decides who gets a contested cell. In a row of five, the five checker claims all
    // of it before the four checker could take four and leave one over.
    ClaimMatches(*match6Checker, *onALongLine, *resolved, boardMatches);
    ClaimMatches(*match5Checker, *onALongLine, *resolved, boardMatches);
    ClaimMatches(*matchDoubleChecker, *onALine, *resolved, boardMatches);
    ClaimMatches(*match4Checker, *onALongLine, *resolved, boardMatches);
    // A two by two square has no line of three, so this pass needs the unfiltered cells.
    ClaimMatches(*matchSquareChecker, inputCells, *resolved, boardMatches);
    ClaimMatches(*dudor3Checker, *onALine, *resolved, boardMatches);
    return !boardMatches.empty();
}

bool MatchMaker::TestMatches(CellSpan cells) const
{
    return std::ranges::any_of(cells, [this](ModelCell* cell) { return TestMatch(cell); });
}

bool MatchMaker::TestMatch(ModelCell* cell) const
{
    // These two suffice, because each larger shape contains a line of three.
    return cell->IsMatchable() && (dudor3Checker->Check(cell) || matchSquareChecker->Check(cell));
}

} // namespace Tessarine::Model
