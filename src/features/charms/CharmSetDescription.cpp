/*
 * Tells when a charm set may be shown, how many of its charms the player owns and which set a
 * charm belongs to. The queries read the described fields and the player's inventory and change
 * nothing. Availability rests partly on the count of unlocked charms, so an expired set stays open
 * to those who began it.
 */
#include "features/charms/CharmSetDescription.h"

#include "app/localization/LocalText.h"
#include "engine/time/Clock.h"
#include "features/charms/CharmColor.h"
#include "features/charms/CharmDescription.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"

namespace Tessarine {

void CharmSetDescription::Describe(Engine::Fields<CharmSetDescription>& fields)
{
    fields.Add("setName", &CharmSetDescription::setName);
    fields.Add("charms", &CharmSetDescription::charms);
    fields.Add("iconConceptID", &CharmSetDescription::iconConceptID);
    fields.Add("setColor", &CharmSetDescription::setColor);
    fields.Add("tooltipOverrideStringID", &CharmSetDescription::tooltipOverrideStringID);
    fields.Add("timeLocked", &CharmSetDescription::timeLocked);
    fields.Add("availabilityDate", &CharmSetDescription::availabilityDate);
    fields.Add("availabilityEndDate", &CharmSetDescription::availabilityEndDate);
}

std::string CharmSetDescription::DisplayName() const
{
    return Localized(GenerateNameStringID());
}

// Both comparisons are strict. With a start at hour 10 and an end at hour 20, hour 15 passes; at
// hour 25 the inventory decides, and one unlocked charm is enough.
bool CharmSetDescription::IsCurrentlyAvailable() const
{
    if (!timeLocked) {
        return true;
    }
    const Engine::DateTime now = Engine::Clock::UtcNow();
    const auto start = Engine::DateTime::Parse(availabilityDate);
    const auto end = Engine::DateTime::Parse(availabilityEndDate);
    // A start that does not parse keeps the set unavailable, while an end that does not parse
    // leaves it open for good.
    return start && now > Engine::Clock::ToUtc(*start) &&
           (!end || now < Engine::Clock::ToUtc(*end) || !NoCharmsInThisSetAreUnlocked());
}

int CharmSetDescription::UnlockedCharmCount() const
{
    const Meta::IPlayerInventory& inventory = Inventory();
    return static_cast<int>(
        std::ranges::count_if(charms, [&](const CharmDescription* charm) { return inventory.IsUnlocked(charm); }));
}

void CharmSetListDescription::Describe(Engine::Fields<CharmSetListDescription>& fields)
{
    fields.Add("setList", &CharmSetListDescription::setList);
}

// Sets are tried in list order, so a charm listed in two sets gets the first. Members are matched
// with Equals, not by address.
const CharmSetDescription* CharmSetListDescription::GetSetForCharm(const CharmDescription& charm) const
{
    for (const CharmSetDescription* set : setList) {
        if (std::ranges::any_of(set->charms, [&](const CharmDescription* member) { return charm.Equals(member); })) {
            return set;
        }
    }
    return nullptr;
}

} // namespace Tessarine
