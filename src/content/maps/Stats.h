/*
 * Declares a fixed set of named statistics as class-wide slots, so that code refers to a statistic
 * by a checked identifier and not by a loose string. Each slot is built from a string that repeats
 * its own identifier, and `ResourceFile` names the list asset that goes with them. A misspelled
 * identifier fails to compile but a misspelled string does not, so the two must be edited
 * together. The slots are inline, so the source files that include this header share the same
 * objects.
 */
#pragma once

#include "content/items/StatDescription.h"
#include "content/maps/GenericContentMap.h"

namespace Tessarine {

/// The asset that lists the statistics.
class StatList : public ContentList<StatDescription> {};

/// The statistics that the profile tracks, each named for its counter, lifetime and track.
class Stats : public GenericContentMap<Stats, StatList, StatDescription> {
public:
    static constexpr std::string_view ResourceFile = "AllStats_List";

    // The string is what the slot receives at run time; renaming the identifier alone leaves it
    // unchanged. This name splits into the counter `BeatLevelWithNoMoves`, the lifetime `Profile`
    // and the track `Absolute`.
    static inline const Slot BeatLevelWithNoMovesProfileAbsolute{"BeatLevelWithNoMovesProfileAbsolute"};
    // These gems take two slots: Earned with the `Profile` lifetime and Pending with the
    // `GameSession` lifetime. Bunny, Spooktacular_2, GemsRoses, Harvest, Ladybug, Turkey and
    // Winter repeat the pattern.
    static inline const Slot BirthdayGemsEarnedProfileAbsolute{"BirthdayGemsEarnedProfileAbsolute"};
    static inline const Slot BirthdayGemsPendingGameSessionAbsolute{"BirthdayGemsPendingGameSessionAbsolute"};
    static inline const Slot BoostUnlocksProfileMax{"BoostUnlocksProfileMax"};
    static inline const Slot BoostUnlocksUsedProfileMax{"BoostUnlocksUsedProfileMax"};
    // This counter has two slots that differ only in lifetime, `GameSession` here and `Profile`
    // next, so picking the wrong one still compiles.
    static inline const Slot ActiveBoostsUsedGameSessionMax{"ActiveBoostsUsedGameSessionMax"};
    static inline const Slot ActiveBoostsUsedProfileMax{"ActiveBoostsUsedProfileMax"};
    static inline const Slot BronzeTreatUsedProfileAbsolute{"BronzeTreatUsedProfileAbsolute"};
    static inline const Slot BunnyGemsEarnedProfileAbsolute{"BunnyGemsEarnedProfileAbsolute"};
    static inline const Slot BunnyGemsPendingGameSessionAbsolute{"BunnyGemsPendingGameSessionAbsolute"};
    // Unlike the Earned and Pending pairs, both lifetimes here use the same counter name,
    // `CatGemsCollected`.
    static inline const Slot CatGemsCollectedGameSessionAbsolute{"CatGemsCollectedGameSessionAbsolute"};
    static inline const Slot CatGemsCollectedProfileAbsolute{"CatGemsCollectedProfileAbsolute"};
    static inline const Slot CharmsCollectedProfileAbsolute{"CharmsCollectedProfileAbsolute"};
    // The underscore and the digit belong to the counter's name, so the string has to carry them
    // too.
    static inline const Slot Spooktacular_2GemsEarnedProfileAbsolute{"Spooktacular_2GemsEarnedProfileAbsolute"};
    static inline const Slot Spooktacular_2GemsPendingGameSessionAbsolute{
        "Spooktacular_2GemsPendingGameSessionAbsolute"};
    static inline const Slot ConstellationsCompletedProfileAbsolute{"ConstellationsCompletedProfileAbsolute"};
    static inline const Slot CraftedHammersProfileMax{"CraftedHammersProfileMax"};
    static inline const Slot CraftedItemsProfileMax{"CraftedItemsProfileMax"};
    static inline const Slot CraftedScramblesProfileMax{"CraftedScramblesProfileMax"};
    static inline const Slot CurrencySpentProfileMax{"CurrencySpentProfileMax"};
    static inline const Slot DailyChallengeLevelsBeatProfileAbsolute{"DailyChallengeLevelsBeatProfileAbsolute"};
    // Created is on the `Max` track and Detonated on `Absolute`, both for the `Profile`.
    // Hypercubes differ: their Created slot has the `GameSession` lifetime, so a name cannot be
    // inferred from a similar one.
    static inline const Slot DarkcubesCreatedProfileMax{"DarkcubesCreatedProfileMax"};
    static inline const Slot DarkcubesDetonatedProfileAbsolute{"DarkcubesDetonatedProfileAbsolute"};
    static inline const Slot DuplicateCharmsCollectedProfileAbsolute{"DuplicateCharmsCollectedProfileAbsolute"};
    static inline const Slot FlameGemsDetonatedProfileAbsolute{"FlameGemsDetonatedProfileAbsolute"};
    static inline const Slot GemsCollectedProfileAbsolute{"GemsCollectedProfileAbsolute"};
    static inline const Slot GemsRosesGemsEarnedProfileAbsolute{"GemsRosesGemsEarnedProfileAbsolute"};
    static inline const Slot GemsRosesGemsPendingGameSessionAbsolute{"GemsRosesGemsPendingGameSessionAbsolute"};
    static inline const Slot HammersUsedProfileAbsolute{"HammersUsedProfileAbsolute"};
    static inline const Slot HarvestGemsEarnedProfileAbsolute{"HarvestGemsEarnedProfileAbsolute"};
    static inline const Slot HarvestGemsPendingGameSessionAbsolute{"HarvestGemsPendingGameSessionAbsolute"};
    static inline const Slot HypercubesCreatedGameSessionMax{"HypercubesCreatedGameSessionMax"};
    static inline const Slot HypercubesDetonatedProfileAbsolute{"HypercubesDetonatedProfileAbsolute"};
    static inline const Slot LadybugGemsEarnedProfileAbsolute{"LadybugGemsEarnedProfileAbsolute"};
    static inline const Slot LadybugGemsPendingGameSessionAbsolute{"LadybugGemsPendingGameSessionAbsolute"};
    static inline const Slot LevelsBeatProfileAbsolute{"LevelsBeatProfileAbsolute"};
    // The leading Max is part of the counter's name; the track is the suffix, `Absolute`.
    static inline const Slot MaxCharmsInASetProfileAbsolute{"MaxCharmsInASetProfileAbsolute"};
    static inline const Slot MessagesSentProfileAbsolute{"MessagesSentProfileAbsolute"};
    static inline const Slot PurchasesProfileAbsolute{"PurchasesProfileAbsolute"};
    static inline const Slot SpecialGemsSwappedTogetherProfileAbsolute{"SpecialGemsSwappedTogetherProfileAbsolute"};
    static inline const Slot StarGemsDetonatedProfileAbsolute{"StarGemsDetonatedProfileAbsolute"};
    static inline const Slot SwapperFlameUsedProfileAbsolute{"SwapperFlameUsedProfileAbsolute"};
    static inline const Slot TurkeyGemsEarnedProfileAbsolute{"TurkeyGemsEarnedProfileAbsolute"};
    static inline const Slot TurkeyGemsPendingGameSessionAbsolute{"TurkeyGemsPendingGameSessionAbsolute"};
    static inline const Slot WinterGemsEarnedProfileAbsolute{"WinterGemsEarnedProfileAbsolute"};
    static inline const Slot WinterGemsPendingGameSessionAbsolute{"WinterGemsPendingGameSessionAbsolute"};
};

} // namespace Tessarine
