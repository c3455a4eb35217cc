/*
 * Rolls whether a number of stars earns a chest, and of what rarity and colour, and prices a
 * chest's opening by the time left. InitializeChestData puts server tunables over the authored
 * numbers, so it has to run before RollForChest for them to count. RollForChest makes its draws in
 * a fixed order, drop, rarity, colour, and keeps the result in latestRarity and latestChest.
 */
#include "features/charms/chests/CharmRewardChestControlData.h"

#include "content/items/InventoryItem.h"
#include "engine/time/Clock.h"
#include "engine/util/Random.h"
#include "features/charms/chests/CharmRewardChest.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "store/OfferDescription.h"

namespace Tessarine {

using ControlData = CharmRewardChestControlData;

namespace {

// Indexed by stars minus one; the two tables below go by rarity.
constexpr std::array DROP_TUNABLES = {"ChestDropPercentage1Star", "ChestDropPercentage2Star",
                                      "ChestDropPercentage3Star"};
constexpr std::array RARITY_TUNABLES = {"ChestRarityPercentageCommon", "ChestRarityPercentageUncommon",
                                        "ChestRarityPercentageRare"};
constexpr std::array LOCK_TUNABLES = {"ChestExpirationMinutesCommon", "ChestExpirationMinutesUncommon",
                                      "ChestExpirationMinutesRare"};

} // namespace

const std::string& ControlData::ChestOpenOffer::Key() const
{
    static const std::string key = "ChestOpenOffer";
    return key;
}

int ControlData::ChestOpenOffer::NominalCost() const
{
    // The cost follows the time still left until openTime, so it is worked out anew on each call.
    return Metagame().GetKeyCostForTime(openTime - Engine::Clock::UtcNow());
}

void ControlData::Describe(Engine::Fields<ControlData>& fields)
{
    fields.Add("dropPercentagesPerStar", &ControlData::dropPercentagesPerStar);
    fields.Add("rarityPercentages", &ControlData::rarityPercentages);
    fields.Add("expirationTimeMinutesPerRarity", &ControlData::expirationTimeMinutesPerRarity);
    fields.Add("potentialChests", &ControlData::potentialChests);
    fields.Add("respinOffer", &ControlData::respinOffer).Tunable();
    fields.Add("openCurrency", &ControlData::openCurrency);
    fields.Add("treasureChestFeatureLock", &ControlData::treasureChestFeatureLock);
}

void ControlData::InitializeChestData()
{
    const auto& tunables = ServerSideTunablesManager::Instance();
    // The three name tables share the index, so RARITY_COUNT must not exceed their three entries.
    // A second call hands on the values left by the first, not the authored ones.
    for (std::size_t i = 0; i < RARITY_COUNT; ++i) {
        dropPercentagesPerStar[i] = tunables.GetFloatProperty(DROP_TUNABLES[i], dropPercentagesPerStar[i]);
        rarityPercentages[i] = tunables.GetFloatProperty(RARITY_TUNABLES[i], rarityPercentages[i]);
        expirationTimeMinutesPerRarity[i] =
            tunables.GetIntProperty(LOCK_TUNABLES[i], expirationTimeMinutesPerRarity[i]);
    }
}

CharmRewardChest* ControlData::RollForChest(int numberOfStars)
{
    const bool drops = WillSpawnChest(numberOfStars);
    // Without a drop, -1 and null replace the previous result.
    latestRarity = drops ? RollForRarity() : -1;
    latestChest = drops ? RollForColor() : nullptr;
    return latestChest;
}

bool ControlData::WillSpawnChest(int numberOfStars) const
{
    // Drawn before the star check, so a call with no stars uses up a random number too. Stars
    // beyond the table count as its last entry: with three entries, 5 stars read index 2.
    const float draw = Engine::Random::Value();
    if (numberOfStars < 1) {
        return false;
    }
    const std::size_t stars = std::min(static_cast<std::size_t>(numberOfStars), dropPercentagesPerStar.size());
    return draw <= dropPercentagesPerStar[stars - 1];
}

int ControlData::RollForRarity() const
{
    const float draw = Engine::Random::Value();
    // The percentages act as running thresholds, not separate shares, so they should rise. With
    // 0.6, 0.9 and 1, a draw of 0.7 stops at index 1. The last entry is never compared and takes
    // what the others leave: a draw of 0.95 gives 2.
    const auto found = std::find_if(rarityPercentages.begin(), rarityPercentages.end() - 1,
                                    [draw](float threshold) { return threshold >= draw; });
    return static_cast<int>(found - rarityPercentages.begin());
}

CharmRewardChest* ControlData::RollForColor() const
{
    const int index = Engine::Random::Range(0, static_cast<int>(potentialChests.size()));
    // The colour does not depend on the rarity. With no potential chests, at() throws.
    return potentialChests.at(static_cast<std::size_t>(index));
}

// A key that matches no chest gives the first one, not null, so the list must not be empty.
CharmRewardChest* ControlData::GetChestFromKey(std::string_view key) const
{
    const auto found = std::ranges::find(potentialChests, key, &CharmRewardChest::Name);
    return found != potentialChests.end() ? *found : potentialChests.at(0);
}

} // namespace Tessarine
