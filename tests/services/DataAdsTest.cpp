// Ads that are data: what a request says, the map's interstitials, difficulty ranges, offer records and quests.
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "board/model/spawning/SpawnPaletteSequence.h"
#include "content/maps/TemporalItems.h"
#include "engine/io/Files.h"
#include "engine/net/Http.h"
#include "engine/render/Texture.h"
#include "features/crafting/ICraftLabs.h"
#include "features/crafting/Recipes.h"
#include "level/boosts/Boosts.h"
#include "map/postlevel/PostLevelTransitionStateController.h"
#include "profile/save/LocalStorage.h"
#include "services/AdsTest.h"
#include "services/ads/client/Fennix.h"
#include "services/ads/client/FennixBase.h"
#include "services/ads/difficulty/DDAFennixProvider.h"
#include "services/ads/placements/AddStatValueToFennix.h"
#include "services/ads/placements/OfferRecords.h"
#include "services/ads/rewards/GameService.h"
#include "services/links/DeepLinkController.h"
#include "shell/loading/LoadingEvents.h"
#include "store/purchase/IMTX.h"
#include "support/PlayerTest.h"
#include "support/engine/Child.h"
#include "telemetry/Collector.h"
#include "tutorial/DialogBubble.h"

#include <regex>

namespace Tessarine {
namespace {

using namespace Testing;
using Engine::Json;
using testing::ElementsAre;

// Some tests wait for this name and others check that it never shows, so a wrong spelling would
// let the checks for absence pass unnoticed.
constexpr const char* INTERSTITIAL = "PromotionInterstitial(Clone)";

class DataAds : public AdsTest {
protected:
    // Asks for an ad and returns the game variables as the server received them, so the tests
    // judge what was really sent. The wait has to come first: back() takes the newest recorded
    // request, which would otherwise be an earlier one or none at all.
    Json VariablesSent(const std::string& context = "")
    {
        Ads().GetAdJSON("Test", context, {});
        WaitForAnswers();
        return Server().Requests("/3/tzv-vales/android/").back().BodyAsJson().at("game_variables");
    }
};

TEST_F(DataAds, ARequestDescribesThePlayer)
{
    // Set before the game starts, because the one locale feeds two places: the "Country" variable
    // and the "/de/" part of the request path.
    options.locale = "de-DE";
    ArriveHavingWon(3);
    // The hammer is begun but not finished, so CraftHammerCompleted stays "false" while
    // EmptyCraftSlots reads "0".
    Metagame().CraftingLabs()->GetLab(0)->BeginCrafting(*Recipes::Hammer(), false);
    const Json variables = VariablesSent("why");
    EXPECT_EQ(Server().Requests("/Test").back().path, "/3/tzv-vales/android/de/Test");
    // Numbers and booleans travel as text, and both "false" and "False" occur. The case belongs to
    // what is expected, so changing how one variable is written shows up here.
    ExpectFields(variables, R"({
        "Country": "de", "Monetized": "false", "TotPrch": "0", "gamesSinceSessionStart": "0", "DaysSinceInstall": "0",
        "build": "100", "FBConn": "false", "FailLstGame": "False", "AgeVerified": "false", "ClientTest": "false",
        "Rated": "false", "SSTOfferVersion": null, "ChurnScore": "0", "UnderageUser": "False", "OptOut": "False",
        "RedHaloGem": "0", "WhiteHaloGem": "0", "TotHaloGems": "0", "UnlockStarwhal": "false", "NumStarwhal": "0",
        "TotCrafted": "0", "HammerUsed": "0", "GameInstalled": "0", "TimeSinceAd": "-1", "LstPlayLvl": "-2",
        "ConsecutiveLoss": "0", "MovedClouds": "false", "WonDailyChallenge": "false",
        "CurrentDailyChallengeAttempts": "0", "IsReplay": "False", "TotalPowerSpent": "0",
        "CraftHammerCompleted": "false", "CraftScramblerCompleted": "False", "EmptyCraftSlots": "0",
        "PegasusCompleted": "false", "vireomaxLevel": "absent", "vireomon": "absent", "vireotimeSinceLastSession": "absent",
        "partnerBrightmugUser": "False", "partnerTidewellUser": "False", "LevelType": "Normal", "CoinBalance": "200",
        "HighLvl": "3", "TotSpent": "0", "LstPrchDays": "-1", "LumensltdSpend": "0", "LumensPrevPrch": "none",
        "LumensAvgSpend": "0", "LumensHearts": "5", "Use3rdPartyAds": "True", "NumberOfFriends": "0", "_context": "why"})");
    // These values differ between runs or test groups, so just their shape is checked. regex_match
    // needs the whole text to fit: "12" passes \d+ and "12a" does not.
    const std::pair<const char*, const char*> forms[] = {
        {"uuid", "[-0-9a-f]{36}"},     {"TestGroups", ".*"},    {"TutorialComplete", "true|false"},
        {"TotBoostInventory", "\\d+"}, {"SessionTime", "\\d+"}, {"TotalGamesPlayed", "\\d+"},
        {"TotStars", "\\d+"},
    };
    for (const auto& [name, form] : forms) {
        // at() throws for a missing name and get() for a value that is not a string, so both end
        // the test as a failure.
        EXPECT_TRUE(std::regex_match(variables.at(name).get<std::string>(), std::regex(form))) << name;
    }
}

TEST_F(DataAds, ARequestFollowsLevelsAdsAndPromotions)
{
    ServeAds(Server(), PICTURE_AD);
    ArriveHavingWon(3);
    AddStatValueToFennix behaviour;
    // The behaviour adds a variable of this name while it is active. The test reads "EventGems" as
    // "0" now and as "absent" once Deactivate has run.
    behaviour.fennixPropertyName = "EventGems";
    behaviour.Activate("event");
    PlayWith({"CollectRed:99"}, {"Moves:9"});
    ShowAd();
    PressBack();
    // One minute and 55 seconds must be reported as "1": TimeSinceAd counts full minutes and does
    // not round up to 2.
    Engine::Clock::Advance(Engine::TimeSpan(0, 1, 55));
    ExpectFields(
        VariablesSent(),
        R"({"LstPlayLvl": "1", "IsReplay": "True", "TimeSinceAd": "1", "EventGems": "0", "_context": "absent"})");

    behaviour.Deactivate();
    LevelDescription daily;
    daily.levelType = Meta::LevelType::DailyChallenge;
    App::GameState().OnGameplayEnter(&daily);
    ExpectFields(VariablesSent(), R"({"LstPlayLvl": "1", "LevelType": "DailyChallenge", "EventGems": "absent"})");
    // The game state was handed the address of a local. Entering the ordinary level again replaces
    // it before daily goes out of scope.
    App::GameState().OnGameplayEnter(&Level());
}

TEST_F(DataAds, AMistakeInOneIsNamedAndTheOthersStillCome)
{
    Launch();
    // Three entries are faulty in different ways: no placements, not an object, and a number given
    // as text. An entry with an id is named by it in the error, while the bare 7 is named by its
    // own value.
    ServeAds(Server(), R"([{"id": "nowhere"}, 7, {"id": "tired", "placements": ["Test"], "restMinutes": "90"},
                           {"id": "sound", "placements": ["Test"], "payload": {"key": "coins_100"}}])");
    ArriveHavingWon(0);
    ExpectError("ads.json: \"nowhere\": [json.exception.out_of_range.403] key 'placements' not found");
    ExpectError("ads.json: 7: ");
    ExpectError("ads.json: \"tired\": \"restMinutes\": ");
    // Stays null unless the callback runs. value() throws on a null, so an answer that never comes
    // fails the test too.
    Json arrived;
    Ads().GetAdJSON("Test", "", [&](const Json* payload) { arrived = *payload; });
    WaitForAnswers();
    EXPECT_EQ(arrived.value("id", ""), "sound");

    // Here the list itself cannot be parsed, so no entry can be named. Column 10 fits a list
    // wrapped as {"ads": [,]}, where the comma is the tenth character. The request that follows is
    // made for the error alone, and its variables are ignored.
    ServeAds(Server(), "[,]");
    ExpectError("ads.json: [json.exception.parse_error.101] parse error at line 1, column 10");
    VariablesSent();
}

TEST_F(DataAds, TheMapShowsAGiftAfterAWinAndPaysIt)
{
    ArriveHavingWon(13);
    Profile().GetInventory().Unlock(Boosts::Hammer());
    WinALevel();
    // Ads are allowed after the win and before the button, so the interstitial belongs to this
    // return to the map. The two balances below are read before the tap as well, because the gift
    // is paid as soon as the ad shows, not when it closes.
    AllowAds(Server());
    const int coins = Coins();
    const int hammers = Profile().GetInventory().QuantityInInventory(Boosts::Hammer());
    TapNamed("NextButton");
    WaitFor(INTERSTITIAL);
    Screenshot("ad-gift");
    EXPECT_EQ(Coins(), coins + 30);
    // The post-level sequence has to stay open behind the ad; the map becomes idle after the ad is
    // closed.
    EXPECT_TRUE(Metagame().ArePostLevelSequencesActive());
    PressBack();
    WaitForIdleMap();
    EXPECT_THAT(Server().Requests("/GameStart"), testing::IsEmpty());

    const Json reward{{"Type", "FennixReward"}, {"Subtype", "crows-gift"}};
    // Telemetry arrives some time after the event, so the test waits for the first batch before it
    // reads the details.
    ASSERT_TRUE(WaitUntil([] { return !Collected("fennix").empty(); }));
    // Each entry holds the item, the amount given and the balance afterwards. A player with 3
    // hammers would give "Hammer 2 5".
    EXPECT_THAT(DetailsOf(Collected("GameCurrencyEvent", reward).at(0)),
                ElementsAre(fmt::format("Hammer 2 {}", hammers + 2), fmt::format("Gold 30 {}", coins + 30)));
    EXPECT_EQ(Column(Collected("UIBehavior", {{"Subtype", "FennixInterstitial"}}), "EventType"),
              Json({"ShowAd", "Close"}));
}

TEST_F(DataAds, AGiftWaitsForTheBoxOfANewBoost)
{
    ServeAds(Server(),
             R"([{"id": "gift", "placements": ["MapShown"], "payload": {"adURL": "{pictures}/GiftIcon.png"}}])");
    ArriveHavingWon(5, "Map_Unlock_Hammer");
    // Changes the loaded dialog itself, so that its first element unlocks a recipe and brings up
    // the boost box. It has to happen before the win that leads to the dialog.
    Engine::Resources::Get<DialogSequence>("Map_Unlock_Hammer").Elements.at(0).RecipesToUnlock = {
        Recipes::SwapperStar()};
    WinALevel();
    TapNamed("NextButton");
    ASSERT_TRUE(WaitUntil(DialogBubble::Any));
    StepSeconds(2);
    Tap(Engine::Vec2(270, 480));
    WaitFor("SingleBoostUnlockDialog(Clone)");
    // Gives the ad time to appear wrongly; checked at once, its absence would prove little. The
    // first press of back then closes the boost box and the second closes the ad.
    StepSeconds(3);
    Screenshot("ad-waits-for-boost");
    EXPECT_FALSE(IsShowing(INTERSTITIAL));
    EXPECT_TRUE(Metagame().ArePostLevelSequencesActive());
    PressBack();
    WaitFor(INTERSTITIAL);
    PressBack();
    WaitForIdleMap();
}

TEST_F(DataAds, AReturningPlayerIsWelcomedOnTheFirstMapOfARunOnly)
{
    AllowAds(Server());
    ArriveHavingWon(10);
    Engine::Clock::Advance(Engine::TimeSpan::FromHours(30));
    // Holds the answer back so that the spinner stays up long enough to be seen. It must be gone
    // again by the time the ad shows.
    Server().Delay("/GameStart", 1);
    TapNamed("PlayButton");
    WaitFor("Spinner");
    WaitFor(INTERSTITIAL);
    EXPECT_FALSE(IsShowing("Spinner"));
    Screenshot("ad-welcome");
    EXPECT_TRUE(Profile().GetTemporals().IsActive(TemporalItems::InfiniteLives()));
    StepSeconds(1);
    // This tap closes the poster, and since the ad carries no link to follow, no address may be
    // opened by it.
    Tap(Engine::Vec2(270, 480));
    WaitForIdleMap();
    EXPECT_THAT(Phone().OpenedUrls(), testing::IsEmpty());

    // Runs the map's sequence a second time in the same run. The count of GameStart requests must
    // stay at one, as the welcome belongs to the first map.
    Metagame().StartPostLevelStateMachine([] {});
    WaitForIdleMap();
    EXPECT_EQ(Server().Requests("/GameStart").size(), 1u);
}

TEST_F(DataAds, AMapThatWasLeftShowsNothingLaterAndEndsItsSpinnerOnce)
{
    ServeAds(Server(),
             R"([{"id": "late", "placements": ["MapShown"], "payload": {"adURL": "{pictures}/GiftIcon.png"}}])");
    ArriveHavingWon(3);
    WinALevel();
    Server().Delay("/MapShown", 3);
    TapNamed("NextButton");
    // Waits until the request is under way, so that the skip below hits the sequence while it is
    // waiting for the answer. The listener is added after that and hears just the ends from here
    // on.
    ASSERT_TRUE(WaitUntil([this] { return !Server().Requests("/MapShown").empty(); }));
    const Heard<Events::ShowDownloadInterstitialEnd> ends(App::EventManager());
    Metagame().PostLevelController().SkipRemainingStates();
    // The request for the picture proves that the late answer did arrive and was read. Without
    // this wait the test could finish before the ad had any chance to show.
    ASSERT_TRUE(WaitUntil([this] { return !Server().Requests("/ads/pictures").empty(); }));
    StepSeconds(1);
    EXPECT_FALSE(IsShowing(INTERSTITIAL));
    // Both the skip and the late answer could end the spinner, yet the event may be sent just
    // once.
    EXPECT_EQ(ends.size(), 1u);
}

TEST_F(DataAds, TheMapGoesOnWhenTheServerOrAPictureLetsItDown)
{
    ServeAds(Server(),
             R"([{"id": "gift", "placements": ["MapShown"], "payload": {"adURL": "{pictures}/GiftIcon.png"}}])");
    ArriveHavingWon(3);
    // The three troubles are a placement that never answers, a picture that never answers, and an
    // answer whose fields have the wrong types, such as an object for adURL and a number for
    // iconURL.
    const std::function<void()> troubles[] = {
        [this] { Server().Hang("/MapShown"); },
        [this] { Server().Hang("/ads/pictures"); },
        [this] {
            Server().Garble("/MapShown", R"({"ads": [{"view_track": 1, "click_track": [],
                "payload": {"adURL": {}, "iconURL": 2, "id": [], "grantLink": 3}}]})");
        },
    };
    for (const auto& trouble : troubles) {
        WinALevel();
        // The fault is set after the win and healed at the end of the round, so each round meets
        // one trouble. With one request per round the total must be 3, which also rules out
        // repeated requests.
        trouble();
        TapNamed("NextButton");
        WaitForIdleMap();
        EXPECT_FALSE(IsShowing(INTERSTITIAL));
        Server().Heal();
    }
    EXPECT_EQ(Server().Requests("/MapShown").size(), std::size(troubles));
}

TEST_F(DataAds, AKillDuringAnAdDoesNotLoseTheWin)
{
    // Reads the win count from the profile of whichever run calls it, so the child and this
    // process can be compared by the same text.
    const auto progress = [this] {
        const std::string& level = Metagame().DescriptionFromIndex(1)->SceneFilename;
        return fmt::format("won {} times", Profile().GetLevelProgress().GetWinCount(level));
    };
    {
        // Plays the first run in a child that ends while the ad is still open. What the second run
        // finds can therefore come from nothing but data saved before the ad was closed.
        const Child firstRun([&] {
            ServeAds(Server(), PICTURE_AD);
            ArriveHavingWon(3);
            WinALevel();
            TapNamed("NextButton");
            // Speaks after the ad is on screen, and says "no ad" otherwise, so a missing ad is not
            // mistaken for a lost win. The count is 2: one win from the arrival and one from
            // WinALevel.
            Child::Say(WaitUntil(IsAdShowing) ? progress() : "no ad");
        });
        EXPECT_EQ(firstRun.ReadLine(), "won 2 times");
    }
    Arrive();
    EXPECT_EQ(progress(), "won 2 times");
}

TEST_F(DataAds, NoAdComesWithAFeaturesFirstLesson)
{
    ServeAds(Server(), PICTURE_AD);
    ArriveHavingWon(3, "Map_Start");
    // An ad is on offer for this map, so the flag on the dialog is what must hold it back. It is
    // set before the win, while the map has yet to start the dialog.
    Engine::Resources::Get<DialogSequence>("Map_Start").introducesFeature = true;
    WinALevel();
    TapNamed("NextButton");
    WaitForScene("IslandMapMain");
    EXPECT_EQ(Tracked("view", "watch"), 0);
}

TEST_F(DataAds, EveryShippedPosterCanBePainted)
{
    Launch();
    const std::string file = Engine::Resources::Library().FilesEndingIn("posters.json").at(0)->read();
    const Json posters = Engine::ParseJson(file).at("posters");
    const char* languages[] = {"de", "es", "fr", "it", "pt", "en"};
    int count = 0;
    for (const auto& [name, poster] : posters.items()) {
        // Takes the languages in turn instead of trying each poster in all six: the first poster
        // is asked for in "de", the sixth in "en" and the seventh in "de" again.
        const std::string language = languages[count++ % std::ssize(languages)];
        const Engine::HttpRequestPtr request =
            Engine::Http::Send({.url = fmt::format("{}/ads/pictures/{}.png", Server().Url(), name),
                                .headers = {{"Accept-Language", language}}});
        // The body can be decoded only when the request is done. A request that never finishes
        // stops the test here.
        ASSERT_TRUE(WaitUntil([&] { return request->IsDone(); }));
        EXPECT_TRUE(Engine::Texture::Decode(request->Body())) << name;
    }
}

TEST_F(DataAds, TheShippedOnesNamePostersOffersAndGiftsThatThereAre)
{
    ArriveHavingWon(0);
    const auto read = [](std::string_view name) {
        return Engine::ParseJson(Engine::Resources::Library().FilesEndingIn(name).at(0)->read());
    };
    const Json posters = read("ads/posters.json").at("posters");
    // The group captures the bare name: "{pictures}/GiftIcon.png" gives "GiftIcon", which has to
    // be a key in posters.json.
    const std::regex picture(R"(\{pictures\}/(\w+)\.(png|jpg))");
    const std::regex sale(R"(tzvvales://sale\?sku=(\w+))");
    const Json ads = read("ads/ads.json").at("ads");
    for (const Json& ad : ads) {
        const Json payload = ad.value("payload", Json::object());
        // A missing member reads as empty text, which the checks below accept, while one of
        // another type throws.
        const auto member = [&](const char* name) { return payload.value(name, ""); };
        // The match points into the text it was made from, so the address and the action are kept
        // in named strings while it is read.
        std::smatch match;
        for (const char* name : {"asset", "adURL", "iconURL"}) {
            const std::string address = member(name);
            if (!address.empty()) {
                EXPECT_TRUE(std::regex_match(address, match, picture) && posters.contains(match[1].str())) << address;
            }
        }
        const std::string action = member("action");
        const std::string offer = std::regex_match(action, match, sale) ? match[1].str() : member("key");
        EXPECT_TRUE(offer.empty() || MTX::GetManager().GetMTXItemForOfferKey(offer)) << offer;
        const Json gift = Engine::TryParseJson(member("grantLink")).value_or(Json::object());
        const auto granted = App::Instance().DeepLinkController()->HandleGrantLink(member("grantLink"));
        // A gift of one item has two members, item0 and quantity0, and one granted entry, so 1 * 2
        // == 2. An unknown item is not granted and leaves the two sides unequal. Without a link
        // both sides are 0.
        EXPECT_EQ(granted ? granted->size() * 2 : 0, gift.size()) << gift << " names an item and a quantity for each";
        const Json rewards = payload.value("reward", Json::object());
        for (const auto& reward : rewards.items()) {
            EXPECT_TRUE(FindRewardItem(reward.key())) << reward.key();
        }
    }
}

TEST_F(DataAds, DifficultyRangesChangeTheNextBoardAndStillDoOfflineAfterARestart)
{
    // Plays a fresh board and names the sequence that filled it. The rules are set first, as they
    // apply to the board that Play brings up.
    const auto sequenceOfNextBoard = [this] {
        SetRules({"CollectRed:99"}, {"Moves:9"});
        Play(PICTURE);
        return Board().SpawnSequencerUsed->Name();
    };
    {
        const Child firstRun([&] {
            // The usable range sits among junk: an entry that is no object, a fractional levelMax,
            // numbers too large for a float and a text among the steps. None of it may keep the
            // sequence override from working.
            ServeAds(Server(), R"([{"placements": ["EndOfGameDDA"], "payload": {"DDALevelData": [7,
                {"levelMin": 0, "levelMax": 1.4, "enable": true, "spawnPaletteSequenceOverride": "FourToFiveIn3Sequence",
                 "luckGain": 1e300, "additionalSteps": [-1e300, "x"]}]}}])");
            ArriveHavingWon(3);
            WinALevel();
            // Said before the end-of-game data can have any effect, so the first line shows the
            // ordinary sequence and the second the override.
            Child::Say(Board().SpawnSequencerUsed->Name());
            TapNamed("NextButton");
            WaitForIdleMap();
            Child::Say(sequenceOfNextBoard());
        });
        EXPECT_EQ(firstRun.ReadLine(), "FiveGemOnlySequence");
        EXPECT_EQ(firstRun.ReadLine(), "FourToFiveIn3Sequence");
    }
    // With no network in this run, the override can come only from what the first run saved.
    options.offline = true;
    EXPECT_EQ(sequenceOfNextBoard(), "FourToFiveIn3Sequence");
    EXPECT_TRUE(Level().IsDDAEnabled);
}

TEST_F(DataAds, QuestsComeFromTheirServiceUnlessTheyAreLate)
{
    ArriveHavingWon(0);
    const auto client = Kestro::Fennix::Base();
    client->questClient =
        std::make_shared<QuestClient>("tzv-vales", "android", "en", Kestro::Utilities::OrreryHttp::GetInstance());
    std::vector<std::deque<Quest>> answers;
    // The callback adds to answers whenever it is called, so the size of the list tells an empty
    // answer from no answer.
    const auto ask = [&] {
        client->LoadQuests(
            "abc", {{"HighLvl", "3"}}, [&](const auto& quests) { answers.push_back(quests); }, 1);
        WaitForAnswers();
    };
    ask();
    ASSERT_EQ(answers.at(0).size(), 3u);
    EXPECT_EQ(answers[0][0].Rewards->at("Gold"), "20");
    // The body is compared as text, so the order of its members counts as well as their values.
    EXPECT_EQ(Server().Requests("/quest/api/v1/player/abc/quests").at(0).body,
              R"({"maxResults":3,"gameName":"tzv-vales","platform":"android","questType":"quests","locale":"en",)"
              R"("state":{"HighLvl":"3"}})");

    // A body of "null" still calls back, with no quests. The late answer and the failed one do not
    // call back, which is why the count ends at 2.
    Server().Garble("/quests", "null", 1);
    ask();
    EXPECT_TRUE(answers.at(1).empty());
    Server().Delay("/quests", 2.5, 1);
    ask();
    ExpectError("Failed getting quests");
    Server().Fail("/quests");
    ask();
    EXPECT_EQ(answers.size(), 2u);
}

using Ranges = std::vector<std::pair<int, int>>;

DDAFennixData DataOf(const Ranges& ranges)
{
    DDAFennixData data;
    for (const auto& [first, last] : ranges) {
        data.LevelData.push_back({.LevelMin = first, .LevelMax = last});
    }
    return data;
}

TEST(DifficultyRanges, TheServersCutIntoTheSavedOnes)
{
    // The extremes are covered because cutting looks at the neighbours of a range, as in 5 - 1 =
    // 4, and one below the least int or above the greatest would overflow.
    constexpr int LEAST = std::numeric_limits<int>::min();
    constexpr int MOST = std::numeric_limits<int>::max();
    // A server range replaces what it overlaps: {0, 9} cut by {5, 14} leaves {0, 4}. A saved range
    // cut in its middle keeps its lower part only, so {3, 5} leaves {0, 2} and not {6, 9}. With
    // nothing saved, the server's ranges are taken as they come, unsorted and overlapping.
    const struct {
        Ranges saved;
        Ranges server;
        Ranges merged;
    } cases[] = {
        {{}, {{5, 9}, {0, 7}}, {{5, 9}, {0, 7}}},
        {{{0, 9}}, {{0, 9}}, {{0, 9}}},
        {{{0, 9}}, {{5, 14}}, {{0, 4}, {5, 14}}},
        {{{10, 19}, {0, 9}}, {{5, 12}}, {{0, 4}, {5, 12}, {13, 19}}},
        {{{0, 9}}, {{0, 4}}, {{0, 4}, {5, 9}}},
        {{{0, 9}}, {{3, 5}}, {{0, 2}, {3, 5}}},
        {{{0, 2}, {8, 9}}, {{4, 6}}, {{0, 2}, {4, 6}, {8, 9}}},
        {{{5, 9}}, {{0, 2}, {20, 29}}, {{0, 2}, {5, 9}}},
        {{{0, 9}}, {{3, 3}, {3, 3}}, {{3, 3}, {0, 9}}},
        {{{0, 9}, {10, 19}}, {{LEAST, MOST}}, {{LEAST, MOST}}},
    };
    for (const auto& [saved, server, merged] : cases) {
        DDAFennixData data = DataOf(saved);
        // Merge changes its first argument in place. The results are compared as text, so the
        // order of the ranges matters too.
        DDAFennixProvider::Merge(data, DataOf(server));
        EXPECT_EQ(data.ToString(), DataOf(merged).ToString());
    }
}

using OfferRecords = EngineTest;

TEST_F(OfferRecords, AConflictKeepsTheOfferThatCanStillBeTaken)
{
    const auto timed = [](const std::string& key, const std::string& expiry) {
        TimedFennixOfferPersistedData offer;
        offer.key = key;
        offer.adID = "ad";
        offer.expiryDate = expiry;
        return offer;
    };
    // Dates are counted from the present, so the cases do not expire as time goes by.
    const auto inDays = [](int days) { return Engine::Clock::LocalNow().AddDays(days).ToString(); };
    // Each case holds the local expiry, the server's expiry and the key that wins. An expired
    // offer loses to a running one, and two expired ones leave an empty offer. A date that cannot
    // be read, such as "soon", counts as expired. When both dates are equal the local offer stays.
    const std::array<std::string, 3> cases[] = {
        {inDays(-1), inDays(1), "server"}, {inDays(2), inDays(1), "local"}, {inDays(1), inDays(1), "local"},
        {inDays(-1), inDays(-2), ""},      {"soon", inDays(1), "server"},   {"", "", ""},
    };
    for (const auto& [local, server, winner] : cases) {
        const auto merged = timed("", "").GetResolveCallback()({}, timed("local", local), timed("server", server));
        EXPECT_EQ(merged.key, winner) << local << " / " << server;
        // Both sides carry the adID "ad", yet the merged offer has none: the id is not kept
        // through a conflict.
        EXPECT_EQ(merged.adID, "");
    }

    StaticFennixOfferPersistedData complete;
    complete.key = "local";
    complete.interstitialURL = "http://picture";
    StaticFennixOfferPersistedData withoutPicture;
    withoutPicture.key = "server";
    // The offer that has its picture wins over one without, here the local over the server's.
    EXPECT_EQ(complete.GetResolveCallback()({}, complete, withoutPicture).key, "local");
}

} // namespace
} // namespace Tessarine
