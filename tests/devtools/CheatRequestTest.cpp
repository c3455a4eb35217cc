/*
 * Sends cheat commands to the automation request handler inside the test's own process and checks
 * both the text of the answer and the effect on the game. Cheat builds a request and unpacks the
 * answer, and SentBy also gathers the events that a command raises. The tests call these on the
 * title screen, on the map, in a level and during start-up. A good command is answered with
 * "Pass", a bad one with some other text and no change to the game.
 */
#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/ISceneNavigator.h"
#include "content/maps/InventoryItems.h"
#include "devtools/automation/AutomationRequestHandler.h"
#include "devtools/automation/AutomationScreen.h"
#include "devtools/cheats/CheatEvents.h"
#include "devtools/cheats/CheatList.h"
#include "engine/assets/Resources.h"
#include "engine/core/Json.h"
#include "engine/scene/Lasting.h"
#include "engine/ui/controls/ScrollView.h"
#include "features/charms/CharmList.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/crafting/Recipes.h"
#include "level/boosts/Boosts.h"
#include "profile/save/GamePersistableManager.h"
#include "profile/save/ID.h"
#include "standins/server/Server.h"
#include "support/LevelFlowTest.h"
#include "support/driver/Requests.h"
#include "support/engine/Finger.h"
#include "tutorial/TutorialEvents.h"

namespace Tessarine::Automation {
namespace {

using Engine::Json;

class CheatRequestTest : public Testing::LevelFlowTest {
protected:
    /// Gives the text of the answer.
    std::string Cheat(const std::string& command, const Json& parameter = nullptr)
    {
        // The handler is made with the first command and kept for later ones. Being a lasting
        // object, it goes on answering while scenes change.
        if (!handler) {
            handler = Engine::CreateLasting<AutomationRequestHandler>("Automation");
        }
        // This text survives if the callback has not run by the time the handler returns. The
        // callback writes to a local variable, so the answer has to arrive within the call.
        std::string text = "no answer";
        handler->OnMessageReceived(Testing::Request("Cheat", {{"Command", command}, {"Parameter", parameter}}),
                                   [&text](const std::string& answer) {
                                       text = Engine::ParseJson(answer)["ResponseMessage"]["TextResponseMessage"];
                                   });
        return text;
    }

    /// The events that the command sends.
    template <class Event>
    std::vector<Event> SentBy(const std::string& command, const Json& parameter = nullptr)
    {
        std::vector<Event> events;
        // Declared after the vector, so the listener ends before the events its callback fills.
        struct : Engine::Tracked {
        } listener;
        App::EventManager().RegisterListenerForEvent<Event>(&listener,
                                                            [&](const Event& event) { events.push_back(event); });
        EXPECT_EQ(Cheat(command, parameter), "Pass") << command;
        // ASSERT cannot be used in a function that returns a value. Callers read the event with
        // at(0), which throws if none was sent.
        EXPECT_EQ(events.size(), 1u) << command;
        return events;
    }

    static int Held(const IInventoryItem* item) { return Inventory().QuantityInInventory(item); }

    // Sums the amounts over all boosts, so a total of 1 means a single piece of a single kind.
    static int AllBoostsHeld()
    {
        int total = 0;
        for (const BoostDescription* boost : Boosts::All()->Items()) {
            total += Held(boost);
        }
        return total;
    }

    Engine::Handle<AutomationRequestHandler> handler;
};

TEST_F(CheatRequestTest, EveryNumberPassesOnTheTitleOnTheMapAndWhileScenesChange)
{
    Arrive();
    // The first round starts on the title screen and the second on the map.
    for (int round = 0; round < 2; ++round) {
        for (int number = 0; number <= 40; ++number) {
            // Commands can be given by number as well as by name. A parameter of "1" suits them
            // all but AddBoost, which needs a name and an amount.
            const bool isAddBoost = number == static_cast<int>(AutomationCheatCommandType::AddBoost);
            EXPECT_EQ(Cheat(std::to_string(number), isAddBoost ? "Hammer:1" : "1"), "Pass") << number;
            // Three steps are too few to wait for a scene, so later commands arrive while an
            // earlier one is still changing it.
            Step(3);
        }
        WaitForScene("IslandMapMain");
        StepSeconds(5);
    }
    // The player starts with 200 coins, and AddCoins adds 1 in each of the two rounds.
    EXPECT_EQ(Coins(), 202);
}

TEST_F(CheatRequestTest, ItFillsAndEmptiesTheInventory)
{
    Arrive();
    // Spaces and a plus sign are accepted, so 200 becomes 450. The next call has no parameter,
    // passes and adds nothing.
    Cheat("AddCoins", " +250 ");
    Cheat("AddCoins");
    EXPECT_EQ(Coins(), 450);
    // From 5 lives, -2 leaves 3. A change that would take more lives than are held leaves the
    // number alone, down to the lowest int, and 1 then gives 4.
    for (const auto& [change, lives] : {std::pair{"-2", 3}, {"0", 3}, {"-4", 3}, {"-2147483648", 3}, {"1", 4}}) {
        EXPECT_EQ(Cheat("AddLives", change), "Pass");
        EXPECT_EQ(Lives(), lives) << change;
    }

    // Text after a second colon is ignored, so 3 hammers become 6.
    Cheat("AddBoost", "Hammer:3:ignored");
    EXPECT_EQ(Held(Boosts::Hammer()), 6);
    Cheat("ClearAllBoosts");
    Cheat("AddRandomUnlockedBoost");
    EXPECT_EQ(AllBoostsHeld(), 1);

    Cheat("AddAllIngredients", "4");
    EXPECT_EQ(Held(InventoryItems::WhiteHaloGem()), 4);
    // Adding ingredients unlocks recipes too, though not all: "WildBull" stays locked.
    EXPECT_TRUE(Inventory().IsUnlocked(Recipes::FromKey("RainDeer")));
    EXPECT_FALSE(Inventory().IsUnlocked(Recipes::FromKey("WildBull")));
    Cheat("ClearAllIngredients");
    EXPECT_EQ(Held(InventoryItems::WhiteHaloGem()), 0);

    // Unlocking this boost is not enough for AddAllBoosts to hand it out: the other boost gets 2
    // and this one stays at 0.
    Inventory().Unlock(Boosts::WildBull());
    Cheat("ClearAllBoosts");
    Cheat("AddAllBoosts", "2");
    EXPECT_EQ(Held(Boosts::RainDeer()), 2);
    EXPECT_EQ(Held(Boosts::WildBull()), 0);
}

TEST_F(CheatRequestTest, ItSendsEventsSwitchesCheatsAndTagsThePlayer)
{
    using namespace Events;
    using Caps = Platform::HardwareDevice::DeviceCaps;
    Arrive();
    EXPECT_FALSE(SentBy<ToggleMetricsCheat>("PerformanceMetrics").at(0).isGemMetrics);
    EXPECT_TRUE(SentBy<ToggleMetricsCheat>("GemMetrics").at(0).isGemMetrics);
    EXPECT_TRUE(SentBy<WinGameCheat>("WinGame").at(0).Automation);
    // The flag is read without regard to case, and empty text counts as false. A null parameter is
    // refused, as ABadParameterIsAnsweredAndChangesNothing shows.
    EXPECT_TRUE(SentBy<SetAutoPlayStateCheat>("AutoPlayGame", "TRUE").at(0).AddBoostsBasedOnDifficulty);
    EXPECT_FALSE(SentBy<SetAutoPlayStateCheat>("AutoPlayGame", "").at(0).AddBoostsBasedOnDifficulty);
    EXPECT_FALSE(SentBy<SetAutoPlayStateCheat>("DisableAutoPlayer").at(0).ShouldEnable);
    EXPECT_EQ(SentBy<SetDeviceCapsCheat>("ChangeLOD", "High").at(0).newCaps, Caps::High);
    // Here case matters: a name that does not match is still answered with "Pass" but gives the
    // low setting.
    EXPECT_EQ(SentBy<SetDeviceCapsCheat>("ChangeLOD", "high").at(0).newCaps, Caps::Low);
    EXPECT_EQ(SentBy<UnlockBoostCheat>("UnlockBoost", "250").at(0).boost, "250");
    // The results are dropped because SentBy itself checks the answer and that exactly one event
    // was sent.
    SentBy<ResetPlayerProfileCheat>("ResetProfile");
    SentBy<CompleteConstellationCheat>("CompleteCurrentConstellation");
    SentBy<UnlockAllBoostsCheat>("UnlockAllBoosts");
    EXPECT_TRUE(Inventory().IsUnlocked(ConstellationUnlockables::CraftingUnlock()));

    Cheat("UnlockFPS");
    auto& list = Engine::Resources::Get<Cheats::CheatList>(Cheats::CheatList::ResourceFile);
    // The state is read from the shared cheat list, where an entry is found whatever the case of
    // its name.
    EXPECT_TRUE(list.GetItem("UNLOCKFPS")->GetCurrentState());
    Cheat("UnlockAllCharms");
    EXPECT_TRUE(Inventory().IsUnlocked(Engine::Resources::Get<CharmList>("AllCharms_List").Items().back()));
    Cheat("SetPerformanceMetricID", "run7");
    EXPECT_EQ(Persistence::GamePersistableManager::PlayerID().StringValue(), "Automation-run7");

    // This comes last because it leaves the title screen for the map.
    EXPECT_EQ(SentBy<UnlockUpToLevelIndexCheat>("JumpToLevel", "12").at(0).LevelIndex, 12);
    WaitForScene("IslandMapMain");
}

TEST_F(CheatRequestTest, ABadParameterIsAnsweredAndChangesNothing)
{
    Arrive();
    // Amounts must be text holding a whole number that fits an int, so a fraction, empty text,
    // 99999999999 and the bare JSON number 250 are all refused.
    const std::pair<const char*, Json> requests[]{{"JumpToLevel", "x"},
                                                  {"AddCoins", "1.5"},
                                                  {"AddCoins", ""},
                                                  {"AddCoins", "99999999999"},
                                                  {"AddCoins", 250},
                                                  {"AddBoost", "Hammer"},
                                                  {"AddBoost", "Hammer:"},
                                                  {"AddBoost", nullptr},
                                                  {"AutoPlayGame", nullptr},
                                                  {"ChangeLOD", nullptr},
                                                  {"BoardActivateBoost", nullptr},
                                                  {"AddAllIngredients", "many"},
                                                  {"NoSuchCheat", nullptr}};
    for (const auto& [command, parameter] : requests) {
        // The text "no answer" is ruled out as well, so a reply must really have come back.
        EXPECT_THAT(Cheat(command, parameter), testing::Not(testing::AnyOf("Pass", "no answer"))) << command;
    }
    // Gives a scene change time to show, had one of the refused jumps started it.
    StepSeconds(3);
    EXPECT_EQ(SceneName(), "MainMenu");
    EXPECT_EQ(Coins(), 200);
    // The refused AddAllIngredients must not have unlocked recipes on its way to the error.
    EXPECT_FALSE(Inventory().IsUnlocked(Recipes::FromKey("RainDeer")));
}

TEST_F(CheatRequestTest, CommandsDuringStartUpAreAnswered)
{
    AcceptTerms();
    EXPECT_EQ(Cheat("AddCoins", "1"), "The game has not finished starting");
    // The commands are repeated until start-up is over. The answer to AddAllBoosts is ignored, as
    // it merely has to be harmless at any moment, while JumpToMap ends the wait with its first
    // "Pass".
    ASSERT_TRUE(WaitUntil([this] {
        Cheat("AddAllBoosts", "0");
        return Cheat("JumpToMap") == "Pass";
    }));
    WaitForScene("IslandMapMain");
    StepSeconds(3);
}

TEST_F(CheatRequestTest, AfterNoFennixTheAdServerHearsNothing)
{
    // Wins a level, returns to the map and gives the number of ad requests the server has had so
    // far, not just those of this win.
    const auto requestsAfterAWin = [this] {
        PlayWith({"CollectRed:3"}, {"Moves:1"});
        MatchTheReds();
        Testing::TapNamed("NextButton");
        WaitForScene("IslandMapMain");
        StepSeconds(5);
        return Server().Requests("/3/tzv-vales/").size();
    };
    const size_t requests = requestsAfterAWin();
    // Without at least one request before the cheat, the equal counts below would prove nothing.
    ASSERT_GT(requests, 0u);
    Cheat("NoFennix");
    EXPECT_EQ(requestsAfterAWin(), requests);
}

TEST_F(CheatRequestTest, TheOpenRecipeListScrollsToARow)
{
    Arrive();
    Cheat("UnlockAllBoosts");
    Cheat("AddAllIngredients", "1");
    PlayWith({"CollectRed:30"}, {"Moves:9"});
    Testing::TapNamed("CraftingTab");
    WaitFor("FormulaListMobile(Clone)");
    StepSeconds(2);
    const auto row = Engine::FindObject("Formula_ListItem_Moustache");
    const auto list = Engine::FindObject("FormulaListMobile(Clone)")->FindInChildren<Engine::ScrollView>();
    // Measured anew at each call, as the vertical distance on the screen between the row and the
    // middle of the list's visible part.
    const auto distanceFromMiddle = [&] {
        return std::abs(Engine::ScreenCenterOf(*row).y - Engine::ScreenCenterOf(*list->Viewport()).y);
    };
    // The row must start well off the middle, or the check for less than 30 below could pass
    // without any scrolling.
    ASSERT_GT(distanceFromMiddle(), 200);

    // A name that is not in the list is also answered with "Pass".
    EXPECT_EQ(Cheat("ScrollToFormula", "NoSuchRecipe"), "Pass");
    EXPECT_EQ(Cheat("ScrollToFormula", "Moustache"), "Pass");
    StepSeconds(2);
    EXPECT_LT(distanceFromMiddle(), 30);

    Testing::TapNamed("Formula_List_Moustache");
    StepSeconds(2);
    const std::string screen =
        AutomationGetGameHierarchyRequestHandler::HandleRequest().SerializeResponseMessageToJson();
    // The closing quote in the text sought means that the object's name ends with the display
    // name.
    EXPECT_THAT(screen, testing::HasSubstr("_" + Recipes::Moustache()->DisplayName() + "\""));
    EXPECT_THAT(screen, testing::HasSubstr("_" + InventoryItems::RedHaloGem()->NameSingular() + "\""));
}

TEST_F(CheatRequestTest, ABoostIsFiredOnTheBoardWhoseWheelNamesItByKey)
{
    PlayWith({"CollectRed:30"}, {"Moves:9"});
    for (const char* boost : {"Hammer", "Scrambler", "CellSwapper", "NoSuchBoost"}) {
        EXPECT_EQ(Cheat("BoardActivateBoost", boost), "Pass");
        Settle();
    }
    // Of the 3 pieces held at the start, firing one leaves 2. The unknown boost in the loop above
    // passes without effect on these counts.
    EXPECT_EQ(Held(Boosts::Hammer()), 2);
    EXPECT_EQ(Held(Boosts::Scrambler()), 2);
    EXPECT_THAT(AutomationGetGameHierarchyRequestHandler::HandleRequest().SerializeResponseMessageToJson(),
                testing::HasSubstr("\"BTN_Hammer_Hammer\""));

    // The boost is requested right after the jump, while the board is on its way out, and the map
    // must still be reached.
    Cheat("JumpToMap");
    Cheat("BoardActivateBoost", "Hammer");
    WaitForScene("IslandMapMain");
}

TEST_F(CheatRequestTest, EveryBoostCanBeFired)
{
    // So many reds and moves keep the level from ending before the last boost is fired.
    PlayWith({"CollectRed:900"}, {"Moves:90"});
    for (const BoostDescription* boost : Boosts::All()->Items()) {
        Inventory().Unlock(boost);
        EXPECT_EQ(Cheat("AddBoost", boost->Key() + ":1"), "Pass");
        // Some boosts are held from the start, so the exact amount differs from one to another.
        EXPECT_GT(Held(boost), 0) << boost->Key();
        EXPECT_EQ(Cheat("BoardActivateBoost", boost->Key()), "Pass") << boost->Key();
        StepSeconds(0.5);
    }
}

} // namespace
} // namespace Tessarine::Automation
