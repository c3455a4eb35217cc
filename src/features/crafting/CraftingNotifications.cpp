#include "features/crafting/CraftingNotifications.h"

#include "app/localization/ILocalizer.h"
#include "app/localization/LocalText.h"
#include "content/items/InventoryItem.h"
#include "engine/time/Clock.h"
#include "features/Reminders.h"
#include "features/crafting/RecipeDescription.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/LocalPlayerSettings.h"

namespace Tessarine::Crafting {
namespace {

constexpr int RE_ENGAGE_DAYS = 3;

Reminders::Wording WordingFor(const RecipeDescription* recipe, std::string_view bodyID)
{
    const std::string itemName =
        recipe && recipe->Output ? recipe->Output->NameSingular() : Localized("NotificationGenericItemName");
    return {
        .title = Localized("LocalNotesTitle"),
        .body = Localized(bodyID, {{ILocalizer::ITEM_NAME, itemName}}),
        .action = Localized("LocalNotesAction"),
    };
}

} // namespace

bool CraftingNotifications::IsCraftingNotification(const Platform::OSNotification& notification)
{
    return notification.category == NotificationCategories::Crafting()->ID_Number ||
           notification.category == NotificationCategories::CraftingReEngage()->ID_Number;
}

CraftingNotifications::CraftingNotifications(ICraftLabs& labs) : craftLabs(labs)
{
    labs.OnCraftRedeemed.Add(this, &CraftingNotifications::OnCraftRedeemed);
    labs.OnCraftFinished.Add(this, &CraftingNotifications::OnCraftChanged);
    labs.OnCraftStarted.Add(this, &CraftingNotifications::OnCraftChanged);
}

void CraftingNotifications::OnCraftRedeemed(ICraftLab&, const RecipeDescription*)
{
    DeleteAllCraftingLocalNotifications();
}

void CraftingNotifications::OnCraftChanged(ICraftLab&, const RecipeDescription*)
{
    DeleteAllCraftingLocalNotifications();
    if (LocalPlayerSettings::GetRedeemedFromHurry()) {
        LocalPlayerSettings::SetRedeemedFromHurry(false);
    } else {
        CreateCraftingLocalNotifications();
    }
}

void CraftingNotifications::DeleteAllCraftingLocalNotifications()
{
    Reminders::Cancel(NotificationCategories::Crafting());
    Reminders::Cancel(NotificationCategories::CraftingReEngage());
}

void CraftingNotifications::CreateCraftingLocalNotifications()
{
    if (!Profile().GetCraftingNote()) {
        return;
    }
    for (int index = 0; const ICraftLab* lab = craftLabs.GetLab(index); ++index) {
        // A hurried lab is complete with time still on its clock.
        if (lab->IsBusy() && !lab->IsComplete() && lab->TimeRemaining() > Engine::TimeSpan::Zero()) {
            BuildNotificationForLab(*lab);
        }
    }
}

void CraftingNotifications::BuildNotificationForLab(const ICraftLab& lab)
{
    const Engine::DateTime start = Engine::Clock::ToLocal(lab.TimeStarted());
    const auto finish =
        Reminders::Build(NotificationCategories::Crafting(), CRAFTING_NOTIFICATION_TYPE,
                         WordingFor(lab.CurrentRecipe(), "CraftingNotificationBodyImmediate"), start + lab.TimeTotal());
    const auto reEngage = Reminders::Build(NotificationCategories::CraftingReEngage(), CRAFTING_NOTIFICATION_TYPE,
                                           WordingFor(lab.CurrentRecipe(), "CraftingNotificationBodyRetention"),
                                           start.AddDays(RE_ENGAGE_DAYS));
    Reminders::Schedule(finish);
    Reminders::Schedule(reEngage);
}

} // namespace Tessarine::Crafting
