/*
 * Checks how the view plays out what the board's model decides. A test lays out a small board from
 * text, gives a board command or asks Factory() for a view action directly, and steps time until
 * an event ends, an object appears or the board settles. It then compares cells, pieces and scene
 * objects, often in the middle of the movement. Squares are named by column letter and row number,
 * with row 1 at the top, and a fixed seed keeps the layouts repeatable.
 */
#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "board/animation/effects/BoostViewEffects.h"
#include "board/animation/effects/FreeFallEffect.h"
#include "board/model/ModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/recording/IViewActionFactory.h"
#include "board/model/recording/IViewBlingActionFactory.h"
#include "board/model/scheduling/BoardEvents.h"
#include "board/view/BoardInspection.h"
#include "board/view/BoardProperties.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewFixture.h"
#include "board/view/ViewPiece.h"
#include "board/view/effects/Prefabs.h"
#include "board/view/effects/ViewEffect.h"
#include "content/descriptors/Descriptors.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "level/boosts/Boosts.h"
#include "level/input/BoardTouchControl.h"
#include "support/LevelTest.h"

#include <gmock/gmock.h>

namespace Testing {
namespace {

using namespace Tessarine;
using namespace Tessarine::View;

// Holds no three alike in a row. Swapping a1 and b1 matches nothing and fails, while swapping c3
// and d3 turns "r r y r" into three reds; tests use both moves.
constexpr std::string_view QUIET_BOARD = R"(
    seed 1
    g b p g
    b p g b
    r r y r
    p g b p
)";

class ActionTest : public LevelTest {
protected:
    static IViewActionFactory& Factory() { return Board().ActionFactory(); }
    Model::ModelCell* ModelCell(std::string_view square) const { return Cell(square)->ModelCell(); }

    /// Steps until the event has finished, and tells how long that took.
    static double SecondsUntil(const IBoardEvent* event)
    {
        const double start = Engine::Time::Now();
        // An event that never ends fails the test after ten seconds instead of hanging it. The
        // time is still returned then, so the caller's own check may fail too.
        EXPECT_TRUE(StepUntil([event] { return event->IsFinished(); }, 10));
        return Engine::Time::Now() - start;
    }
};

TEST_F(ActionTest, AFailedSwapGoesThereAndBackAndSwellsOnlyTheMovedGem)
{
    Play(QUIET_BOARD);
    const PieceHandle moved = Cell("a1")->Piece;
    const PieceHandle other = Cell("b1")->Piece;
    Board().BoardSwapCommand(Cell("a1"), Cell("b1"));

    // The two legs of the swap, there and back. On each, the gem is caught 0.13 s after it changed
    // its owner cell, while it is still enlarged. The gem in the second cell of the command must
    // keep its size throughout.
    for (const char* square : {"b1", "a1"}) {
        ASSERT_TRUE(StepUntil([&] { return moved->OwnerCell() == Cell(square); }, 1));
        StepSeconds(0.13);
        EXPECT_GT(moved->Owner().LocalScale().x, 1.1f);
        EXPECT_EQ(other->Owner().LocalScale().x, 1);
    }
    Settle();
    EXPECT_EQ(moved->Owner().LocalScale().x, 1);
}

TEST_F(ActionTest, FallingGemsNeverOvertakeEachOther)
{
    Play(QUIET_BOARD);
    // Clears gems low on the board so that the ones above have to fall. The 0.75 s let the blow
    // pass before positions are compared.
    Board().BoardMegaHammerBoostCommand(Cell("b3"));
    StepSeconds(0.75);
    for (int frame = 0; frame < 40; ++frame) {
        Step();
        for (const CellHandle& cell : Board().ActiveCells()) {
            const CellHandle below = cell->Down();
            // Cells may be empty during the fall, and the bottom row has nothing below it; only
            // real neighbours are compared. The heights are those of the gems, not of their cells,
            // and equal heights already count as overtaking.
            if (cell->Piece && below && below->Piece) {
                EXPECT_GT(cell->Piece->Owner().Position().y, below->Piece->Owner().Position().y);
            }
        }
    }
    Settle();
}

TEST_F(ActionTest, AnEffectThatIsMissingStillReleasesWhatWaitsForIt)
{
    Play(QUIET_BOARD);
    // The event is allocated in the board's arena, so the test does not delete it.
    auto* impact = Board().Arena().New<ChainEvent>();
    // No effect is given, yet the impact must still come, and after the requested 0.5 s rather
    // than at once. Otherwise whatever waits for it would hang or run early.
    Factory().CreateApplyEffectAction(nullptr, ModelCell("a1"), nullptr, impact, 0.5f);
    EXPECT_NEAR(SecondsUntil(impact), 0.5, 0.06);
    Settle();
}

TEST_F(ActionTest, AnExplosionWaitsForACellThatIsBoundLater)
{
    Play(QUIET_BOARD);
    Model::ModelCell* cell = ModelCell("a1");
    const CellHandle view = Cell("a1");
    // Takes the view away from the model's cell, so the explosion has nothing to play on. It has
    // to wait rather than finish or fail, and end soon after the cell is bound again below.
    Board().UnbindViewFromHandle(*view);
    const IViewAction* explosion = Factory().CreateExplosionAction(nullptr, {cell}, nullptr, 0);
    Step(5);
    EXPECT_FALSE(explosion->IsFinished());

    Board().BindViewToHandle(*view, cell);
    EXPECT_LT(SecondsUntil(explosion), 0.1);
}

TEST_F(ActionTest, NothingWaitsForACellThatHasCrumbledAway)
{
    Play(R"(
        seed 1
        g b p g
        b p g b
        r r y r
        p g b p:CrumblingTile

        conveyor a4-d4
    )");
    // The model's cell is kept as the key throughout, since the view's handle becomes empty once
    // the tile is gone. Each blow therefore looks the view up anew.
    Model::ModelCell* crumbling = ModelCell("d4");
    for (int blow = 0; blow < 2; ++blow) {
        ASSERT_TRUE(Board().BoardHammerBoostCommand(Board().FromHandle(crumbling)));
        Settle();
    }
    ASSERT_FALSE(Board().FromHandle(crumbling));

    GemDetonation detonation;
    detonation.Center = crumbling;
    detonation.Cells = {crumbling};
    // The centre and sole target of the blast have no view any more. Unlike a cell that is merely
    // unbound, this one will not return, so the trigger must fire almost at once.
    IDamageAction* blast = Factory().CreateGemDetonationAction(nullptr, detonation, {});
    EXPECT_LT(SecondsUntil(blast->SplosionTrigger()), 0.1);
    // The conveyor runs through the vanished cell. Reversing it must still come to rest, and the
    // board must go on to accept a swap.
    Board().ReverseShuffleDirectionCommand();
    Settle();
    Swap("c3", "d3");
}

// Column a has no spawner, so once a3, a4 and a5 are emptied the gem from a2 is the one that drops
// three squares to a5, passing a4.
TEST_F(ActionTest, AGemFallsOnThoughACellOnItsWayCrumbles)
{
    Play(R"(
        seed 3
        _ _ v v v
        g _ y p g
        b _ p w b
        r _ r b r
        w _ g w o
    )");
    Model::ModelCell* crumbling = ModelCell("a4");
    const Model::ModelCell* end = ModelCell("a5");
    const Model::ModelPiece* gem = ModelCell("a2")->Piece;
    for (const char* square : {"a3", "a4", "a5"}) {
        Board().BoardDeleteOneCommand(Cell(square));
    }
    // Waits only until the model has the gem in a5, not until the board settles, so that a4 is
    // removed while the view may still be on its way.
    ASSERT_TRUE(StepUntil([&] { return end->Piece == gem; }));
    Board().Model().DetachCell(crumbling);
    Factory().DestroyCellsAction(nullptr, {{.Cell = crumbling}}, nullptr);
    Settle();
    EXPECT_FALSE(Board().FromHandle(crumbling));
}

TEST_F(ActionTest, GemsFallInThoughTheirSpawnerCrumbles)
{
    Play(R"(
        seed 3
        v v v v
        g y p g
        b p w b
        r r b r
        w g w o
    )");
    Model::ModelCell* spawner = ModelCell("a1");
    const Model::ModelCell* top = ModelCell("a2");
    const Model::ModelPiece* old = top->Piece;
    // Looked up before the spawner goes, and read again after it. The waypoint has to outlive its
    // cell and keep its place, since gems may still be coming in through it.
    const SpawnWaypoint* entrance = Cell("a1")->GetSpawnWaypoint(2);
    const Engine::Vec3 place = entrance->Position();
    for (const char* square : {"a2", "a3", "a4"}) {
        Board().BoardDeleteOneCommand(Cell(square));
    }
    // The model has filled a2 with a new gem and the spawner's work is done, so it can be
    // detached, although the view has not settled yet. The old piece is used only for comparing
    // pointers.
    ASSERT_TRUE(StepUntil([&] { return top->Piece && top->Piece != old && !spawner->IsBusy(); }));
    Board().Model().DetachCell(spawner);
    Factory().DestroyCellsAction(nullptr, {{.Cell = spawner}}, nullptr);
    Settle();
    EXPECT_FALSE(Board().FromHandle(spawner));
    EXPECT_EQ(entrance->Position(), place);
}

// The first action borrows a1 and returns true, which keeps the cell until its callback is called.
// The second returns false and wants nothing, but it stands behind the first in the same queue and
// so cannot finish before the cell is given back.
TEST_F(ActionTest, ABorrowedCellHoldsUpItsQueueUntilItIsGivenBack)
{
    Play(QUIET_BOARD);
    GetBoardFinishActionDelegate giveBack;
    Factory().GetBoardAction(nullptr, {ModelCell("a1")}, [&](IViewAction*, GetBoardFinishActionDelegate onFinish) {
        giveBack = std::move(onFinish);
        return true;
    });
    const IViewAction* refused = Factory().GetBoardAction(nullptr, {ModelCell("a1")}, [](auto, auto) { return false; });
    // Also gives the first callback time to run and fill giveBack, which is called below.
    StepSeconds(1);
    EXPECT_FALSE(refused->IsFinished());

    giveBack();
    Step();
    EXPECT_TRUE(refused->IsFinished());
}

TEST_F(ActionTest, ASuperBoostWithoutItsAnimalHoldsTheEndOfTheLevelForTwoSeconds)
{
    Play(QUIET_BOARD);
    int holds = 0;
    bool hasFinished = false;
    // Adds up the changes: 1 means that the end of the level is held, and 0 that every hold was
    // given back.
    App::GameState().OnLastHurrahHoldRef.Add(&Cell("a1")->Owner(), [&](int change) { holds += change; });
    SuperBoostFlight flight;
    flight.OnFinish = [&] { hasFinished = true; };
    // The flight names no effect, so no animal can report its end. The hold is taken on creation
    // and must be released after two seconds, with OnFinish called, or the level could not end.
    const IViewAction* boost = Factory().CreatePhoenixAction(nullptr, flight);
    EXPECT_EQ(holds, 1);
    EXPECT_TRUE(Board().UberGemUsed);

    EXPECT_NEAR(SecondsUntil(boost), 2, 0.08);
    EXPECT_EQ(holds, 0);
    EXPECT_TRUE(hasFinished);
}

TEST_F(ActionTest, AnAnimalReportsEveryColumnThatASlowFrameCarriesItOver)
{
    Play(QUIET_BOARD);
    const ObjectHandle shelf = Engine::CreateObject("Shelf");
    // The animal serves as a template. Under an inactive parent it does not run itself; only the
    // copy made from it flies.
    shelf->SetActive(false);
    const ObjectHandle animal = Engine::CreateObject("Animal", shelf);
    const auto effect = animal->Add<BoostViewEffect>();
    effect->direction = {1, 0, 0};
    effect->speed = 12;
    std::vector<int> columns;
    SuperBoostFlight flight;
    flight.EffectPrefab = AsEffectPrefab(animal);
    flight.OnArrived = [&](int x, int) { columns.push_back(x); };
    Factory().CreateBlazingSteedAction(nullptr, flight);
    // At speed 12 a frame of 0.25 s covers three columns, and two frames cover six. Starting at 4
    // the animal reaches 10, and each of the seven columns must be reported once and in order, not
    // just the one where a frame ends.
    Engine::World::Instance().Step(0.25f);
    Engine::World::Instance().Step(0.25f);
    EXPECT_THAT(columns, testing::ElementsAre(4, 5, 6, 7, 8, 9, 10));
}

TEST_F(ActionTest, TheWildBullLeavesShieldedGemsTheirArt)
{
    Play(R"(
        seed 1
        g        b       p            g
        b:Bubble p:Cage1 g:SilkCocoon b
        r        r       y            r
    )");
    const ViewPieces shielded{Cell("a2")->Piece, Cell("b2")->Piece, Cell("c2")->Piece};
    ASSERT_TRUE(Board().BoardWildBullCommand(Cell("d2")));
    // The missing bubble on a2 shows that the bull has struck. Five more frames leave time for any
    // gem art to be removed wrongly, then each gem must still exist and have its art.
    ASSERT_TRUE(WaitUntil([this] { return !Cell("a2")->Fixture; }));
    Step(5);
    for (const PieceHandle& gem : shielded) {
        EXPECT_TRUE(gem && gem->BaseGem);
    }
}

TEST_F(ActionTest, SwappedCellsWaitMoveAndSettle)
{
    Play(QUIET_BOARD);
    const CellHandle cell = Cell("a1");
    const Engine::Vec3 from = cell->Position();
    const Engine::Vec3 to = Cell("d4")->Position();
    ASSERT_TRUE(Board().SwapCellsCommand({cell, Cell("d4")}));
    StepSeconds(0.6);
    // The cells stand still at first: after 0.6 s nothing has moved, and by 1.3 s the cell is in
    // its new place. The board is still busy then, so arriving is not the end of the action.
    EXPECT_EQ(cell->Position(), from);
    StepSeconds(0.7);
    EXPECT_EQ(cell->Position(), to);
    EXPECT_FALSE(Board().IsAtRest());
    Settle();
    // The cell object itself has travelled: d4 now names what used to be a1.
    EXPECT_EQ(Cell("d4"), cell);
}

TEST_F(ActionTest, GemsHopThroughPortalsAndTheEffectsGo)
{
    Play(R"(
        seed 1
        g b _ _ _ _ y
        r y _ p g _ y
        _ _ _ b r _ o
        _ _ _ _ _ _ y
        portal a2-b2 > d2-e2
        conveyor glacier d2-e2
    )");
    const PieceHandle traveller = Cell("a2")->Piece;
    // Emptying d3 lets the gem of d2 drop, and the gap is filled through the portal from a2, the
    // first square of the entry range leading to the first of the exit range.
    Board().BoardDeleteOneCommand(Cell("d3"));
    EXPECT_TRUE(StepUntil([] { return static_cast<bool>(Engine::FindObject("PortalExit(Clone)")); }, 3));
    Settle();
    EXPECT_EQ(traveller->OwnerCell(), Cell("d2"));
    // The portal effects may outlast the board's settling, so they get a little longer before they
    // must be gone.
    StepSeconds(1.5);
    EXPECT_FALSE(Engine::FindObject("PortalEntry(Clone)"));
    EXPECT_FALSE(Engine::FindObject("PortalExit(Clone)"));
}

TEST_F(ActionTest, ARocketFliesOffWithItsLastHit)
{
    Play(R"(
        seed 1
        g b p           g
        b p g           b
        p g Boulder2    p
        g b p           g
        b p g           b
        r r SkyRocket   b
        p g b           p
    )");
    // This handle turns empty when the rocket is destroyed, which ends the loop early and is
    // checked at the end.
    const FixtureHandle rocket = Cell("c6")->Fixture;
    for (int hit = 0; hit < 3 && rocket; ++hit) {
        Settle();
        // Each round puts a flame gem beside the rocket and sets it off with the hammer. The board
        // settles first, so that b6 is filled again, and once more before the blow.
        Board().BoardAppendDescriptorCommand(Cell("b6"), Descriptors::dFlameGem());
        Settle();
        Board().BoardHammerBoostCommand(Cell("b6"));
        // The result is not checked, because a hit that launches nothing simply runs out the three
        // seconds. The flight is looked for after the loop, before Settle() lets it end.
        StepUntil([] { return static_cast<bool>(Engine::FindObject("RocketFlight(Clone)")); }, 3);
    }
    EXPECT_TRUE(Engine::FindObject("RocketFlight(Clone)"));
    Settle();
    EXPECT_FALSE(rocket);
}

TEST_F(ActionTest, AHintNudgesItsGemsAndLetsThemGoWhenThePlayerMoves)
{
    Play(QUIET_BOARD);
    const auto isNudged = [&] {
        // The hint's cell is empty while no hint is shown. Otherwise the gem's offset from its
        // usual place tells whether it is being moved.
        const CellHandle cell = Board().CurrentHint.first;
        return cell && glm::length(cell->Piece->Owner().LocalPosition()) > 0.1f;
    };
    // Bounds the delay from both sides: no nudge during the first three seconds, then one within
    // the next five. The swap that follows comes in the middle of the nudge.
    EXPECT_FALSE(StepUntil(isNudged, 3));
    ASSERT_TRUE(StepUntil(isNudged, 5));
    Swap("a1", "b1");
}

TEST_F(ActionTest, AHintWaitsForTheViewToCatchUp)
{
    Play(QUIET_BOARD);
    BoardProperties::Instance()->HintDelayTime = 0.1f;
    Board().EnableHint();
    // The hint is due after a delay of 0.1, long before this action ends. When the first gem
    // leaves its place the action must already be over, so the hint waited for it.
    const IViewAction* longAction = Factory().CreateButterflyMagnetAction(nullptr, 2);
    const auto isNudging = [] { return !FindViewsOutOfPlace(Board()).empty(); };

    EXPECT_TRUE(StepUntil(isNudging, 4));
    EXPECT_TRUE(longAction->IsFinished());
}

TEST_F(ActionTest, AHintRestsWhileABoostWaitsForItsTarget)
{
    Play(QUIET_BOARD);
    BoardProperties::Instance()->HintDelayTime = 0.1f;
    Board().EnableHint();
    const auto isNudging = [] { return !FindViewsOutOfPlace(Board()).empty(); };
    ASSERT_TRUE(StepUntil(isNudging, 4));

    const auto touchControl = BoardTouchControl::Instance();
    touchControl->ToggleHammerMode(Boosts::Hammer());
    // Lets a gem caught in mid-nudge return before the watch begins; it would otherwise be taken
    // for a new hint.
    Step(2);
    EXPECT_FALSE(StepUntil(isNudging, 4));
    // A second toggle with the same boost leaves the targeting mode, and the hints must resume.
    touchControl->ToggleHammerMode(Boosts::Hammer());
    EXPECT_TRUE(StepUntil(isNudging, 4));
}

TEST_F(ActionTest, AnEffectThatGoesEarlyTakesItsArtAndReturnsItsHighlights)
{
    Play(QUIET_BOARD);
    const auto effect = Engine::Instantiate(BoardProperties::Instance()->StarGemDetonationEffect)->Find<ViewEffect>();
    effect->SetInstanceTargets({Cell("a1")->Piece, Cell("b1")->Piece});
    const IBoardEvent* impact = effect->VisualEvent();
    Step(3);
    // One piece of falling art for each of the two targets. Together with the glow and the
    // unfinished impact, this proves that the effect is under way when it is destroyed.
    ASSERT_EQ(Engine::Stage().FindAllInChildren<FreeFallEffect>().size(), 2u);
    ASSERT_TRUE(Engine::FindObject("CellGlow(Clone)"));
    EXPECT_FALSE(impact->IsFinished());

    Engine::Destroy(effect->Owner());
    StepSeconds(0.6);
    // The impact has to end although its effect is gone, or the actions waiting for it would be
    // stuck. Art, glow and darkened camera must not stay behind either.
    EXPECT_TRUE(impact->IsFinished());
    EXPECT_FALSE(Engine::Stage().FindInChildren<FreeFallEffect>());
    EXPECT_FALSE(Engine::FindObject("CellGlow(Clone)"));
    EXPECT_FALSE(Engine::FindObject("DarkenCamera"));
}

TEST_F(ActionTest, ABonusCountsOnceItsNumberHasFlown)
{
    Play(QUIET_BOARD);
    // The trigger must fire when the number arrives, not when the action is created: after three
    // frames the number is flying and the event is still open.
    auto* arrival = Board().Arena().New<TriggerEvent>();
    Board().Model().BlingActionFactory().CreateScoreFlyUpBlingAction(nullptr, {ModelCell("b2")}, 150, arrival);
    Step(3);
    EXPECT_TRUE(Engine::FindObject("FlyingScore(Clone)"));
    EXPECT_FALSE(arrival->IsFinished());
    EXPECT_LT(SecondsUntil(arrival), 2);
}

TEST_F(ActionTest, AThreeStarBoardIsBlownAway)
{
    SetRules({"CollectGems:3"}, {"Moves:40"});
    Play(QUIET_BOARD);
    // Lines up three reds, which meets the goal of three gems with the first of 40 moves. The
    // final blast must then clear even the corner a1.
    Board().BoardSwapCommand(Cell("d3"), Cell("c3"));
    ASSERT_TRUE(StepUntil([] { return static_cast<bool>(Engine::FindObject("LastHurrahDetonation(Clone)")); }));
    StepSeconds(0.6);
    EXPECT_FALSE(Cell("a1")->Piece);
}

TEST_F(ActionTest, ALevelCanBeLeftInTheMiddleOfAnExplosion)
{
    Play("g b p g\n rS gS y b\n p g b H");
    Board().BoardSwapCommand(Cell("a2"), Cell("b2"));
    ASSERT_TRUE(StepUntil([] { return static_cast<bool>(Engine::FindObject("CellGlow(Clone)")); }));
    // Starts another board without settling the first. Effects and glows of the interrupted
    // explosion must go with the old board and not appear on the new one.
    Play(QUIET_BOARD);
    EXPECT_FALSE(Engine::Stage().FindInChildren<ViewEffect>());
    EXPECT_FALSE(Engine::FindObject("CellGlow(Clone)"));
}

} // namespace
} // namespace Testing
