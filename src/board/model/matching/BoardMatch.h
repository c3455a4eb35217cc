#pragma once

#include "board/model/ModelFwd.h"

namespace Tessarine::Model {

/// Cells that are resolved together.
struct BoardMatch {
    /// Match detection finds the shapes up to `Match6`; commands, boosts and processors make up the others.
    enum class Type {
        Dudor3,
        Match4Horizontal,
        /// Also a square of four.
        Match4Vertical,
        MatchDouble,
        Match5,
        Match6,
        SwapHyperCube,
        Delete,
        HammerBoost,
        DetonationOnly,
        WildBullBoost,
        Invalid,
    };

    Type MatchType = Type::Invalid;
    CellList Cells{};
    /// Where the match makes its special gem. Its piece gives a cube in the match its colour. May be null.
    ModelCell* Keystone = nullptr;
};

using MatchList = std::vector<BoardMatch>;

} // namespace Tessarine::Model
