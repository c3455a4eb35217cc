#pragma once

#include "engine/assets/Asset.h"
#include "engine/core/Math.h"

#include <optional>
#include <vector>

namespace Tessarine {

class InventoryItem;

/// How much of a currency is paid out over ranges of levels.
class PayoutCurve : public Engine::Asset {
public:
    /// The levels between two keys of the curve.
    struct PayoutNode {
        int MinLevel = 0;
        int NumLevels = 0;
        int TotalPayout = 0;
        float Variation = 0;
    };

    static void Describe(Engine::Fields<PayoutCurve>& fields);

    int NodeCount() const { return static_cast<int>(Curve.size()) - 1; }
    PayoutNode GetNode(int index) const;
    std::optional<PayoutNode> PayoutNodeForLevel(int level) const;

    InventoryItem* Currency = nullptr;

    /// Keys of a level (x) and a payout (y).
    std::vector<Engine::Vec2> Curve{{0, 100}, {25, 0}};

    /// One for each node.
    std::vector<float> Variation;
};

} // namespace Tessarine
