#pragma once

#include "board/model/matching/IMatchScorer.h"
#include "content/maps/GenericContentMap.h"
#include "content/meta/MatchScoreDescription.h"

namespace Tessarine::Model {

/// The points for destroying one piece of a kind, on top of what its match is worth.
struct PieceScoreBonus {
    static void Describe(Engine::Fields<PieceScoreBonus>& fields);

    const Descriptor* descriptor = nullptr;
    int scoreBonus = 0;
};

/// The asset that holds all of the board's point values.
class MatchScoreList : public ContentList<MatchScoreDescription>, public IMatchScorer {
public:
    static constexpr std::string_view ResourceFile = "AllMatchScoring_List";

    static void Describe(Engine::Fields<MatchScoreList>& fields);
    static bool MatchCellsAlreadyScored(const BoardMatch& match, const CellSet& scoredCells);

    int ScoreRegularMatches(const MatchList& matches, int cascadeNumber, const CellSet& scoredCells) const override;
    int ScoreDetonation(const ModelPiece& detonator, CellSpan deletedCells) const override;
    int BonusPointsForDescriptor(const Descriptor* descriptor) const override;

    /// Of two entries for one descriptor, the later counts.
    std::vector<PieceScoreBonus> SpecialPieceBonuses;
};

/// The score rules by name.
class MatchScoring : public GenericContentMap<MatchScoring, MatchScoreList, MatchScoreDescription> {
public:
    static constexpr std::string_view ResourceFile = MatchScoreList::ResourceFile;

    /// Its per-gem score is paid for each step that the cascade has gone on.
    static inline const Slot CascadeMatch{"CascadeMatch"};
    static inline const Slot SimultaneousMatch{"SimultaneousMatch"};
    static inline const Slot Dudor3{"Dudor3"};
    static inline const Slot Match4{"Match4"};
    static inline const Slot Match5{"Match5"};
    static inline const Slot Match6{"Match6"};
    static inline const Slot MatchDouble{"MatchDouble"};
    static inline const Slot MatchHypercube{"MatchHypercube"};
    static inline const Slot HypercubeMatch{"HypercubeMatch"};
    static inline const Slot DarkCubeMatch{"DarkCubeMatch"};
    static inline const Slot FlameGemMatch{"FlameGemMatch"};
    static inline const Slot StarGemMatch{"StarGemMatch"};
};

} // namespace Tessarine::Model
