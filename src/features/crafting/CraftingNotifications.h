#pragma once

#include "features/crafting/ICraftLabs.h"

namespace Tessarine::Platform {
struct OSNotification;
}

namespace Tessarine::Crafting {

/// Keeps two reminders scheduled for each running lab: one for its end, and one a few days after its start.
class CraftingNotifications : public Engine::Tracked {
public:
    static constexpr const char* CRAFTING_NOTIFICATION_TYPE = "Crafting";

    static bool IsCraftingNotification(const Platform::OSNotification& notification);

    explicit CraftingNotifications(ICraftLabs& labs);

private:
    static void DeleteAllCraftingLocalNotifications();
    static void BuildNotificationForLab(const ICraftLab& lab);

    void OnCraftRedeemed(ICraftLab& lab, const RecipeDescription* recipe);
    void OnCraftChanged(ICraftLab& lab, const RecipeDescription* recipe);
    void CreateCraftingLocalNotifications();

    ICraftLabs& craftLabs;
};

} // namespace Tessarine::Crafting
