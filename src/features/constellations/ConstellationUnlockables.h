/*
 * Gives code fixed names for the items that open features, on top of one content list. Callers use
 * a slot instead of repeating its string.
 */
#pragma once

#include "content/items/InventoryItem.h"
#include "content/maps/GenericContentMap.h"

namespace Tessarine {

/// The asset that lists the feature unlocks.
class UnlockableItemList : public ContentList<UnlockableInventoryItem> {};

/// The items that open a feature once the inventory has them unlocked.
class ConstellationUnlockables
    : public GenericContentMap<ConstellationUnlockables, UnlockableItemList, UnlockableInventoryItem> {
public:
    // The compiler cannot check this string, so renaming the list has to be matched here by hand.
    static constexpr std::string_view ResourceFile = "AllConstellationUnlockables_List";

    // Being inline, each slot is one object for the whole program, however many source files
    // include this header. Its string is plain text, so a misspelling still compiles.
    static inline const Slot CharmsFeatureUnlock{"CharmsFeatureUnlock"};
    static inline const Slot ConstellationsFeatureUnlock{"ConstellationsFeatureUnlock"};
    static inline const Slot CraftingUnlock{"CraftingUnlock"};
    static inline const Slot DailyChallengesFeatureUnlock{"DailyChallengesFeatureUnlock"};
    static inline const Slot GiftingFeatureUnlock{"GiftingFeatureUnlock"};
    static inline const Slot QuestionOfTheDayFeatureUnlock{"QuestionOfTheDayFeatureUnlock"};
    static inline const Slot SocialFeatureUnlock{"SocialFeatureUnlock"};
    static inline const Slot StoreChestUnlockable{"StoreChestUnlockable"};
    static inline const Slot SurpriseChickenFeatureUnlock{"SurpriseChickenFeatureUnlock"};
};

} // namespace Tessarine
