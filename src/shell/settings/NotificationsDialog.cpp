/*
 * Ties each toggle of the dialog to a setting of the profile and to the notification categories
 * behind it. OnFirstRun lists the pairs, and Bind shows the stored value, applies it once and then
 * listens for changes. Apply does the work in both cases: it stores the setting and, if it is off,
 * cancels what is scheduled.
 */
#include "shell/settings/NotificationsDialog.h"

#include "app/App.h"
#include "app/platform/IPlatform.h"
#include "app/platform/notifications/ILocalNotifications.h"
#include "app/platform/notifications/NotificationCategories.h"
#include "engine/ui/controls/Toggle.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"

namespace Tessarine {
namespace {

using Content::NotificationCategory;
using Meta::IPlayerProfile;

/// A setting of the profile, and the categories that it covers.
struct NotificationKind {
    // Pointers to members let one Apply serve every setting. Getter and setter must belong to the
    // same setting, or the comparison in Apply checks the wrong value.
    bool (IPlayerProfile::*isOn)() const;
    void (IPlayerProfile::*setOn)(bool);
    std::vector<const NotificationCategory*> categories;

    void Apply(bool on) const
    {
        IPlayerProfile& profile = Profile();
        // Written only on a real change, so the first call from Bind, which passes the stored
        // value back, leaves the profile alone.
        if ((profile.*isOn)() != on) {
            (profile.*setOn)(on);
        }
        if (on) {
            return;
        }
        // Reached even if the setting was off already, so opening the dialog also clears leftovers
        // of a kind that is off. Switching a kind on schedules nothing here.
        for (const NotificationCategory* category : categories) {
            App::Platform().LocalNotifications().CancelLocalNotificationCategory(category->ID_Number);
        }
    }
};

void Bind(Engine::Toggle& toggle, const NotificationKind& kind)
{
    // Done before the listener is added, so showing the stored value can't set off the lambda
    // below.
    toggle.SetOnQuietly((Profile().*kind.isOn)());
    kind.Apply(toggle.IsOn());
    // The lambda copies the kind, because the one passed in is a temporary that is gone once the
    // call to Bind ends.
    toggle.ValueChanged.Add(&toggle, [kind](bool on) { kind.Apply(on); });
}

} // namespace

void NotificationsDialog::Describe(Engine::Fields<NotificationsDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("moreLivesToggle", &NotificationsDialog::moreLivesToggle);
    fields.Add("boostCollectToggle", &NotificationsDialog::boostCollectToggle);
    fields.Add("dailyChallengesToggle", &NotificationsDialog::dailyChallengesToggle);
    fields.Add("chickenToggle", &NotificationsDialog::chickenToggle);
    fields.Add("treasureChestToggle", &NotificationsDialog::treasureChestToggle);
}

void NotificationsDialog::OnFirstRun()
{
    using Categories = NotificationCategories;
    using Profile = IPlayerProfile;
    // One toggle may cover several categories: switching this one off cancels both the crafting
    // and the re-engagement notifications.
    Bind(*boostCollectToggle, {&Profile::GetCraftingNote,
                               &Profile::SetCraftingNote,
                               {Categories::Crafting(), Categories::CraftingReEngage()}});
    Bind(*moreLivesToggle, {&Profile::GetLivesNote, &Profile::SetLivesNote, {Categories::Lives()}});
    Bind(*dailyChallengesToggle, {&Profile::GetDailyChallengesNote,
                                  &Profile::SetDailyChallengesNote,
                                  {Categories::DailyChallenge(), Categories::DailyChallengeReEngage()}});
    Bind(*chickenToggle, {&Profile::GetChickenNote, &Profile::SetChickenNote, {Categories::Chicken()}});
    Bind(*treasureChestToggle, {&Profile::GetTreasureChestNote,
                                &Profile::SetTreasureChestNote,
                                {Categories::TreasureChest(), Categories::TreasureChestRetention()}});
}

} // namespace Tessarine
