/*
 * Gives a charm to the player and words its tooltip. An award unlocks the charm, updates the
 * counters, adds to the inventory and then sends an event, in that order, so that listeners find
 * the profile up to date. The tooltip depends on the set, index and achievement that were stored
 * in the charm beforehand; of these, only the set is looked up when it is missing.
 */
#include "features/charms/CharmDescription.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/localization/ILocalizer.h"
#include "app/localization/LocalText.h"
#include "content/maps/Counters.h"
#include "content/maps/Stats.h"
#include "content/meta/AchievementDescription.h"
#include "features/charms/CharmColor.h"
#include "features/charms/CharmList.h"
#include "features/charms/CharmSetDescription.h"
#include "features/charms/chests/CharmRewardChest.h"
#include "features/charms/chests/TreasureChestInstance.h"
#include "features/rewards/loot/SurpriseLootTableDescription.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"

namespace Tessarine {

using AwardType = Events::CharmAwarded::Type;

namespace {

/// Names the chests that hold the charm and, if it is there only for a season, says for how much longer.
std::string ChestTooltip(const CharmDescription& charm, const CharmColor& color, int rarity)
{
    const ILocalizer& localizer = App::Localizer();
    const std::string chestsID = CharmChestList::Instance()->GetChestForColor(&color)->GeneratePluralNameStringID();
    const std::string chests = Localized(chestsID, {{ILocalizer::RARITY, TreasureChestInstance::RarityName(rarity)}});
    Replacements tokens = {{ILocalizer::ITEM_NAME, chests}};

    // The rarity is an index into the colour's tables; one outside them, a negative one included,
    // makes at() throw.
    const SurpriseLootDescription* loot =
        color.lootTables.at(static_cast<size_t>(rarity))->GetLootFromKey(charm.Key(), true);
    if (!loot || !loot->DateRange.DateRestricted) {
        return Localized("CharmTooltip", tokens);
    }
    if (!loot->IsAvailableNow()) {
        return Localized("July2016EventCharmExpired", tokens);
    }
    if (const std::optional<Engine::DateTime> end = loot->GetEndDate()) {
        const Engine::TimeSpan left = *end - Engine::Clock::UtcNow();
        tokens.emplace_back(ILocalizer::TIMESTAMP, localizer.GetTimeString(left, CharmDescription::TIME_FIELDS, true));
    }
    return Localized("July2016EventCharmCurrent", tokens);
}

/// A merge brings the charms of another device, but counts only the larger of the two collections.
void CountNewCharms(Meta::IPlayerProfile& profile)
{
    const auto isCollected = [&](const CharmDescription* charm) {
        return charm->InitiallyLocked() && profile.GetInventory().IsUnlocked(charm);
    };
    const int counted = profile.GetStats().Value(Stats::CharmsCollectedProfileAbsolute());
    const auto collected = static_cast<int>(std::ranges::count_if(CharmList::Instance()->Items(), isCollected));
    // With 12 counted and 15 unlocked this adds 3. It adds at least 1, even when the count is
    // level or ahead. The new charm must be unlocked before this runs, or it is missing from the
    // tally.
    profile.GetCounters().Increment(Counters::CharmsCollected(), std::max(1, collected - counted));
}

} // namespace

void CharmDescription::Describe(Engine::Fields<CharmDescription>& fields)
{
    fields.Base<InventoryItem>();
    fields.Add("largeConceptID", &CharmDescription::largeConceptID);
    fields.Add("initiallyLocked", &CharmDescription::initiallyLocked).Tunable();
    fields.Add("llamaReaction", &CharmDescription::llamaReaction);
}

std::string CharmDescription::NamePlural() const
{
    return App::Localizer().HasString(GeneratePluralStringID()) ? InventoryItem::NamePlural() : NameSingular();
}

void CharmDescription::AwardThisCharm(int quantity, AwardType awardType, const IOffer* offer) const
{
    Meta::IPlayerProfile& profile = Profile();
    Meta::IPlayerInventory& inventory = profile.GetInventory();

    // Must be read before Unlock, after which a new charm cannot be told from a duplicate.
    const bool firstUnlock = !inventory.IsUnlocked(this);
    if (firstUnlock) {
        inventory.Unlock(this);
        CountNewCharms(profile);
        if (awardType != AwardType::SetCompletion && awardType != AwardType::Cheat) {
            profile.AddRecentlyUnlockedCharm(Name());
        }
    } else if (awardType != AwardType::PurchasedChest) {
        // A repeat from a purchased chest still goes into the inventory below, but not into this
        // counter.
        profile.GetCounters().Increment(Counters::DuplicateCharmsCollected());
    }
    inventory.AddInventory(this, quantity);
    App::EventManager().SendEvent(Events::CharmAwarded{this, quantity, firstUnlock, awardType, offer});
}

std::string CharmDescription::GetTooltipText(int rarity) const
{
    const CharmSetDescription& ownSet = *setDescription();
    // The order of the cases matters: in a set of 6 the charm at index 5 gets this text even if it
    // has an achievement. The charm must belong to a set, and SetCharmSet must have given the
    // index, which looking up the set does not fill in.
    if (index + 1 == std::ssize(ownSet.charms)) {
        return Localized("CharmTooltipLastCharmInSet");
    }
    if (achievement) {
        // The index serves as the tier: the charm at index 2 shows the text for tier 2.
        return achievement->GetDescriptionForTier(index);
    }
    if (!ownSet.tooltipOverrideStringID.empty()) {
        return Localized(ownSet.tooltipOverrideStringID);
    }
    return ChestTooltip(*this, *ownSet.setColor, rarity);
}

const CharmSetDescription* CharmDescription::setDescription() const
{
    // A set that is found is kept; a null result is looked up again at the next call.
    if (!set) {
        set = CharmList::Instance()->allCharmSets->GetSetForCharm(*this);
    }
    return set;
}

void CharmDescription::SetCharmSet(const CharmSetDescription* newSet, int newIndex)
{
    set = newSet;
    index = newIndex;
}

} // namespace Tessarine
