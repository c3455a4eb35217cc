/*
 * Tests the parts of the board's view one at a time: falling pieces, their art, tiles, render
 * layers, effects and queued feedback. The fixture enters one small board on construction, and
 * tests either act on its cells or build a lone object from JSON. DoUpdate moves a single piece by
 * an exact time, whereas Step and StepSeconds run the world, including the board's own updates.
 * Changes that take effect in the next frame therefore need a step before they are checked.
 */
#include "app/App.h"
#include "app/platform/HardwareDevice.h"
#include "app/platform/IPlatform.h"
#include "board/model/ModelPiece.h"
#include "board/model/spawning/PieceDefinition.h"
#include "board/view/BoardProperties.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewFixture.h"
#include "board/view/ViewPiece.h"
#include "board/view/decor/LevelBackgroundSelector.h"
#include "board/view/decor/Selector.h"
#include "board/view/decor/SetRenderLayer.h"
#include "board/view/effects/ViewEffect.h"
#include "board/view/feedback/PortalHintVisualization.h"
#include "board/view/feedback/ViewBling.h"
#include "content/descriptors/Descriptors.h"
#include "engine/assets/Resources.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "support/LevelTest.h"

namespace {

using namespace Tessarine;
using namespace Tessarine::View;
using testing::ElementsAre;

/// Deals out the cells of a route, as far as the test has opened it.
class ScriptedRoute final : public IRouteOwner {
public:
    explicit ScriptedRoute(ViewCells cells) : cells(std::move(cells)) {}

    // There are three answers. False means wait and ask again, true with a waypoint means go
    // there, and true with null means the route is over. With Open at 2, the first two cells are
    // dealt and the third request is told to wait until Open is raised.
    bool AcquireNextWaypoint(IWaypoint*& waypoint) override
    {
        if (dealt == Open) {
            return false;
        }
        waypoint = dealt < cells.size() ? cells[dealt++].Get() : nullptr;
        return true;
    }

    void ReleaseWaypoint(IWaypoint& waypoint) override { Log.push_back(waypoint.WaypointName()); }
    // Needs a route with at least one cell, and names the last cell even while the way there is
    // still shut.
    const IWaypoint* EstimateUltimateDestination() override { return cells.back().Get(); }
    void OnRouteComplete() override { Log.emplace_back("complete"); }
    void OnActivateTeleport(IWaypoint*, IWaypoint&) override { Log.emplace_back("hop"); }

    // Far beyond the length of the routes here, so a route is open throughout unless the test
    // lowers it.
    std::size_t Open = 99;
    std::vector<std::string> Log;

private:
    ViewCells cells;
    std::size_t dealt = 0;
};

class ViewPartsTest : public Testing::LevelTest {
protected:
    ViewPartsTest()
    {
        // Cell a4 leads through the portal to d1, b4 starts as lead, and d4 holds dirt and no
        // piece. Swapping c3 and d3 lines up three reds in row 3, which tests use to make the
        // board busy.
        Play(R"(
            r b    g y
            g y    r b
            r r    b r
            y lead w Dirt2
            portal a4 > d1
        )");
    }

    // Passes the piece's present descriptors as the old set, in a list of their own, and the given
    // ones as the new set. The change may put another piece in the cell, so callers look the piece
    // up again or hold a handle that can turn false.
    void Become(std::string_view square, const DescriptorSet& descriptors)
    {
        ViewPiece::UpdateDescriptors(Cell(square)->Piece, DescriptorList(Cell(square)->Piece->MatchDescriptors),
                                     descriptors);
    }
};

TEST_F(ViewPartsTest, APieceWaitsAtTheLastOpenCellAndReleasesEachOnce)
{
    ViewPiece& piece = *Cell("a1")->Piece;
    ScriptedRoute route({Cell("a2"), Cell("a3"), Cell("a4")});
    route.Open = 2;
    piece.RouteTo(Cell("a1").Get(), route);

    piece.DoUpdate(0.01f);
    // An acceleration of 34 for 0.01 s gives a speed of 0.34.
    EXPECT_FLOAT_EQ(piece.CurrentSpeed, (25 + 3 * 3) * 0.01f);

    StepSeconds(1);
    EXPECT_EQ(piece.Owner().Position(), Cell("a3")->Position());
    EXPECT_EQ(piece.CurrentSpeed, 0);
    // The piece rests on a3, so only a2 has been given back: a cell is released when the piece
    // leaves it, not when it arrives. The route then opens, and one long update must release a3
    // just once, reach a4 and complete.
    EXPECT_THAT(route.Log, ElementsAre("a2"));

    route.Open = 99;
    piece.DoUpdate(1);
    EXPECT_EQ(piece.Owner().Position(), Cell("a4")->Position());
    EXPECT_THAT(route.Log, ElementsAre("a2", "a3", "a4", "complete"));
    // The route is a local of this test while the piece belongs to the board, so the piece must
    // let go of it before it is destroyed.
    piece.DeRoute();
}

TEST_F(ViewPartsTest, APieceThatWaitsAtAPortalsExitHopsOnlyOnce)
{
    ViewPiece& piece = *Cell("a4")->Piece;
    ScriptedRoute route({Cell("d1"), Cell("d2")});
    route.Open = 1;
    piece.RouteTo(Cell("a4").Get(), route);

    StepSeconds(2);

    // Two seconds of waiting at d1 span many updates, and a hop repeated in any of them would
    // appear in the log. There is no release either, because the piece still stands on d1.
    EXPECT_THAT(route.Log, ElementsAre("hop"));
    EXPECT_EQ(piece.Owner().Position(), Cell("d1")->Position());
    piece.DeRoute();
}

TEST_F(ViewPartsTest, ABumpedPieceRisesAndLandsInItsCell)
{
    ViewPiece& piece = *Cell("b2")->Piece;
    piece.BumpUp(5);

    StepSeconds(0.2);
    // With a pull of 25, a bump of 5 peaks after 5 / 25 = 0.2 s at a height of 5 * 0.2 - 12.5 *
    // 0.04 = 0.5. It is back after 0.4 s, so the next 0.3 s cover the landing, which must be
    // exact.
    EXPECT_NEAR(piece.Owner().LocalPosition().y, 0.5f, 0.05f);

    StepSeconds(0.3);
    EXPECT_EQ(piece.Owner().LocalPosition(), Engine::Vec3(0));
    EXPECT_EQ(piece.CurrentSpeed, 0);
}

TEST_F(ViewPartsTest, ABumpedPieceThatIsStillForAMomentFallsOn)
{
    ViewPiece& piece = *Cell("b2")->Piece;
    const auto updateSlowly = [&piece](int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            piece.DoUpdate(0.1f);
        }
    };
    piece.BumpUp(5);
    // Each slow frame takes 25 * 0.1 = 2.5 off the speed, so two of them bring 5 to exactly 0 at
    // the top. A piece that took zero speed for having landed would hang there.
    updateSlowly(2);
    EXPECT_NEAR(piece.CurrentSpeed, 0, 0.01f);
    StepSeconds(1);
    EXPECT_EQ(piece.Owner().LocalPosition(), Engine::Vec3(0));

    piece.BumpUp(6.25f);
    updateSlowly(3);
    // Three frames bring 6.25 down to -1.25, and a bump adds to the speed, so 1.25 stops the piece
    // in mid-air on its way down. It must fall on from there too.
    piece.BumpUp(1.25f);
    EXPECT_NEAR(piece.CurrentSpeed, 0, 0.01f);
    StepSeconds(1);
    EXPECT_EQ(piece.Owner().LocalPosition(), Engine::Vec3(0));
    EXPECT_EQ(piece.CurrentSpeed, 0);
}

TEST_F(ViewPartsTest, ArtFollowsDescriptorsAndTheDevice)
{
    const BoardProperties& art = *BoardProperties::Instance();
    const PieceHandle piece = Cell("a1")->Piece;
    const ObjectHandle gem = piece->BaseGem;

    Become("a1", {Descriptors::dFlameGem(), Descriptors::dMoustache()});
    ASSERT_EQ(piece->Effects.size(), 1u);
    EXPECT_EQ(piece->Effects[0]->Name(), art.FlameEffect->Name() + "(Clone)");
    // The moustache adds no effect, and the gem's own art is kept rather than built again.
    EXPECT_EQ(piece->BaseGem, gem);

    // The device's class is set before the change, because the effect is chosen when the
    // descriptors are applied. The flame has to go as the star comes, which leaves one effect.
    App::Platform().HardwareDevice().SetPerfCaps(Platform::HardwareDevice::DeviceCaps::Medium);
    Become("a1", {Descriptors::dStarGem()});
    ASSERT_EQ(piece->Effects.size(), 1u);
    EXPECT_EQ(piece->Effects[0]->Name(), art.StarEffect_Low->Name() + "(Clone)");

    EXPECT_EQ(piece->DetachArt()->ChildCount(), 2);
    // The art can be taken away once; a second request yields an empty handle.
    EXPECT_FALSE(piece->DetachArt());
}

TEST_F(ViewPartsTest, AGemIsMarkedOnlyWhileItIsAGoal)
{
    const auto isMarked = [gem = Cell("a1")->Piece] {
        return static_cast<bool>(gem->Owner().FindDescendant("GoalDecoration(Clone)"));
    };
    Become("a1", {Descriptors::dGoal()});
    EXPECT_TRUE(isMarked());

    Become("a1", {Descriptors::dFlameGem()});
    // The mark is gone only after a frame has passed, whereas it was there at once when the gem
    // became a goal.
    Step();
    EXPECT_FALSE(isMarked());
}

TEST_F(ViewPartsTest, AButterflyTakesOverTheModelOfItsGem)
{
    const PieceHandle gem = Cell("a1")->Piece;
    const Model::ModelPiece* model = gem->ModelPiece();

    Become("a1", {Descriptors::dButterfly()});
    Settle();

    EXPECT_FALSE(gem);
    // The model piece outlives its first view. The board's lookup from model to view must
    // therefore be moved to the butterfly, or later model events would reach a view that no longer
    // exists.
    EXPECT_EQ(Board().FromHandle(model), Cell("a1")->Piece);
    EXPECT_TRUE(Cell("a1")->Piece->IsButterfly());
}

TEST_F(ViewPartsTest, AGemKeepsItsViewWhenItsReplacementHasNoTemplate)
{
    const PieceHandle gem = Cell("a1")->Piece;
    // This alters the shared definition, so it comes before the change that reads it. No butterfly
    // view can be made from that template, and the old view must stay so that the cell is not left
    // without one.
    Engine::Resources::Get<Model::PieceDefinition>("RedButterfly").ViewTemplate = "GemSelector";

    Become("a1", {Descriptors::dButterfly()});
    Settle();

    EXPECT_EQ(Cell("a1")->Piece, gem);
}

TEST_F(ViewPartsTest, DamageSpritesCycleOnlyWhenAskedTo)
{
    for (const auto& [cycles, expected] : {std::pair("true", "RBRB"), std::pair("false", "RBBB")}) {
        // The doubled braces become single ones in the JSON, and the one plain pair takes the
        // value of cycles.
        const ObjectHandle object = Build(fmt::format(
            R"({{"SpriteRenderer": {{}}, "ViewFixture": {{"DamageSprites": ["GemRed", "GemBlue"], "CycleTextures": {}}}}})",
            cycles));
        std::string shown;
        for (int hit = 0; hit < 4; ++hit) {
            object->Find<ViewFixture>()->Damage();
            // The fourth letter tells the sprites apart: R in GemRed and B in GemBlue. Four hits
            // on two sprites give RBRB when they cycle, and RBBB when the last one stays.
            shown += object->Find<Engine::SpriteRenderer>()->GetSprite()->Name().at(3);
        }
        EXPECT_EQ(shown, expected);
    }
}

TEST_F(ViewPartsTest, AlchemyOnlyGoesForward)
{
    using enum Model::AlchemyStateDescription;
    ViewCell& cell = *Cell("b4");
    // The requests build on one another in the same cell. Clear leaves the lead, Gold is taken, a
    // later Lead cannot undo it, and Disabled is accepted even after gold.
    for (const auto& [asked, expected] : {std::pair(Clear, Lead), {Gold, Gold}, {Lead, Gold}, {Disabled, Disabled}}) {
        cell.UpdateAlchemyState(asked);
        EXPECT_EQ(cell.AlchemyState, expected);
    }
}

TEST_F(ViewPartsTest, ATileThatTurnsTwiceInOneFrameIsDrawnGold)
{
    using enum Model::AlchemyStateDescription;
    ViewCell& cell = *Cell("b4");
    cell.UpdateAlchemyState(Lead);
    // No frame passes between the two requests, so an animation for lead may still be due when
    // gold arrives. The picture must end on gold whatever was started first.
    cell.UpdateAlchemyState(Gold);
    StepSeconds(1);
    EXPECT_EQ(cell.Owner().FindDescendant("Metal")->Find<Engine::SpriteRenderer>()->GetSprite()->Name(), "TileGold");
}

TEST_F(ViewPartsTest, TheSelectorMarksOnlyCellsWithAPiece)
{
    Selector& selector = *Board().GemSelector;
    selector.Select(Cell("b2"));
    // There is no piece at d4, so this request is ignored and the mark stays on b2. Deselecting
    // parks the selector far off the board.
    selector.Select(Cell("d4"));
    Step();
    EXPECT_EQ(selector.Owner().Position(), Cell("b2")->Position());

    selector.Deselect();
    EXPECT_EQ(selector.Owner().Position(), Engine::Vec3(-1000, -1000, 0));
}

TEST_F(ViewPartsTest, LayerRequestsWaitForTheFirstRunAndLiftingKeepsTheOrder)
{
    const ObjectHandle object =
        Build(R"({"SpriteRenderer": {}, "SetRenderLayer": {"RenderLayer": "Gem", "LayerOffset": 1}})");
    const Engine::Renderer& renderer = *object->Find<Engine::Renderer>();
    // Neither request touches the renderer before the first run, and the later one wins over both
    // the earlier one and the layer in the JSON. Lifting then changes the layer and keeps the
    // order of 7.
    object->Find<SetRenderLayer>()->UpdateLayerDetails(RenderLayerTarget::Board, 0, 1);
    object->Find<SetRenderLayer>()->UpdateLayerDetails(RenderLayerTarget::Effect, 0, 7);
    EXPECT_EQ(renderer.SortingLayerName(), "Default");

    Step();
    EXPECT_EQ(renderer.SortingLayerName(), "Dynamic Layer 47");

    object->Broadcast("SetGameplayLayer", 1);
    EXPECT_EQ(renderer.SortingLayerName(), "Dynamic Layer 42");
    EXPECT_EQ(renderer.SortingOrder(), 7);
}

TEST_F(ViewPartsTest, WhatIsBehindAGemStaysThereWhileItIsLiftedAndPutBack)
{
    const ObjectHandle gem = Build(R"({
        "SpriteRenderer": {}, "SetRenderLayer": {"RenderLayer": "Gem", "includeChildren": true},
        "children": {"Flames": {"SpriteRenderer": {"sortingOrder": -2}}}
    })");
    const Engine::Renderer& flames = *gem->FindChild("Flames")->Find<Engine::Renderer>();
    SetRenderLayer& layer = *gem->Find<SetRenderLayer>();
    Step();

    layer.UpdateLayerDetails(RenderLayerTarget::Effect, 0, layer.GetOrderInLayer());
    // The flames are drawn behind the gem because their order is lower. Giving children the
    // parent's order instead of keeping their distance from it would bring the flames to the
    // front.
    EXPECT_EQ(flames.SortingOrder(), -2);
    layer.ResetLayerDetails();
    EXPECT_EQ(flames.SortingOrder(), -2);
}

TEST_F(ViewPartsTest, WhatIsLiftedBeforeItsFirstRunStaysSo)
{
    const ObjectHandle object = Build(R"({"SpriteRenderer": {}, "SetRenderLayer": {"RenderLayer": "Gem"}})");
    const Engine::Renderer& renderer = *object->Find<Engine::Renderer>();
    object->Broadcast("SetGameplayLayer", 1);
    const std::string lifted = renderer.SortingLayerName();
    Step();
    // The first run would normally apply the Gem layer from the JSON. It must not do so over a
    // lift that came earlier.
    EXPECT_EQ(renderer.SortingLayerName(), lifted);

    object->Broadcast("SetGameplayLayer", 0);
    EXPECT_NE(renderer.SortingLayerName(), lifted);
}

TEST_F(ViewPartsTest, EachIslandHasItsScenery)
{
    const auto selector = Engine::Stage().FindInChildren<LevelBackgroundSelector>();
    EXPECT_EQ(selector->GetBackground(-1)->Name(), "FernlightScenery");
    EXPECT_EQ(selector->GetBackground(16)->Name(), "AmberfallScenery");
    EXPECT_EQ(selector->GetBackground(900)->Name(), "StarfrostScenery");
}

TEST_F(ViewPartsTest, AnEffectsFencesOutliveIt)
{
    const auto effect = Build(R"({"ViewEffect": {"LockBoardDuration": 0.5, "EffectDuration": 1}})")->Find<ViewEffect>();
    // Both references are taken while the effect lives and read after it is gone, so the fences
    // must not be owned by the effect. The first ends with the board lock at 0.5 s, the second not
    // before 0.6 s.
    const IBoardEvent& lifespan = *effect->EffectLifespan();
    const IBoardEvent& impact = *effect->VisualEvent();

    StepSeconds(0.4);
    EXPECT_TRUE(lifespan.IsActive());
    EXPECT_FALSE(lifespan.IsFinished());

    StepSeconds(0.2);
    EXPECT_TRUE(lifespan.IsFinished());
    EXPECT_FALSE(impact.IsFinished());

    StepSeconds(0.5);
    EXPECT_FALSE(effect);
    EXPECT_TRUE(lifespan.IsFinished());
    EXPECT_TRUE(impact.IsFinished());
}

TEST_F(ViewPartsTest, FeedbackRunsInOrderAndNobodyWaitsForAnother)
{
    std::string ran;
    TriggerEvent fence;
    const auto queue = [&](const IBoardEvent* gate, std::function<void()> run) {
        Board().Bling->AddPendingAction(
            std::make_unique<GenericBlingAction>(gate, ViewBlingAction::When::Finished, run));
    };
    queue(&fence, [&] { ran += 'a'; });
    // The action for b is queued while the queue is being worked through, so it waits for the next
    // frame. The first frame runs only c, since a is held by its fence; the second runs a before
    // b, giving cab.
    queue(nullptr, [&] { queue(nullptr, [&] { ran += 'b'; }); });
    queue(nullptr, [&] { ran += 'c'; });

    Step();
    EXPECT_EQ(ran, "c");

    fence.Trigger();
    Step();
    EXPECT_EQ(ran, "cab");
}

TEST_F(ViewPartsTest, FeedbackThatCannotTellWhetherItIsReadyIsDroppedAlone)
{
    struct Broken : ViewBlingAction {
        Broken() : ViewBlingAction(nullptr) {}
        bool IsReady() const override { throw std::runtime_error("Its view has gone"); }
        void Execute() override {}
    };
    int runs = 0;
    const auto count = [&runs] {
        return std::make_unique<GenericBlingAction>(nullptr, ViewBlingAction::When::Finished, [&runs] { ++runs; });
    };
    Board().Bling->AddPendingAction(count());
    Board().Bling->AddPendingAction(std::make_unique<Broken>());
    Board().Bling->AddPendingAction(count());
    Testing::ExpectError("Its view has gone");

    // Four frames give a broken action that stayed in the queue the chance to throw again. The
    // actions before and after it must each run exactly once.
    Step(4);

    EXPECT_EQ(runs, 2);
}

TEST_F(ViewPartsTest, PortalHintsFlyAtRestAndGoWhenTheBoardGetsBusy)
{
    const auto anyHint = [] { return Engine::Stage().FindInChildren<PortalHintVisualization>(); };
    ASSERT_TRUE(StepUntil([&] { return anyHint() != nullptr; }));
    const auto hint = anyHint();
    StepSeconds(4);
    // After four seconds the hint has flown from a4 to the portal's exit at d1.
    EXPECT_LT(glm::distance(hint->Owner().Position(), Cell("d1")->Position()), 0.1f);

    Swap("c3", "d3");
    EXPECT_TRUE(StepUntil([&] { return !hint; }, 5));
}

TEST(PortalHintArc, BendsWithDistanceUpToALimit)
{
    EXPECT_FLOAT_EQ(PortalHintParams({0, 0, 0}, {5, 0, 0}, false, 0).Anchor1.y, 1.5f);
    // A distance of 5 bends the arc by 1.5, and at that rate 20 would give 6, but 3 is the limit;
    // the flag turns the bend the other way. Equal end points must give that point, not a division
    // by zero.
    EXPECT_FLOAT_EQ(PortalHintParams({0, 0, 0}, {20, 0, 0}, true, 0).Anchor2.y, -3);
    EXPECT_EQ(PortalHintParams({1, 1, 0}, {1, 1, 0}, false, 0).CalculateBezierPoint(0.5f), Engine::Vec3(1, 1, 0));
}

} // namespace
