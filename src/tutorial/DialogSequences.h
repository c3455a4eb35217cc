/*
 * Gives code a typed name for each tutorial asset it may refer to. The list class adds one
 * question about the player's progress to the content list it inherits; the map class ties that
 * list type to a resource name and a table of slots. Each slot carries a text key equal to its
 * member name. The slots are defined in the header itself, so a new one needs no matching
 * definition in a source file.
 */
#pragma once

#include "content/maps/ContentList.h"
#include "content/maps/GenericContentMap.h"
#include "tutorial/DialogSequence.h"

namespace Tessarine {

/// The asset that lists the tutorials.
class DialogSequenceList : public ContentList<DialogSequence> {
public:
    /// Whether the player has begun some tutorial and not finished it.
    static bool IsAnyDialogSequencePartiallyComplete();
};

/// The tutorials, each named for where it is told.
class DialogSequences : public GenericContentMap<DialogSequences, DialogSequenceList, DialogSequence> {
public:
    // Names the list as a whole, unlike the slot keys below, which each name a single tutorial.
    // The view refers to a literal, so it stays valid for the whole run.
    static constexpr std::string_view ResourceFile = "AllDialogSequences_List";

    // The compiler does not compare the key with the member name, so a rename must change both by
    // hand. The inline keyword gives the program one object per slot, however many sources include
    // this header.
    static inline const Slot Constellation_BlazingSteed{"Constellation_BlazingSteed"};
    // The prefix is part of the key. Level_Hammer and Map_Unlock_Hammer, for example, are two
    // slots with separate keys, and neither can stand in for the other.
    static inline const Slot Level_Alchemy{"Level_Alchemy"};
    static inline const Slot Level_BlackHoles{"Level_BlackHoles"};
    static inline const Slot Level_Bombs{"Level_Bombs"};
    static inline const Slot Level_Butterflies{"Level_Butterflies"};
    static inline const Slot Level_CellSwapper{"Level_CellSwapper"};
    static inline const Slot Level_Chambers{"Level_Chambers"};
    static inline const Slot Level_Clouds{"Level_Clouds"};
    static inline const Slot Level_Crafting{"Level_Crafting"};
    // Some keys begin with another whole key: Level_Crystal is also the start of Level_Crystalx2,
    // so a comparison by prefix would take one for the other.
    static inline const Slot Level_Crystal{"Level_Crystal"};
    static inline const Slot Level_Crystalx2{"Level_Crystalx2"};
    static inline const Slot Level_Currents{"Level_Currents"};
    static inline const Slot Level_Detonator{"Level_Detonator"};
    // Differs from Map_Emoji_UnlockNotification in the prefix alone, so check the first word when
    // picking one of the two.
    static inline const Slot Level_Emoji_UnlockNotification{"Level_Emoji_UnlockNotification"};
    static inline const Slot Level_FastForward{"Level_FastForward"};
    static inline const Slot Level_FirstDailyChallenge{"Level_FirstDailyChallenge"};
    static inline const Slot Level_FlameGems{"Level_FlameGems"};
    static inline const Slot Level_FlutterGust{"Level_FlutterGust"};
    static inline const Slot Level_Glaciers{"Level_Glaciers"};
    static inline const Slot Level_GoalsTapAndHold{"Level_GoalsTapAndHold"};
    static inline const Slot Level_Gravel{"Level_Gravel"};
    static inline const Slot Level_Hammer{"Level_Hammer"};
    static inline const Slot Level_HyperSwapper{"Level_HyperSwapper"};
    static inline const Slot Level_InstaCrafting{"Level_InstaCrafting"};
    static inline const Slot Level_JetStreams{"Level_JetStreams"};
    // The order is not strictly alphabetical: this one follows Level_JetStreams, and
    // Level_HaloGems1 comes after Level_Scrambler. Search for a name before adding it, since a
    // second member of the same name does not compile.
    static inline const Slot Level_Dudor3{"Level_Dudor3"};
    static inline const Slot Level_Dudor3_End{"Level_Dudor3_End"};
    static inline const Slot Level_MatchAllTypes{"Level_MatchAllTypes"};
    static inline const Slot Level_MicroScrambler{"Level_MicroScrambler"};
    static inline const Slot Level_Moustache{"Level_Moustache"};
    static inline const Slot Level_MysteryGem{"Level_MysteryGem"};
    static inline const Slot Level_Portals{"Level_Portals"};
    static inline const Slot Level_PositiveThinking{"Level_PositiveThinking"};
    static inline const Slot Level_RememberFlameSwapper{"Level_RememberFlameSwapper"};
    static inline const Slot Level_RememberHammer{"Level_RememberHammer"};
    static inline const Slot Level_Scrambler{"Level_Scrambler"};
    static inline const Slot Level_HaloGems1{"Level_HaloGems1"};
    static inline const Slot Level_HaloGems2{"Level_HaloGems2"};
    static inline const Slot Level_SpecialSwaps{"Level_SpecialSwaps"};
    static inline const Slot Level_StarGem_SpecialSwap{"Level_StarGem_SpecialSwap"};
    static inline const Slot Level_StarSwapper{"Level_StarSwapper"};
    static inline const Slot Level_Stone{"Level_Stone"};
    static inline const Slot Level_Stonex2{"Level_Stonex2"};
    static inline const Slot Level_SummerEventHaloGem{"Level_SummerEventHaloGem"};
    static inline const Slot Level_TideTurner{"Level_TideTurner"};
    static inline const Slot Level_Unlock_Crafting{"Level_Unlock_Crafting"};
    static inline const Slot Level_Vines{"Level_Vines"};
    static inline const Slot Map_Charms1{"Map_Charms1"};
    static inline const Slot Map_Charms2{"Map_Charms2"};
    static inline const Slot Map_Chests{"Map_Chests"};
    static inline const Slot Map_Constellations{"Map_Constellations"};
    static inline const Slot Map_Corvus_Intro{"Map_Corvus_Intro"};
    // Shares its ending with Map_Unlock_DailyChallenges and OptIn_Unlock_DailyChallenges, yet all
    // three are separate slots. QuestionOfTheDay and SurpriseChicken come in the same three forms.
    static inline const Slot Map_DailyChallenges{"Map_DailyChallenges"};
    static inline const Slot Map_Emoji_UnlockNotification{"Map_Emoji_UnlockNotification"};
    static inline const Slot Map_EndOfContent{"Map_EndOfContent"};
    static inline const Slot Map_QuestionOfTheDay{"Map_QuestionOfTheDay"};
    static inline const Slot Map_Start{"Map_Start"};
    static inline const Slot Map_SurpriseChicken{"Map_SurpriseChicken"};
    static inline const Slot Map_Unlock_CellSwapper{"Map_Unlock_CellSwapper"};
    static inline const Slot Map_Unlock_DailyChallenges{"Map_Unlock_DailyChallenges"};
    static inline const Slot Map_Unlock_Detonator{"Map_Unlock_Detonator"};
    static inline const Slot Map_Unlock_FastForward{"Map_Unlock_FastForward"};
    static inline const Slot Map_Unlock_FlameSwapper{"Map_Unlock_FlameSwapper"};
    static inline const Slot Map_Unlock_FlutterGust{"Map_Unlock_FlutterGust"};
    static inline const Slot Map_Unlock_Hammer{"Map_Unlock_Hammer"};
    static inline const Slot Map_Unlock_HyperSwapper{"Map_Unlock_HyperSwapper"};
    static inline const Slot Map_Unlock_MicroScrambler{"Map_Unlock_MicroScrambler"};
    static inline const Slot Map_Unlock_Moustache{"Map_Unlock_Moustache"};
    static inline const Slot Map_Unlock_MysteryGem{"Map_Unlock_MysteryGem"};
    static inline const Slot Map_Unlock_PositiveThinking{"Map_Unlock_PositiveThinking"};
    static inline const Slot Map_Unlock_QuestionOfTheDay{"Map_Unlock_QuestionOfTheDay"};
    static inline const Slot Map_Unlock_Scrambler{"Map_Unlock_Scrambler"};
    static inline const Slot Map_Unlock_StarSwapper{"Map_Unlock_StarSwapper"};
    static inline const Slot Map_Unlock_SurpriseChicken{"Map_Unlock_SurpriseChicken"};
    static inline const Slot Map_Unlock_TideTurner{"Map_Unlock_TideTurner"};
    // The Misc_ keys name no place, so here the prefix does not say where the tutorial is told.
    static inline const Slot Misc_CompleteCharmSet{"Misc_CompleteCharmSet"};
    static inline const Slot Misc_DarkcubeCreated{"Misc_DarkcubeCreated"};
    static inline const Slot Misc_DuplicateCharmCollected{"Misc_DuplicateCharmCollected"};
    static inline const Slot Misc_UnlimitedHearts{"Misc_UnlimitedHearts"};
    static inline const Slot OptIn_Emojis{"OptIn_Emojis"};
    static inline const Slot OptIn_Unlock_DailyChallenges{"OptIn_Unlock_DailyChallenges"};
    static inline const Slot OptIn_Unlock_QuestionOfTheDay{"OptIn_Unlock_QuestionOfTheDay"};
    static inline const Slot OptIn_Unlock_SurpriseChicken{"OptIn_Unlock_SurpriseChicken"};
};

} // namespace Tessarine
