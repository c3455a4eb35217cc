/*
 * Tests single elements of the model: conversions of pieces, countdowns, fixtures, portals, moving
 * lanes and clouds, placers, butterflies and fuses. Many tests call the element directly, without
 * running the board, and check its answers, its events or its links. Others lay out a picture,
 * make one swap at the far right and compare what has become of the element on the left.
 * Coordinates are X and then Y, counted from the top left corner.
 */
#include "board/model/ModelTest.h"

#include "board/model/processors/ButterflyPostMoveProcessor.h"
#include "board/model/structures/CloudNodeCollection.h"
#include "board/model/structures/ShuffleNodeCollection.h"
#include "support/engine/Sandbox.h"

namespace Testing {
namespace {

using Elements = ModelTest;

// Each conversion reports what the piece had before. Making a flame gem of a flame gem returns
// false and leaves the picture as it is, yet it still reports the flame descriptor as lost. A
// hypercube gives up its colour along with the star.
TEST_F(Elements, ConversionsReportTheDescriptorsThatAPieceLoses)
{
    TestBoard& table = Lay("r");
    ModelPiece& piece = *table.At(0, 0)->Piece;
    DescriptorSet lost;
    table.Board.OnDestroyPieceDescriptors.Add(
        this, [&](ModelCell*, const DescriptorSet& descriptors, ModelPiece*, IBoardEvent*) { lost.Add(descriptors); });
    // Empties the set with each reading, so that a check sees only what was lost since the one
    // before.
    const auto takeLost = [&] { return std::exchange(lost, {}); };

    EXPECT_TRUE(piece.MakeFlameGem(table.Board, nullptr));
    EXPECT_EQ(takeLost(), DescriptorSet(Descriptors::dBaseGem()));
    EXPECT_FALSE(piece.MakeFlameGem(table.Board, nullptr));
    EXPECT_EQ(takeLost(), DescriptorSet(Descriptors::dFlameGem()));
    EXPECT_EQ(table.Picture(), "rF");

    piece.AppendDescriptors(table.Board, Descriptors::dStarGem(), nullptr);
    EXPECT_EQ(takeLost(), DescriptorSet(Descriptors::dFlameGem()));
    EXPECT_EQ(table.Picture(), "rS");

    EXPECT_TRUE(piece.MakeHyperCube(table.Board, nullptr));
    EXPECT_EQ(takeLost(), (DescriptorSet{Descriptors::dStarGem(), Descriptors::dRed()}));
    EXPECT_FALSE(piece.HasColor);
}

// With no listener even a count of 1 does not run out. With one, a count of 2 goes to 1 and then
// 0, where the call returns true; a further call returns false and announces nothing.
TEST_F(Elements, ACountdownRunsOutOnceAndOnlyWhenItIsWatched)
{
    BombModelSequencer unwatched(1);
    EXPECT_FALSE(unwatched.AdvanceSequenceCount());

    BombModelSequencer watched(2);
    std::vector<int> shown;
    watched.OnCounterChanged.Add(this, [&](int count) { shown.push_back(count); });
    EXPECT_FALSE(watched.AdvanceSequenceCount());
    EXPECT_TRUE(watched.AdvanceSequenceCount());
    EXPECT_FALSE(watched.AdvanceSequenceCount());
    EXPECT_THAT(shown, testing::ElementsAre(1, 0));
}

TEST_F(Elements, EachKindOfFixtureAnswersHitsInItsOwnWay)
{
    // One letter for each of four hits: hit, destroyed, changed, or no answer.
    const std::pair<const char*, const char*> cases[] = {
        {".:Crystal3", "hhdd"}, {".:SkyRocket", "hhh-"}, {".:GemCannon", "hhhh"}, {".:ToggleTileOff", "cccc"}};
    for (const auto& [picture, expected] : cases) {
        TestBoard& table = Lay(picture);
        ModelFixture& fixture = *table.At(0, 0)->Fixture;
        std::string answers;
        for (int hit = 0; hit < 4; ++hit) {
            // Starts as no answer and is overwritten if a callback comes. The reference is taken
            // anew for every hit, because appending to the string may move its characters.
            char& answer = (answers += '-').back();
            fixture.Damage(
                table.Board, table.Board.CommandFactory(), 1, [&](bool destroyed) { answer = destroyed ? 'd' : 'h'; },
                [&](const DescriptorSet&) { answer = 'c'; }, nullptr);
            // The toggle tile starts as no goal, so hits 0 and 2 make it one and hits 1 and 3 undo
            // that. The other fixtures never become goals.
            EXPECT_EQ(fixture.IsGoal, fixture.TogglesGoal && hit % 2 == 0);
        }
        EXPECT_EQ(answers, expected) << picture;
        // The rocket is lit by its third hit and ignores the fourth. It alone leaves a command
        // waiting, which stays there because no frame is run.
        EXPECT_EQ(table.Board.HasPendingCommands(), fixture.IsLitRocket) << picture;
    }
}

TEST_F(Elements, APortalExitTakesItsEntrancesInTurnAndNothingFromTheSide)
{
    TestBoard& table = Lay(". . . \n . . .");
    ModelCell* exit = table.At(1, 1);
    // Entrance positions are cut to whole numbers towards zero: -0.5 becomes 0, where rounding
    // down would give -1, and 2.9 becomes 2. No cell lies at 7, 7, so that entrance drops out of
    // the rotation.
    const PortalParameters portal{Direction::Up, true, {{-0.5f, 0}, {2.9f, 1}, {7, 7}}};
    exit->ConnectModelCell(1, 1, &portal);
    exit->ResolveNeighbors(table.Board);

    for (const ModelCell* entrance : {table.At(0, 0), table.At(2, 1), table.At(0, 0)}) {
        EXPECT_EQ(exit->NextVirtualUp(), entrance);
    }
    // The exit has a real neighbour at its upper left, but pieces may reach it only through the
    // portal.
    EXPECT_EQ(exit->NextVirtualUpperLeft(), nullptr);
    EXPECT_EQ(exit->UpperLeft(), table.At(0, 0));

    exit->DisablePortal();
    // Disabling the portal does not bring back the cell above as a source.
    EXPECT_EQ(exit->NextVirtualUp(), nullptr);
}

TEST_F(Elements, APortalThatFacesNoDirectionIsLoggedAndLinksNothing)
{
    TestBoard& table = Lay(". . \n . .");
    const PortalParameters portal{4, true, {{0, 0}}};
    ExpectError("unknown direction 4");
    table.At(1, 1)->ConnectModelCell(1, 1, &portal);
    table.At(1, 1)->ResolveNeighbors(table.Board);
    // With no link made, the plain neighbour above remains the source.
    EXPECT_EQ(table.At(1, 1)->NextVirtualUp(), table.At(1, 0));
}

TEST_F(Elements, SeamsAndPlacersStayWithPositionsWhileALaneMoves)
{
    TestBoard& table = Lay("r g b");
    const CellList cells = table.Board.ActiveCells();
    table.AddLane({{0, 0}, {1, 0}, {2, 0}});
    table.AddPlacer({{1, 0}}, "DefaultButterflySequence");
    ShuffleNodeCollection& lane = *table.Board.GetShuffleGroups(0).front();
    ShuffleNode& last = *lane.Nodes().back();
    last.ForwardTeleport = true;
    last.OffScreen = true;

    // Every cell moves one place on, and b wraps round to the front. Its node passes the seam, so
    // it records the teleport and gives up the mark, while g arrives in the last place and becomes
    // the one off screen.
    lane.ShuffleForward();
    EXPECT_EQ(table.Picture(), "b r g");
    EXPECT_TRUE(last.ForwardTeleported);
    EXPECT_FALSE(last.ForwardTeleport);
    EXPECT_TRUE(cells[1]->OffScreen);
    // The placer belongs to position 1, where r now stands in place of g. Running the lane
    // backwards returns it to g.
    EXPECT_EQ(cells[0]->PiecePlacers.size(), 1u);
    EXPECT_TRUE(cells[1]->PiecePlacers.empty());

    lane.Reverse();
    lane.ShuffleForward();
    EXPECT_EQ(table.Picture(), "r g b");
    EXPECT_EQ(cells[1]->PiecePlacers.size(), 1u);
}

// The first move takes both cells down a row and frees the anchor they leave. The second aims at
// an anchor held by another cloud; it must be refused with neither cloud changed.
TEST_F(Elements, ACloudMovesOnlyToAFreeAnchor)
{
    TestBoard& table = Lay("r g _ b");
    CloudNodeCollection* cloud = table.AddCloud({{0, 0}, {1, 0}}, {{0, 0}, {0, 1}});
    const CloudNodeCollection* other = table.AddCloud({{3, 0}}, {{3, 0}});

    EXPECT_TRUE(cloud->AnchorTo(table.Board.DragCellAnchors()[1]));
    EXPECT_EQ(table.Picture(), "_ _ _ b \n r g _ _");
    EXPECT_EQ(table.Board.DragCellAnchors()[0]->AttachedCollection(), nullptr);

    EXPECT_FALSE(cloud->AnchorTo(other->Anchor()));
    EXPECT_EQ(other->Anchor()->AttachedCollection(), other);
    EXPECT_EQ(table.Picture(), "_ _ _ b \n r g _ _");
}

// Of the placer's five cells, the first is frozen, the second empty and the third spared because
// the host lists flame gems in NoScramble. That leaves w and b, and the butterfly lands on b.
TEST_F(Elements, APlacerPassesOverFrozenEmptyAndSparedCells)
{
    const auto prepare = [](TestBoard& table) {
        table.Host.NoScramble = {Descriptors::dFlameGem()};
        table.AddPlacer({{0, 0}, {1, 0}, {2, 0}, {3, 0}, {4, 0}}, "DefaultButterflySequence");
    };
    TestBoard table("g:Ice . yF w b r r y r", {.Prepare = prepare});
    table.Swap({8, 0}, {7, 0});
    EXPECT_EQ(table.Picture(), "g:Ice . yF w bB . . . y");
}

// Two attempts on the same cell show whether the side alternates. Straight up is taken whenever it
// is not iced, even when empty, but another butterfly there blocks the way. Under ice, two filled
// diagonals are used in turn, 0 and then 2; a filled one is preferred to an empty one, and the
// empty one is used when the other is frozen.
TEST_F(Elements, AButterflyUnderIceTriesTheDiagonalsInTurn)
{
    const auto targets = [this](const char* picture) {
        ModelCell& cell = *Lay(picture).At(1, 1);
        std::string names;
        for (int attempt = 0; attempt < 2; ++attempt) {
            const ModelCell* target = ButterflyPostMoveProcessor::FindButterflyTarget(cell);
            names += target ? std::to_string(target->X) : "-";
        }
        return names;
    };
    EXPECT_EQ(targets("x . x \n x rB x"), "11");
    EXPECT_EQ(targets("x gB x \n x rB x"), "--");
    EXPECT_EQ(targets("x x:Ice x \n x rB x"), "02");
    EXPECT_EQ(targets(". x:Ice x \n x rB x"), "22");
    EXPECT_EQ(targets(". x:Ice x:Ice \n x rB x"), "00");
}

// The match in cells 5 to 7 does not touch the flame gem at 3, so it is the fuse that sets it off,
// clearing cells 2 to 4. The plain b on the other fuse stays, and both tiles remain.
TEST_F(Elements, AFuseSetsOffAPowerGemAndLeavesAPlainOne)
{
    TestBoard table("b:FuseTile x x gF:FuseTile x r r y r");
    table.Swap({8, 0}, {7, 0});
    EXPECT_EQ(table.Picture(), "b:FuseTile x . .:FuseTile . . . . y");
}

} // namespace
} // namespace Testing
