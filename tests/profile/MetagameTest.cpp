/*
 * Exercises the lives, level entry, payouts, campaign progress, time prices, luck and tunables of
 * the metagame on a clock that the tests move by hand. The fixture plugs in a navigator without
 * scenes, and the two hold on to each other: the metagame enters a level through the navigator,
 * which asks the metagame for a life before it makes the level current. Tests about several
 * devices switch between named saves with Start, and SaveLocally and Sync decide what the next run
 * finds. Many expectations build on what earlier lines of the same test left behind, so the order
 * of steps matters.
 */
#include "support/PlayerTest.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/ISceneNavigator.h"
#include "content/levels/LevelDescription.h"
#include "content/maps/Counters.h"
#include "content/maps/TemporalItems.h"
#include "content/maps/UpgradeItems.h"
#include "content/meta/MetagameDescription.h"
#include "engine/time/Clock.h"
#include "profile/meta/LuckModifier.h"
#include "profile/meta/VariableInjectors.h"
#include "services/tunables/SSTReflectionUtil.h"
#include "shell/flow/GameStateProvider.h"

#include <random>

namespace {

using namespace Tessarine;
using Engine::TimeSpan;

/// Enters and leaves levels without changing scenes.
struct Navigator : ISceneNavigator {
    IPlayer* FocusPlayer() const override { return nullptr; }
    bool IsOnMap() const override { return !current; }
    LevelDescription* CurrentLevel() const override { return current; }
    LevelDescription* PendingLevel() const override { return pending; }
    int CurrentLevelIndex() const override { return -1; }
    void LoadLevel(const std::string&, bool) override { GoToMap(); }
    void GoToMap() override { current = nullptr; }
    void GoToMainMenu() override { GoToMap(); }
    void GoToCinematic(Cinematic) override { GoToMap(); }

    // Entry depends on the life gate: the level becomes current only through the callback for a
    // paid life, while a refusal leaves no level in play. The pending level is set first because
    // the paid callback reads it.
    void GoToLevel(LevelDescription* level, bool) override
    {
        pending = level;
        lives->SpendLife([this] { current = pending; }, [this] { current = nullptr; });
    }

    // Must be set before the first GoToLevel, which uses it unchecked.
    Meta::ILifeGate* lives = nullptr;
    LevelDescription* pending = nullptr;
    LevelDescription* current = nullptr;
};

/// A hub whose level in play is the navigator's.
struct Hub : GameStateProvider {
    LevelDescription* Level() const override { return App::SceneNavigator().CurrentLevel(); }
};

/// Has one value for every tunable.
struct Same : IValueProvider {
    // Text, integer, flag and fraction all derive from this one number, so 7 reads as "7", 7, true
    // and 7.0, whatever key is asked for.
    explicit Same(int number) : value(number) {}

    bool HasKey(std::string_view) const override { return true; }
    std::optional<std::string> FindStringProperty(std::string_view) const override { return std::to_string(value); }
    int GetIntProperty(std::string_view, int) const override { return value; }
    bool GetBoolProperty(std::string_view, bool) const override { return value != 0; }
    float GetFloatProperty(std::string_view, float) const override { return static_cast<float>(value); }

    int value;
};

class MetagameTest : public Testing::PlayerTest {
protected:
    MetagameTest()
    {
        // The navigator has to be in the services before Start, and the metagame can be handed to
        // it only afterwards. Member initialisers run before this body, so the navigator object
        // already exists here.
        services->sceneNavigator = navigator;
        Start();
        navigator->lives = &Metagame();
        Engine::Clock::SetUtcNow(StartTime());
    }

    // Start has to be called from this class's constructor or later for the override to count,
    // since a virtual call made while the base is being constructed would not reach it.
    std::shared_ptr<IGameStateProvider> NewHub() const override { return std::make_shared<Hub>(); }

    LevelDescription* Level(int index) { return Metagame().DescriptionFromIndex(index); }

    // Plays a whole level: entry, final score, return to the map. Zero stars mean a loss with
    // score 0. Otherwise the score is exactly the threshold of the last star earned, so 2 stars
    // take ScoreBreaks.at(1), and more stars than thresholds throw.
    void Play(LevelDescription* level, int stars)
    {
        Metagame().EnterLevel(level);
        App::GameState().NotifyGameScoreFinalizing(stars > 0, stars > 0 ? level->ScoreBreaks.at(stars - 1) : 0, stars);
        Metagame().MapFromEndOfLevel(stars > 0);
    }

    // Both callbacks are empty, so an attempt with no life left passes unnoticed here. Tests have
    // to check the count themselves.
    void SpendLives(int count)
    {
        for (int spent = 0; spent < count; ++spent) {
            Metagame().SpendLife({}, {});
        }
    }

    std::shared_ptr<Navigator> navigator = std::make_shared<Navigator>();
};

TEST_F(MetagameTest, LivesRegenerateFromTheFirstOneSpentAlsoWhileTheGameIsClosed)
{
    // Five idle hours at full lives must not count towards the lives spent afterwards.
    Engine::Clock::Advance(TimeSpan::FromHours(5));
    SpendLives(4);
    Engine::Clock::Advance(TimeSpan::FromMinutes(45));
    Start();

    TimeSpan wait;
    // One life is left of five. At 20 minutes a life, 45 minutes bring back two and leave 5
    // minutes towards the next, hence 15 to wait, and 15 + 20 = 35 until all five are there.
    EXPECT_EQ(Metagame().LifeCheck(wait), 3);
    EXPECT_NEAR(wait.TotalMinutes(), 15, 0.1);
    Metagame().LifeCheckTillFull(wait);
    EXPECT_NEAR(wait.TotalMinutes(), 35, 0.1);

    // A clock set back takes no lives away, and the wait is capped at one full period instead of
    // growing by three days.
    Engine::Clock::SetUtcNow(StartTime().AddDays(-3));
    EXPECT_EQ(Metagame().LifeCheck(wait), 3);
    EXPECT_EQ(wait, TimeSpan::FromMinutes(20));
}

TEST_F(MetagameTest, LivesThatAnotherDeviceHasSpentDoNotComeBackAtOnce)
{
    Engine::Clock::Advance(TimeSpan::FromHours(5));
    // What the merge brings.
    Profile().SetLifeStartTime(Engine::Clock::UtcNow().ToString());
    Inventory().SetInventoryDirectForCheat(InventoryItems::Life(), 2);
    // The event makes the metagame take up the merged values. Two lives with a clock that has just
    // started must stay two, with a whole period to wait, despite the five hours that have passed.
    App::EventManager().SendEvent<Events::NetworkDataLoaded>();

    TimeSpan wait;
    EXPECT_EQ(Metagame().LifeCheck(wait), 2);
    EXPECT_NEAR(wait.TotalMinutes(), 20, 0.1);
}

TEST_F(MetagameTest, ALifeThatGrowsBackOnTwoDevicesIsOneLife)
{
    SpendLives(4);
    Sync();
    Start("tablet");
    Sync();
    ASSERT_EQ(Metagame().CurrentLives(), 1);

    Engine::Clock::Advance(TimeSpan::FromMinutes(45));
    // Offline, each device works out the same two regrown lives for itself: 1 + 2 = 3.
    phone.Network().SetOnline(false);
    for (const char* device : {"data", "tablet"}) {
        Start(device);
        EXPECT_EQ(Metagame().CurrentLives(), 3) << device;
        SaveLocally();
    }
    phone.Network().SetOnline(true);
    // If the merge added up both devices' gains, the count would reach 1 + 2 + 2 = 5. Returning to
    // the first device also shows that repeated merging changes nothing.
    for (const char* device : {"data", "tablet", "data"}) {
        Start(device);
        EXPECT_EQ(Metagame().CurrentLives(), 3) << device;
    }
}

TEST_F(MetagameTest, ALifeThatIsSpentBeforeTheCloudAnswersLeavesTheOtherDevicesClockRunning)
{
    SaveLocally();
    Start("tablet");
    SpendLives(3);
    Sync();
    Engine::Clock::Advance(TimeSpan::FromMinutes(15));

    phone.Network().SetOnline(false);
    Start();
    // This device still believes it has five lives, so its own clock would start only now.
    SpendLives(1);
    phone.Network().SetOnline(true);
    Sync();
    TimeSpan wait;
    // Both spendings count, 5 - 3 - 1 = 1, but the tablet's clock, 15 minutes old, wins over the
    // new one: 20 - 15 = 5 minutes to wait.
    EXPECT_EQ(Metagame().LifeCheck(wait), 1);
    EXPECT_NEAR(wait.TotalMinutes(), 5, 0.1);
}

// Compares a random course of play on two synced devices with the same course on a single offline
// one. After each deed both must show the same lives and the same time until full.
TEST_F(MetagameTest, WhoeverPlaysOnTwoDevicesInTurnsHasTheLivesOfOne)
{
    // The standard fixes the output of this generator, so seed 1 yields the same sittings in each
    // run and a failing sitting can be repeated.
    std::mt19937 random(1);
    const auto pick = [&](const auto& choices) { return choices.at(random() % choices.size()); };
    using Deed = std::function<void()>;
    const Deed spend = [this] { SpendLives(1); };
    const Deed win = [this] {
        SpendLives(1);
        Metagame().GainLife(1);
    };
    const Deed refill = [this] { Metagame().GainLife(Metagame().MaxLives()); };
    const Deed upgrade = [this] { Inventory().Upgrade(UpgradeItems::HeartUpgrade(), 1); };
    // Spending is listed four times so that it makes up four of seven picks and lives do run low.
    const std::vector<Deed> deeds = {spend, spend, spend, spend, win, refill, upgrade};

    const auto play = [this](const std::string& device, const std::vector<Deed>& chosen) {
        Start(device);
        std::vector<std::string> seen;
        const auto look = [&] {
            TimeSpan wait;
            Metagame().LifeCheckTillFull(wait);
            seen.push_back(fmt::format("{} lives, full in {:.0f}", Metagame().CurrentLives(), wait.TotalMinutes()));
        };
        // The first look precedes the deeds and so catches what loading and regrowth alone have
        // produced. A sitting without deeds still checks that much.
        look();
        for (const Deed& deed : chosen) {
            deed();
            look();
        }
        SaveLocally();
        Sync();
        return seen;
    };
    // Or else the next run would find its inventory missing.
    SaveLocally();
    for (int sitting = 0; sitting < 40; ++sitting) {
        // Time passes before both plays and not between them, so the lone device and the shared
        // one start from the same moment.
        Engine::Clock::Advance(TimeSpan::FromMinutes(pick(std::array{0, 7, 25, 45, 70, 150})));
        std::vector<Deed> chosen(random() % 5);
        std::ranges::generate(chosen, [&] { return pick(deeds); });
        phone.Network().SetOnline(false);
        const auto alone = play("alone", chosen);
        phone.Network().SetOnline(true);
        ASSERT_EQ(play(pick(std::array{"data", "tablet"}), chosen), alone) << "sitting " << sitting;
    }
}

TEST_F(MetagameTest, AWrongMaximumOfLivesShutsNobodyOutAndTakesNone)
{
    Inventory().Upgrade(UpgradeItems::HeartUpgrade(), 2);
    for (const int wrong : {0, -1, std::numeric_limits<int>::max()}) {
        SCOPED_TRACE(wrong);
        SSTReflectionInjector().Inject(Same(wrong), "key",
                                       std::vector<std::string>{"Tessarine.InventoryItems", "Life", "MaximumAllowed"});
        // Empties what the previous round left, up to 102 lives, so that each wrong maximum starts
        // from none.
        SpendLives(Metagame().CurrentLives());
        EXPECT_FALSE(Metagame().LivesFull());
        Engine::Clock::Advance(TimeSpan::FromMinutes(50));
        TimeSpan wait;
        // 50 minutes hold two whole periods of 20, so lives still grow back although the
        // configured maximum is unusable.
        EXPECT_EQ(Metagame().LifeCheck(wait), 2);

        SaveLocally();
        Start("tablet");
        SpendLives(1);
        Sync();
        Start();
        // The life spent on the tablet arrives here through the sync: 2 - 1 = 1.
        EXPECT_EQ(Metagame().CurrentLives(), 1);

        Testing::Listener listener;
        int saves = 0;
        Inventory().OnInventoryChanged.Add(&listener, [&](auto*, int) { ++saves; });
        // 7200 hours would be worth 21600 lives at three an hour. The count has to stop at 102,
        // and catching up must be done in bulk, with at most two change notices instead of one for
        // each life.
        Engine::Clock::Advance(TimeSpan::FromHours(24 * 300));
        EXPECT_EQ(Metagame().LifeCheck(wait), 102);
        EXPECT_LE(saves, 2);
        EXPECT_TRUE(Metagame().LivesFull());
        EXPECT_EQ(Metagame().GainLife(1), 0);
    }
}

TEST_F(MetagameTest, UpgradesAddBonusLivesWhichAreSpentFirst)
{
    SpendLives(3);
    Inventory().Upgrade(UpgradeItems::HeartUpgrade(), 2);
    // The upgrade fills up all lives as well as raising the limit from 5 to 7.
    EXPECT_EQ(Metagame().CurrentLives(), 7);
    SpendLives(2);
    // The two spent lives came out of the bonus, so the stock still holds 5. With 5 of 7 left, a
    // gain of 3 is cut to 2, and the return value tells what was really added.
    EXPECT_EQ(Inventory().QuantityInInventory(InventoryItems::Life()), 5);
    EXPECT_EQ(Metagame().GainLife(3), 2);
}

TEST_F(MetagameTest, ALevelCostsALifeUnlessItIsWonFreeOrLivesAreInfinite)
{
    LevelDescription* level = Level(1);
    level->RequiresLives = true;
    Metagame().EnterLevel(level);
    // Entering has taken a life. With true, the life staked on the level in play counts as still
    // there.
    EXPECT_FALSE(Metagame().LivesFull());
    EXPECT_TRUE(Metagame().LivesFull(true));
    Play(level, 1);
    // The first entry was never finished, so its life stays spent. The second entry takes one more
    // and the win returns it: 5 - 1 - 1 + 1 = 4.
    EXPECT_EQ(Metagame().CurrentLives(), 4);

    SpendLives(4);
    Metagame().EnterLevel(level);
    EXPECT_EQ(navigator->current, nullptr);
    Level(0)->RequiresLives = false;
    Play(Level(0), 1);
    // A free level can be played with no lives, and its win gives none back either.
    EXPECT_TRUE(Metagame().LivesEmpty());

    Profile().GetTemporals().ExtendBy(TemporalItems::InfiniteLives(), TimeSpan::FromHours(1));
    Play(level, 0);
    EXPECT_EQ(Metagame().CurrentLives(), 5);
}

TEST_F(MetagameTest, EachStarPaysOnce)
{
    const Testing::Heard<Events::LootAwarded> loot(App::EventManager());
    // The amounts are totals for reaching a star, not additions. Two stars pay 25, the third adds
    // 60 - 25 = 35, and a later win with one star pays nothing, which makes two awards in all.
    content.TotalCoinPayoutByStar = {10, 25, 60};
    Level(0)->OverrideCoinPayouts.clear();
    SetGold(0);

    Play(Level(0), 2);
    EXPECT_EQ(Gold(), 25);
    EXPECT_TRUE(Metagame().postLevelStateData()->firstTime);
    EXPECT_EQ(Metagame().postLevelStateData()->nextNodeIndex, 1);
    Play(Level(0), 3);
    EXPECT_EQ(Metagame().StarsJustEarned(), 1);
    Play(Level(0), 1);
    EXPECT_EQ(Gold(), 60);
    EXPECT_EQ(loot.size(), 2u);
    EXPECT_EQ(Profile().GetCounters().GetProfileValue(Counters::LevelsBeat()), 1);

    // The map has yet to celebrate all three.
    EXPECT_TRUE(Metagame().postLevelStateData()->firstTime);
    EXPECT_EQ(Metagame().postLevelStateData()->newStars, 3);
}

TEST_F(MetagameTest, ALossCountsOnlyOnceItIsFinalAndAQuitAtOnce)
{
    Play(Level(1), 0);
    EXPECT_EQ(Progress().GetLossCount(Level(1)->SceneFilename), 0);
    // This event names no level, so the loss has to be remembered from the play above. Quitting
    // names its level and needs no confirmation, which brings the count to 2.
    App::EventManager().SendEvent<Events::LossIsFinal>();
    App::EventManager().SendEvent(Events::PlayerQuitLevel{Level(1)});
    EXPECT_EQ(Progress().GetLossCount(Level(1)->SceneFilename), 2);
    EXPECT_FALSE(Metagame().postLevelStateData());
}

TEST_F(MetagameTest, AFinishedCampaignStaysOnItsLastLevel)
{
    const CampaignList* saga = Metagame().MainCampaign();
    const int last = static_cast<int>(saga->AllLevelDescriptions().size()) - 1;
    EXPECT_EQ(Metagame().GetCurrentLevel(saga), 0);
    EXPECT_TRUE(Metagame().IsCampaignChunkLocked(1));

    // Winning the last level alone completes the campaign, although those before it were not
    // played. The current level then stays at the last index instead of moving past it.
    Play(Level(last), 1);
    EXPECT_TRUE(Metagame().IsCampaignCompleted(saga));
    EXPECT_EQ(Metagame().GetCurrentLevel(saga), last);
    EXPECT_EQ(Metagame().GetLastLevelPlayed(), last);
    App::GameState().TriggerOnGameplayEnter(Level(2));
    EXPECT_EQ(Metagame().GetLastLevelPlayed(), 2);

    Metagame().NextLevelFromWin(Level(2));
    EXPECT_EQ(navigator->current, Level(3));
    Metagame().NextLevelFromWin(Level(last));
    EXPECT_TRUE(navigator->IsOnMap());
}

TEST_F(MetagameTest, PricesOfTimeAreInterpolatedForCoinsAndSteppedForKeys)
{
    for (const auto* table : {&content.TimeCostTable, &content.TimeCostTableForKeys}) {
        EXPECT_EQ(table->at(0).seconds, 0);
        // Finds no neighbours that are equal or descending, so the seconds in the real tables rise
        // strictly.
        EXPECT_EQ(std::ranges::adjacent_find(*table, std::greater_equal(), &MetagameDescription::TimeCostRow::seconds),
                  table->end());
    }
    content.TimeCostTable = {{0, 0}, {3600, 10}, {7200, 15}};
    content.TimeCostTableForKeys = {{0, 1}, {600, 2}, {3600, 5}};
    const struct {
        int seconds, coins, keys;
    } prices[] = {{-5, 0, 1}, {599, 2, 1}, {600, 2, 2}, {1800, 5, 2}, {5400, 12, 5}, {7200, 15, 5}, {10800, 22, 5}};
    for (const auto& [seconds, coins, keys] : prices) {
        EXPECT_EQ(Metagame().GetCostForTime(TimeSpan::FromSeconds(seconds)), coins) << seconds;
        EXPECT_EQ(Metagame().GetKeyCostForTime(TimeSpan::FromSeconds(seconds)), keys) << seconds;
    }
}

TEST_F(MetagameTest, LuckRisesWithLossesFallsWithWinsAndIsKeptWithTheLevel)
{
    struct Luck : ILuckValue {
        float PlayerLuck() const override { return value; }
        void SetPlayerLuck(float luck) override { value = luck; }
        float value = 12;
    };
    const auto luck = std::make_shared<Luck>();
    const auto modifier = std::make_shared<Meta::LuckModifier>(luck, App::GameState(), 0.0f, 10.0f, 0.25f);
    services->SetLuckModifier(modifier);
    // Attaching the modifier already pulls a stored 12 down to the upper bound of 10.
    EXPECT_EQ(luck->value, 10);

    // The cheat replaces the change of the next result only: the win gives 10 - 4 = 6. The loss
    // after it moves luck a quarter of the way to the upper bound, 6 + 0.25 * (10 - 6) = 7.
    modifier->CheatOnce(-4);
    App::GameState().NotifyGameWon();
    EXPECT_EQ(luck->value, 6);
    App::GameState().NotifyGameLost(nullptr);
    EXPECT_EQ(luck->value, 7);

    luck->value = 4;
    App::GameState().NotifyGameLost(nullptr);
    App::GameState().NotifyGameWon();
    Win(0);
    // The loss lifts 4 to 5.5, and the win takes off a quarter of the distance to 0, leaving
    // 4.125. These values are exact in binary, so comparing for equality works.
    EXPECT_EQ(Progress().GetLuckForLevel("L0"), 4.125f);

    services->LuckModifier()->Disable();
    App::GameState().NotifyGameWon();
    EXPECT_EQ(luck->value, 4.125f);
}

TEST_F(MetagameTest, TunablesReachOnlyTheMembersMarkedForThem)
{
    Meta::MetagameVariableInjector injector;
    injector.Inject(Same(7), "key", std::vector<std::string>{"MinutesPerLife"});
    EXPECT_EQ(Metagame().MinutesPerLife(), 7);

    // The expected error has to be announced before the injection that logs it.
    Testing::ExpectError("SST Error - problem injecting value into path Profile:LifeStartTime");
    injector.Inject(Same(7), "key", std::vector<std::string>{"Profile", "LifeStartTime"});
}

} // namespace
