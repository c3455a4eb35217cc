/*
 * Gives code a named slot for each boost it may refer to, on top of the list asset that holds them
 * all. Code that wants any boost, as the automatic player does, goes through the list's items
 * instead. The content map base takes this class, the list type and the entry type, and supplies
 * the access to both.
 */
#pragma once

#include "content/maps/GenericContentMap.h"
#include "level/boosts/BoostDescription.h"

namespace Tessarine {

/// The asset that lists every boost, in the order of the boost wheel.
class BoostList : public ContentList<BoostDescription> {};

/// Every boost by key.
class Boosts : public GenericContentMap<Boosts, BoostList, BoostDescription> {
public:
    static constexpr std::string_view ResourceFile = "AllBoosts_List";

    // Each key repeats the name of its constant. The slots are in alphabetical order, which says
    // nothing about the order on the wheel. Being inline, they can be defined in this header and
    // still exist once in the program.
    static inline const Slot BlazingSteed{"BlazingSteed"};
    static inline const Slot ButterflyMagnet{"ButterflyMagnet"};
    static inline const Slot CellSwapper{"CellSwapper"};
    static inline const Slot Detonator{"Detonator"};
    static inline const Slot Hammer{"Hammer"};
    static inline const Slot MegaHammer{"MegaHammer"};
    static inline const Slot MicroScrambler{"MicroScrambler"};
    static inline const Slot Moustache{"Moustache"};
    static inline const Slot MysteryGem{"MysteryGem"};
    static inline const Slot Phoenix{"Phoenix"};
    static inline const Slot PositiveThinking{"PositiveThinking"};
    static inline const Slot RainDeer{"RainDeer"};
    static inline const Slot Scrambler{"Scrambler"};
    static inline const Slot Starwhal{"Starwhal"};
    static inline const Slot SwapperDark{"SwapperDark"};
    static inline const Slot SwapperFlame{"SwapperFlame"};
    static inline const Slot SwapperHyper{"SwapperHyper"};
    static inline const Slot SwapperMoustache{"SwapperMoustache"};
    static inline const Slot SwapperStar{"SwapperStar"};
    static inline const Slot TideTurner{"TideTurner"};
    static inline const Slot TimeMachine{"TimeMachine"};
    static inline const Slot WildBull{"WildBull"};
};

} // namespace Tessarine
