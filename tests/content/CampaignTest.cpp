/*
 * Tests the descriptions behind the campaigns: level numbering, halo gem links, stars, metric
 * names, device classes and payouts. The fixture defines a small world in JSON, which the campaign
 * tests fetch by name and initialize before asking for indexes. The remaining tests build their
 * object directly or call a static function, mostly at the edges of a range.
 */
#include "content/descriptors/Descriptors.h"
#include "content/levels/LevelDescription.h"
#include "content/maps/InventoryItems.h"
#include "content/meta/DeviceCapsList.h"
#include "content/meta/MetagameDescription.h"
#include "content/meta/PayoutCurve.h"
#include "support/ContentTest.h"

using namespace Tessarine;

namespace {

class CampaignTest : public Testing::ContentTest {
protected:
    CampaignTest()
    {
        // Numbered across the voyage, A to E get the indexes 0 to 4, and Bare adds none. Far is
        // derived from Bare, so it also skips its first level in calculations.
        Define(R"({
            "NearLevels": {"each": {"type": "LevelDescription"}, "columns": ["name"], "rows": ["A", "B"]},
            "FarLevels": {"each": {"type": "LevelDescription"}, "columns": ["name"], "rows": ["C", "D", "E"]},
            "Near": {"type": "CampaignDescription", "LevelDescriptions": ["*NearLevels"]},
            "Bare": {"type": "CampaignDescription", "skipFirstIndexWhenPerformingCalculations": true},
            "Far": {"from": "Bare", "LevelDescriptions": ["*FarLevels"]},
            "Voyage": {"type": "CampaignList", "campaignList": ["Near", "Bare", "Far"]}
        })");
    }

    static MetagameDescription& InitializedMetagame()
    {
        auto& metagame = Get<MetagameDescription>(MetagameDescription::ResourceFile);
        metagame.Initialize();
        return metagame;
    }
};

TEST_F(CampaignTest, LevelsAreNumberedAcrossIslandsPastAnEmptyOne)
{
    auto& list = Get<CampaignList>("Voyage");
    list.Initialize();
    // The second call is deliberate: it must leave the numbering as it was, not count the levels
    // again.
    list.Initialize();
    const auto& far = Get<CampaignDescription>("Far");

    // Level 2 belongs to island 2, because the empty island 1 has no levels to claim it. Indexes
    // outside the voyage go to the nearest end: -1 to the first island and 99 to the last.
    for (const auto& [level, island] : {std::pair{-1, 0}, {1, 0}, {2, 2}, {99, 2}}) {
        EXPECT_EQ(list.GetCampaignIndexForLevelIndex(level), island) << level;
    }
    EXPECT_EQ(list.LevelDescriptionFromIndex(4)->Name(), "E");
    EXPECT_EQ(list.LevelDescriptionFromIndex(5), nullptr);
    EXPECT_EQ(list.LevelDescriptionFromKey("Z"), nullptr);
    // A campaign answers with the index in the whole voyage, so D is 3 and not 1. A level from
    // another island gives -1.
    EXPECT_EQ(far.IndexFromLevelDescription(&Get<LevelDescription>("D")), 3);
    EXPECT_EQ(far.IndexFromLevelDescription(&Get<LevelDescription>("A")), -1);
    // Three levels less the skipped first one, at three stars each, make 6. Bare has nothing to
    // skip and must give 0, not -3.
    EXPECT_EQ(far.GetTotalStarCount(), 6);
    EXPECT_EQ(Get<CampaignDescription>("Bare").GetTotalStarCount(), 0);

    list.DisplayUsingOneIndex = true;
    EXPECT_EQ(list.GetDisplayIndexFromLevelDescription(&Get<LevelDescription>("A")), 1);
}

TEST_F(CampaignTest, TheDownloadedSagaReplacesTheMainOneInPlaceAndOnce)
{
    auto& metagame = InitializedMetagame();
    // The pointer is kept to show that the list is refilled in place, so that others who hold it
    // see the new levels. Null and the list already in use must change nothing, which leaves five
    // levels with C at 2.
    const CampaignList* saga = metagame.FullCampaignList;
    metagame.OnMainSagaDlcLoaded(nullptr);
    metagame.OnMainSagaDlcLoaded(&Get<CampaignList>("Voyage"));
    metagame.OnMainSagaDlcLoaded(metagame.MainCampaignList);
    EXPECT_EQ(metagame.FullCampaignList, saga);
    EXPECT_EQ(saga->AllLevelDescriptions().size(), 5u);
    EXPECT_EQ(saga->IndexFromKey("C"), 2);
}

TEST_F(CampaignTest, EveryHaloGemLinksItsDescriptorItemAndPiece)
{
    const auto& metagame = InitializedMetagame();
    EXPECT_EQ(metagame.CraftingGemDescriptors.Count(), 7);
    for (Descriptor* ore : metagame.CraftingGemDescriptors) {
        // The way from descriptor to item or piece and back must end at the same descriptor, so
        // two gems that shared an item would be caught here.
        EXPECT_EQ(metagame.ToDescriptor(metagame.ToInventory(ore)), ore);
        EXPECT_EQ(metagame.ToDescriptor(metagame.ToPiece(ore)), ore);
        EXPECT_NE(metagame.ToUnlockable(ore), nullptr);
    }

    // Asking for the rarity of an ordinary gem reports an error and falls back to COMMON, so the
    // error is announced before the call.
    Testing::ExpectError("Checking for rarity of undefined halo gem");
    EXPECT_EQ(metagame.ToRarity(Descriptors::dBlue()), MetagameDescription::HaloGemRarity::COMMON);
    EXPECT_EQ(metagame.ToPiece(InventoryItems::Life()), nullptr);
}

TEST_F(CampaignTest, AHaloGemWithoutADescriptorIsNamedAndLeftOut)
{
    // Both entries name the same item and piece, and only the first lacks its descriptor. The item
    // must then lead to the second entry's descriptor, which shows that the bad entry left no
    // trace in the lookups.
    Define(R"({"Slip": {"from": "MetagameDescription", "OreDefinitions": [
        {"TheItem": "RedHaloGem", "ThePrefab": "RedCraftingGem"},
        {"TheDescriptor": "CraftingRed", "TheItem": "RedHaloGem", "ThePrefab": "RedCraftingGem"}]}})");
    auto& metagame = Get<MetagameDescription>("Slip");
    Testing::ExpectError("Slip: OreDefinitions: [0]: lacks TheDescriptor");
    metagame.Initialize();
    EXPECT_THAT(metagame.CraftingGemDescriptors.ToArray(), testing::ElementsAre(Descriptors::dCraftingRed()));
    EXPECT_EQ(metagame.ToDescriptor(InventoryItems::RedHaloGem()), Descriptors::dCraftingRed());
}

TEST(LevelDescription, AScoreAtAThresholdEarnsItsStar)
{
    LevelDescription level;
    // Without any breaks, no score earns a star. With them, a break counts as reached at its exact
    // value: 999 earns none and 1000 earns one.
    EXPECT_EQ(level.GetStarsEarned(5000), 0);
    level.ScoreBreaks = {1000, 2000, 3000};
    for (const auto& [score, stars] : {std::pair{999, 0}, {1000, 1}, {2999, 2}, {5000, 3}}) {
        EXPECT_EQ(level.GetStarsEarned(score), stars) << score;
    }
}

TEST(LevelDescription, OnlyEventLevelsLoseTheirNumberInTelemetry)
{
    LevelDescription level;
    level.SceneFilename = "Harvest_2_14";
    EXPECT_EQ(level.GetLevelNameForMetrics(), "Harvest_2_14");
    level.levelType = LevelType::SpecialEvent;
    // Only the part after the last underscore is dropped, so the 2 in the middle stays.
    EXPECT_EQ(level.GetLevelNameForMetrics(), "Harvest_2");
}

TEST(DeviceCapsList, OneFamilyOfDevicesIsForcedLow)
{
    using enum DeviceCapsList::DeviceCaps;
    EXPECT_EQ(DeviceCapsList::GetPerfCapsOverride("SAMSUNG sm-g920F"), Low);
    // Case does not matter, but this name stops one character short of the model number above and
    // is left alone.
    EXPECT_EQ(DeviceCapsList::GetPerfCapsOverride("samsung SM-G92"), None);
    EXPECT_EQ(DeviceCapsList::GetPerfCapsOverride(""), None);
}

TEST(PayoutCurve, ANodeCoversItsFirstLevelAndNotTheNextKey)
{
    PayoutCurve curve;
    curve.Variation = {0.5f};
    // The node starts at level 0 and ends before 25, so 24 is the last level it covers. Levels on
    // either side get an empty result, not the nearest node.
    EXPECT_THAT(curve.PayoutNodeForLevel(24), testing::Optional(testing::FieldsAre(0, 25, 100, 0.5f)));
    EXPECT_FALSE(curve.PayoutNodeForLevel(25));
    EXPECT_FALSE(curve.PayoutNodeForLevel(-1));
}

} // namespace
