/*
 * Checks a loot asset when it loads, names it, tells whether its dates allow it now, and hands it
 * to the player. UseTemporalItem splits the work: a timed loot extends the time on TemporalItem,
 * while another unlocks or adds LootItem. GrantReward works out the quantity, leaves the handing
 * over to Give, and then reports it. Give relies on the checks in OnLoaded and does not repeat
 * them.
 */
#include "features/rewards/loot/SurpriseLootDescription.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/localization/LocalText.h"
#include "content/items/InventoryItem.h"
#include "content/items/TemporalItem.h"
#include "content/maps/InventoryItems.h"
#include "engine/render/Sprite.h"
#include "engine/time/Clock.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/ProfileEvents.h"

namespace Tessarine {

using Engine::DateTime;

void SurpriseLootDescription::DateAvailabilityRange::Describe(Engine::Fields<DateAvailabilityRange>& fields)
{
    fields.Add("DateRestricted", &DateAvailabilityRange::DateRestricted).Tunable();
    fields.Add("UseLocalTime", &DateAvailabilityRange::UseLocalTime).Tunable();
    fields.Add("StartAvailabilityDate", &DateAvailabilityRange::StartAvailabilityDate).Tunable();
    fields.Add("EndAvailabilityDate", &DateAvailabilityRange::EndAvailabilityDate).Tunable();
}

void SurpriseLootDescription::Describe(Engine::Fields<SurpriseLootDescription>& fields)
{
    using Loot = SurpriseLootDescription;
    fields.Add("_Key", &Loot::key);
    fields.Add("SingularName", &Loot::SingularName);
    fields.Add("PluralName", &Loot::PluralName);
    fields.Add("LootItem", &Loot::LootItem);
    fields.Add("TemporalItem", &Loot::TemporalItem);
    fields.Add("ItemQuantity", &Loot::ItemQuantity).Tunable();
    fields.Add("SupplementalSprite", &Loot::SupplementalSprite);
    fields.Add("CanUnlockThroughLootAward", &Loot::CanUnlockThroughLootAward);
    fields.Add("UseTemporalItem", &Loot::UseTemporalItem);
    fields.Add("DateRange", &Loot::DateRange).Tunable();
}

void SurpriseLootDescription::OnLoaded()
{
    // Only the item that the flag selects has to be there, so a timed loot may have a null
    // LootItem.
    if (UseTemporalItem ? !TemporalItem : !LootItem) {
        throw Engine::DataError("the loot names nothing to grant");
    }
    // The cast of a null LootItem is null too, so this also rejects a timed loot that sets the
    // flag without an unlockable LootItem.
    if (CanUnlockThroughLootAward && !dynamic_cast<IUnlockableItem*>(LootItem)) {
        throw Engine::DataError("CanUnlockThroughLootAward needs an item that can be unlocked");
    }
    // Must follow the first check, since it reads the icon through the selected item.
    if (!SupplementalSprite) {
        SupplementalSprite = UseTemporalItem ? TemporalItem->GetIcon() : LootItem->GetIcon();
    }
}

std::string SurpriseLootDescription::NameSingular() const
{
    const std::string id = GenerateSingularNameStringID();
    // The condition groups as (has a text, or has no item). A loot without LootItem therefore gets
    // the localized lookup even when the text is missing, and null is not dereferenced.
    return App::Localizer().HasString(id) || !LootItem ? Localized(id) : LootItem->NameSingular();
}

std::string SurpriseLootDescription::NamePlural() const
{
    const std::string id = GeneratePluralNameStringID();
    return App::Localizer().HasString(id) || !LootItem ? Localized(id) : LootItem->NamePlural();
}

bool SurpriseLootDescription::IsAvailableNow() const
{
    const std::optional<DateTime> end = GetEndDate();
    // The start is parsed only when there is an end, so one unreadable date lifts both limits.
    const std::optional<DateTime> start = end ? DateRange.Parse(DateRange.StartAvailabilityDate) : std::nullopt;
    if (!start) {
        return true;
    }
    const DateTime now = Engine::Clock::UtcNow();
    return *start <= now && now <= *end;
}

std::optional<DateTime> SurpriseLootDescription::GetEndDate() const
{
    return DateRange.DateRestricted ? DateRange.Parse(DateRange.EndAvailabilityDate) : std::nullopt;
}

std::optional<DateTime> SurpriseLootDescription::DateAvailabilityRange::Parse(const std::string& date) const
{
    const std::optional<DateTime> time = DateTime::Parse(date);
    return time && UseLocalTime ? Engine::Clock::ToUtc(*time) : time;
}

void SurpriseLootDescription::GrantReward(const std::string& location, std::optional<int> multiplier) const
{
    // An ItemQuantity of 3 with a multiplier of 2 gives 6; without a multiplier it stays 3.
    const int quantity = ItemQuantity * multiplier.value_or(1);
    Give(quantity);
    // The event carries LootItem, which a timed loot may lack, so only the other kind is reported
    // here.
    if (!UseTemporalItem) {
        App::EventManager().SendEvent(Events::LootAwarded{nullptr, LootItem, quantity, location});
    }
}

void SurpriseLootDescription::Give(int quantity) const
{
    Meta::IPlayerProfile& profile = Profile();
    if (UseTemporalItem) {
        const auto duration = Engine::TimeSpan::FromMinutes(TemporalItem->DefaultDurationInMinutes);
        // With a default of 30 minutes, a quantity of 2 adds 60 minutes.
        profile.GetTemporals().ExtendBy(TemporalItem, duration * quantity);
        return;
    }
    if (CanUnlockThroughLootAward) {
        // OnLoaded has made sure that this cast succeeds when the flag is set.
        profile.GetInventory().Unlock(dynamic_cast<const IUnlockableItem*>(LootItem));
    }
    // Lives are kept by the metagame, not as a count in the inventory.
    if (LootItem == InventoryItems::Life()) {
        Metagame().GainLife(quantity);
    } else {
        profile.GetInventory().AddInventory(LootItem, quantity);
    }
}

} // namespace Tessarine
