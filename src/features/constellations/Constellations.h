#pragma once

#include "content/maps/GenericContentMap.h"
#include "features/constellations/ConstellationDescription.h"

#include <algorithm>

namespace Tessarine {

/// The asset that lists the constellations. Its items are in the order of play, and saves hold positions in it.
class ConstellationList : public ContentList<ConstellationDescription> {
public:
    const std::vector<ConstellationDescription*>& Items() const override
    {
        // Not at loading: a recipe and its constellation name each other, so a sort value may not be read by then.
        if (sorted.size() != AllItems.size()) {
            sorted = AllItems;
            std::ranges::stable_sort(sorted, {}, &ConstellationDescription::SortOrderValue);
        }
        return sorted;
    }

private:
    mutable std::vector<ConstellationDescription*> sorted;
};

/// The constellations.
class Constellations : public GenericContentMap<Constellations, ConstellationList, ConstellationDescription> {
public:
    static constexpr std::string_view ResourceFile = "AllConstellations_List";

    static inline const Slot Pegasus{"Pegasus"};
    static inline const Slot RainDeer{"RainDeer"};
    static inline const Slot WildBull{"WildBull"};
    static inline const Slot PhoenixPrism{"PhoenixPrism"};
    static inline const Slot Starwhal{"Starwhal"};
    static inline const Slot Felix{"Felix"};
    static inline const Slot Corvus{"Corvus"};
    static inline const Slot BlueGem{"BlueGem"};
    static inline const Slot GreenGem{"GreenGem"};
    static inline const Slot OrangeGem{"OrangeGem"};
    static inline const Slot RedGem{"RedGem"};
    static inline const Slot PurpleGem{"PurpleGem"};
    static inline const Slot YellowGem{"YellowGem"};
    static inline const Slot WhiteGem{"WhiteGem"};
    static inline const Slot RedHaloGem{"RedHaloGem"};
    static inline const Slot BlueBatGem{"BlueBatGem"};
    static inline const Slot WhiteHaloGem{"WhiteHaloGem"};
};

} // namespace Tessarine
