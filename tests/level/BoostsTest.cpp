/*
 * Plays small pictured boards by taps and checks what a boost does and whether it leaves the
 * inventory. The parameterized suite runs one script for the key of every row in the content's
 * boost list, and the cases after it cover single boosts, refused taps and cancelling. Arming a
 * boost moves Touch() from Mode::Swap to Mode::Hammer, and spending or cancelling it brings
 * Mode::Swap back, so the checks often pair that mode with the quantity left of STOCK. The last
 * two tests need no board and call the effects directly.
 */
#include "BoostTest.h"

#include "board/model/spawning/FixtureDefinition.h"
#include "content/descriptors/Descriptors.h"
#include "engine/assets/Resources.h"
#include "engine/core/Json.h"
#include "engine/io/Files.h"
#include "level/boosts/effects/BoardEffects.h"
#include "level/boosts/effects/GemEffects.h"
#include "level/boosts/effects/SuperBoostEffects.h"
#include "level/input/MultiSelectIndicator.h"
#include "profile/IPlayerStats.h"
#include "profile/LocalRecords.h"

using namespace Tessarine;
using namespace Testing;

namespace {

/// Something for every boost: a special gem, a butterfly and a conveyor.
constexpr std::string_view RICH_BOARD = R"(
    r r b y  g r
    g b r p  y b
    y p g b  p g
    b g y pB g r
    p y b g  b yF
    g r p y  r p
    conveyor a6-f6
)";

class EveryBoostTest : public BoostTest, public testing::WithParamInterface<std::string> {};

/// From the content's file, since tests are listed before there is a game to ask.
std::vector<std::string> BoostKeys()
{
    // The path starts from the program's directory, not the working directory. Read's result is
    // dereferenced at once, so the file has to exist before any test body runs.
    const std::string path = "../assets/level/boosts/Boosts.assets.json";
    const std::string text = *Engine::Files::Read(Engine::Files::Combine(Engine::Files::ProgramDirectory(), path));
    const Engine::Json content = Engine::ParseJson(text);
    std::vector<std::string> keys;
    for (const Engine::Json& boost : content["Boosts"]["rows"]) {
        keys.push_back(boost[0]);
    }
    return keys;
}

TEST_P(EveryBoostTest, IsPickedCancelledAndThenSpentOnce)
{
    PlayWithBoosts(RICH_BOARD, ALL_BOOSTS);
    BoostDescription* boost = Boosts::FromKey(GetParam());

    TapBoost(boost);
    // Mode::Hammer covers any armed boost, not just the hammer, since this check runs for every
    // key.
    ASSERT_EQ(Touch().CurrentMode(), Mode::Hammer);
    EXPECT_EQ(Wheel().GetIconForBoost(boost)->CurrentState(), RecipeIcon::State::Selected);
    TapBoost(boost);
    ASSERT_EQ(Touch().CurrentMode(), Mode::Swap);
    EXPECT_EQ(Inventory().QuantityInInventory(boost), STOCK);

    TapBoost(boost);
    // A boost that takes two cells gets its first one here, so that the tap on c3 completes the
    // pair.
    if (boost->Effect()->ActiveCellsRequired() == 2) {
        TapCell("a5");
        StepSeconds(0.3);
    }
    Screenshot(fmt::format("boost-{}-armed", GetParam()));
    TapCell("c3");
    // The second tap lands when the boost has already been given its cell. It must not spend
    // another, hence STOCK - 1 and a count of 1 below.
    TapCell("c3");
    EXPECT_EQ(Board().UberGemUsed, boost->UberGem) << "even before the animal has been loaded";
    StepSeconds(1);
    Screenshot(fmt::format("boost-{}-used", GetParam()));
    Settle();
    // The kind word waits to be opened and dismissed.
    for (int taps = 0; taps < 10 && Touch().CurrentMode() != Mode::Swap; ++taps) {
        Tap(Engine::Screen::Instance().Size() / 2.0f);
        StepSeconds(1);
    }

    EXPECT_EQ(Inventory().QuantityInInventory(boost), STOCK - 1);
    EXPECT_EQ(Profile().GetStats().Value(boost), 1);
    EXPECT_EQ(Moves(), 0);
    TapBoost(Boosts::Hammer());
    EXPECT_EQ(Touch().CurrentMode(), Mode::Hammer) << "the wheel is free again";
}

// The key itself becomes the test's name, so googletest needs keys that are unique and made of
// letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(Boosts, EveryBoostTest, testing::ValuesIn(BoostKeys()),
                         [](const auto& test) { return test.param; });

using BoostsTest = BoostTest;

TEST_F(BoostsTest, OnlyThoseWithSomethingToDoCanAct)
{
    PlayWithBoosts(PLAIN_BOARD);
    const auto unusable = [] {
        std::vector<std::string> keys;
        for (const BoostDescription* boost : Boosts::All()->Items()) {
            if (!boost->Effect()->CanAct(Board())) {
                keys.push_back(boost->Key());
            }
        }
        return keys;
    };
    // ElementsAre compares the order too, so a change in the order of Boosts::All() breaks this
    // check even if the same four stay unusable.
    EXPECT_THAT(unusable(), testing::ElementsAre("Detonator", "ButterflyMagnet", "TideTurner", "TimeMachine"));
    Board().UberGemUsed = true;
    EXPECT_THAT(unusable(), testing::IsSupersetOf({"BlazingSteed", "RainDeer", "WildBull", "Starwhal", "Phoenix"}));
}

TEST_F(BoostsTest, TheDetonatorSetsOffAPhoenixGem)
{
    PlayWithBoosts("r r b y g\ng b r p y\ny p gP b p\nb g y p g\np y b g b", ALL_BOOSTS);
    // Without this check, a picture that yields no detonator would let the empty census below pass
    // for nothing.
    const Model::ModelPiece* phoenix = Cell("c3")->ModelCell()->Piece;
    ASSERT_TRUE(phoenix->IsDiagonalDetonator);
    TapBoost(Boosts::Detonator());
    // The tap is on a1 while the gem sits at c3, so the boost has to find its target by itself.
    TapCell("a1");
    Settle();
    EXPECT_TRUE(Board().Model().TakePieceCensus(Descriptors::dDiagonalDetonator()).empty());
    EXPECT_EQ(Inventory().QuantityInInventory(Boosts::Detonator()), STOCK - 1);
}

TEST_F(BoostsTest, TheSteedIsKeptWhileThereIsNoGemInItsTracks)
{
    PlayWithBoosts("d = Dirt1\nr r b y g\ng b r p y\nd d d d d\nd d d d d\nd d d d d", ALL_BOOSTS);
    EXPECT_FALSE(Boosts::BlazingSteed()->Effect()->CanAct(Board()));
    TapBoost(Boosts::BlazingSteed());
    TapCell("a1");
    Settle();
    EXPECT_EQ(Inventory().QuantityInInventory(Boosts::BlazingSteed()), STOCK);
}

TEST_F(BoostsTest, ATapTooSoonOrOnAnIneligibleGemSpendsNothingAndOneOffTheBoardCancels)
{
    PlayWithBoosts("r r b\ng K r\ny p g");
    // Tap and a single Step replace TapBoost here, so that a1 is tapped too soon. After another
    // 0.3 seconds time is no longer the obstacle, and b2 is refused for the K that lies there.
    Tap(Wheel().GetIconForBoost(Boosts::Hammer())->Owner());
    Step();
    TapCell("a1");
    StepSeconds(0.3);
    TapCell("b2");
    EXPECT_EQ(Touch().CurrentMode(), Mode::Hammer);

    Tap({2, Engine::Screen::Instance().Size().y / 2});
    Step();
    EXPECT_EQ(Touch().CurrentMode(), Mode::Swap);
    EXPECT_EQ(Inventory().QuantityInInventory(Boosts::Hammer()), STOCK);
}

TEST_F(BoostsTest, TheCellSwapperPutsItsGemBackWhenCancelledAndOtherwiseExchangesTheCells)
{
    PlayWithBoosts(PLAIN_BOARD, ALL_BOOSTS);
    TapBoost(Boosts::CellSwapper());
    TapCell("a5");
    EXPECT_TRUE(Cell("a5")->Owner().FindInChildren<MultiSelectIndicatorCell>());
    TapBoost(Boosts::CellSwapper());
    Settle();
    EXPECT_FALSE(Engine::Stage().FindInChildren<MultiSelectIndicatorCell>());

    TapBoost(Boosts::CellSwapper());
    // The repeated a5 must neither complete the pair nor undo the first choice: the exchange still
    // takes place between a5 and e1.
    for (const char* square : {"a5", "a5", "e1"}) {
        TapCell(square);
    }
    Settle();
    StepSeconds(0.5);
    EXPECT_EQ(Cell("a5")->ModelCell()->Piece->Color(), Descriptors::dGreen());
    EXPECT_EQ(Cell("e1")->ModelCell()->Piece->Color(), Descriptors::dPurple());
    EXPECT_FALSE(Engine::Stage().FindInChildren<MultiSelectIndicatorCell>());
}

TEST_F(BoostsTest, ASelectionCanRequireNeighborsOfOneColor)
{
    PlayWithBoosts(PLAIN_BOARD);
    const auto selection = Instantiate(Engine::LoadTemplate<MultiSelectIndicator>("MultiSelect"));
    selection->RequiresContiguousCells = true;
    selection->RequiresMatch = true;
    EXPECT_TRUE(selection->TryAddCell(Cell("a1"), {}));
    // a2 touches a1 but differs in color, while b1 meets both rules. c2 has the right color but
    // touches b1 at a corner, so it is refused until AllowDiagonals is set.
    EXPECT_FALSE(selection->TryAddCell(Cell("a2"), {}));
    EXPECT_TRUE(selection->TryAddCell(Cell("b1"), {}));
    EXPECT_FALSE(selection->TryAddCell(Cell("c2"), {}));
    selection->AllowDiagonals = true;
    EXPECT_TRUE(selection->TryAddCell(Cell("c2"), {}));
}

TEST_F(BoostsTest, TheDivinerMovesAndTheButtercupTakesItsCell)
{
    PlayWithBoosts(PLAIN_BOARD);
    Boost::DivinerEffect().InvokeActive(Board(), {Cell("e5")});
    Settle();
    EXPECT_EQ(Moves(), 1);

    Boost::PlaceButtercupFixtureEffect planter;
    planter.PrefabToSpawn = &Engine::Resources::Get<Model::FixtureDefinition>("ButtercupFlower");
    planter.InvokeActive(Board(), {Cell("c4")});
    Settle();
    EXPECT_TRUE(Cell("c4")->Fixture);
    EXPECT_FALSE(planter.CanAct(Board(), {Cell("c4")}));
}

TEST(StarwhalEffectTest, ConvertsATenthOfTheBoardWithinLimits)
{
    const Boost::StarwhalEffect effect;
    // A tenth of 40 is 4, yet 5 is expected, and a tenth of 90 is 9, yet 8 is expected: these are
    // the limits at work. Between them 64 gives 6, and so does 65, so 6.5 is not rounded up.
    for (const auto& [cells, converted] : {std::pair(40, 5), {64, 6}, {65, 6}, {90, 8}}) {
        EXPECT_EQ(effect.CellsToChange(cells), converted) << cells;
    }
}

TEST(MysteryGemEffectTest, TakesOnlyASoundTableFromTheServer)
{
    const auto list = Boost::MysteryGemEffect::ParsePowerUpList(R"({"StarGem": 3, "FlameGem": 1})");
    ASSERT_THAT(list, testing::Optional(testing::SizeIs(2)));
    EXPECT_EQ(list->front().boost, Model::PowerUpRatio::BoostEnum::StarGem);
    EXPECT_EQ(list->front().weight, 3);
    // In turn: broken JSON, an array in place of an object, an unknown name beside a good one, a
    // weight given as text, and a negative weight. One bad entry voids the whole table.
    for (const char* text : {"{", "[1]", R"({"StarGem": 1, "Nope": 1})", R"({"StarGem": "1"})", R"({"StarGem": -1})"}) {
        EXPECT_FALSE(Boost::MysteryGemEffect::ParsePowerUpList(text)) << text;
    }
}

} // namespace
