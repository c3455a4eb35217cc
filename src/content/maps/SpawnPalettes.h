/*
 * Names the palettes that code refers to directly. Registering them loads nothing; the first slot
 * call loads the list, indexes it by key and caches that slot's item.
 */
#pragma once

#include "board/model/spawning/SpawnPalette.h"
#include "content/maps/GenericContentMap.h"

namespace Tessarine {

/// The asset that lists the spawn palettes.
class SpawnPaletteList : public ContentList<Model::SpawnPalette> {};

/// The mixes of pieces that can fall into a board.
class SpawnPalettes : public GenericContentMap<SpawnPalettes, SpawnPaletteList, Model::SpawnPalette> {
public:
    // A failed load is logged once, when the instance is built, and isn't tried again; from then
    // on slots and FromKey return null.
    static constexpr std::string_view ResourceFile = "AllSpawnPalettes_List";

    static inline const Slot FiveButterflies{"FiveButterflies"};
    static inline const Slot FiveGems{"FiveGems"};
    static inline const Slot FourButterflies{"FourButterflies"};
    static inline const Slot FourGems{"FourGems"};
    static inline const Slot HalloweenEventFourGems{"HalloweenEventFourGems"};
    static inline const Slot Hypercubes{"Hypercubes"};
    static inline const Slot SevenButterflies{"SevenButterflies"};
    static inline const Slot SevenGems{"SevenGems"};
    static inline const Slot SixButterflies{"SixButterflies"};
    // Has its own key and item; a call does not fall back to SixButterflies when the list lacks
    // it.
    static inline const Slot SixButterfliesHeavy{"SixButterfliesHeavy"};
    static inline const Slot SixGems{"SixGems"};
    static inline const Slot StPattyEvent_FourGems{"StPattyEvent_FourGems"};
    // The key also names a sequence in SpawnPaletteSequences, which is a different item type found
    // through a different map.
    static inline const Slot SummerEventFourGems{"SummerEventFourGems"};
    static inline const Slot SummerEventRWBGems{"SummerEventRWBGems"};
    static inline const Slot SummerEventRWBPGems{"SummerEventRWBPGems"};
    static inline const Slot ThreeGems{"ThreeGems"};
    static inline const Slot TimeBombGemsFiveToEight{"TimeBombGemsFiveToEight"};
    static inline const Slot TimeBombGemsFiveToEight_Diamond{"TimeBombGemsFiveToEight_Diamond"};
    static inline const Slot TimeBombGemsThreeToSix_Diamond{"TimeBombGemsThreeToSix_Diamond"};
    static inline const Slot TimeBombGemsTwoToFour_Diamond{"TimeBombGemsTwoToFour_Diamond"};
    static inline const Slot TwoGems{"TwoGems"};
    static inline const Slot WinterEvent_FiveGems{"WinterEvent_FiveGems"};
};

} // namespace Tessarine
