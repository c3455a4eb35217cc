#pragma once

#include "content/items/TemporalItem.h"
#include "content/maps/GenericContentMap.h"

namespace Tessarine {

/// The asset that lists the timed items.
class TemporalItemList : public ContentList<TemporalItem> {};

/// The benefits that last for a time.
class TemporalItems : public GenericContentMap<TemporalItems, TemporalItemList, TemporalItem> {
public:
    static constexpr std::string_view ResourceFile = "AllTemporalItems_List";

    static inline const Slot FreeChickenTreat{"FreeChickenTreat"};
    static inline const Slot InfiniteLives{"InfiniteLives"};
    static inline const Slot ScoreBonus{"ScoreBonus"};
};

} // namespace Tessarine
