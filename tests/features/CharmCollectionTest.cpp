#include "ChestsTest.h"

#include "app/events/PlayerEvents.h"
#include "engine/scene/World.h"
#include "engine/ui/ScreenSpace.h"
#include "features/charms/CharmSetDescription.h"
#include "features/charms/CharmWidget.h"
#include "features/charms/chests/StoreChestManager.h"
#include "features/charms/screens/chests/TreasureChest.h"
#include "features/charms/screens/collection/CharmsSetWidget.h"
#include "features/charms/screens/store/StoreChestCell.h"
#include "profile/cloud/VarnokStorage.h"
#include "profile/save/GamePersistableManager.h"
#include "shell/hud/Hud.h"
#include "standins/server/Server.h"
#include "standins/server/services/ConfigurationService.h"
#include "ui/dialogs/DialogManager.h"

#include <gmock/gmock.h>

namespace Tessarine {
namespace {

using AwardType = Events::CharmAwarded::Type;
using testing::HasSubstr;
using Testing::Heard;
using Testing::Screenshot;
using Testing::TapNamed;

class CharmCollectionTest : public ChestsTest {
protected:
    // Awards the first charms of the set that setCharm belongs to, counted from the set's start
    // and not from setCharm. Award("cat_4_1_sob", 2) thus gives that set's charms 0 and 1. The
    // count must not exceed the set's size, as the index is not checked.
    static void Award(const std::string& setCharm, size_t count)
    {
        for (size_t index = 0; index < count; ++index) {
            Charm(setCharm)->setDescription()->charms[index]->AwardThisCharm(1, AwardType::TreasureChest);
        }
    }

    static void OpenCollection()
    {
        EnterMap();
        OpenHub();
        StepSeconds(1.2);
    }

    // Rests the finger for 0.7 seconds, long enough for a tooltip, and then lifts it. A plain tap
    // means something else to a bonus chest: it opens it.
    static void Hold(const Engine::SceneObject& object)
    {
        Testing::Press(Engine::ScreenCenterOf(object));
        StepSeconds(0.7);
        Testing::Release();
    }

    // Counts from zero along the regular row, without the bonus slot. The set's row must already
    // exist, and sets further down the page are made only when scrolled near.
    static Engine::SceneObject& CharmIn(const std::string& set, int index)
    {
        return *Engine::FindObject("CharmSet_" + set + "/Charms/Regular")->Child(index);
    }
};

TEST_F(CharmCollectionTest, FiveOfSixGiveAChestThatPaysTheSixthOnce)
{
    BootWithCharms();
    Award("animalsea_1_whale", 5);
    Award("cat_4_1_sob", 2);
    Award("fruit_banana", 1);
    OpenCollection();
    Screenshot("Collection");
    // Five sea charms and two cats are blue. The banana belongs to the green page and is not
    // counted here.
    EXPECT_THAT(TextOf("Blue/Sets/Collected"), testing::StartsWith("7 of"));
    EXPECT_TRUE(Shows("CharmSet_DeepBlueSet/Charms/New5"));

    // Charms on the open page stop being new after a while; the banana's page has not been opened,
    // so it stays the only recent one.
    StepSeconds(3);
    EXPECT_FALSE(Shows("Blue/Tab/Badge"));
    EXPECT_TRUE(Shows("Green/Tab/Badge"));
    EXPECT_EQ(Profile().GetRecentlyUnlockedCharms().size(), 1u);

    const Heard<Events::CharmAwarded> awards(App::EventManager());
    // Reports an opened chest while the bonus chest is still waiting. The single award and single
    // child checked below show that this adds no second payment or chest.
    App::EventManager().SendEvent<Events::TreasureChestOpened>();
    StepSeconds(1);
    const auto slot = Engine::FindObject("CharmSet_DeepBlueSet/Charms/Bonus");
    Hold(*slot);
    EXPECT_TRUE(Shows("CharmsTooltip(Clone)"));
    StepSeconds(1);
    EXPECT_FALSE(Shows("TapToOpen")) << "lifting the finger only ends the question";
    Testing::Tap(*slot);
    Reveal();
    Collect();
    ASSERT_EQ(awards.size(), 1u);
    EXPECT_EQ(awards[0].charm, Charm("animalsea_6_dolphin"));
    EXPECT_EQ(awards[0].type, AwardType::SetCompletion);
    // The charm has to take the chest's place, not lie beside it.
    ASSERT_EQ(slot->ChildCount(), 1);
    EXPECT_TRUE(slot->FindInChildren<CharmWidget>());
}

TEST_F(CharmCollectionTest, ATagIsWrittenOnThePageAndSaved)
{
    // Has to be set before the boot.
    options.locale = "fr-FR";
    BootWithCharms();
    Award("animalsea_1_whale", 5);
    Award("cat_4_1_sob", 3);
    OpenCollection();
    TapNamed("Pencil");
    StepSeconds(0.5);
    // The awards make eight charms, so index 7 is the last one.
    for (const int index : {0, 2, 7}) {
        Testing::Tap(*Engine::FindObject("CharmCategoryContainer(Clone)/Charms")->Child(index));
    }
    TapNamed("AcceptKey");
    // Leaves time for the tag to be written to disk before the file is read.
    StepSeconds(6);
    Screenshot("Collection_Tag");
    EXPECT_THAT(OnDisk("SocialData"), HasSubstr("animalsea_3_octopus"));
    TapNamed("ChestNavButton(Clone)");
    StepSeconds(1);
    Screenshot("Collection_ChestPage");
}

TEST_F(CharmCollectionTest, ARefilledRowHasOneThingInItsBonusSlot)
{
    BootWithCharms();
    OpenCollection();
    // Awarded with the page already open, so the row is refilled in place. Only two steps follow,
    // so the slot's old content must be gone almost at once.
    Award("animalsea_1_whale", 5);
    Step(2);
    const auto slot = Engine::FindObject("CharmSet_DeepBlueSet/Charms/Bonus");
    ASSERT_EQ(slot->ChildCount(), 1);
    EXPECT_TRUE(slot->FindInChildren<TreasureChest>());
    EXPECT_TRUE(Shows("CharmSet_DeepBlueSet/Charms/New5"));
}

TEST_F(CharmCollectionTest, ScrollsInsideThePagerAndExplainsWhatIsHeld)
{
    options.size = {540, 1200};
    BootWithCharms();
    Award("animalsea_1_whale", 3);
    OpenCollection();

    Hold(CharmIn("DeepBlueSet", 2));
    Screenshot("Collection_Tooltip");
    EXPECT_EQ(TextOf("Charm/Text"), "Found in Rare Blue Chests.");
    EXPECT_EQ(TextOf("Charm/Count"), "1");
    // Arrows count from one and charms from zero, so index 2 has Arrow3; the bonus slot comes
    // sixth and has Arrow6.
    EXPECT_TRUE(Shows("Arrow3"));
    // This press is not released, so the drag that follows belongs to the same touch and has to
    // turn from holding into scrolling.
    Testing::Press(Engine::ScreenCenterOf(CharmIn("DeepBlueSet", 2)));
    StepSeconds(0.7);
    EXPECT_TRUE(Shows("Arrow3"));
    Testing::DragBy({0, 60});
    EXPECT_FALSE(Shows("CharmsTooltip(Clone)")) << "it would point at another set";
    // Scrolls back to where the page was before the finger is lifted.
    Testing::DragBy({0, -60});
    Testing::Release();
    StepSeconds(1);

    Hold(*Engine::FindObject("CharmSet_TearyCatsSet/Charms/Bonus"));
    EXPECT_THAT(TextOf("Charm/Text"), HasSubstr("bonus"));
    EXPECT_TRUE(Shows("Arrow6"));

    // A set far down has no charms yet. Dragging must make them, and because the drag starts on a
    // charm, it must also not count as holding it.
    EXPECT_FALSE(Shows("CharmSet_MusicSet/Charms"));
    Testing::Press(Engine::ScreenCenterOf(CharmIn("CatMoodsSet", 0)));
    Testing::DragBy({0, 400});
    Testing::Release();
    EXPECT_TRUE(StepUntil([] { return Shows("CharmSet_MusicSet/Charms"); }, 2));
    EXPECT_FALSE(Shows("CharmsTooltip(Clone)"));

    TapNamed("Gold/Tab");
    StepSeconds(0.5);
    Hold(CharmIn("TrailblazerSet", 4));
    Screenshot("Collection_Achievement");
    EXPECT_THAT(TextOf("Achievement/Progress"), HasSubstr("48"));

    TapNamed("Orange/Tab");
    EXPECT_TRUE(Shows("CharmSet_HarvestSet/NewSet"));
    EXPECT_FALSE(Shows("CharmSet_HalloweenSet"));
}

TEST_F(CharmCollectionTest, AnotherDevicesCharmsAreNewUntilTheyHaveBeenSeen)
{
    BootWithCharms();
    OpenCollection();
    // Unlocking in the inventory alone does not mark a charm as new, as the missing badge below
    // confirms. The mark exists only in the other device's save.
    Inventory().Unlock(Charm("fruit_banana"));
    Inventory().Unlock(Charm("animalsea_1_whale"));
    // Gives the text to find in the save and the text to put in its place, so the first must match
    // the saved form exactly, empty list included.
    SaveElsewhere({{"PlayerProfileData", R"("RecentlyUnlockedCharms":[])",
                    R"("RecentlyUnlockedCharms":["fruit_banana","animalsea_1_whale"])"}});
    ASSERT_FALSE(Shows("Green/Tab/Badge"));
    Persistence::VarnokStorage::Instance().DoBundledNetworkSave(true);
    WaitForAnswers();
    EXPECT_TRUE(Shows("Green/Tab/Badge"));
    EXPECT_TRUE(Shows("CharmsNavButton(Clone)/Face/Badge"));
    EXPECT_TRUE(Shows("Blue/Tab/Badge"));

    // The badge of the open page clears by itself; the green one needs its page to be opened
    // first.
    StepSeconds(5);
    EXPECT_FALSE(Shows("Blue/Tab/Badge")) << "its page lies open";
    TapNamed("Green/Tab");
    StepSeconds(5);
    EXPECT_FALSE(Shows("Green/Tab/Badge"));
}

TEST_F(CharmCollectionTest, SeasonsAndLegendsHaveTooltipsOfTheirOwn)
{
    Boot();
    EXPECT_THAT(Charm("fall_acorn")->GetTooltipText(0), HasSubstr("The season ends in"));
    EXPECT_THAT(Charm("christmas_1_tree")->GetTooltipText(0), HasSubstr("season is over"));
    EXPECT_THAT(Charm("animalsmyth_1_cerberus")->GetTooltipText(0), HasSubstr("Legend"));
}

class StoreChestsTest : public ChestsTest {
protected:
    // The configuration is published between launch and boot so that the boot already finds it.
    // Slot 1 gets a valid kind and slot 2 an unknown one, which the store must replace with
    // "base".
    StoreChestsTest()
    {
        Launch();
        Server().Find<StandIns::ConfigurationService>()->Publish("tunables.json", R"({"StringProperties": [
            {"name": "chestStoreItem[1]", "value": "sale,Sale"}, {"name": "chestStoreItem[2]", "value": "unheardOf"}
        ]})");
        BootWithCharms(30);
    }

    static void OpenStore()
    {
        Hud::Instance()->ShowChestStore("Test");
        StepSeconds(0.6);
    }

    // Reads what is really on show: each cell is named after its offer, so a key also serves as
    // the start of a path to its buttons. A part after a comma, as in "sale,Sale", is not in the
    // name.
    static std::vector<std::string> Offers()
    {
        std::vector<std::string> keys;
        for (const auto& cell : Engine::Stage().FindAllInChildren<StoreChestCell>()) {
            keys.push_back(cell->Owner().Name());
        }
        return keys;
    }

    // Offers fill the slots in order, and the number within a key must match its slot, or the
    // store replaces it. Marking the refresh day comes last and makes these the offers of the
    // current day, so the store does not draw others when it opens.
    static void Stock(const std::vector<std::string>& offers)
    {
        for (int slot = 0; const std::string& offer : offers) {
            StoreChestManager::Instance()->SetOfferString(slot++, offer);
        }
        StoreChestManager::Instance()->SetStoreChestRefreshDay();
    }
};

TEST_F(StoreChestsTest, ABoughtCharmIsSavedWithThePaymentAndStillCountsAsNew)
{
    Stock({"chest_red_0_base", "chest_white_1_sale,Sale", "chest_purple_2_base"});
    // A red chest costs 60, so 119 pays for one and leaves 59, one coin short of a second.
    SetCoins(119);
    const Heard<Events::CharmAwarded> awards(App::EventManager());
    OpenStore();
    Screenshot("Store_Chests");

    TapNamed("chest_red_0_base/BuyButton");
    ASSERT_EQ(awards.size(), 1u);
    // Checked before the reveal: the charm must be on disk as soon as it is paid for, so quitting
    // during the animation loses nothing. It must still be presented as new afterwards.
    EXPECT_THAT(OnDisk("InventoryData"), HasSubstr(awards[0].charm->Key()));
    Reveal();
    EXPECT_TRUE(Shows("NewCharm"));
    Collect();
    EXPECT_TRUE(Engine::FindObject("chest_red_0_base")->FindInChildren<TreasureChest>());

    TapNamed("chest_purple_2_base/InfoButton");
    Screenshot("Store_ChestInfo");
    EXPECT_THAT(TextOf("Contents/Text"), HasSubstr("Epic"));
    TapNamed("chest_red_0_base/BuyButton");
    // The refused purchase awards nothing and takes no coins; the player gets a dialog instead.
    EXPECT_EQ(awards.size(), 1u);
    EXPECT_EQ(Coins(), 59);
    EXPECT_TRUE(Shows("StoreConfirmation(Clone)"));
}

TEST_F(StoreChestsTest, AChestNamesOnlyTheCharmsThatCanComeToday)
{
    for (const auto& [day, count] : {std::pair(Engine::DateTime(2027, 2, 1), "14"), {{2027, 7, 4}, "15"}}) {
        // The clock is set before stocking, because the refresh day is taken from it. The same red
        // chest then lists 14 charms on the first day and 15 on the second.
        Engine::Clock::SetUtcNow(day);
        Stock({"chest_white_0_base", "chest_white_1_base", "chest_red_2_base"});
        OpenStore();
        TapNamed("chest_red_2_base/InfoButton");
        EXPECT_THAT(TextOf("Contents/Text"), HasSubstr(count));
        DialogManager::Instance()->CloseAllDialogs();
        StepSeconds(1);
    }
}

TEST_F(StoreChestsTest, AnOpenStoreShowsThePriceThatTheServerHasChanged)
{
    Stock({"chest_red_0_base", "chest_white_1_base", "chest_purple_2_base"});
    SetCoins(500);
    OpenStore();
    ASSERT_EQ(TextOf("chest_red_0_base/BuyButton/Text"), "60");
    Server().Find<StandIns::ConfigurationService>()->Publish("tunables.json", R"({"IntProperties": [
        {"name": "mtxOffer:byKey:chest_red_0_base:_Cost", "value": 90}
    ]})");
    // Stands for ten minutes in the background. Coming back makes the game fetch the configuration
    // again while the store is still open.
    Engine::World::Instance().SetPaused(true);
    Engine::Clock::Advance(Engine::TimeSpan::FromMinutes(10));
    Engine::World::Instance().SetPaused(false);
    ASSERT_TRUE(WaitUntil([] { return TextOf("chest_red_0_base/BuyButton/Text") == "90"; }));
    TapNamed("chest_red_0_base/BuyButton");
    // 500 - 90: the price charged is the one now shown, not the 60 from when the store opened.
    EXPECT_EQ(Coins(), 410);
}

TEST_F(StoreChestsTest, NothingIsSoldAfterAFailedDownload)
{
    // Points one charm at something that cannot be loaded as its picture, so the download of all
    // charms fails.
    CharmList::GetCharmDescription("cat_sad")->largeConceptID = "Level_001";
    CharmWidget::DownloadAllCharms();
    ASSERT_TRUE(WaitUntil(CharmWidget::GetAllCharmsDownloadFailure));
    SetCoins(500);
    OpenStore();
    // Nothing was stocked here, so the store has drawn its own offers and the first name has to be
    // read from the screen.
    TapNamed(Offers()[0] + "/BuyButton");
    EXPECT_EQ(Coins(), 500);

    DialogManager::Instance()->CloseAllDialogs();
    EnterMap();
    OpenHub();
    Screenshot("Collection_Failed");
    EXPECT_TRUE(Shows("CharmSet_DeepBlueSet/Charms/Regular/CollectedCharm(Clone)/Placeholder"));
    TapNamed("Content/Alert");
    StepSeconds(1);
    Screenshot("Collection_Alert");
    EXPECT_TRUE(Shows("AssetErrorDialog(Clone)"));
}

TEST_F(StoreChestsTest, TheColoursLastUntilMidnightAndNonsenseIsReplaced)
{
    // Slot 0 is valid and must stay. Slot 1 is no chest and slot 2 carries the number 7, so both
    // are replaced, following the kinds configured for their slots.
    Stock({"chest_red_0_base", "coins_100", "chest_red_7_base"});
    OpenStore();
    const std::vector<std::string> today = Offers();
    EXPECT_THAT(today,
                testing::ElementsAre("chest_red_0_base", testing::EndsWith("_1_sale"), testing::EndsWith("_2_base")));
    OpenStore();
    EXPECT_EQ(Offers(), today);

    const Heard<Events::UIBehavior> reports(App::EventManager());
    // Leaves the chest tab first, so that choosing it again is a change worth reporting.
    TapNamed("CoinsTab");
    TapNamed("ChestsTab");
    EXPECT_EQ(reports.back().EventType, "Select Store Tab Chests");

    // The store stays open across midnight and has to restock itself.
    Engine::Clock::Advance(Engine::TimeSpan::FromDays(1));
    StepSeconds(1.5);
    EXPECT_EQ(Offers().size(), 3u);
    EXPECT_NE(Offers(), today);

    // The cloud's copy may come from a device that has never opened the shop.
    using Record = StoreChestManager::StoreChestData;
    Persistence::GamePersistableManager::ChangePersistable(Record::Type(), std::make_shared<Record>());
    OpenStore();
    EXPECT_EQ(Offers().size(), 3u);
}

} // namespace
} // namespace Tessarine
