/*
 * Covers how damage spreads: the areas of the patterns, the list of pieces that go off when
 * swapped together, and what a match or blast does to gems and fixtures. The first tests ask the
 * assets and the swap evaluator directly and move nothing. The later ones play a swap or delete a
 * gem on a one-off board, let it settle and compare pictures, in which a dot is an empty cell and
 * a suffix after a colon is the fixture.
 */
#include "board/model/ModelTest.h"

#include "board/model/damage/AutoMatchList.h"
#include "board/model/damage/DamagePattern.h"
#include "board/model/spawning/PieceDefinition.h"
#include "engine/assets/Resources.h"
#include "support/engine/Sandbox.h"

namespace Testing {
namespace {

using Damage = ModelTest;

// The three r cells matter only to ColorOfB: side B is the r in the top right corner, so exactly
// these three are picked.
constexpr const char* FIVE_BY_FIVE = "x x x x r \n x x x x x \n x x x x x \n x x x r x \n r x x x x";

// The swap cell is the centre, side A the top left corner and side B the top right one. Shapes
// around a corner are cut off at the edge: Box3X3AroundB keeps 4 of its 9 cells.
TEST_F(Damage, PatternsCoverTheirShapeAroundTheirAnchor)
{
    const std::pair<const char*, const char*> cases[] = {
        {"Box3X3", ". . . . . \n . * * * . \n . * * * . \n . * * * . \n . . . . ."},
        {"Box3X3AroundB", ". . . * * \n . . . * * \n . . . . . \n . . . . . \n . . . . ."},
        {"OneRow", ". . . . . \n . . . . . \n * * * * * \n . . . . . \n . . . . ."},
        {"ThreeColumns", ". * * * . \n . * * * . \n . * * * . \n . * * * . \n . * * * ."},
        {"Diamond", ". . * . . \n . * * * . \n * * * * * \n . * * * . \n . . * . ."},
        {"DiamondAroundA", "* * * . . \n * * . . . \n * . . . . \n . . . . . \n . . . . ."},
        {"Diagonals", "* . . . * \n . * . * . \n . . * . . \n . * . * . \n * . . . *"},
        {"ColorOfB", ". . . . * \n . . . . . \n . . . . . \n . . . * . \n * . . . ."},
    };
    TestBoard& table = Lay(FIVE_BY_FIVE);
    for (const auto& [name, area] : cases) {
        const CellList cells = Engine::Resources::Get<DamagePattern>(name).FilterCells(
            table.Board, {.SwapCell = table.At(2, 2), .CellA = table.At(0, 0), .CellB = table.At(4, 0)});
        EXPECT_EQ(Marked(cells), area) << name;
        // A picture cannot show a cell that is listed twice, such as the centre where the
        // diagonals cross, so the list is also compared in size with its set.
        EXPECT_EQ(CellSet(cells).size(), cells.size()) << name;
    }
}

// A scramble counts on these pairs going off; one that the list lacked would leave the board without a move.
TEST_F(Damage, TheSwapListCoversEveryPairOfPowerGemsAndWhateverAScrambleMayPair)
{
    const auto& swaps = Engine::Resources::Get<AutoMatchList>(AutoMatchList::ResourceFile);
    const auto kinds = Engine::Resources::Library().LoadAll<PieceDefinition>();
    // Guards against a library that failed to load, with which the loops below would pass without
    // checking anything.
    ASSERT_GT(kinds.size(), 40u);
    for (const PieceDefinition* first : kinds) {
        for (const PieceDefinition* second : kinds) {
            const ModelPiece a(*first);
            const ModelPiece b(*second);
            // Two power gems always combine unless one is the DaBomb kind; other pairs do so only
            // if the piece itself says so. Both orders of each pair are tried, as is each kind
            // with itself.
            const bool arePowerGems = a.IsPowerGem && b.IsPowerGem && !a.IsDaBomb && !b.IsDaBomb;
            EXPECT_EQ(swaps.Combines(a, b), arePowerGems || a.SwapResultsInAutoMatch(&b))
                << first->Name() << " with " << second->Name();
        }
    }
}

// The misspelt entry is reported twice, once for the asset that is not found and once for the list
// that drops it. The valid entry after it must survive, so flame with flame still combines, but
// flame with star does not.
TEST_F(Damage, ASwapWithAMisspeltGemIsNamedAndLeftOut)
{
    Engine::Resources::AddText("Slip.assets.json", R"({
        "FlameGmWithStarGem": {"type": "AutoMatchDescription", "DescriptorA": "FlameGm", "DescriptorB": "StarGem"},
        "Slip": {"type": "AutoMatchList", "PrioritizedList": ["FlameGmWithStarGem", "FlameGemWithFlameGem"]}})");
    ExpectError("there is no asset \"FlameGm\"");
    ExpectError("Slip: FlameGmWithStarGem lacks a descriptor, and is left out");
    const auto& swaps = Engine::Resources::Get<AutoMatchList>("Slip");
    const ModelPiece flame(*BoardPicture::PieceFor("rF"));
    EXPECT_TRUE(swaps.Combines(flame, flame));
    EXPECT_FALSE(swaps.Combines(flame, ModelPiece(*BoardPicture::PieceFor("rS"))));
}

// Each pair is evaluated in both directions. In the top row the hypercube's cell is always side A
// and the keystone always the r, whichever is dragged. In the bottom row side A is fixed as well,
// but the keystone and the swapped piece follow the dragged one.
TEST_F(Damage, ACombinationKnowsItsSidesWhicheverPieceIsDragged)
{
    TestBoard& table = Lay("H r \n rF gS");
    const ISwapEvaluator& swaps = table.Board.GetSwapEvaluator();
    for (const bool reversed : {false, true}) {
        const int from = reversed ? 1 : 0;
        const IAutoSwapMatch* inPlace = swaps.Evaluate(table.At(from, 0), table.At(1 - from, 0));
        EXPECT_EQ(inPlace->CellA(), table.At(0, 0));
        EXPECT_EQ(inPlace->Keystone(), table.At(1, 0));

        // The flame gem is side A, and is shown going off in the star gem's cell.
        const IAutoSwapMatch* swapping = swaps.Evaluate(table.At(from, 1), table.At(1 - from, 1));
        EXPECT_EQ(swapping->CellA(), table.At(1, 1));
        EXPECT_EQ(swapping->Keystone(), table.At(from, 1));
        EXPECT_EQ(swapping->SwappedPiece(), table.At(from, 1)->Piece);
    }
}

// Each swap completes a red match. Crystal under the match loses a level while the wall there does
// not; red glass breaks and blue glass holds; a cage loses a level and keeps its gem. Dirt is hit
// only when it lies next to the match, so of two in a row just the nearer one drops from 3 to 2.
TEST_F(Damage, FixturesTakeOnlyTheDamageThatTheyAreOpenTo)
{
    // In each picture the player swaps the last two cells of the first row.
    const std::pair<const char*, const char*> cases[] = {
        {"r:Crystal2 r:Wall1 g r", ".:Crystal1 .:Wall1 . g"},
        {"r:RedGlass r:BlueGlass g r", ". .:BlueGlass . g"},
        {"r:Cage2 r g r", "r:Cage1 . . g"},
        {".:Dirt3 .:Dirt3 r r g r", ".:Dirt3 .:Dirt2 . . . g"},
        // The blast hits once, and the splash of its own match does not hit again.
        {".:Dirt3 rF:Crystal3 r:Wall2 g r", ".:Dirt2 .:Crystal2 .:Wall1 . g"},
        // A hypercube hits in the name of the colour, and also next to what it hits.
        {".:Dirt3 r:RedGlass x x H r", ".:Dirt2 . x x . ."},
    };
    for (const auto& [before, after] : cases) {
        TestBoard table(before);
        // The pictures have a single row, so the number of cells is also its width.
        const int width = static_cast<int>(table.Board.ActiveCells().size());
        table.Swap({width - 1, 0}, {width - 2, 0});
        EXPECT_EQ(table.Picture(), after) << before;
    }
}

// The swap lines up reds in cells 4 to 6. The flame at 4 reaches the one at 3, which reaches the
// one at 2, whose blast ends at cell 1; the x at 0 and the y at 7 remain.
TEST_F(Damage, PowerGemsThatReachEachOtherGoOffOnceEach)
{
    TestBoard table("x x gF bF rF r y r");
    table.Swap({7, 0}, {6, 0});
    EXPECT_EQ(table.Picture(), "x . . . . . . y");

    int scored = 0;
    TestBoard pair("x gF bF x x");
    pair.Board.OnScoreGameplayPoints.Add(this, [&](IBoardEvent*, const CellList&, int, ScoreStyle) { ++scored; });
    pair.Board.DeleteOneCommand(pair.At(1, 0));
    pair.Settle();
    EXPECT_EQ(pair.Picture(), ". . . . x");
    // These two lie in each other's blast. Two scorings, one for each, show that neither sets the
    // other off again.
    EXPECT_EQ(scored, 2);
}

// The star gem moves up into a line of four reds. Its row and column are destroyed, but its own
// cell is not marked, since the piece there turns into a flame gem, the reward for four.
TEST_F(Damage, APowerGemAtTheKeystoneGoesOffAndIsPromoted)
{
    TestBoard table("x x x x x \n x r g r r \n x x rS x x");
    table.Swap({2, 2}, {2, 1});
    EXPECT_EQ(table.Destroyed(), ". . * . . \n * * . * * \n . . * . .");
    EXPECT_EQ(table.Board.TakePieceCensus(Descriptors::dFlameGem()).size(), 1u);
    EXPECT_TRUE(table.Board.TakePieceCensus(Descriptors::dStarGem()).empty());
}

// The match lies in cells 5 to 7. From there the change runs right to the end and left past the
// crystal at 3, which stays as it was, and stops at the ice at 1, so cell 0 is never reached.
TEST_F(Damage, AlchemySpreadsAlongTheLineOverCrystalsAndUpToFrozenCells)
{
    TestBoard table("x x:Ice x x:Crystal1 x r r g r x", {.HasAlchemy = true});
    const auto states = [&] {
        std::string letters;
        for (const ModelCell* cell : table.Board.ActiveCells()) {
            // The state's number picks the letter, so the string has to keep the order of the
            // enumeration.
            letters += "-cLG"[static_cast<int>(cell->AlchemyState)];
        }
        return letters;
    };
    table.Swap({8, 0}, {7, 0});
    EXPECT_EQ(states(), "ccLcLLLLLL");

    // A hit on a cell that is already L takes it on to G, and its neighbours stay as they are.
    table.Board.HammerBoostCommand(table.At(9, 0));
    table.Settle();
    EXPECT_EQ(states(), "ccLcLLLLLG");
}

} // namespace
} // namespace Testing
