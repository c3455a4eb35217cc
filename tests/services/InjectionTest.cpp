/*
 * Checks that values sent by the server are written into live game data and taken back when the
 * server drops them. Send sorts named values into typed arrays, publishes them and brings the game
 * back to the foreground; the part of a name before its first colon then picks the injector that
 * follows the rest of the path. The fixture registers one for a campaign with a single level,
 * while the chest tests bring their own. Undoing is checked as closely as setting, since the
 * changed objects are shared and outlive one set of tunables.
 */
#include "content/levels/CampaignList.h"
#include "content/levels/LevelDescription.h"
#include "content/levels/LevelDescriptionVariableInjector.h"
#include "content/maps/Currencies.h"
#include "content/meta/ItemCount.h"
#include "content/meta/MetagameDescription.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "services/TunablesTest.h"
#include "services/tunables/SSTReflectionUtil.h"

using namespace Tessarine;
using testing::ElementsAre;

namespace {

/// Tunable data of a kind that can go away, as offers do.
struct Chest : Engine::Tracked {
    // The field is registered as "_rewards" but keys call it "rewards", so the lookup has to
    // accept the name without its underscore.
    static void Describe(Engine::Fields<Chest>& fields) { fields.Add("_rewards", &Chest::rewards).Tunable(); }

    // One entry without an item, a state no tunable here produces, so a restored list is easily
    // told from an injected one.
    std::vector<ItemCount> rewards{{nullptr, 1}};
};

class ChestInjector : public IVariableInjector {
public:
    explicit ChestInjector(Engine::Handle<Chest> chest) : chest(chest) {}

    std::string GetPrefix() const override { return "chest"; }

    void Inject(const IValueProvider& valueProvider, const std::string& key, KeyPath path) override
    {
        // Counted before the write, so a call whose write fails is counted too.
        ++calls;
        SSTReflectionUtil::SetPathThroughObject(valueProvider, key, path, *chest);
    }

    Engine::Handle<Chest> chest;
    int calls = 0;
};

class InjectionTest : public Testing::TunablesTest {
protected:
    // The order matters: the level and its campaign must be defined before the list is
    // initialized, and the injector is registered before the launch so that it is in place when
    // tunables arrive.
    InjectionTest()
    {
        Define(R"({
            "Pond": {"type": "LevelDescription", "SceneFilename": "pond", "Limits": ["Moves:20"], "ScoreBreaks": [5]},
            "Stroll": {"type": "CampaignList", "campaignList": [{"LevelDescriptions": ["Pond"]}]}
        })");
        auto& list = Get<CampaignList>("Stroll");
        list.Initialize();
        Tunables().RegisterVariableInjector(
            std::make_shared<LevelDescriptionVariableInjector>("levelDescription", &list));
        Launch();
    }

    /// Has the server send these tunables, each in the array of its value's type.
    void Send(std::string_view namesAndValues)
    {
        // Kept in a named variable because items() refers to it during the whole loop; a temporary
        // would be gone by then.
        const Engine::Json tunables = Engine::ParseJson(namesAndValues);
        Engine::Json file = Engine::Json::object();
        for (const auto& [name, value] : tunables.items()) {
            // The spelling of a number decides its array: 0.5 and 25.0 go to FloatProperties, 25
            // goes to IntProperties.
            const char* numbers = value.is_number_float() ? "FloatProperties" : "IntProperties";
            const char* array = value.is_string()    ? "StringProperties"
                                : value.is_boolean() ? "BoolProperties"
                                                     : numbers;
            // Indexing by a name not used yet makes a null, which push_back turns into an array,
            // so arrays without values are left out of the file.
            file[array].push_back({{"name", name}, {"value", value}});
        }
        Publish(Engine::ToText(file));
        // Publishing just changes what the server holds; the return to the foreground is what has
        // the game pick it up.
        ReturnToForegroundAfter(6);
    }

    static LevelDescription& Level() { return Get<LevelDescription>("Pond"); }
};

TEST_F(InjectionTest, TunablesChangeALevelUntilTheServerDropsThem)
{
    // Two keys aim at the same limit, by index with 25 and by name with 30, and the later one
    // wins. Blanks around the commas of a list are ignored, so "1, 2 ,3" gives three numbers.
    Send(R"({"levelDescription:byIndex:0:Limits[0]:Value": 25, "levelDescription:byName:pond:Limits[0]:Value": 30,
             "levelDescription:byName:pond:ScoreBreaks": "1, 2 ,3", "levelDescription:byIndex:0:LuckGain": 0.5,
             "levelDescription:byIndex:0:RequiresLives": false,
             "scriptable:Tessarine.InventoryItems:Life:MaximumAllowed": 8})");
    EXPECT_EQ(Level().Limits[0].Value, 30);
    EXPECT_THAT(Level().ScoreBreaks, ElementsAre(1, 2, 3));
    EXPECT_EQ(Level().LuckGain, 0.5f);
    EXPECT_FALSE(Level().RequiresLives);
    EXPECT_EQ(InventoryItems::Life()->MaximumAllowed(), 8);

    // An empty set drops each earlier tunable. The limit must go back to its defined 20 and not to
    // the 25 it passed through on the way to 30.
    Send("{}");
    EXPECT_EQ(Level().Limits[0].Value, 20);
    EXPECT_THAT(Level().ScoreBreaks, ElementsAre(5));
    EXPECT_TRUE(Level().RequiresLives);
    EXPECT_EQ(InventoryItems::Life()->MaximumAllowed(), 5);
}

TEST_F(InjectionTest, TunablesReachTheLevelsOfADownloadedSaga)
{
    auto& metagame = Get<MetagameDescription>(MetagameDescription::ResourceFile);
    metagame.Initialize();
    // This takes over the prefix from the fixture's injector, which would already have found the
    // level. That is why the limit is still 20 after the first Send.
    Tunables().RegisterVariableInjector(
        std::make_shared<LevelDescriptionVariableInjector>("levelDescription", metagame.FullCampaignList));
    Send(R"({"levelDescription:byIndex:0:Limits[0]:Value": 25})");
    EXPECT_EQ(Level().Limits[0].Value, 20);
    // The data sent earlier has to be applied again when the levels arrive, without a new Send.
    metagame.OnMainSagaDlcLoaded(&Get<CampaignList>("Stroll"));
    EXPECT_EQ(Level().Limits[0].Value, 25);
    Send("{}");
    EXPECT_EQ(Level().Limits[0].Value, 20);
}

TEST_F(InjectionTest, KeysThatSelectNothingTunableAreIgnored)
{
    // The campaign has one level, so index 1 is past its end. Names are matched against
    // SceneFilename with regard to case, so "Pond" does not find "pond". The other keys fail by an
    // unknown prefix, a path that stops too early, a value of the wrong type or a field that may
    // not be tuned.
    Send(R"({"levelDescription:byIndex:1:Limits[0]:Value": 1, "levelDescription:byIndex:x:Limits[0]:Value": 1,
             "levelDescription:byName:Pond:Limits[0]:Value": 1, "levelDescription:byIndex:0": 1, "unknown:a:b": 1, "": 1,
             "levelDescription:byIndex:0:Limits[0]:Value": "text", "levelDescription:byIndex:0:ScoreBreaks[0]": 1,
             "levelDescription:byIndex:0:ScoreBreaks": "", "levelDescription:byIndex:0:SceneFilename": "stolen",
             "scriptable:Tessarine.Currencies:Dollars:VirtualItem": true})");
    EXPECT_EQ(Level().Limits[0].Value, 20);
    EXPECT_THAT(Level().ScoreBreaks, ElementsAre(5));
    EXPECT_EQ(Level().SceneFilename, "pond");
    EXPECT_FALSE(Currencies::Dollars()->VirtualItem);
}

TEST_F(InjectionTest, AFaultyKeyIsLoggedAndEndsOnlyItself)
{
    const std::pair<std::string, std::string> faults[] = {
        {"levelDescription:byIndex:0:ScoreBreaks", "problem injecting value into path ScoreBreaks, got error: "},
        {"levelDescription:byIndex:0:Limits", "Could not construct list of LimitItem"},
        {"levelDescription:byIndex:0:Limits[0]:Limit", "does not provide a static FromString method"},
        {"levelDescription:byIndex:0:Limits[1]:Value", "path Limits[1]:Value, got error"},
        {"levelDescription:byIndex:0:Limits[-1]:Value", "path Limits[-1]:Value, got error"},
        {"levelDescription:byIndex:0:LuckGain:x", "path LuckGain:x, got error"},
        {"levelDescription:byIndex:0:a:b", "path a:b, got error"},
        {"scriptable:T:S", "Must pass at least 3 path parameters"},
        {"scriptable:Tessarine.App:Instance:Quit", "path Tessarine.App:Instance:Quit:, got error"},
    };
    // One sound key travels with the faulty ones in a single Send. Its 0.5 must arrive, which
    // shows that a failure ends one key and not the whole set.
    Engine::Json tunables{{"levelDescription:byIndex:0:LuckGain", 0.5}};
    for (const auto& [key, error] : faults) {
        // The text starts with a valid number, so it also shows that a list is not replaced by the
        // part that could be read: ScoreBreaks stays at 5.
        tunables[key] = "1,x";
        Testing::ExpectError(error);
    }
    Send(Engine::ToText(tunables));

    EXPECT_EQ(Level().LuckGain, 0.5f);
    EXPECT_THAT(Level().ScoreBreaks, ElementsAre(5));
    EXPECT_EQ(Level().Limits.at(0).Value, 20);
    EXPECT_NE(Level().Limits.at(0).Limit, nullptr);
}

TEST_F(InjectionTest, ALateInjectorGetsTheDataAndAReplacedListIsRestored)
{
    Chest chest;
    // Sent before an injector for "chest" exists, so the data must be kept until one registers.
    // Two of the three keys reach it, and the one with "@" does not. The list becomes Gold 5 and
    // Life 2 first, and then the count of entry 1 is raised to 3.
    Send(R"({"chest:rewards@tips@A": "Life:9", "chest:rewards": "Gold:5, Life:2", "chest:rewards[1]:count": 3})");
    const auto injector = std::make_shared<ChestInjector>(chest);
    Tunables().RegisterVariableInjector(injector);
    EXPECT_EQ(injector->calls, 2);
    EXPECT_THAT(chest.rewards,
                ElementsAre(testing::FieldsAre(Currencies::Gold(), 5), testing::FieldsAre(InventoryItems::Life(), 3)));

    // Shutting down undoes the changes as well. The chest must still be alive here, as it is
    // written to.
    Engine::World::Instance().Shutdown();
    EXPECT_THAT(chest.rewards, ElementsAre(testing::FieldsAre(nullptr, 1)));
}

TEST_F(InjectionTest, UndoingPassesOverAnObjectThatIsGone)
{
    std::optional<Chest> chest(std::in_place);
    Tunables().RegisterVariableInjector(std::make_shared<ChestInjector>(*chest));
    Send(R"({"chest:rewards[0]:count": 3})");
    // emplace destroys the old chest and builds a new one in the same storage, so its address
    // alone would look valid. Undoing must notice that the old object is gone and leave the new
    // count at 7, not write the old 1 into it.
    chest.emplace().rewards[0].count = 7;
    Send("{}");
    EXPECT_EQ(chest->rewards[0].count, 7);
}

} // namespace
