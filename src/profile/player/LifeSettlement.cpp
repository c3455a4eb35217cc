#include "profile/player/LifeSettlement.h"

#include "content/maps/InventoryItems.h"

namespace Tessarine::Meta {

void SettleLives(const ProfileMerge& profile, const InventoryData& last, const InventoryData& sent,
                 const InventoryData& server, InventoryData& merged)
{
    const std::string& start = profile.sent.LifeStartTime;
    if (start != profile.server.LifeStartTime || start == profile.last.LifeStartTime) {
        return;
    }
    for (const InventoryItem* item : {InventoryItems::Life(), InventoryItems::BonusLife()}) {
        const auto held = [item](const InventoryData& side) {
            return side.InventoryMap.ValueOr(item->Key(), item->InitialQuantity());
        };
        if (std::min(held(sent), held(server)) > held(last)) {
            merged.InventoryMap[item->Key()] = std::max(held(sent), held(server));
        }
    }
}

} // namespace Tessarine::Meta
