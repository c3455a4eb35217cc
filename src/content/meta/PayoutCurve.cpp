/*
 * Turns each pair of neighbouring curve keys into a range of levels with the left key's payout,
 * and finds the range that holds a level.
 */
#include "content/meta/PayoutCurve.h"

#include "content/items/InventoryItem.h"
#include "engine/util/Numbers.h"

namespace Tessarine {

void PayoutCurve::Describe(Engine::Fields<PayoutCurve>& fields)
{
    fields.Add("Currency", &PayoutCurve::Currency);
    fields.Add("Curve", &PayoutCurve::Curve);
    fields.Add("Variation", &PayoutCurve::Variation);
}

PayoutCurve::PayoutNode PayoutCurve::GetNode(int index) const
{
    using Engine::Numbers::Saturate;
    const auto key = static_cast<std::size_t>(index);
    // With the default keys, node 0 starts at level 0, covers 25 levels and pays 100. The last key
    // only ends a range, so asking for it as a node throws.
    const int minLevel = Saturate(Curve.at(key).x);
    return {.MinLevel = minLevel,
            .NumLevels = Saturate(Curve.at(key + 1).x) - minLevel,
            .TotalPayout = Saturate(Curve[key].y),
            .Variation = key < Variation.size() ? Variation[key] : 0};
}

std::optional<PayoutCurve::PayoutNode> PayoutCurve::PayoutNodeForLevel(int level) const
{
    for (int index = 0; index < NodeCount(); ++index) {
        const PayoutNode node = GetNode(index);
        if (level >= node.MinLevel && level < node.MinLevel + node.NumLevels) {
            return node;
        }
    }
    return std::nullopt;
}

} // namespace Tessarine
