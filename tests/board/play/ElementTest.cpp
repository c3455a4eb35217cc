/*
 * Checks how conveyors, clouds, butterflies, flowers, accordions, cannons, rockets and alchemy
 * change a board, mostly one move at a time. Elements that a picture cannot describe are added
 * through a Prepare callback, which runs while the TestBoard is built. Tests of things that act
 * after a move begin with two stones and spend moves through PassMove, so whatever else changes is
 * the element's own work. Some boards already hold a match, which is played out before the
 * constructor returns, so their tests go straight to the checks.
 */
#include "support/board/TestBoard.h"

#include "board/model/structures/CloudNodeCollection.h"
#include "content/descriptors/Descriptors.h"

#include <gtest/gtest.h>

namespace Testing {
namespace {

/// Spends a move without disturbing anything: the pictures here begin with two stones that swap freely.
void PassMove(TestBoard& table)
{
    // The FreeSwapTile accepts a swap without a match, and as both pieces are stones the picture
    // looks the same afterwards.
    table.Swap({0, 0}, {1, 0});
}

TEST(Conveyor, MovesOnAfterEachMoveAndCanBeReversed)
{
    // The lane is a ring: the b in its last cell comes round to the first, and the crystal moves
    // along with its g.
    const auto lane = [](TestBoard& board) { board.AddLane({{2, 0}, {3, 0}, {4, 0}}); };
    TestBoard table("x:FreeSwapTile x r g:Crystal1 b", {.Prepare = lane});
    PassMove(table);
    EXPECT_EQ(table.Picture(), "x:FreeSwapTile x b r g:Crystal1");

    // Reversing moves nothing by itself, so one more move brings back the starting picture.
    table.Board.ReverseShuffleDirectionCommand();
    table.Settle();
    PassMove(table);
    EXPECT_EQ(table.Picture(), "x:FreeSwapTile x r g:Crystal1 b");
}

TEST(Conveyor, MakesMatchesOfWhatItCarries)
{
    const auto lane = [](TestBoard& board) { board.AddLane({{4, 0}, {5, 0}}); };
    TestBoard table("x:FreeSwapTile x r r g r", {.Prepare = lane});
    PassMove(table);
    EXPECT_EQ(table.Picture(), "x:FreeSwapTile x . . . g");
}

TEST(Cloud, MatchesWhereItIsDroppedWithoutSpendingAMove)
{
    // The group is columns 5 and 6, and its second anchor is column 2. Dropped there, its r
    // completes r r r and its g lands in column 3.
    const auto cloud = [](TestBoard& board) { board.AddCloud({{5, 0}, {6, 0}}, {{5, 0}, {2, 0}}); };
    TestBoard table("r r _ _ _ r g", {.Prepare = cloud});
    table.Board.AnchorDragGroupCommand(table.Board.DragCellGroups()[0], table.Board.DragCellAnchors()[1]);
    table.Settle();
    EXPECT_EQ(table.Picture(), ". . . g");
    EXPECT_EQ(table.Board.LastMoveSubmitted(), 0);
}

TEST(Cloud, ItsCellsAreBusyForAsLongAsTheViewHoldsThem)
{
    TestBoard table("r g");
    GetBoardFinishActionDelegate giveBack;
    table.Board.GetBoardIdleCommand({table.At(0, 0)}, [&](IViewAction*, GetBoardFinishActionDelegate onFinish) {
        giveBack = std::move(onFinish);
        return true;
    });
    // Frames must pass for the view to receive the command and for the cell to become busy.
    table.Frame();
    table.Frame();
    EXPECT_FALSE(table.BeginSwap(table.At(0, 0), table.At(1, 0)));

    giveBack();
    table.Settle();
    EXPECT_TRUE(table.BeginSwap(table.At(0, 0), table.At(1, 0)));
}

TEST(Butterfly, ClimbsEachMoveAndEscapesAtTheTop)
{
    TestBoard table(R"(
        x:FreeSwapTile x v v v v _ v
        _              _ y y p y _ g
        _              _ _ _ _ _ _ rB)");
    PassMove(table);
    // Kept as a pointer because the piece is checked once more after it has left its cell.
    const Model::ModelPiece* butterfly = table.At(7, 1)->Piece;
    EXPECT_TRUE(butterfly->IsButterfly);

    // Moving the y from column 5 to column 4 makes y y y. That move lifts the butterfly from row 1
    // to the top, where it escapes.
    table.Swap({5, 1}, {4, 1});
    EXPECT_EQ(butterfly->Owner, nullptr);
    EXPECT_TRUE(butterfly->HasDescriptor(Descriptors::dDeadButterfly()));
}

TEST(Butterfly, HatchesInTheColorOfTheGemItReplaces)
{
    const auto nest = [](TestBoard& board) { board.AddPlacer({{2, 0}}, "FiveButterfliesSequence"); };
    TestBoard table("x:FreeSwapTile x g", {.Prepare = nest});
    PassMove(table);
    EXPECT_EQ(table.Picture(), "x:FreeSwapTile x gB");
    // The gem is changed, not destroyed, so it must not be recorded as cleared.
    EXPECT_EQ(table.Destroyed(), ". . .");
}

TEST(Buttercup, CatchesWithEachPetalOnceAndClosesWhenNoneCanCatch)
{
    TestBoard table("x:FreeSwapTile x rB .:ButtercupFlower g");
    PassMove(table);
    EXPECT_EQ(table.Picture(), "x:FreeSwapTile x . .:ButtercupFlower g");

    // The left petal was used on the rB, so the bB put there is left alone. The right petal takes
    // the yB, and the flower closes as it has no petal left.
    table.Board.PlaceCommand(table.At(2, 0), BoardPicture::PieceFor("bB"));
    table.Board.PlaceCommand(table.At(4, 0), BoardPicture::PieceFor("yB"));
    table.Settle();
    PassMove(table);
    EXPECT_EQ(table.Picture(), "x:FreeSwapTile x bB . .");
}

TEST(Accordion, OpensAndClosesAndSetsOffThePowerGemsItSwallows)
{
    const auto accordion = [](TestBoard& board) {
        // One move opens two cells to the right and the next move closes them again.
        board.At(3, 1)->Fixture->InitializeAccordion(
            {.RightExpansion = 2, .IsAutomagic = true, .MovesPerExpansion = 1, .MovesPerContraction = 1});
    };
    TestBoard table(R"(
        x:FreeSwapTile x _ _           v v
        _              x x .:BlackHole _ _)",
                    {.Spawns = "rF g", .Prepare = accordion});
    PassMove(table);
    EXPECT_EQ(table.Picture(), R"(
        x:FreeSwapTile x _ _           v  v
        _              x x .:BlackHole rF g)");
    EXPECT_EQ(table.At(5, 1)->Name, "cell_r01_c05");

    PassMove(table);
    EXPECT_EQ(table.CountRecorded("GemDetonation"), 1);
    // The rF sat in column 4, yet the stone in column 2 is destroyed: the gem goes off at the
    // black hole in column 3 after being drawn in.
    EXPECT_EQ(table.Destroyed(), R"(
        . . _ _ . .
        _ . * . _ _)");
}

TEST(Cannon, FiresThePieceSwappedIntoIt)
{
    // Each picture has its shot in column 0 and a cannon in column 1, as the one swap below
    // expects.
    struct Case {
        const char* Before;
        const char* After;
    };
    // A shot clears the pieces on its way and rests in the last cell it can reach. A gap or a T5
    // stops it, Bedrock at the muzzle keeps it in the cannon, and a second cannon passes it on. It
    // is lost when it meets a cannon facing it or has no cell ahead. In the last case the H it
    // hits also takes the other r.
    const Case cases[] = {
        {"r .:GemCannon> g . b", ". .:GemCannon> . . r"},
        {"r .:GemCannon> g b _ y", ". .:GemCannon> . r _ y"},
        {"r .:GemCannon> g T5 y", ". .:GemCannon> r T4 y"},
        {"r .:GemCannon> .:Bedrock g", ". r:GemCannon> .:Bedrock g"},
        {"r .:GemCannon> g .:GemCannon> b y", ". .:GemCannon> . .:GemCannon> . r"},
        {"r .:GemCannon> g .:GemCannon<", ". .:GemCannon> . .:GemCannon<"},
        {"T5 .:GemCannon> g .:GemCannon<", ". .:GemCannon> . .:GemCannon<"},
        {"r .:GemCannon^ g", ". .:GemCannon^ g"},
        {"r .:GemCannon> H g _ r b", ". .:GemCannon> . r _ . b"},
    };
    for (const Case& shot : cases) {
        TestBoard table(shot.Before);
        table.Swap({0, 0}, {1, 0});
        EXPECT_EQ(table.Picture(), shot.After) << shot.Before;
    }
}

TEST(Cannon, AShotIsLostWithTheCellThatCrumblesUnderIt)
{
    // With one hit point left, the tile gives way as the shot clears its gem, and the r has no
    // cell to rest in.
    const auto cracked = [](TestBoard& board) { board.At(2, 0)->Fixture->HitPoints = 1; };
    TestBoard table("r .:GemCannon> gF:CrumblingTile", {.Prepare = cracked});
    table.Swap({0, 0}, {1, 0});
    EXPECT_EQ(table.Picture(), ". .:GemCannon>");
}

TEST(Cannon, ASlingshotFiresBackTheWayThePieceCame)
{
    TestBoard table("g b r .:GemSlingshot^ y");
    table.Swap({2, 0}, {3, 0});
    // The r came from the left, so the slingshot turns left and fires it through b and g to column
    // 0. The y behind it is untouched.
    EXPECT_EQ(table.Picture(), "r . . .:GemSlingshot< y");
}

void Light(TestBoard& table, const Model::CellList& rockets)
{
    // Every rocket takes its full hit points before the board settles, so several can be lit at
    // the same moment. Each cell given must hold a fixture.
    for (Model::ModelCell* cell : rockets) {
        cell->Fixture->Damage(table.Board, table.Board.CommandFactory(), cell->Fixture->HitPoints, {}, {}, nullptr);
    }
    table.Settle();
}

TEST(Rocket, ClearsItsLineAndExplodesAtTheFarthestPiece)
{
    TestBoard table(R"(
        x            x x x       x
        .:SkyRocket> x x:Wall2 x .:Bedrock
        x            x x x       x)");
    Light(table, {table.At(0, 1)});
    // The flight ends at column 3, the last piece before the Bedrock, and the blast covers columns
    // 2 to 4. The stone in column 1 goes by the flight alone.
    EXPECT_EQ(table.Destroyed(), R"(
        . . * * *
        . * * * .
        . . * * *)");
    // The member pointer serves as the predicate, so this passes only when no active cell has a
    // fixture left.
    EXPECT_TRUE(std::ranges::none_of(table.Board.ActiveCells(), &Model::ModelCell::Fixture));
}

TEST(Rocket, IsLitByItsLastHit)
{
    const auto worn = [](TestBoard& board) { board.At(3, 0)->Fixture->HitPoints = 1; };
    // The match beside the rocket deals the last hit, and the rocket then sweeps g and b.
    TestBoard table("r r r .:SkyRocket> g b", {.Prepare = worn});
    EXPECT_EQ(table.Picture(), ". . . . . .");
}

TEST(Rocket, OneThatAnotherHasSweptAwayDoesNotFly)
{
    TestBoard table("g .:SkyRocket> x .:SkyRocket<");
    Light(table, {table.At(1, 0), table.At(3, 0)});
    // The left rocket sweeps the other one away. Had that one flown too, it would have taken the g
    // in column 0.
    EXPECT_EQ(table.Picture(), "g . . .");
}

TEST(Rocket, TurnsClockwise)
{
    TestBoard table(".:SkyRocket<");
    table.Board.CommandFactory().RotateRocket(table.At(0, 0)->Fixture)->Submit();
    table.Settle();
    EXPECT_EQ(table.Picture(), ".:SkyRocket^");
}

TEST(Alchemy, AMatchWorksOnTheCellsUnderIt)
{
    TestBoard table("r r r _ g", {.HasAlchemy = true});
    EXPECT_NE(table.At(0, 0)->AlchemyState, Model::AlchemyStateDescription::Clear);
    EXPECT_EQ(table.At(4, 0)->AlchemyState, Model::AlchemyStateDescription::Clear);
}

} // namespace
} // namespace Testing
