/*
 * Takes a treasure chest from the map to its prize by tapping through the running game, and checks
 * the screen, the coins and keys, the saved files and the events sent. A test writes the chest
 * into the saved record before the map is entered, then opens the hub, where the chest is paid
 * for, revealed and collected. The clock is advanced by hand to run down locks, and the record is
 * exchanged under the open screens to imitate a download. The lesson tests first erase the traces
 * of finished tutorials, so that these run again.
 */
#include "ChestsTest.h"

#include "app/events/PlayerEvents.h"
#include "app/flow/ISceneNavigator.h"
#include "app/platform/IPlatform.h"
#include "app/platform/notifications/ILocalNotifications.h"
#include "engine/scene/Template.h"
#include "features/charms/CharmSetDescription.h"
#include "features/charms/screens/chests/TreasureChest.h"
#include "features/charms/screens/chests/TreasureChestRewardScreen.h"
#include "features/crafting/CraftingEvents.h"
#include "features/crafting/Recipes.h"
#include "features/rewards/screens/hub/LiveHub.h"
#include "map/MapUIController.h"
#include "profile/player/InventoryData.h"
#include "profile/save/GamePersistableManager.h"
#include "tutorial/DialogSequences.h"
#include "tutorial/FUEHelper.h"
#include "ui/BackButton.h"
#include "ui/dialogs/DialogManager.h"

#include <gmock/gmock.h>

namespace Tessarine {
namespace {

using Engine::TimeSpan;
using testing::HasSubstr;
using Testing::Heard;
using Testing::Screenshot;
using Testing::TapNamed;

class TreasureChestTest : public ChestsTest {
protected:
    /// The chest is pending, as in a save made just after a win.
    void OpenMapWithChest(int rarity, const std::string& tutorialCharm = "")
    {
        BootWithCharms();
        if (options.offline) {
            // The splash says that it cannot download.
            StepSeconds(3);
            Testing::PressBack();
        }
        // The chest has to be in the record before EnterMap, as the map is to find it there. A
        // charm's key fixes the prize and also sets the last argument, which marks the tutorial's
        // chest; an empty key does neither.
        Record().SpawnChest(*Rules().GetChestFromKey("GreenChest"), rarity, tutorialCharm, !tutorialCharm.empty());
        EnterMap();
    }

    // Goes through the main menu, so that the map is entered afresh and has to rebuild its chest
    // from what was saved.
    static void LeaveAndReturn()
    {
        DialogManager::Instance()->CloseAllDialogs();
        App::SceneNavigator().GoToMainMenu();
        WaitForScene("MainMenu");
        StepSeconds(2);
        EnterMap();
    }

    static size_t ChestCount() { return Engine::Stage().FindAllInChildren<TreasureChest>().size(); }

    /// As if the cloud's copy of the record differed in this way.
    static void ReceiveFromCloud(const std::function<void(TreasureChestData&)>& change)
    {
        using Persistence::GamePersistableManager;
        // The change is made to a copy and the whole record is then exchanged, so a screen that
        // still held on to the old object would show stale data. The event comes after the
        // exchange, because its listeners are to find the new record.
        const auto copy = std::make_shared<SpawnedTreasureChestData>(
            *GamePersistableManager::GetPersistable<SpawnedTreasureChestData>());
        change(copy->treasureChestInfo);
        GamePersistableManager::ChangePersistable(SpawnedTreasureChestData::Type(), copy);
        App::EventManager().SendEvent<Events::NetworkDataLoaded>();
        StepSeconds(1);
    }
};

TEST_F(TreasureChestTest, KeysAreCountedInAndThePrizeIsSavedWithThePayment)
{
    options.offline = true;
    OpenMapWithChest(2);
    Screenshot("Chest_Map");
    SetKeys(7);
    const Heard<Events::CharmAwarded> awards(App::EventManager());
    OpenHub();
    Screenshot("Chest_Card");

    // The second tap and the back press fall into the opening that the first tap began. They must
    // neither pay again nor break it off: 7 keys less one payment of 6 leave 1.
    TapNamed("OpenChestButton");
    Testing::Tap(*Engine::FindObject("OpenChestButton"));
    Testing::PressBack();
    EXPECT_EQ(Keys(), 1);
    // The payment is complete in the inventory while the label is still counting down, so it reads
    // 6 here and reaches 1 only by the time the chest can be tapped.
    EXPECT_EQ(TextOf("Keys/Text"), "6");
    const std::string drawn = Record().GetTreasureChest().pendingReward;
    ASSERT_FALSE(drawn.empty());
    // The drawn prize is on disk before the chest is revealed, so a game killed in between loses
    // neither the prize nor the keys paid for it.
    EXPECT_THAT(OnDisk("SpawnedTreasureChestData"), HasSubstr(drawn));
    StepSeconds(0.7);
    Screenshot("Chest_Key");

    ASSERT_TRUE(StepUntil([] { return Shows("TapToOpen"); }));
    EXPECT_EQ(TextOf("Keys/Text"), "1");
    StepSeconds(1);
    Screenshot("Chest_Prize");
    Testing::PressBack();
    ASSERT_TRUE(StepUntil([] { return Shows("CollectButton"); }));
    StepSeconds(1.1);
    Screenshot("Chest_Revealed");
    EXPECT_TRUE(Shows("NewCharm"));
    ASSERT_EQ(awards.size(), 1u);
    EXPECT_THAT(OnDisk("InventoryData"), HasSubstr(awards[0].charm->Key()));
    // The reveal moves the prize from one file to the other: the inventory has the charm and the
    // chest's record has dropped it, so it cannot be given twice.
    EXPECT_THAT(OnDisk("SpawnedTreasureChestData"), testing::Not(HasSubstr(drawn)));

    Collect();
    Screenshot("Chest_Empty");
    EXPECT_TRUE(Shows("EmptyPanel"));
    EXPECT_EQ(ChestCount(), 0u);
    EXPECT_FALSE(Record().DoesPlayerHaveExistingChest());
    Testing::PressBack();
    StepSeconds(1);
    EXPECT_FALSE(LiveHub::Instance());
    EXPECT_TRUE(Shows("CharmsButton/Contents/Badge"));
}

TEST_F(TreasureChestTest, AnInterruptedTutorialChestKeepsItsCharmInAnyColourAndIsReady)
{
    OpenMapWithChest(0, "animalsea_1_whale");
    SetKeys(2);
    OpenHub();
    // A tutorial chest offers no respin.
    EXPECT_FALSE(Shows("SpinButton"));
    // Earlier versions sold it another colour.
    Record().UpdateChest(*Rules().GetChestFromKey("RedChest"));
    TapNamed("OpenChestButton");
    // Leaves in the middle of the opening, after the key is paid. The back button must not stay
    // paused, and the chest must come back as ready.
    LeaveAndReturn();
    EXPECT_FALSE(Meta::BackButtonMonitor::IsPaused());
    EXPECT_TRUE(Shows("Signs/Ready"));

    OpenHub();
    // The chest is already paid for, so a back press is enough to reveal it. The balance stays at
    // 2 - 1 = 1 key, which shows that the second visit charges nothing.
    Testing::PressBack();
    ASSERT_TRUE(StepUntil([] { return Shows("CollectButton"); }));
    EXPECT_EQ(Inventory().QuantityInInventory(Charm("animalsea_1_whale")), 1);
    EXPECT_EQ(Keys(), 1);
    StepSeconds(2);
    Testing::PressBack();
    EXPECT_TRUE(StepUntil([] { return Shows("EmptyPanel"); }));
}

TEST_F(TreasureChestTest, TheLockRunsAcrossVisitsAndThenOpensWithoutKeys)
{
    OpenMapWithChest(0);
    Engine::Clock::Advance(TimeSpan::FromMinutes(30));
    LeaveAndReturn();
    // A chest of rarity 0 is locked for one hour. After 30 minutes and the few seconds spent on
    // the way, slightly less than 30 minutes remain, so the timer begins with 29.
    EXPECT_THAT(TextOf("Signs/Timer/Text"), testing::StartsWith("29"));

    Engine::Clock::Advance(TimeSpan::FromMinutes(30));
    StepSeconds(1.5);
    EXPECT_TRUE(Shows("Signs/Ready"));
    Screenshot("Chest_MapReady");

    // What is ready stays free when the clock is put back, in this visit and in the next.
    Engine::Clock::Advance(TimeSpan::FromHours(-12));
    // Twelve hours back is far more than the lock lasts, so a cost worked out from the clock alone
    // would no longer be 0.
    EXPECT_EQ(Map::MapUIController::Instance()->GetCurrentTreasureChestInstance()->openOffer->Cost(), 0);
    LeaveAndReturn();
    OpenHub();
    Screenshot("Chest_CardReady");
    TapNamed("OpenChestButton");
    Reveal();
    EXPECT_FALSE(Record().DoesPlayerHaveExistingChest());
}

TEST_F(TreasureChestTest, TooFewKeysLeadToTheirRecipeOnceThereIsCrafting)
{
    // The longest words, on the tallest screen.
    options.locale = "de-DE";
    options.size = {540, 1200};
    OpenMapWithChest(1);
    const Heard<Events::CraftingDeeplink> links(App::EventManager());
    // Without crafting there is no recipe to lead to, so the tap on a chest that is too dear must
    // send no link.
    Inventory().Lock(ConstellationUnlockables::CraftingUnlock());
    OpenHub();
    EXPECT_TRUE(Shows("Keys/Short"));
    TapNamed("OpenChestButton");
    EXPECT_TRUE(links.empty());

    // The hub stays open during the unlock, and the card has to take it up without being opened
    // again.
    Inventory().Unlock(ConstellationUnlockables::CraftingUnlock());
    StepSeconds(0.6);
    Screenshot("Chest_CardShort");
    TapNamed("OpenChestButton");
    ASSERT_EQ(links.size(), 1u);
    EXPECT_EQ(links[0].recipeDescription, Recipes::TreasureChestKey());
    WaitForScene("CraftingScene");
    StepSeconds(2);
    Screenshot("Chest_KeyRecipe");
    EXPECT_TRUE(Shows("Formula_Active_ TreasureChestKey"));
}

TEST_F(TreasureChestTest, ARespinChangesTheColourOnceOrOpensTheStore)
{
    OpenMapWithChest(1);
    SetCoins(2 * 15);
    OpenHub();
    // With green as the only colour left, a green chest has nothing to change into, and the 30
    // coins must stay untouched. The full list is kept and put back below, as the later spins need
    // another colour to land on.
    const auto allColors = std::exchange(Rules().potentialChests, {Rules().GetChestFromKey("GreenChest")});
    TapNamed("SpinButton");
    EXPECT_EQ(Coins(), 30) << "there is no other colour to pay for";

    Rules().potentialChests = allColors;
    // A spin costs 15, so 29 coins pay for one and leave 14. The second tap comes while the first
    // spin is still running and must be ignored: it neither charges nor opens the store.
    SetCoins(29);
    TapNamed("SpinButton");
    TapNamed("SpinButton");
    const std::string color = Record().GetTreasureChest().chestKey;
    EXPECT_NE(color, "GreenChest");
    EXPECT_THAT(OnDisk("SpawnedTreasureChestData"), HasSubstr(color));
    EXPECT_EQ(Map::MapUIController::Instance()->GetCurrentTreasureChestInstance()->chestDescription->Name(), color);
    EXPECT_FALSE(Shows("ChestsTab"));

    // Once the spin has ended, the same tap counts again. Now 14 coins are one too few, so the
    // store opens and the balance stays.
    StepSeconds(1.6);
    TapNamed("SpinButton");
    EXPECT_EQ(Coins(), 14);
    EXPECT_TRUE(Shows("ChestsTab"));
}

TEST_F(TreasureChestTest, RemindersOutlastALookAtTheChestAndEndWithItsOpeningOrTheSetting)
{
    OpenMapWithChest(0);
    const auto scheduled = [] { return App::Platform().LocalNotifications().GetScheduledLocalNotificationCount(); };
    // The count with a chest waiting is the baseline for the rest of the test. Two of these
    // notifications belong to the chest, hence the differences of 2 below.
    const int withReminders = scheduled();
    OpenHub();
    EXPECT_EQ(scheduled(), withReminders);

    // The setting is followed by a new visit to the map, after which the count is compared.
    Profile().SetTreasureChestNote(false);
    LeaveAndReturn();
    EXPECT_EQ(scheduled(), withReminders - 2);

    Profile().SetTreasureChestNote(true);
    LeaveAndReturn();
    EXPECT_EQ(scheduled(), withReminders);
    SetKeys(20);
    OpenHub();
    TapNamed("OpenChestButton");
    ASSERT_TRUE(StepUntil([] { return Shows("TapToOpen"); }));
    Reveal();
    EXPECT_EQ(scheduled(), withReminders - 2);
}

TEST_F(TreasureChestTest, TheCardAndTheMapFollowTheCloud)
{
    OpenMapWithChest(0);
    SetKeys(20);
    OpenHub();
    // Another device has claimed the chest while its card is on screen, so both the card and the
    // chest on the map must go.
    ReceiveFromCloud([](TreasureChestData& chest) { chest.playerClaimed = true; });
    EXPECT_TRUE(Shows("EmptyPanel"));
    EXPECT_EQ(ChestCount(), 0u);

    ReceiveFromCloud([](TreasureChestData& chest) {
        // Each value given here is unusable, yet a chest must appear: a rarity of 99 is shown as
        // Epic. The fields not named take their defaults, so the claim made above is gone as well.
        chest = {.chestKey = "NoSuchChest", .rarityIndex = 99, .creationTime = -1, .pendingReward = "NoSuchLoot"};
    });
    // The search covers the whole stage, so the chest on the map and the one on the card count
    // separately.
    EXPECT_EQ(ChestCount(), 2u);
    EXPECT_EQ(TextOf("Rarity/Text"), "Epic");

    TapNamed("OpenChestButton");
    // The claim arrives during the opening, which must end without leaving the back button paused.
    ReceiveFromCloud([](TreasureChestData& chest) { chest.playerClaimed = true; });
    EXPECT_TRUE(Shows("EmptyPanel"));
    EXPECT_FALSE(Meta::BackButtonMonitor::IsPaused());
}

TEST_F(TreasureChestTest, AChestOfAnUnknownColourReplacesTheOldOneOnceAndOpens)
{
    OpenMapWithChest(0);
    SetKeys(1);
    OpenHub();
    // Listening starts only after the hub is open, so exactly one event must come from exchanging
    // the green chest for the one of unknown colour.
    const Heard<Events::TreasureChestOpened> removals(App::EventManager());
    ReceiveFromCloud([](TreasureChestData& chest) { chest.chestKey = "NoSuchChest"; });
    ASSERT_EQ(removals.size(), 1u);

    TapNamed("OpenChestButton");
    // The same record arrives once more in mid-opening, and the chest must still come to its
    // reveal.
    ReceiveFromCloud([](TreasureChestData&) {});
    Reveal();
    EXPECT_FALSE(Record().DoesPlayerHaveExistingChest());
}

TEST_F(TreasureChestTest, TheStandAloneDialogsWork)
{
    OpenMapWithChest(1);
    SetKeys(2);
    const auto dialog = DialogManager::Instance()->ShowDialog<TreasureChestRewardDialog>(
        Engine::LoadTemplate("TreasureChestRewardDialog"));
    dialog->Initialize(Map::MapUIController::Instance()->GetCurrentTreasureChestInstance());
    StepSeconds(0.5);
    Screenshot("Chest_Dialog");
    TapNamed("OpenChestButton");
    // A back press during the opening must not close the dialog, or there would be nothing left to
    // reveal.
    Testing::PressBack();
    Reveal();
    // The handle turns false when its dialog is destroyed, so the dialog has to be gone by the
    // time the prize is shown.
    EXPECT_FALSE(dialog);
    Collect();

    DialogManager::Instance()->ShowDialog(Engine::LoadTemplate("EmtpyTreasureChestInfoDialog"));
    StepSeconds(0.5);
    Screenshot("Chest_InfoDialog");
    TapNamed("ShopButton");
    StepSeconds(0.5);
    Screenshot("Store_ChestsLocked");
    EXPECT_TRUE(Shows("ChestsLocked"));
}

/// A player for whom the lessons about chests and charms are still to come.
class ChestLessonsTest : public TreasureChestTest {
protected:
    void BootBeforeLessons(int highestLevel)
    {
        BootHavingWon(highestLevel);
        // The lessons are forgotten after the boot, because Forget edits the inventory that the
        // boot has loaded, and before the map is entered, where they would begin.
        for (const char* name : {"Map_Chests", "Level_Emoji_UnlockNotification", "Map_Emoji_UnlockNotification",
                                 "Map_Charms1", "Map_Charms2", "Map_StoreChests"}) {
            Forget(*DialogSequences::FromKey(name));
        }
    }

    // A finished lesson leaves two traces, an entry among the completed ones and an unlock. Both
    // are removed, so that neither keeps it from starting again.
    static void Forget(const DialogSequence& lesson)
    {
        const auto data = Persistence::GamePersistableManager::GetPersistable<Meta::InventoryData>();
        data->CompletedMap.erase(lesson.Key());
        Inventory().Lock(&lesson);
    }

    static void AwaitBubble(const std::string& id)
    {
        // There may be no lesson between two sequences, and a lesson may have reached its string
        // before its bubble exists, so all three conditions have to hold before anything is
        // tapped.
        const auto isSpeaking = [&] {
            const DialogSequence* lesson = FUEHelper::Instance()->CurrentSequence();
            return lesson && lesson->GetCurrentStringID() == id && lesson->CurrentDialog();
        };
        ASSERT_TRUE(WaitUntil(isSpeaking)) << id;
        StepSeconds(1.6);
        Screenshot("Lesson_" + id);
    }

    /// Taps the object, or else the bubble.
    static void Answer(const std::string& id, std::string_view object = "TapTarget")
    {
        AwaitBubble(id);
        TapNamed(object);
    }

    static void WinFirstChest()
    {
        Win(FIRST_CHEST_LEVEL, 2);
        ASSERT_TRUE(WaitUntil([] { return Shows("ChestFlightSparkle(Clone)"); }));
        StepSeconds(0.6);
        Screenshot("Chest_Flight");
        ASSERT_TRUE(StepUntil([] { return Shows("OnwardButton"); }));
        TapNamed("OnwardButton");
    }
};

TEST_F(ChestLessonsTest, LevelFifteenLeadsFromTheFirstChestToTheCollection)
{
    // One level short of the first chest, the map does not have the charms button yet; the win
    // that follows brings it.
    BootBeforeLessons(FIRST_CHEST_LEVEL - 1);
    EnterMap();
    EXPECT_FALSE(Shows("CharmsButton"));
    WinFirstChest();

    Answer("Map_Chests0");
    Answer("Map_Chests1");
    Answer("Map_Chests2", "CharmsButton");
    Answer("Map_Chests5", "OpenChestButton");
    // Waits for the lesson to end as well, so that no bubble is in the way of the reveal.
    ASSERT_TRUE(StepUntil([] { return Shows("TapToOpen") && !FUEHelper::IsTutorialShowing(); }));
    Reveal();
    Collect();
    Answer("Map_Emoji_UnlockNotification1", "CharmsNavButton(Clone)");
    for (const char* id : {"Map_Charms11", "Map_Charms12", "Map_Charms13", "Map_Charms20", "Map_Charms22"}) {
        Answer(id);
    }
    StepSeconds(1.5);
    EXPECT_FALSE(FUEHelper::IsTutorialShowing());
    EXPECT_TRUE(Inventory().IsUnlocked(Charm("animalsea_1_whale")));
    // The lesson gave the one key that the chest cost, so nothing is left over.
    EXPECT_EQ(Keys(), 0);
}

TEST_F(ChestLessonsTest, ABrokenOffLessonGivesOneKeyAndAnotherOnlyToWhoHasNone)
{
    BootBeforeLessons(20);
    SetKeys(1);
    Record().SpawnChest(*Rules().GetChestFromKey("BlueChest"), 0, "animalsea_1_whale", true);
    TapNamed("PlayButton");
    Answer("Map_Chests0");
    AwaitBubble("Map_Chests1");
    EXPECT_EQ(Keys(), 2);
    // The first run gave its key to a player who had one, making 2. Begun again, the lesson only
    // helps out whoever has none: 2 keys stay 2, and 0 become 1.
    for (const int held : {2, 0}) {
        FUEHelper::Instance()->AbortFUE();
        SetKeys(held);
        DialogSequences::Map_Chests()->Begin("Map");
        EXPECT_EQ(Keys(), std::max(held, 1));
    }
    Answer("Map_Chests0");
    Answer("Map_Chests1");
    Answer("Map_Chests2", "CharmsButton");
    AwaitBubble("Map_Chests5");

    // Leaves before the chest is opened. The key from the lesson must survive this and pay for the
    // chest on the next visit, now without guidance.
    Testing::PressBack();
    WaitForScene("MainMenu");
    StepSeconds(2);
    EnterMap();
    EXPECT_EQ(Keys(), 1);
    OpenHub();
    TapNamed("OpenChestButton");
    EXPECT_EQ(Keys(), 0);
}

TEST_F(ChestLessonsTest, CompletingASetIsPraisedOverThePrize)
{
    BootWithCharms();
    Forget(*DialogSequences::FromKey("Misc_CompleteCharmSet"));
    // The whale only serves to find its set. The first five charms are awarded without any screen,
    // so that the prize behind the set's bonus is what brings on the praise. The set must have at
    // least five charms for this span to be valid.
    for (const CharmDescription* charm : std::span(Charm("animalsea_1_whale")->setDescription()->charms).first(5)) {
        charm->AwardThisCharm(1, Events::CharmAwarded::Type::TreasureChest);
    }
    EnterMap();
    OpenHub();
    TapNamed("CharmSet_DeepBlueSet/Charms/Bonus");
    Reveal();
    Answer("Misc_CompleteCharmSet0");
    ASSERT_TRUE(StepUntil([] { return !FUEHelper::IsTutorialShowing(); }));
    Collect();
}

TEST_F(ChestLessonsTest, AnOldSaveGetsTheCollectionAndAfterTheNextWinTheStore)
{
    BootBeforeLessons(32);
    TapNamed("PlayButton");
    Answer("Level_Emoji_UnlockNotification0");
    WaitForMap();
    EXPECT_TRUE(Shows("CharmsButton/Contents/Badge"));
    // Only one lesson is shown on arrival; the store's has to wait for the next win.
    EXPECT_FALSE(FUEHelper::IsTutorialShowing());

    Win(33, 1);
    Answer("Map_StoreChests0", "AddCoinsButton");
    Answer("Map_StoreChests2", "ChestsTab");
    Answer("Map_StoreChests3");
    StepSeconds(1.5);
    EXPECT_FALSE(FUEHelper::IsTutorialShowing());
    EXPECT_TRUE(Shows("ChestsPage/Cells"));
}

TEST_F(ChestLessonsTest, TheCoinsStandWhereTheStoresLessonPointsHoweverDialogsSendTheMapsEdgesAway)
{
    BootHavingWon(30);
    EnterMap();
    const auto coins = [] { return Engine::ScreenCenterOf(*Engine::FindObject("CoinWidget(Clone)")); };
    // The place is captured once, when this lambda is created, so the coins must be at rest on the
    // map by then. Less than one unit of distance counts as in place.
    const auto areInPlace = [&, place = coins()] { return glm::distance(coins(), place) < 1; };
    const auto open = [] { return DialogManager::Instance()->ShowGenericDialog({.title = "Late"}); };

    Forget(*DialogSequences::FromKey("Map_StoreChests"));
    // This dialog is open before the lesson and sends the coins away. Only when it is gone may the
    // lesson begin, and then they must be back.
    const auto early = open();
    App::SceneNavigator().GoToMap();
    StepSeconds(4);
    EXPECT_FALSE(areInPlace());
    Destroy(early);
    AwaitBubble("Map_StoreChests0");
    EXPECT_TRUE(areInPlace());

    const auto late = open();
    // Watches for a whole second instead of looking once at its end, so even a brief departure of
    // the coins during the lesson would be noticed, both on opening and on closing the dialog.
    EXPECT_FALSE(StepUntil(std::not_fn(areInPlace), 1));
    Destroy(late);
    EXPECT_FALSE(StepUntil(std::not_fn(areInPlace), 1));

    const auto last = open();
    StepSeconds(1);
    // The lesson ends while a dialog is still open. Closing that dialog must leave the coins in
    // place and not send them off for good.
    FUEHelper::Instance()->AbortFUE();
    Destroy(last);
    StepSeconds(1);
    EXPECT_TRUE(areInPlace());
}

} // namespace
} // namespace Tessarine
