/*
 * Walks through the loaded content and checks that its parts agree with each other: charms with
 * their sets, chests and achievements, boosts with their sources, and level unlocks with
 * constellation rewards. The tests gather pointers or keys from one list and look for gaps and
 * duplicates against another, and many failure messages carry the key of the item to mend. The
 * season test works differently: it sets the clock into a season and plays out random chest drops
 * on the fixture's inventory.
 */
#include "FeaturesTest.h"

#include "app/localization/ILocalizer.h"
#include "content/levels/LevelDescription.h"
#include "content/meta/AchievementDescription.h"
#include "content/meta/MetagameDescription.h"
#include "engine/time/Clock.h"
#include "features/charms/CharmColor.h"
#include "features/charms/CharmList.h"
#include "features/charms/CharmSetDescription.h"
#include "features/charms/chests/CharmRewardChest.h"
#include "features/charms/chests/CharmRewardChestControlData.h"
#include "features/constellations/Constellations.h"
#include "features/crafting/Recipes.h"
#include "features/rewards/daily/QuestionOfTheDayManager.h"
#include "features/rewards/loot/SurpriseLootItems.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"
#include "level/boosts/Boosts.h"

namespace {

using namespace Tessarine;

class FeatureContentTest : public Testing::FeaturesTest {
protected:
    FeatureContentTest() { Boot(); }

    // A text that the localizer cannot find comes back with the prefix rather than empty, so both
    // cases have to be tested.
    static void ExpectText(const std::string& text)
    {
        EXPECT_FALSE(text.empty() || text.starts_with(ILocalizer::MISSING_PREFIX)) << text;
    }

    /// Opens that many chests as wins drop them. The set's bonus, its last charm, is never in a chest.
    static bool IsSetFoundIn(int chests, const CharmSetDescription& set)
    {
        const CharmRewardChestControlData& rules = *Metagame().Description().charmChestControlData;
        // The inventory lasts from one simulated season to the next, so charms found earlier would
        // count again if they were not locked first.
        std::ranges::for_each(set.charms, [](const CharmDescription* charm) { Inventory().Lock(charm); });
        while (chests-- > 0) {
            // The rarity picks the table and the colour decides whether the chest can help at all:
            // one of another colour is used up and gives this set nothing. A chest of the right
            // colour gives one charm, which may be one that was already found.
            const auto rarity = static_cast<std::size_t>(rules.RollForRarity());
            if (rules.RollForColor()->chestColor == set.setColor) {
                const InventoryItem* charm = set.setColor->lootTables[rarity]->ChooseReward(false)->LootItem;
                Inventory().Unlock(dynamic_cast<const CharmDescription*>(charm));
            }
        }
        // Stopping at end() - 1 leaves out the bonus, which the loop above cannot unlock. The set
        // must hold at least one charm for this range to be valid.
        return std::all_of(set.charms.begin(), set.charms.end() - 1,
                           [](const CharmDescription* charm) { return Inventory().IsUnlocked(charm); });
    }
};

TEST_F(FeatureContentTest, EveryCharmHasANameOneSetAndOneKeyboardPage)
{
    // A multiset keeps repeats, so a charm listed in two sets is counted as 2 and a forgotten one
    // as 0. A plain set would hide the first mistake.
    std::multiset<const CharmDescription*> inSets;
    for (const CharmSetDescription* set : CharmList::Instance()->allCharmSets->setList) {
        ExpectText(set->DisplayName());
        EXPECT_EQ(set->charms.size(), 6u) << set->Name();
        EXPECT_TRUE(App::Localizer().HasString(
            CharmChestList::Instance()->GetChestForColor(set->setColor)->GenerateNameStringID()));
        inSets.insert(set->charms.begin(), set->charms.end());
    }
    std::multiset<const CharmDescription*> onPages;
    for (const auto* page : Engine::Resources::Get<CharmCategoryList>("CharmKeyboardCategories").categoryList) {
        onPages.insert(page->charms.begin(), page->charms.end());
    }

    // A fixed total, so adding or removing a charm means changing the number here.
    EXPECT_EQ(CharmList::Instance()->ItemsByName().size(), 666u);
    for (const CharmDescription* charm : CharmList::Instance()->Items()) {
        ExpectText(charm->NamePlural());
        EXPECT_EQ(inSets.count(charm), 1u) << charm->Key();
        EXPECT_EQ(onPages.count(charm), 1u) << charm->Key();
    }
}

TEST_F(FeatureContentTest, ChestsHoldTheirOwnColourAndAchievementsTheGoldSets)
{
    const CharmColor* gold = CharmColorList::Instance()->GetCharmColor("gold");
    for (const CharmColor* color : CharmColorList::Instance()->Items) {
        ASSERT_EQ(color->lootTables.size(), 3u);
        for (const SurpriseLootTableDescription* table : color->lootTables) {
            EXPECT_FALSE(table->SurpriseLootTable().empty()) << table->Key();
            for (const auto& entry : table->SurpriseLootTable()) {
                // Casting to a reference throws if a chest holds anything but a charm. Gold chests
                // may hold charms of other colours, while the rest must keep to their own.
                const auto& charm = dynamic_cast<const CharmDescription&>(*entry.Description->LootItem);
                EXPECT_TRUE(color == gold || charm.setDescription()->setColor == color) << charm.Key();
                EXPECT_NE(&charm, charm.setDescription()->charms.back()) << "a bonus charm is never in a chest";
            }
        }
    }
    for (const CharmSetDescription* set : CharmList::Instance()->allCharmSets->setList) {
        // Gold sets are skipped as a whole, and index + 1 < size leaves out the bonus. With six
        // charms in a set, index / 2 expects charms 0 and 1 in the first table, 2 and 3 in the
        // second and 4 in the third.
        for (size_t index = 0; set->setColor != gold && index + 1 < set->charms.size(); ++index) {
            // The tooltips go by this order.
            const std::string& key = set->charms[index]->Key();
            const SurpriseLootDescription* loot = set->setColor->lootTables[index / 2]->GetLootFromKey(key, true);
            ASSERT_TRUE(loot) << key << " has no source";
            EXPECT_EQ(SurpriseLootItems::FromKey(loot->Key()), loot) << "only listed loots are drawn";
            // The loot and the set hold their dates separately, so moving a season means changing
            // both.
            EXPECT_EQ(loot->DateRange.StartAvailabilityDate, set->availabilityDate) << key;
            EXPECT_EQ(loot->DateRange.EndAvailabilityDate, set->availabilityEndDate) << key;
        }
    }

    std::set<const CharmDescription*> earned;
    for (const AchievementDescription* achievement : AchievementList::Instance()->Items()) {
        for (int tier = 0; tier < achievement->TierCount(); ++tier) {
            // The first reward of a tier has to be the gold charm at the same place in its set:
            // tier 0 gives charm 0, tier 1 charm 1. The order of the charms in a gold set is
            // therefore bound to the order of the tiers.
            const auto& charm = dynamic_cast<const CharmDescription&>(*achievement->GetRewardsForTier(tier).at(0));
            EXPECT_EQ(charm.setDescription()->setColor, gold);
            EXPECT_EQ(charm.setDescription()->charms.at(static_cast<std::size_t>(tier)), &charm);
            earned.insert(&charm);
        }
    }
    for (const CharmDescription* charm : CharmList::Instance()->Items()) {
        const CharmSetDescription& set = *charm->setDescription();
        const bool isBonus = charm == set.charms.back();
        // Works in both directions: a gold charm other than the bonus must be earned by some
        // achievement, and any other charm must not be.
        EXPECT_EQ(earned.contains(charm), set.setColor == gold && !isBonus) << charm->Key();
    }
}

TEST_F(FeatureContentTest, FourChestsADayGiveAFairChanceOfASeasonsSet)
{
    constexpr int SEASONS = 200;
    const auto longestSeason = Engine::TimeSpan::FromDays(31);
    for (const CharmSetDescription* set : CharmList::Instance()->allCharmSets->setList) {
        const auto start = Engine::DateTime::Parse(set->availabilityDate);
        const auto end = Engine::DateTime::Parse(set->availabilityEndDate);
        // The time lock is tested first, so the dates are read only for sets that are bound to a
        // season and should have them. Seasons of more than 31 days are left out.
        if (!set->timeLocked || *end - *start > longestSeason) {
            continue;
        }
        // Loots have a range of dates, so the clock has to stand inside the season before any
        // chest is drawn.
        Engine::Clock::SetUtcNow(start->AddDays(1));
        // A season of 30 days, for example, gives 4 * 30 = 120 chests.
        const int chests = 4 * (*end - *start).Days();
        int complete = 0;
        for (int season = 0; season < SEASONS; ++season) {
            complete += IsSetFoundIn(chests, *set);
        }
        // The limit is 2 * 200 / 5 = 80, so more than 80 of the 200 tries must complete the set.
        // The draws are random: if new drop rates or larger tables bring the chance close to 40
        // percent, this will fail now and then.
        EXPECT_GT(complete, 2 * SEASONS / 5) << set->Name();
    }
}

TEST_F(FeatureContentTest, LevelsUnlockTheChestsAndEveryHaloGem)
{
    // Gathers the keys from the whole campaign, so the checks after the loop ask whether some
    // level unlocks an item, not which one or how often.
    std::set<std::string> unlocked;
    for (const LevelDescription* level : Metagame().LevelsInCampaign()) {
        for (const UnlockableInventoryItem* item : level->UnlockOnWin) {
            unlocked.insert(item->Key());
            // A chest dropped by chance any earlier would stand in the way of the tutorial's.
            EXPECT_TRUE(item->Key() != "TreasureChestUnlock" ||
                        (level->ForceChestDropOnFirstWin && level->forcedChestContent));
        }
    }
    EXPECT_THAT(unlocked, testing::Contains("TreasureChestUnlock"));
    for (const auto& ore : Metagame().Description().OreDefinitions) {
        EXPECT_THAT(unlocked, testing::Contains(ore.TheItem->Key()));
    }
}

TEST_F(FeatureContentTest, EveryBoostCanBeHadAgain)
{
    // Holds pointers, so a boost counts as available only if a recipe or a listed loot table
    // refers to that very object. An equal copy under the same key would not do.
    std::set<const InventoryItem*> sources;
    for (const RecipeDescription* recipe : Recipes::All()->Items()) {
        sources.insert(recipe->Output);
    }
    for (const SurpriseLootTableDescription* table : SurpriseLootTableItems::All()->Items()) {
        for (const auto& entry : table->SurpriseLootTable()) {
            sources.insert(entry.Description->LootItem);
        }
    }
    for (const BoostDescription* boost : Boosts::All()->Items()) {
        EXPECT_TRUE(sources.contains(boost)) << boost->Key();
    }
}

TEST_F(FeatureContentTest, RecipesLootsQuestionsAndConstellationsAreWhole)
{
    for (const RecipeDescription* recipe : Recipes::All()->Items()) {
        ExpectText(recipe->DisplayName());
        ExpectText(recipe->TextDescription());
        ExpectText(recipe->TextLocked());
        // The profile is as Boot() left it, and no recipe may be craftable from the start.
        EXPECT_TRUE(recipe->Output && recipe->InstantOffer && !Metagame().CanCraft(*recipe)) << recipe->Key();
    }
    for (const SurpriseLootDescription* loot : SurpriseLootItems::All()->Items()) {
        ExpectText(loot->NameSingular());
        ExpectText(loot->NamePlural());
    }
    for (const auto& campaign : QuestionOfTheDayManager::QuestionSchedule().CampaignDescriptions) {
        for (const QuestionDescription* question : campaign.campaign->QuestionDescriptions) {
            ExpectText(question->Question());
        }
    }
    std::set<int> sortValues;
    for (const ConstellationDescription* constellation : Constellations::All()->Items()) {
        SCOPED_TRACE(constellation->Key());
        ExpectText(constellation->DisplayName());
        // The second member is false when the value was already in the set, so two constellations
        // that share a sort value fail here.
        EXPECT_TRUE(sortValues.insert(constellation->SortOrderValue).second);
        EXPECT_GE(constellation->Figure.size(), 2u);
        // Rewards belong to rings by position, so a ring added to the figure needs an entry here
        // as well.
        EXPECT_EQ(constellation->SubConstellationRewards.size(), constellation->Figure.size());
        EXPECT_FALSE(constellation->ConstellationCompleteRewards.IncludesSilverEgg) << "it would never be paid";
        EXPECT_FALSE(constellation->SubConstellationRewards.back().IncludesSilverEgg) << "it would never be shown";
        for (const LevelDescription* level : Metagame().LevelsInCampaign()) {
            for (const UnlockableInventoryItem* item : level->UnlockOnWin) {
                // An item must not come both from winning a level and from finishing a
                // constellation. Each() also accepts an empty list, so a constellation that gives
                // no items passes.
                EXPECT_THAT(constellation->ConstellationCompleteRewards.ItemCounts,
                            testing::Each(testing::Field(&ItemCount::item, testing::Ne(item))))
                    << level->Name() << " would announce " << item->Key() << " too";
            }
        }
    }
}

} // namespace
