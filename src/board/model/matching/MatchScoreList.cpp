/*
 * Adds up the points for one cascade step, for a detonation and for single destroyed pieces. Match
 * types are mapped to named score rules, while detonation rules are searched for by the
 * detonator's descriptor. The scoring methods change no state, so the caller must keep the set of
 * scored cells up to date.
 */
#include "board/model/matching/MatchScoreList.h"

#include "board/model/ModelPiece.h"

namespace Tessarine::Model {
namespace {

const MatchScoreDescription* RuleFor(BoardMatch::Type type)
{
    switch (type) {
    case BoardMatch::Type::Match4Horizontal:
    case BoardMatch::Type::Match4Vertical:
        return MatchScoring::Match4();
    case BoardMatch::Type::MatchDouble:
        return MatchScoring::MatchDouble();
    case BoardMatch::Type::Match5:
        return MatchScoring::Match5();
    case BoardMatch::Type::Match6:
        return MatchScoring::Match6();
    case BoardMatch::Type::SwapHyperCube:
        return MatchScoring::MatchHypercube();
    // Types without a rule of their own, such as `Delete` and `HammerBoost`, score as a line of
    // three.
    default:
        return MatchScoring::Dudor3();
    }
}

int Score(const MatchScoreDescription* rule, int count)
{
    // A missing rule is worth nothing.
    return rule ? rule->Score(count) : 0;
}

} // namespace

void PieceScoreBonus::Describe(Engine::Fields<PieceScoreBonus>& fields)
{
    fields.Add("descriptor", &PieceScoreBonus::descriptor);
    fields.Add("scoreBonus", &PieceScoreBonus::scoreBonus);
}

void MatchScoreList::Describe(Engine::Fields<MatchScoreList>& fields)
{
    fields.Add("AllItems", &MatchScoreList::AllItems);
    fields.Add("SpecialPieceBonuses", &MatchScoreList::SpecialPieceBonuses);
}

bool MatchScoreList::MatchCellsAlreadyScored(const BoardMatch& match, const CellSet& scoredCells)
{
    // One shared cell is enough: a match of five with a single scored cell earns no match points.
    return std::ranges::any_of(match.Cells, [&](ModelCell* cell) { return scoredCells.Contains(cell); });
}

int MatchScoreList::ScoreRegularMatches(const MatchList& matches, int cascadeNumber, const CellSet& scoredCells) const
{
    // The cascade points are added even if every match is skipped below.
    int points = Score(MatchScoring::CascadeMatch(), cascadeNumber);
    if (matches.size() > 1) {
        // The count is fixed at 0, so three matches add the same as two. Matches that are skipped
        // below count towards the size too.
        points += Score(MatchScoring::SimultaneousMatch(), 0);
    }
    for (const BoardMatch& match : matches) {
        if (!MatchCellsAlreadyScored(match, scoredCells)) {
            points += Score(RuleFor(match.MatchType), static_cast<int>(match.Cells.size()));
        }
    }
    return points;
}

int MatchScoreList::ScoreDetonation(const ModelPiece& detonator, CellSpan deletedCells) const
{
    for (const MatchScoreDescription* rule : AllItems) {
        if (rule->IsDetonationMatch && detonator.HasDescriptor(rule->Detonator)) {
            // The first fitting rule wins, so the order of the items matters. The count is one
            // above the deleted cells: five cells score as six, and none as one.
            return rule->Score(static_cast<int>(deletedCells.size()) + 1);
        }
    }
    return 0;
}

int MatchScoreList::BonusPointsForDescriptor(const Descriptor* descriptor) const
{
    int points = 0;
    for (const PieceScoreBonus& bonus : SpecialPieceBonuses) {
        // Descriptors are compared by address. The loop runs on after a hit, so entries of 50 and
        // then 80 give 80, not 130.
        if (bonus.descriptor == descriptor) {
            points = bonus.scoreBonus;
        }
    }
    return points;
}

} // namespace Tessarine::Model
