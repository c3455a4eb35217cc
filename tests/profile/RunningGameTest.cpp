/*
 * Runs the whole game and checks what the player notices of the profile: achievement banners,
 * dialogs, saved files, a timer and difficulty advice. Most tests call Start to get past the
 * title, change the profile, then step game time and read labels, dialogs or files. Tests that
 * plant save files write them before booting, because they check what the game makes of them as it
 * starts. Sync and WaitForAnswers stand between a change and a check wherever the cloud is
 * involved.
 */
#include "profile/LocalRecords.h"
#include "support/PlayerTest.h"

#include "app/App.h"
#include "app/ITimeScaleManager.h"
#include "app/events/EventManager.h"
#include "app/localization/ILocalizer.h"
#include "content/levels/LevelDescription.h"
#include "content/maps/Counters.h"
#include "content/maps/Currencies.h"
#include "content/maps/TemporalItems.h"
#include "content/meta/AchievementDescription.h"
#include "engine/core/Json.h"
#include "engine/io/Files.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "profile/achievements/AchievementTracker.h"
#include "profile/cloud/VarnokStorage.h"
#include "profile/meta/DynamicDifficulty.h"
#include "standins/server/services/ConfigurationService.h"
#include "support/GameTest.h"
#include "ui/dialogs/DialogManager.h"

namespace {

using namespace Tessarine;
using Engine::TimeSpan;
using Persistence::VarnokStorage;
using testing::Contains;
using testing::HasSubstr;

/// What the player sees of the profile and its saves, in the whole game.
class RunningGameTest : public Testing::GameTest {
protected:
    // The qualified name reaches the free function; without it this method would call itself. The
    // cast of a reference throws std::bad_cast if the profile is of another type.
    static Meta::BasicPlayerProfile& Profile() { return dynamic_cast<Meta::BasicPlayerProfile&>(Tessarine::Profile()); }

    // An object that cannot be found gives an empty list, just like one without labels, so a check
    // for emptiness passes in both cases.
    static std::vector<std::string> TextsIn(std::string_view objectName)
    {
        std::vector<std::string> texts;
        if (const auto object = Engine::FindObject(objectName)) {
            for (const auto& label : object->FindAllInChildren<Engine::Label>()) {
                texts.push_back(label->Text());
            }
        }
        return texts;
    }

    static void Sync()
    {
        VarnokStorage::Instance().DoNetworkSavesImmediately(true);
        WaitForAnswers();
    }

    void Start()
    {
        BootToTitle();
        StepSeconds(4);
        WaitForAnswers();
    }
};

class AchievementTest : public RunningGameTest {
protected:
    static const IAchievement& Trailblazer()
    {
        return Engine::Resources::Get<AchievementDescription>("AchievementTrailblazer");
    }
    // Tiers count from 0, so a result of 1 means that the second tier has been claimed.
    static int ClaimedTier()
    {
        return Meta::AchievementTracker::Instance()->GetHighestClaimedTierForAchievement(Trailblazer());
    }
    // Looks at the tier's first reward only, and throws if the tier has none.
    static int Held(int tier)
    {
        return Profile().GetInventory().QuantityInInventory(Trailblazer().GetRewardsForTier(tier).at(0));
    }
};

TEST_F(AchievementTest, BannersComeOneAfterAnotherAndBringTheirRewards)
{
    Start();
    Profile().GetCounters().Increment(Counters::LevelsBeat(), 5);
    // The total of 15 passes both the 5 and the 12 that the banners name, so two banners are due
    // at once and have to queue. The first is looked for after 2 seconds, the second after 6, and
    // after 12 the toaster must be empty.
    Profile().GetCounters().Increment(Counters::LevelsBeat(), 10);
    StepSeconds(2);
    EXPECT_THAT(TextsIn("Toaster"), Contains("Win 5 levels"));
    StepSeconds(4);
    EXPECT_THAT(TextsIn("Toaster"), Contains("Win 12 levels"));
    StepSeconds(6);
    EXPECT_THAT(TextsIn("Toaster"), testing::IsEmpty());

    EXPECT_EQ(ClaimedTier(), 1);
    EXPECT_EQ(Held(0), 1);
    EXPECT_EQ(Held(1), 1);
    EXPECT_THAT(*Engine::Files::Read(Engine::Files::DataPath("AchievementDatalocal.txt")),
                HasSubstr(R"(Claimed":{"DictionaryKeys":["AchievementTrailblazer"],"DictionaryValues":[1]})"));
}

TEST_F(AchievementTest, ABannerThatHasBeenReadMakesWayForADialogAndTheNextOneLiesOnIt)
{
    Start();
    const auto look = Engine::FindObject("AchievementToaster(Clone)")->Find<Engine::CanvasGroup>();
    Profile().GetCounters().Increment(Counters::LevelsBeat(), 5);
    Profile().GetCounters().Increment(Counters::LevelsBeat(), 10);
    StepSeconds(1);
    // Five seconds pass while paused and must not count as reading time. The first banner has thus
    // had 1.5 seconds at the first check of the alpha and 2.5 at the second, and it makes way
    // between the two.
    App::TimeScaleManager().PauseBegin(this);
    StepSeconds(5);
    App::TimeScaleManager().PauseEnd(this);
    DialogManager::Instance()->ShowGenericDialog({});
    StepSeconds(0.5);
    EXPECT_EQ(look->Alpha(), 1) << "a pause counts for no reading";
    StepSeconds(1);
    EXPECT_EQ(look->Alpha(), 0);
    // The dialog is still open here, so the second banner has to appear in spite of it.
    StepSeconds(4);
    EXPECT_THAT(TextsIn("Toaster"), Contains("Win 12 levels"));
    EXPECT_EQ(look->Alpha(), 1);
}

TEST_F(AchievementTest, AnEarlierRunsTiersArePaidSilentlyAndOnlyOnce)
{
    // With 20 wins the second tier, which needs 12, is due, while the file below says that the
    // first one is already claimed. So Held(0) stays 0, as that reward is not paid again, and only
    // the second tier's reward arrives.
    Engine::Files::Write(Engine::Files::DataPath("PlayerProfileDatalocal.txt"),
                         R"({"ProfileStats":{"LevelsBeatProfileAbsolute":20}})");
    Engine::Files::Write(Engine::Files::DataPath("AchievementDatalocal.txt"),
                         R"({"highestAchievementTierClaimed":{"AchievementTrailblazer":0}})");
    BootToTitle();
    EXPECT_THAT(TextsIn("Toaster"), testing::IsEmpty());
    EXPECT_EQ(ClaimedTier(), 1);
    EXPECT_EQ(Held(0), 0);
    EXPECT_EQ(Held(1), 1);
}

TEST_F(AchievementTest, SavedTiersBeyondThoseThatExistCauseNoError)
{
    // Neither number is a real tier. The -99 has to count as nothing claimed, and the first reward
    // must then be paid exactly once rather than once for each step up from -99.
    Engine::Files::Write(Engine::Files::DataPath("AchievementDatalocal.txt"),
                         R"({"highestAchievementTierEarned": {"AchievementTrailblazer": 99},
                             "highestAchievementTierClaimed": {"AchievementTrailblazer": -99}})");
    BootToTitle();
    EXPECT_EQ(Held(0), 1);
}

TEST_F(AchievementTest, EveryAchievementHasItsTextsAnIconAndRisingTiers)
{
    Boot();
    for (const AchievementDescription* achievement : AchievementList::Instance()->Items()) {
        SCOPED_TRACE(achievement->Key());
        EXPECT_TRUE(achievement->IconPrefab());
        EXPECT_TRUE(App::Localizer().HasString(achievement->GenerateNameStringID()));
        EXPECT_TRUE(App::Localizer().HasString(achievement->GenerateEarnedDescriptionStringID()));
        // The text has to contain the amount in digits, as "Win 5 levels" does for 5, so changing
        // an amount without its text fails here.
        EXPECT_THAT(achievement->GetDescriptionForTier(0),
                    HasSubstr(std::to_string(achievement->GetRequiredAmount(0))));
        // Starts at 1 because each tier is compared with the one before. Two tiers with equal
        // amounts fail as well.
        for (int tier = 1; tier < achievement->TierCount(); ++tier) {
            EXPECT_GT(achievement->GetRequiredAmount(tier), achievement->GetRequiredAmount(tier - 1));
        }
    }
}

TEST_F(RunningGameTest, WhatHasJustChangedIsSavedWhenTheGameIsMinimisedOrClosed)
{
    Start();
    // Reads the file from disk at each call, and a missing file counts as not saved.
    const auto isSaved = [](std::string_view field) {
        const auto file = Engine::Files::Read(Engine::Files::DataPath("PlayerProfileDatalocal.txt"));
        return file.value_or("").find(field) != std::string::npos;
    };
    // No time is stepped between the change and the pause, so a save that merely runs on a timer
    // cannot make this pass.
    Profile().SetMusicVolume(31);
    Engine::World::Instance().SetPaused(true);
    EXPECT_TRUE(isSaved(R"("MusicVolume":31)")) << "minimised";

    // The game is resumed and the value is a new one, so the file written on minimising cannot
    // satisfy the second check.
    Engine::World::Instance().SetPaused(false);
    Profile().SetMusicVolume(32);
    Engine::World::Instance().Shutdown();
    EXPECT_TRUE(isSaved(R"("MusicVolume":32)")) << "closed";
}

TEST_F(RunningGameTest, TheRewardDialogListsTheItemsAndReportsItsDismissalOnce)
{
    Start();
    Testing::Gift gift;
    // The request takes the gift by address, so it has to stay alive while the dialog is built.
    // Two of the timed item must read as a text starting with 120: its amount is shown converted,
    // while the other two appear as plain counts.
    gift.items = {{Currencies::Gold(), 250}, {InventoryItems::Key(), 3}, {TemporalItems::InfiniteLives(), 2}};
    int dismissals = 0;
    App::EventManager().SendEvent(Events::ShowRewardDialogRequest{"", &gift, [&] { ++dismissals; }});
    ASSERT_TRUE(WaitUntil([] { return DialogManager::Instance()->AreDialogsOpen(); }));
    StepSeconds(1);
    EXPECT_THAT(TextsIn("Rewards"), testing::ElementsAre("250", "3", testing::StartsWith("120")));

    const auto dialog = DialogManager::Instance()->ActiveDialogs().at(0);
    // Both clicks arrive before any time passes, as from a quick double tap, and the callback must
    // still run once. The handle turns false when the dialog is gone.
    dialog->Send("OnCloseClick");
    dialog->Send("OnCloseClick");
    StepSeconds(1);
    EXPECT_FALSE(dialog);
    EXPECT_EQ(dismissals, 1);
}

TEST_F(RunningGameTest, ARewardDialogThatCannotBeLoadedStillReportsItsDismissal)
{
    Start();
    // The failed load is reported as an error, which has to be announced beforehand. The callback
    // must run all the same, or a caller that waits for the dismissal would wait for good; the
    // null gift is part of the case.
    Testing::ExpectError("NoSuchDialog");
    bool isDismissed = false;
    App::EventManager().SendEvent(
        Events::ShowRewardDialogRequest{"NoSuchDialog", nullptr, [&] { isDismissed = true; }});
    EXPECT_TRUE(WaitUntil([&] { return isDismissed; }));
}

TEST_F(RunningGameTest, TheTreatTimerShowsWholeHours)
{
    Start();
    // 25 hours must stay 25 and not wrap into a day and one hour. The last digit of the seconds is
    // left open because time may pass while the label is built.
    Profile().GetTemporals().SetEarliestExpiration(TemporalItems::FreeChickenTreat(), TimeSpan(25, 5, 9));
    const auto label = Build(R"({"Label": {}, "TemporalItemText": {"timerText": "."}})")->Find<Engine::Label>();
    EXPECT_THAT(label->Text(), testing::StartsWith("25:05:0"));
    Profile().GetTemporals().SetLatestExpiration(TemporalItems::FreeChickenTreat(), TimeSpan::Zero());
    StepSeconds(1.1);
    EXPECT_EQ(label->Text(), "");
}

TEST_F(RunningGameTest, OnlyAPlayerWithAnotherDeviceIsToldOfBeingOfflineAndOnlyOnce)
{
    Start();
    Phone().Network().SetOnline(false);
    Step(2);
    // Without the flag set below, a failed sync stays silent. With it, two failed syncs in a row
    // must still give a single dialog.
    Sync();
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());

    Phone().Store().Set("HasPlayedOnAnotherDevice", "true");
    Sync();
    Sync();
    StepSeconds(1);
    ASSERT_EQ(DialogManager::Instance()->ActiveDialogs().size(), 1u);
    const auto dialog = Engine::FindObject("ConnectionErrorDialog");
    // The checkbox stores the opposite of its own state: ticking it sets the wish to see this
    // error to false.
    dialog->Send("HandleCheckboxCallback", true);
    EXPECT_EQ(Phone().Store().Get("ShowNetworkSaveError"), "false");
    dialog->Send("HandleWarningClickCallback");
    StepSeconds(1);
    EXPECT_FALSE(dialog);
}

TEST_F(RunningGameTest, APlayerWhoseDiskIsFullIsToldOnceAfterHalfAMinute)
{
    Testing::ExpectError("Cannot save InventoryData");
    Start();
    Testing::BlockSaving("InventoryDatalocal.txt");
    Profile().GetInventory().SetInventoryDirectForCheat(Currencies::Gold(), 77);
    // The dialog must be absent after 25 seconds and present after 37, so a short failure to save
    // does not bother the player.
    StepSeconds(25);
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());
    StepSeconds(12);
    ASSERT_EQ(DialogManager::Instance()->ActiveDialogs().size(), 1u);

    DialogManager::Instance()->CloseAllDialogs();
    // Saving is still blocked here, so the silence comes from having told the player once and not
    // from a recovery.
    StepSeconds(40);
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());
}

TEST_F(RunningGameTest, ARefusedLoginAndANewerSaveEachGetOneDialog)
{
    Start();
    Persistence::GamePersistableManager::ChangeID("1001");
    WaitForAnswers();
    Sync();
    EXPECT_EQ(DialogManager::Instance()->ActiveDialogs().size(), 1u);
    // The first dialog is closed so that it cannot stand in the way of the second.
    DialogManager::Instance()->CloseAllDialogs();

    // A dataVersion of 2 is higher than the game accepts, and the player must read that the save
    // is from a newer version.
    Server().Garble("/cloudsave", R"({"cn":9,"dto":{"dataVersion":2}})");
    Sync();
    StepSeconds(1);
    EXPECT_THAT(TextsIn("DataVersionMismatchPopup"), Contains(HasSubstr("newer version")));
}

TEST_F(RunningGameTest, ACloudThatRefusesEverybodyIsNotAskedAllTheTime)
{
    Start();
    Persistence::GamePersistableManager::ChangeID("1001");
    Server().Garble("/cloudsave", R"({"qtlError":"noFbAuth"})", StandIns::Server::ALWAYS);
    // Steps second by second and waits for answers each time, so that a refusal has the chance to
    // set off another request. A single long step could hide such a loop.
    const auto requestsWithin = [this](int seconds) {
        const std::size_t before = Server().Requests("/cloudsave").size();
        for (int second = 0; second < seconds; ++second) {
            StepSeconds(1);
            WaitForAnswers();
        }
        return Server().Requests("/cloudsave").size() - before;
    };
    // The result is dropped: these 3 seconds only let the first refusals arrive, and from then on
    // no request may follow for 10 seconds.
    requestsWithin(3);
    EXPECT_EQ(requestsWithin(10), 0u);
    EXPECT_EQ(DialogManager::Instance()->ActiveDialogs().size(), 1u);
}

class DynamicDifficultyTest : public RunningGameTest {
protected:
    static constexpr const char* SERVICE = "/advice/DDA";

    // Start has to come first, as the level description is looked up in the running game.
    DynamicDifficultyTest()
    {
        Start();
        level = Metagame().DescriptionFromIndex(2);
    }

    // The advice arrives with the server's answer, so GetIsActive is asked only after the wait.
    // False means that the level is played without help.
    bool Ask()
    {
        advisor.LoadDynamicDifficulty(level);
        WaitForAnswers();
        return advisor.GetIsActive(level);
    }

    DynamicDifficulty& advisor = DynamicDifficulty::Instance();
    LevelDescription* level = nullptr;
};

TEST_F(DynamicDifficultyTest, APlayerWhoKeepsLosingIsHelpedOnThatLevelOnly)
{
    for (int loss = 0; loss < 4; ++loss) {
        Profile().GetLevelProgress().OnLoseLevel(level->SceneFilename, 2, LevelType::Normal);
    }
    Profile().ProfileData().DynamicDifficulty.LastGameGoldGround = 6;
    ASSERT_TRUE(Ask());
    EXPECT_EQ(advisor.GetExperimentGroup(level), "assist");
    EXPECT_TRUE(advisor.GetDropSequenceStepCounts(level).contains("c5"));
    EXPECT_TRUE(advisor.GetDropSequenceStepCounts(nullptr).empty());
    EXPECT_FLOAT_EQ(Profile().GetChurnRisk(), 0.4f);

    // A second request is needed because the identifier from the first answer can only be sent
    // back with the next question. An amount that was never set, such as gold_used, is left out
    // rather than sent as zero.
    Ask();
    const Engine::Json request = Server().Requests(SERVICE).back().BodyAsJson();
    EXPECT_EQ(request.at("govId"), Profile().GetGovID());
    EXPECT_EQ(request.at("state").at("gold_grinded"), 6);
    EXPECT_FALSE(request.at("state").contains("gold_used"));

    // A special event gets no advice, and the server is not even asked: its count stays at the 2
    // requests made before.
    level->levelType = LevelType::SpecialEvent;
    EXPECT_FALSE(Ask());
    EXPECT_EQ(Server().Requests(SERVICE).size(), 2u);
}

TEST_F(DynamicDifficultyTest, ALateOrMalformedAnswerIsNoAdvice)
{
    // Null values are tolerated and the seed is still used. In the next answer churn_score is
    // absent altogether, which makes it no advice, yet its govId is kept.
    Server().Garble(SERVICE, R"({"govId":null,"adviceParams":{"modelOutput":{"churn_score":null,"seed":42}}})", 1);
    ASSERT_TRUE(Ask());
    EXPECT_EQ(advisor.GetSeed(level), 42);

    Server().Garble(SERVICE, R"({"govId":"kept","adviceParams":{"modelOutput":{"seed":42}}})", 1);
    EXPECT_FALSE(Ask());
    EXPECT_EQ(Profile().GetGovID(), "kept");

    // This delay is longer than the game waits, so the level starts without advice.
    Server().Delay(SERVICE, 11);
    EXPECT_FALSE(Ask());
}

} // namespace
