/*
 * Plays one festival level to its end by autoplay, multiplies the lanterns it earned, and follows
 * their number from the multiplier screen into the currency records.
 */
#include "Collector.h"
#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "content/levels/GoalDescription.h"
#include "content/levels/LevelDescription.h"
#include "devtools/cheats/CheatEvents.h"
#include "engine/assets/Resources.h"
#include "engine/io/Settings.h"
#include "level/autoplay/AutoPlay.h"
#include "profile/IMetagame.h"
#include "support/MapTest.h"
#include "support/engine/Finger.h"

namespace Tessarine {
namespace {

using namespace Testing;
using testing::ElementsAre;

using PromotionRecordsTest = MapTest;

TEST_F(PromotionRecordsTest, TheFestivalsLanternsAndTheirMultiplierAreReported)
{
    Engine::Settings::Set("server.promotions", "LanternFestival");
    OpenMapHavingWon(28);
    LevelDescription& level = *Metagame().DescriptionFromIndex(29);
    // Changes the live description, so it must happen before the level is opened. Breaks of 1 and
    // 2 make two stars easy, and ten million keeps the third out of reach, which fixes the factor
    // that the lantern count relies on.
    level.Goals = {{&Engine::Resources::Get<GoalDescription>("CollectGems"), 3}};
    level.Limits.at(0).Value = 1;
    level.ScoreBreaks = {1, 2, 10'000'000};
    TapNode(29);
    TapNamed("PlayButton");
    WaitForScene("GameScene");
    StepSeconds(3);
    for (const int index : {1, 2, -1}) {
        App::EventManager().SendEvent(Events::ModifyPromotionCountEvent{index});
    }
    AutoPlay::EnableAutoPlay(true);
    ASSERT_TRUE(WaitUntil([] { return App::GameState().GameOver(); }));
    AutoPlay::DisableAutoPlay();
    TapNamed("TripleButton");
    TapNamed("MultiplyButton");
    Step(4);

    const Records screens = Collected("UIBehavior", {{"Subtype", "PromoMultiplier"}});
    // The order is that of the records, in which the purchase comes before the click that led to
    // it.
    ASSERT_EQ(Column(screens, "EventType"),
              Engine::Json({"PurchaseDialogShown", "Purchased", "PurchaseButtonClicked_CanAfford"}));
    // The rest of the test works from the number shown, as only a lower bound is known beforehand:
    // 40 x 2 = 80.
    const int lanterns = std::stoi(screens[0]["Subtype2"].get<std::string>());
    EXPECT_GE(lanterns, 80) << "the cheat's second step, doubled by two stars";

    const Records events = Collected("GameCurrencyEvent", {{"Type", "Collect"}, {"Subtype", "PromotionGem"}});
    ASSERT_EQ(events.size(), 2u);
    EXPECT_THAT(DetailsOf(events[0]), ElementsAre(fmt::format("PromotionGem {0} {0}", lanterns)));
    // Tripling adds twice the first amount. With 80 lanterns the first record reads 80 and 80, the
    // second 160 and 240, so the last figure here is the total after the gain.
    EXPECT_THAT(DetailsOf(events[1]),
                ElementsAre(fmt::format("PromotionGemMultiplier {} {}", 2 * lanterns, 3 * lanterns)));
}

} // namespace
} // namespace Tessarine
