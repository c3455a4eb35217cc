/*
 * Gives the palette sequences fixed names and lets them be found by text. C++ code goes through a
 * slot, which binds itself on its first successful call; text goes through FromKey, FindSlot or
 * the accessor table, and these compare exact strings. ReferencedItems repeats some of these slots
 * under prefixed names, so removing or renaming a member here also breaks the lines there that use
 * it.
 */
#pragma once

#include "board/model/spawning/SpawnPaletteSequence.h"
#include "content/maps/GenericContentMap.h"

namespace Tessarine {

/// The asset that lists the palette sequences.
class SpawnPaletteSequenceList : public ContentList<Model::SpawnPaletteSequence> {};

/// The sequences of palettes that level files name. The odd capitals are stored in those files: keep them.
class SpawnPaletteSequences
    : public GenericContentMap<SpawnPaletteSequences, SpawnPaletteSequenceList, Model::SpawnPaletteSequence> {
public:
    // Loaded when the map's instance is first needed. An empty entry in the asset makes the
    // constructor throw; the instance then counts as unbuilt, and the next use tries the load
    // again.
    static constexpr std::string_view ResourceFile = "AllSpawnPaletteSequences_List";

    // Should the list repeat a key, the two ways in differ: with keys A, B, A, a slot for A
    // searches from the end and gets the third item, while FromKey gets the first.
    static inline const Slot DefaultButterflySequence{"DefaultButterflySequence"};
    static inline const Slot FiveButterfliesSequence{"FiveButterfliesSequence"};
    static inline const Slot FiveButterfliesSequenceHeavy{"FiveButterfliesSequenceHeavy"};
    // ReferencedItems has no entry for this one, so its accessor is found under this map and not
    // under that one.
    static inline const Slot FiveGemHeavyBlueWhite{"FiveGemHeavyBlueWhite"};
    static inline const Slot FiveGemOnlySequence{"FiveGemOnlySequence"};
    static inline const Slot FiveToSevenIn10Sequence{"FiveToSevenIn10Sequence"};
    static inline const Slot FiveToSevenIn20Sequence{"FiveToSevenIn20Sequence"};
    static inline const Slot FiveToSevenIn25Sequence_easy{"FiveToSevenIn25Sequence_easy"};
    static inline const Slot FiveToSevenIn25Sequence_hard{"FiveToSevenIn25Sequence_hard"};
    static inline const Slot FiveToSixIn10Sequence{"FiveToSixIn10Sequence"};
    static inline const Slot FiveToSixIn15Sequence{"FiveToSixIn15Sequence"};
    static inline const Slot FiveToSixIn20Sequence{"FiveToSixIn20Sequence"};
    static inline const Slot FiveToSixIn5Sequence{"FiveToSixIn5Sequence"};
    static inline const Slot FourButterfliesSequence{"FourButterfliesSequence"};
    static inline const Slot FourGemOnlySequence{"FourGemOnlySequence"};
    static inline const Slot FourToFiveIn10Sequence{"FourToFiveIn10Sequence"};
    static inline const Slot FourToFiveIn20Sequence{"FourToFiveIn20Sequence"};
    static inline const Slot FourToFiveIn3Sequence{"FourToFiveIn3Sequence"};
    static inline const Slot FourToSixIn1{"FourToSixIn1"};
    static inline const Slot FourToSixIn10Sequence_1{"FourToSixIn10Sequence_1"};
    static inline const Slot FourToSixIn20Sequence{"FourToSixIn20Sequence"};
    static inline const Slot HalloweenEventSequence{"HalloweenEventSequence"};
    static inline const Slot HeavyButterflySequence{"HeavyButterflySequence"};
    static inline const Slot SevenButterfliesSequence{"SevenButterfliesSequence"};
    static inline const Slot SevenButterflySequenceDelay{"SevenButterflySequenceDelay"};
    static inline const Slot SevenGemOnlySequence{"SevenGemOnlySequence"};
    static inline const Slot SixGemOnlySequence{"SixGemOnlySequence"};
    static inline const Slot SixToSevenIn10Sequence{"SixToSevenIn10Sequence"};
    static inline const Slot SixToSevenIn15Sequence{"SixToSevenIn15Sequence"};
    static inline const Slot SixToSevenIn20Sequence{"SixToSevenIn20Sequence"};
    static inline const Slot StPattyFourGemOnlySequence{"StPattyFourGemOnlySequence"};
    // SpawnPalettes uses this key as well, and the next two. Find checks the map's type before the
    // name, and the maps have separate indexes, so a sequence is not mistaken for a palette.
    static inline const Slot SummerEventFourGems{"SummerEventFourGems"};
    static inline const Slot SummerEventRWBGems{"SummerEventRWBGems"};
    static inline const Slot SummerEventRWBPGems{"SummerEventRWBPGems"};
    static inline const Slot ThreeGemOnlySequence{"ThreeGemOnlySequence"};
    static inline const Slot ThreeToFiveIn30Sequence{"ThreeToFiveIn30Sequence"};
    static inline const Slot ThreeToSixIn1{"ThreeToSixIn1"};
    static inline const Slot TimeBombFiveToEightDropFour{"TimeBombFiveToEightDropFour"};
    static inline const Slot TimeBombFiveToEightDropSix{"TimeBombFiveToEightDropSix"};
    static inline const Slot TimeBombFiveToEightDropThree{"TimeBombFiveToEightDropThree"};
    static inline const Slot TimeBombFiveToEightDropThree_Delay4{"TimeBombFiveToEightDropThree_Delay4"};
    static inline const Slot TimeBombFiveToEightDropThree_Diamond{"TimeBombFiveToEightDropThree_Diamond"};
    static inline const Slot TimeBombFiveToEightDropThree_Long{"TimeBombFiveToEightDropThree_Long"};
    static inline const Slot TimeBombFiveToEightDropThree_X{"TimeBombFiveToEightDropThree_X"};
    static inline const Slot TimeBombFiveToEightDropTwo{"TimeBombFiveToEightDropTwo"};
    static inline const Slot TimeBombFiveToEightDropTwo_DIamond{"TimeBombFiveToEightDropTwo_DIamond"};
    // The small f in "Dropfive" is part of the key; changing it here alone would make the slot
    // look for another item.
    static inline const Slot TimeBombFiveToEightDropfive_Diamond{"TimeBombFiveToEightDropfive_Diamond"};
    static inline const Slot TimeBombThreeToSixDropTwo_DIamond{"TimeBombThreeToSixDropTwo_DIamond"};
    static inline const Slot TimeBombTwoToFourDropTwo_DIamond{"TimeBombTwoToFourDropTwo_DIamond"};
};

} // namespace Tessarine
