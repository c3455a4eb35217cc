#pragma once

#include "content/maps/GenericContentMap.h"

namespace Tessarine::Content {

/// A kind of reminder. The phone's scheduler knows it by its number.
class NotificationCategory : public Engine::Asset, public IContentItem {
public:
    static void Describe(Engine::Fields<NotificationCategory>& fields)
    {
        fields.Add("NameOfCategory", &NotificationCategory::NameOfCategory);
        fields.Add("iD_Number", &NotificationCategory::ID_Number);
        fields.Add("Overrides", &NotificationCategory::Overrides);
    }

    const std::string& Key() const override { return NameOfCategory; }

    std::string NameOfCategory;
    int ID_Number = 0;
    /// The categories that this one supersedes.
    std::vector<NotificationCategory*> Overrides;
};

/// The asset that lists the kinds of reminder.
class NotificationCategoryList : public ContentList<NotificationCategory> {};

} // namespace Tessarine::Content

namespace Tessarine {

/// The kinds of reminder.
class NotificationCategories : public GenericContentMap<NotificationCategories, Content::NotificationCategoryList,
                                                        Content::NotificationCategory> {
public:
    static constexpr std::string_view ResourceFile = "AllNotificationCategories_List";

    static inline const Slot Crafting{"Crafting"};
    static inline const Slot CraftingReEngage{"CraftingReEngage"};
    static inline const Slot DailyChallenge{"DailyChallenge"};
    static inline const Slot DailyChallengeReEngage{"DailyChallengeReEngage"};
    static inline const Slot Gifts{"Gifts"};
    static inline const Slot Lives{"Lives"};
    static inline const Slot Chicken{"Chicken"};
    static inline const Slot TreasureChest{"TreasureChest"};
    static inline const Slot TreasureChestRetention{"TreasureChestRetention"};
};

} // namespace Tessarine
