/*
 * Lets the automatic player loose on small boards and on bare buttons, and checks what it does and
 * when it stops. The tests set the rules first, since these apply to the level that PlayWithBoosts
 * then loads, and turn the player on last. The flag given to EnableAutoPlay decides whether it may
 * use boosts. Time is simulated, so the waits are limits in game seconds.
 */
#include "BoostTest.h"

#include "LevelPicture.h"
#include "app/flow/IGameStateProvider.h"
#include "board/elements/clouds/CellGroup.h"
#include "engine/ui/controls/Button.h"
#include "level/autoplay/AutoPlay.h"
#include "level/autoplay/AutoPlayTarget.h"

using namespace Tessarine;
using namespace Testing;

namespace {

using AutoPlayTest = BoostTest;

TEST_F(AutoPlayTest, PlaysToTheEndWithItsBoostsAndThenStops)
{
    // So many gems cannot be collected in 12 moves, so the game must end by running out of them.
    // That gives the player time to spend a boost, and makes the move count exact.
    SetRules({"CollectGems:99999"}, {"Moves:12"});
    PlayWithBoosts(PLAIN_BOARD);
    AutoPlay::EnableAutoPlay(true);
    ASSERT_TRUE(StepUntil([] { return App::GameState().GameLost(); }, 600));
    EXPECT_EQ(Moves(), 12);
    EXPECT_LT(Inventory().QuantityInInventory(Boosts::Hammer()), STOCK);
    EXPECT_FALSE(AutoPlay::IsAutoPlayEnabled());
}

TEST_F(AutoPlayTest, NoBoostIsSpentOnAGameThatIsDecided)
{
    SetRules({"CollectRed:3"}, {"Moves:5"});
    PlayWithBoosts(PLAIN_BOARD);
    // The board's one move puts the red gem of c2 between b1 and d1, next to the reds of a1 and
    // b1. These three reach the goal, so the game is decided at once while its end is still
    // playing out.
    ASSERT_TRUE(Board().BoardSwapCommand(Cell("c2"), Cell("c1")));
    ASSERT_TRUE(StepUntil([] { return Board().Game().Halted(); }));
    Board().InvokeActiveBoost(Boosts::Hammer(), {Cell("a5")});
    EXPECT_EQ(Inventory().QuantityInInventory(Boosts::Hammer()), STOCK);
}

TEST_F(AutoPlayTest, CountsEachGameOnce)
{
    SetRules({"CollectRed:3"}, {"Moves:5"});
    PlayWithBoosts(PLAIN_BOARD);
    AutoPlay::EnableAutoPlay(false);
    for (int games = 1; games <= 2; ++games) {
        ASSERT_TRUE(StepUntil([] { return App::GameState().GameWon(); }, 60));
        EXPECT_EQ(AutoPlay::Instance()->Wins, games);
        // The same board is loaded again with the player still on. A win that is counted in more
        // than one frame would show as 2 after the first game.
        LoadLevelFile(LevelPictures::Expand(PLAIN_BOARD));
    }
}

TEST_F(AutoPlayTest, ThinksFromWhenTheBoardIsAtRest)
{
    SetRules({"CollectGems:99999"}, {"Moves:12"});
    PlayWithBoosts(PLAIN_BOARD);
    AutoPlay::EnableAutoPlay(true);
    AutoPlay::Instance()->ThinkingSeconds = 4;
    for (int moves = 1; moves <= 3; ++moves) {
        ASSERT_TRUE(StepUntil([&] { return Moves() == moves; }, 20));
        Settle();
        // 1.9 seconds after the board has settled is well within the thinking time of 4. If
        // thinking were counted from the swap, the time that gems took to fall would use it up,
        // and the next move could come too early.
        StepSeconds(1.9f);
        EXPECT_EQ(Moves(), moves);
    }
}

TEST_F(AutoPlayTest, PutsDownItsCloudWhenItStops)
{
    PlayWithBoosts("v v v v\nr r b y\ng b r p\ny p g b\nb _ _ _\ncloud a5 > d5");
    AutoPlay::EnableAutoPlay(true);
    // The player is stopped in the middle of a drag, with the cloud in hand. The board can come to
    // rest afterwards only if the cloud is put down.
    ASSERT_TRUE(StepUntil([] { return Board().GetActiveCellGroups().at(0)->IsDragInProgress(); }, 200));
    AutoPlay::DisableAutoPlay();
    Settle();
}

TEST_F(AutoPlayTest, PressesTheNewestGroupUntilNothingComesOfItAndSkipsButtonsThatAreOff)
{
    PlayWithBoosts(PLAIN_BOARD);
    AutoPlay::EnableAutoPlay(true);
    std::vector<std::string> pressed;
    const auto addButton = [&](Engine::SceneObject& group, const std::string& name) {
        const auto button = CreateObject(name, group)->Add<Engine::Button>();
        // The name is copied, as the parameter is gone when a click comes. The list is held by
        // reference and must outlive the buttons.
        button->Clicked.Add(button.Get(), [&pressed, name] { pressed.push_back(name); });
        button->Owner().Add<AutoPlayTarget>();
        return button;
    };
    const auto below = Engine::CreateObject("Below");
    const auto above = Engine::CreateObject("Above");
    addButton(*below, "Covered");
    addButton(*above, "Off")->SetEnabled(false);
    addButton(*above, "On");
    StepSeconds(3);
    Destroy(above);
    StepSeconds(1);
    // About one press falls in a second: three on the newer group, where the disabled button is
    // passed over, then one on the older group once the newer is destroyed.
    EXPECT_THAT(pressed, testing::ElementsAre("On", "On", "On", "Covered"));

    addButton(*Engine::CreateObject("Dead"), "Vain");
    pressed.clear();
    StepSeconds(6);
    // Five presses that change nothing are the limit. The sixth goes to the next older group, so a
    // dead button cannot hold the player up forever.
    EXPECT_THAT(pressed, testing::ElementsAre("Vain", "Vain", "Vain", "Vain", "Vain", "Covered"));
}

} // namespace
