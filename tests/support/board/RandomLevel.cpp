/*
 * Builds a random board from a seed and plays random turns on it, to drive the board through
 * combinations of its elements. The constructor draws the picture first and the setup second; on
 * the way DrawBoard stores laneRow, accordion and hasCloud, which AddStructures reads once the
 * Prepare callback hands it the board. Play then repeats Move, which swaps, boosts or touches
 * something, and lets time pass in between. The choices are drawn from the member random, so
 * adding, dropping or reordering a draw changes what a given seed leads to from there on.
 */
#include "support/board/RandomLevel.h"

#include "board/model/GameElementParameters.h"
#include "board/model/GameUtils.h"
#include "board/model/spawning/FixtureDefinition.h"
#include "board/model/structures/CloudNodeCollection.h"
#include "content/descriptors/Descriptors.h"
#include "support/board/RuleAssets.h"

namespace Testing {

using namespace Tessarine::Model;

namespace {

constexpr int MOVES_ALLOWED = 40;
// Ends Play when the game does not halt by itself. A turn counts even if it swaps nothing, so this
// must exceed MOVES_ALLOWED if the move limit is to be reached.
constexpr int MAX_MOVES_TRIED = 120;

constexpr const char* SPECIAL_PIECES[] = {"rF", "gF", "bS", "yS", "gP", "bR", "rB", "gB",
                                          "bB", "yM", "bC", "H",  "K",  "T2", "T5"};

constexpr const char* SEQUENCES[] = {"FiveGemOnlySequence",  "SixGemOnlySequence",  "FourToSixIn10Sequence_1",
                                     "SevenGemOnlySequence", "FourGemOnlySequence", "TimeBombTwoToFourDropTwo_DIamond"};

bool HasDirection(const DescriptorSet& fixture)
{
    return fixture.Intersects(DescriptorSet{Descriptors::dCannon(), Descriptors::dSlingshot(), Descriptors::dRocket()});
}

bool TakesTheGemsPlace(const DescriptorSet& fixture)
{
    return fixture.Contains(Descriptors::dPreventGemFill());
}

} // namespace

// Fixtures with a direction are kept out of fixturesInsteadOfGems because DrawCell adds the arrow
// to a name only when it draws from fixturesWithDirection.
RandomLevel::RandomLevel(int seed)
    : random(static_cast<uint64_t>(seed)), fixturesUnderGems(FixturesWhere(std::not_fn(TakesTheGemsPlace))),
      fixturesInsteadOfGems(FixturesWhere(
          [](const DescriptorSet& fixture) { return TakesTheGemsPlace(fixture) && !HasDirection(fixture); })),
      fixturesWithDirection(FixturesWhere(HasDirection))
{
    // Seeds the engine's global generator too, before the board is built, so that draws made
    // through it also repeat.
    Engine::Random::Seed(static_cast<uint64_t>(seed));
    const BoardPicture picture = DrawBoard();
    table.emplace(picture, DrawSetup(seed));
}

/// A row of spawners over nine rows of nine, with room for a cloud on the right.
BoardPicture RandomLevel::DrawBoard()
{
    const int clutter = Pick(std::array{0, 10, 25, 50});
    // The spawners are row 0, so the nine rows below have y from 1 to 9, and rows[y][x] matches
    // the positions in AddStructures.
    BoardPicture::Words rows(1, std::vector<std::string>(SIZE, "v"));
    for (int y = 1; y <= SIZE; ++y) {
        rows.emplace_back();
        std::generate_n(std::back_inserter(rows.back()), SIZE, [&] { return DrawCell(clutter); });
    }

    if (Chance(30)) {
        // Range leaves out its upper end, so the lane is row 1, 2 or 3.
        laneRow = random.Range(1, 4);
    }
    if (Chance(30)) {
        const int x = random.Range(1, SIZE - 1);
        // With x from 1 to 7 and y from 5 to 8, all four neighbours are inside the picture: 7 and
        // 8 reach column 8 and row 9. The topmost neighbour is in row 4 or lower, clear of the
        // lane.
        const int y = random.Range(5, SIZE);
        accordion = {x, y};
        rows[y][x] = ".:BlackHole";
        // The neighbours become missing cells, which is the room for the expansion by one that
        // AddStructures sets up in each direction.
        rows[y][x - 1] = rows[y][x + 1] = rows[y - 1][x] = rows[y + 1][x] = "_";
    }
    hasCloud = Chance(30);
    if (hasCloud) {
        // A tenth word puts a cell at x 9 in rows 2 and 3, the two positions that AddStructures
        // passes first to AddCloud.
        rows[2].push_back("?");
        rows[3].push_back("?");
    }
    return BoardPicture(std::move(rows));
}

std::string RandomLevel::DrawCell(int clutter)
{
    // Integer division: clutter 50 makes 16 percent of the draws special, 10 makes 3 percent, and
    // 0 gives a board of plain dealt cells. The piece is dropped again if the cell becomes a hole
    // or holds a fixture instead of a gem.
    const std::string piece = Chance(clutter / 3) ? Pick(SPECIAL_PIECES) : "?";
    if (!Chance(clutter)) {
        return piece;
    }
    const int kind = random.Range(0, 10);
    if (kind < 5) {
        return piece + ":" + Pick(fixturesUnderGems);
    }
    if (kind < 7) {
        return std::string(".:") + Pick(fixturesInsteadOfGems);
    }
    if (kind < 9) {
        // Drawn in a statement of its own because the operands of + have no fixed order of
        // evaluation, and two draws in one expression could swap places between compilers.
        const std::string fixture = Pick(fixturesWithDirection);
        return ".:" + fixture + Pick(std::string_view("^>v<"));
    }
    return "_";
}

BoardSetup RandomLevel::DrawSetup(int seed)
{
    const GoalItem goals[] = {Goal("CollectRed", 60), Goal("ReachScore", 30'000), Goal("ClearCrystals", 0),
                              Goal("ClearTargets", 0), Goal("CollectGems", 5'000)};
    // Braced initialisers are evaluated from left to right, so the draws keep their order. The
    // callback holds this, so the level must stay at its address until the board has called it.
    return {
        .Sequence = Pick(SEQUENCES),
        .Seed = seed,
        .Goals = {Pick(goals), Goal("CollectGreen", 40)},
        .Limits = {Chance(90) ? Limit("Moves", MOVES_ALLOWED) : Limit("Seconds", 30)},
        .HasAlchemy = Chance(15),
        .Prepare = [this](TestBoard& board) { AddStructures(board); },
    };
}

void RandomLevel::AddStructures(TestBoard& board)
{
    board.Actions.MaxFrames = Pick(std::array{0, 2, 6});
    board.Host.NoScramble = {Descriptors::dButterfly(), Descriptors::dBomb()};
    board.Board.MoveFinder().ForceFlushes(Chance(70));

    if (laneRow) {
        std::vector<Position> track;
        for (int x = 0; x < SIZE; ++x) {
            track.push_back({x, *laneRow});
        }
        board.AddLane(track);
    }
    if (accordion) {
        board.At(*accordion)
            ->Fixture->InitializeAccordion({
                .LeftExpansion = 1,
                .RightExpansion = 1,
                .UpExpansion = 1,
                .DownExpansion = 1,
                .IsAutomagic = true,
                .MovesPerExpansion = 2,
                .MovesPerContraction = 3,
                .StateExpanded = Chance(50),
            });
    }
    if (hasCloud) {
        board.AddCloud({{SIZE, 2}, {SIZE, 3}}, {{SIZE, 2}, {SIZE, 6}, {-1, 4}});
    }
    const auto hasRoomForPortal = [&board](Position at) { return board.At(at) && !board.At(at)->IsPortal; };
    // Half of the levels get no portals. The number counts tries: a pair that is equal, lies on a
    // hole or meets an existing portal is skipped, not drawn again.
    for (int portals = Pick(std::array{0, 0, 1, 3}); portals > 0; --portals) {
        const Position entrance = AnyPosition();
        const Position exit = AnyPosition();
        if (entrance != exit && hasRoomForPortal(entrance) && hasRoomForPortal(exit)) {
            board.AddPortal(entrance, exit);
        }
    }
    if (Chance(30)) {
        std::vector<Position> nests{{0, SIZE}, {3, SIZE}, {7, SIZE}};
        // A nest in the bottom row may have been drawn as a hole, where At gives null.
        std::erase_if(nests, [&board](Position nest) { return !board.At(nest); });
        board.AddPlacer(nests, "FiveButterfliesSequence");
    }
}

// Covers x 0 to 8 and y 1 to 9, which leaves out the spawners and the cloud's extra column. The
// position may still be a hole.
Position RandomLevel::AnyPosition()
{
    return {random.Range(0, SIZE), random.Range(1, SIZE + 1)};
}

int RandomLevel::Play()
{
    int moves = 0;
    for (; moves < MAX_MOVES_TRIED && !table->Game().Halted(); ++moves) {
        Move();
        // A quarter of the turns go on after 1 to 11 frames, so the next move can meet a board
        // that is still busy. The Settle after the loop finishes what is left.
        if (Chance(25)) {
            table->Frames(random.Range(1, 12));
        } else {
            table->Settle();
        }
    }
    table->Settle();
    return moves;
}

void RandomLevel::Move()
{
    // Of 100 turns about 10 are boosts, 6 touches, 29 random swaps and 55 moves that FindMove
    // suggests. If it finds none, the turn passes without action.
    const int kind = random.Range(0, 100);
    if (kind < 10) {
        UseBoost();
    } else if (kind < 16) {
        TouchElement(AnyCell());
    } else if (kind < 45) {
        SwapAtRandom();
    } else if (const std::optional<PossibleMove> move = table->FindMove()) {
        table->BeginSwap(move->A(), move->B());
    }
}

void RandomLevel::SwapAtRandom()
{
    // Fixtures are where the unusual swaps are.
    const CellList withFixture = CellsWhere(table->Board.ActiveCells(), &ModelCell::Fixture);
    // The emptiness test comes first, so Pick never gets an empty list here, and no chance is
    // drawn when there is no fixture.
    ModelCell* cell = !withFixture.empty() && Chance(50) ? Pick(withFixture) : AnyCell();
    ModelCell* neighbor = cell->GetNeighborInDirection(random.Range(0, Direction::STRAIGHT_COUNT));
    // At the edge or beside a hole there may be no neighbour, and spawners are left out. Whether
    // the swap makes a match is not asked.
    if (neighbor && !neighbor->IsSpawner()) {
        table->BeginSwap(neighbor, cell);
    }
}

void RandomLevel::UseBoost()
{
    ModelBoard& board = table->Board;
    ModelCell* cell = AnyCell();
    // Computed once for the boosts that need a bare piece. It still holds when one runs, since the
    // chosen boost is called right below, before the board has moved on.
    const bool isOpen = cell->Piece && !cell->Fixture;
    const std::function<void()> boosts[] = {
        [&] { board.HammerBoostCommand(cell); },
        [&] { board.MegaHammerBoostCommand(cell); },
        [&] { board.ScrambleCommand(table->Host.NoScramble, true); },
        [&] { board.MicroScrambleCommand(cell, table->Host.NoScramble); },
        [&] {
            board.DetonatorCommand({Descriptors::dFlameGem(), Descriptors::dStarGem(), Descriptors::dHyperCube()});
        },
        [&] { board.ButterflyMagnetCommand(1); },
        [&] { board.TimeMachineCommand(); },
        [&] { board.ReverseShuffleDirectionCommand(); },
        [&] { board.EnqueueHyperCube(); },
        [&] { board.DestroyFixturesByDescriptorCommand(Descriptors::dDirt()); },
        [&] {
            board.DropAppendDescriptors = {{Descriptors::dRed(), Descriptors::dMoustache()}};
        },
        [&] {
            if (isOpen && cell->Piece->HasColor) {
                board.AppendDescriptorCommand(cell, Descriptors::dStarGem());
            }
        },
        [&] {
            if (isOpen) {
                board.PlaceCommand(cell, BoardPicture::PieceFor("H"));
            }
        },
        [&] {
            if (isOpen) {
                board.PlaceFixturesCommand({cell}, &Rule<FixtureDefinition>("Crystal2"));
            }
        },
        [&] { SwapCells(cell); },
    };
    // About a third go to the super boosts; the others share the rest evenly, and one whose
    // condition fails does nothing.
    if (Chance(35)) {
        UseSuperBoost(cell);
    } else {
        Pick(boosts)();
    }
}

void RandomLevel::UseSuperBoost(ModelCell* cell)
{
    using Boost = PowerUpRatio::BoostEnum;
    ModelBoard& board = table->Board;
    ModelGame* game = &table->Game();
    const DescriptorArray& spared = table->Host.NoScramble;
    const std::function<void()> boosts[] = {
        [&] { board.BlazingSteedCommand(game, spared, true); },
        [&] {
            board.StarwhalCommand(game, {{spared, true}, 4, Descriptors::dStarGem(), 0.1f});
        },
        [&] { board.RainDeerCommand(game, spared, true); },
        [&] { board.PhoenixGemCommand(game, 4); },
        [&] {
            board.MysteryGemCommand(game, spared, {{Boost::StarGem, 1}, {Boost::HyperCube, 1}, {Boost::DarkCube, 1}});
        },
        [&] { board.WildBullCommand(game, cell); },
    };
    Pick(boosts)();
}

// A rocket or cannon is turned; any other cell leads to the cloud, if the level has one. The cell
// is not used again after Settle, during which the board may change.
void RandomLevel::TouchElement(ModelCell* cell)
{
    ModelBoard& board = table->Board;
    if (cell->Fixture && (cell->Fixture->IsRocket || cell->Fixture->IsCannon)) {
        board.CommandFactory().RotateRocket(cell->Fixture)->Submit();
    } else if (hasCloud) {
        // A cloud can only be picked up from a board at rest.
        table->Settle();
        board.AnchorDragGroupCommand(board.DragCellGroups().front(), Pick(board.DragCellAnchors()));
    }
}

// Swaps two cells only if neither can move, be destroyed, is a portal or holds an accordion.
// Otherwise, or when the same cell is drawn twice, nothing happens.
void RandomLevel::SwapCells(ModelCell* first)
{
    const auto isFixed = [](const ModelCell* cell) {
        return !cell->Moveable && !cell->Destructable && !cell->IsPortal &&
               !(cell->Fixture && cell->Fixture->IsAccordion());
    };
    ModelCell* second = AnyCell();
    if (first != second && isFixed(first) && isFixed(second)) {
        table->Board.SwapCellsCommand({first, second});
    }
}

ModelCell* RandomLevel::AnyCell()
{
    // Pick needs a list with something in it, so the board must have an active cell that is not a
    // spawner.
    return Pick(CellsWhere(table->Board.ActiveCells(), std::not_fn(&ModelCell::IsSpawner)));
}

} // namespace Testing
