/*
 * Gives code a named slot for each loot table it refers to, so that callers need not spell out the
 * table names. The class passes itself, the list type and the table type to the generic map, which
 * supplies the shared behaviour; only the names are set here.
 */
#pragma once

#include "content/maps/GenericContentMap.h"
#include "features/rewards/loot/SurpriseLootTableDescription.h"

namespace Tessarine {

/// The asset that lists the loot tables.
class SurpriseLootTableItemList : public ContentList<SurpriseLootTableDescription> {};

/// The loot tables: three for each colour of chest, and those of the daily features and the silver egg.
class SurpriseLootTableItems
    : public GenericContentMap<SurpriseLootTableItems, SurpriseLootTableItemList, SurpriseLootTableDescription> {
public:
    // Public and static, so the base can reach it through its first template argument without an
    // instance.
    static constexpr std::string_view ResourceFile = "AllSurpriseLootTable_List";

    // Each slot's text repeats its identifier, so a renamed table has to be changed in both places
    // and in its asset. A table's saved sample and pending reward are filed under its key; with a
    // new key the player starts from an empty record.
    static inline const Slot CharmsBlueLootTable{"CharmsBlueLootTable"};
    static inline const Slot CharmsBlueRareLootTable{"CharmsBlueRareLootTable"};
    static inline const Slot CharmsBlueUncommonLootTable{"CharmsBlueUncommonLootTable"};
    static inline const Slot CharmsGreenLootTable{"CharmsGreenLootTable"};
    static inline const Slot CharmsGreenRareLootTable{"CharmsGreenRareLootTable"};
    static inline const Slot CharmsGreenUncommonLootTable{"CharmsGreenUncommonLootTable"};
    static inline const Slot CharmsOrangeLootTable{"CharmsOrangeLootTable"};
    static inline const Slot CharmsOrangeRareLootTable{"CharmsOrangeRareLootTable"};
    static inline const Slot CharmsOrangeUncommonLootTable{"CharmsOrangeUncommonLootTable"};
    static inline const Slot CharmsPurpleLootTable{"CharmsPurpleLootTable"};
    static inline const Slot CharmsPurpleRareLootTable{"CharmsPurpleRareLootTable"};
    static inline const Slot CharmsPurpleUncommonLootTable{"CharmsPurpleUncommonLootTable"};
    static inline const Slot CharmsRedLootTable{"CharmsRedLootTable"};
    static inline const Slot CharmsRedUncommonLootTable{"CharmsRedUncommonLootTable"};
    static inline const Slot CharmsRedRareLootTable{"CharmsRedRareLootTable"};
    static inline const Slot CharmsWhiteLootTable{"CharmsWhiteLootTable"};
    static inline const Slot CharmsWhiteRareLootTable{"CharmsWhiteRareLootTable"};
    static inline const Slot CharmsWhiteUncommonLootTable{"CharmsWhiteUncommonLootTable"};
    static inline const Slot CharmsYellowLootTable{"CharmsYellowLootTable"};
    static inline const Slot CharmsYellowRareLootTable{"CharmsYellowRareLootTable"};
    static inline const Slot CharmsYellowUncommonLootTable{"CharmsYellowUncommonLootTable"};
    // Tables of one feature are still separate tables: each has its own key, and with it its own
    // visible sample and pending reward.
    static inline const Slot DailyChallengeGrandPrizeLootTable{"DailyChallengeGrandPrizeLootTable"};
    static inline const Slot DailyChallengeLootTable{"DailyChallengeLootTable"};
    static inline const Slot QuestionOfTheDayLootTable{"QuestionOfTheDayLootTable"};
    static inline const Slot SubconstellationLootTable{"SubconstellationLootTable"};
    static inline const Slot SurpriseChickenDailyLootTable{"SurpriseChickenDailyLootTable"};
    static inline const Slot SurpriseChickenGiftedLootTable{"SurpriseChickenGiftedLootTable"};
    static inline const Slot SurpriseChickenLootTable{"SurpriseChickenLootTable"};
};

} // namespace Tessarine
