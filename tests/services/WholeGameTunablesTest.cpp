/*
 * Boots the whole game on one set of tunables and checks that a level limit, a seed bound, a kill
 * switch and the life timer all follow it. The values arrive either from the test server or from a
 * local file in an offline run, and both tests end in the same check.
 */
#include "content/levels/LevelDescription.h"
#include "content/meta/MetagameDescription.h"
#include "engine/io/Files.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "services/tunables/KillSwitchService.h"
#include "shell/TzvApp.h"
#include "standins/server/Server.h"
#include "standins/server/services/ConfigurationService.h"
#include "support/GameTest.h"

using namespace Tessarine;

namespace {

// The long names are paths into the content: byIndex:1 and Limits[0] reach the value that the
// check reads as DescriptionFromIndex(1)->Limits.at(0).Value.
constexpr std::string_view GENEROUS = R"({
    "IntProperties": [{"name": "minutesPerLife", "value": 2}, {"name": "levelDescription:byIndex:1:Limits[0]:Value", "value": 77},
                      {"name": "app:metagameDescription:MaxRandomSeed", "value": 9}],
    "BoolProperties": [{"name": "EggPrizeMultiplierSwitch", "value": true}]
})";

class WholeGameTunablesTest : public Testing::GameTest {
protected:
    static void ExpectAGenerousGame()
    {
        auto& metagame = Metagame();
        EXPECT_EQ(metagame.DescriptionFromIndex(1)->Limits.at(0).Value, 77);
        EXPECT_EQ(TzvApp::Instance()->MetagameContent().MaxRandomSeed, 9);
        EXPECT_TRUE(KillSwitchService::Instance().IsFeatureEnabled("EggPrizeMultiplierSwitch"));

        // Spending a life starts the countdown that LifeCheck reports: 2 minutes per life make 120
        // seconds, give or take one.
        metagame.SpendLife([] {}, [] {});
        Engine::TimeSpan untilNextLife;
        metagame.LifeCheck(untilNextLife);
        EXPECT_NEAR(untilNextLife.TotalSeconds(), 120, 1);
    }
};

TEST_F(WholeGameTunablesTest, TheServerChangesALevelsMovesAndTheMinutesPerLife)
{
    Launch();
    Server().Find<StandIns::ConfigurationService>()->Publish("tunables.json", GENEROUS);
    BootToTitle();
    ASSERT_TRUE(WaitUntil([] { return KillSwitchService::Instance().IsInitiatilized(); }));
    ExpectAGenerousGame();
}

TEST_F(WholeGameTunablesTest, SoDoesTheCacheWithoutNetwork)
{
    // The file has to be in place before the boot, since an offline run cannot fetch the values.
    Engine::Files::Write(Engine::Files::DataPath("yarmSST.v2.local"), GENEROUS);
    options.offline = true;
    BootToTitle();
    ExpectAGenerousGame();
}

} // namespace
