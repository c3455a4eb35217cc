/*
 * Gives the counters compile-time names. Constructing a slot registers its map, prefix and key in
 * the accessor table without loading anything; the first call that needs an item builds the single
 * Counters instance, which loads the list and indexes it by key. The slot then keeps the pointer
 * it found, so later calls skip the lookup. The order of the declarations has no effect on which
 * item a slot finds.
 */
#pragma once

#include "content/items/CounterDescription.h"
#include "content/maps/GenericContentMap.h"

namespace Tessarine {

/// The asset that lists the counters.
class CounterList : public ContentList<CounterDescription> {};

/// The game's tallies.
class Counters : public GenericContentMap<Counters, CounterList, CounterDescription> {
public:
    // The base constructor reads this by name through MapType, so a map must declare it. If the
    // list can't be loaded, the instance still exists with an empty index, and the slots return
    // null.
    static constexpr std::string_view ResourceFile = "AllCounters_List";

    // The text in braces is the key looked up in the list; the variable's name is just what C++
    // code writes. Changing one without the other compiles, and a key that the list lacks turns
    // the calls into null.
    static inline const Slot ActiveBoostsUsed{"ActiveBoostsUsed"};
    static inline const Slot BeatLevelWithNoMoves{"BeatLevelWithNoMoves"};
    static inline const Slot BirthdayGemsEarned{"BirthdayGemsEarned"};
    static inline const Slot BirthdayGemsPending{"BirthdayGemsPending"};
    static inline const Slot BoostUnlocks{"BoostUnlocks"};
    static inline const Slot BoostUnlocksUsed{"BoostUnlocksUsed"};
    static inline const Slot BronzeTreatUsed{"BronzeTreatUsed"};
    static inline const Slot BunnyGemsEarned{"BunnyGemsEarned"};
    static inline const Slot BunnyGemsPending{"BunnyGemsPending"};
    static inline const Slot CatGemsCollected{"CatGemsCollected"};
    static inline const Slot CharmsCollected{"CharmsCollected"};
    static inline const Slot CloudMoves{"CloudMoves"};
    static inline const Slot Spooktacular_2GemsEarned{"Spooktacular_2GemsEarned"};
    static inline const Slot Spooktacular_2GemsPending{"Spooktacular_2GemsPending"};
    static inline const Slot ConstellationsCompleted{"ConstellationsCompleted"};
    static inline const Slot CraftedHammers{"CraftedHammers"};
    static inline const Slot CraftedItems{"CraftedItems"};
    static inline const Slot CraftedScrambles{"CraftedScrambles"};
    static inline const Slot CurrencySpent{"CurrencySpent"};
    static inline const Slot DailyChallengeLevelsBeat{"DailyChallengeLevelsBeat"};
    static inline const Slot DarkcubesCreated{"DarkcubesCreated"};
    static inline const Slot DarkcubesDetonated{"DarkcubesDetonated"};
    static inline const Slot DuplicateCharmsCollected{"DuplicateCharmsCollected"};
    static inline const Slot FlameGemsCreated{"FlameGemsCreated"};
    static inline const Slot FlameGemsDetonated{"FlameGemsDetonated"};
    static inline const Slot FlamexFlameCount{"FlamexFlameCount"};
    static inline const Slot FlamexStarCount{"FlamexStarCount"};
    static inline const Slot GemsCollected{"GemsCollected"};
    static inline const Slot GemsRosesGemsEarned{"GemsRosesGemsEarned"};
    static inline const Slot GemsRosesGemsPending{"GemsRosesGemsPending"};
    static inline const Slot HammersUsed{"HammersUsed"};
    static inline const Slot HarvestGemsEarned{"HarvestGemsEarned"};
    static inline const Slot HarvestGemsPending{"HarvestGemsPending"};
    static inline const Slot HypercubesCreated{"HypercubesCreated"};
    static inline const Slot HypercubesDetonated{"HypercubesDetonated"};
    static inline const Slot HyperxFlameCount{"HyperxFlameCount"};
    static inline const Slot HyperxHyperCount{"HyperxHyperCount"};
    static inline const Slot HyperxStarCount{"HyperxStarCount"};
    static inline const Slot LadybugGemsEarned{"LadybugGemsEarned"};
    static inline const Slot LadybugGemsPending{"LadybugGemsPending"};
    // A slot that found nothing stays unbound and repeats the lookup on the next call, but the
    // list isn't loaded again for it.
    static inline const Slot LevelsBeat{"LevelsBeat"};
    static inline const Slot LevelsPlayed{"LevelsPlayed"};
    static inline const Slot MaxCharmsInASet{"MaxCharmsInASet"};
    static inline const Slot MessagesSent{"MessagesSent"};
    static inline const Slot Purchases{"Purchases"};
    static inline const Slot SpecialGemsSwappedTogether{"SpecialGemsSwappedTogether"};
    static inline const Slot StarGemsCreated{"StarGemsCreated"};
    static inline const Slot StarGemsDetonated{"StarGemsDetonated"};
    static inline const Slot StarxStarCount{"StarxStarCount"};
    static inline const Slot SwapperFlameUsed{"SwapperFlameUsed"};
    static inline const Slot TurkeyGemsEarned{"TurkeyGemsEarned"};
    static inline const Slot TurkeyGemsPending{"TurkeyGemsPending"};
    static inline const Slot WinterGemsEarned{"WinterGemsEarned"};
    // An item listed in the asset without a slot here can still be reached through FromKey, but
    // not through ContentAccessor::Find.
    static inline const Slot WinterGemsPending{"WinterGemsPending"};
};

} // namespace Tessarine
