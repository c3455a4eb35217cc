/*
 * Builds a playable board from a picture made of words and drives it frame by frame without a
 * window. The constructor lays cells, pieces and fixtures, lets the setup add structures, starts a
 * game or a bare fill, and plays until nothing moves. A test then swaps pieces, settles and reads
 * the board back as a picture. Settling ties it together: that is where a watched board is checked
 * for agreement between the model and the shadow view. Failures throw, with the picture of the
 * board in the message.
 */
#include "support/board/TestBoard.h"

#include "board/model/GameElementParameters.h"
#include "board/model/damage/AutoMatchList.h"
#include "board/model/matching/MatchScoreList.h"
#include "board/model/spawning/FixtureDefinition.h"
#include "board/model/spawning/SpawnPaletteSequence.h"
#include "board/model/structures/CloudNodeCollection.h"
#include "board/model/structures/ModelPiecePlacer.h"
#include "board/model/structures/ShuffleNodeCollection.h"
#include "board/transitions/boosts/BoostTargets.h"
#include "content/levels/GoalDescription.h"
#include "content/levels/LimitDescription.h"
#include "support/board/RuleAssets.h"

#include <fmt/format.h>
#include <stdexcept>

namespace Testing {

using namespace Tessarine::Model;

namespace {

constexpr int FRAMES_PER_SECOND = 60;
constexpr int SCORE_PER_MOVE_LEFT = 250;
constexpr int SCORE_PER_SECOND_LEFT = 50;

/// More than the move finder needs for any board, twice over.
constexpr int MAX_FRAMES_TO_FIND_MOVE = 300;

const AutoMatchList& SpecialSwaps()
{
    return Rule<AutoMatchList>(AutoMatchList::ResourceFile);
}

std::string DescribeWaiting(const ActionScheduler& scheduler)
{
    std::string kinds;
    for (const IBoardEvent* event : scheduler.OutstandingBoardEvents()) {
        // A cast across the action, from its event side to its report side. Events without a
        // report give null and add nothing to the text.
        const auto* action = dynamic_cast<const StandInReport*>(event);
        if (action && !action->Obstacle().empty()) {
            return fmt::format(": {} waits for {}", action->Kind, action->Obstacle());
        }
        kinds += action ? fmt::format(" {}", action->Kind) : "";
    }
    return kinds.empty() ? "" : "; waiting:" + kinds;
}

} // namespace

GoalItem Goal(std::string_view name, int value)
{
    return {&Rule<GoalDescription>(name), value};
}

LimitItem Limit(std::string_view name, int value)
{
    return {&Rule<LimitDescription>(name), value};
}

TestBoard::ScriptedSpawner::ScriptedSpawner(const BoardPicture& script)
{
    for (const std::vector<std::string>& row : script.Rows) {
        std::ranges::transform(row, std::back_inserter(pieces), &BoardPicture::PieceFor);
    }
}

// Deals the script in order and then repeats its last piece: A B C gives A, B, C, C and so on. The
// script must hold at least one piece.
const ISpawnablePiece* TestBoard::ScriptedSpawner::GeneratePiece(IRandoms&)
{
    const ISpawnablePiece* piece = pieces.front();
    if (pieces.size() > 1) {
        pieces.pop_front();
    }
    return piece;
}

// The wanted descriptors are ignored, so that the script alone decides what comes.
const ISpawnablePiece* TestBoard::ScriptedSpawner::GenerateMatchingPiece(IRandoms& randoms, const DescriptorList&)
{
    return GeneratePiece(randoms);
}

// When this returns, the board is filled and at rest. A board that does not settle, or a watched
// one that is inconsistent, throws from here.
TestBoard::TestBoard(const BoardPicture& picture, const BoardSetup& setup)
    : setup(setup), script(setup.Spawns),
      spawner(setup.Sequence ? static_cast<IPieceSpawner&>(Rule<SpawnPaletteSequence>(setup.Sequence)) : script),
      randoms(setup.Seed), shadow(setup.IsWatched), moveScorer(matchMaker, SpecialSwaps()),
      Scheduler(arena, Host, [] { return 0.0; }), Board({
                                                      .Memory = arena,
                                                      .Host = Host,
                                                      .ActionFactory = Actions,
                                                      .BlingActionFactory = Feedback,
                                                      .SwapEvaluator = SpecialSwaps(),
                                                      .MatchScorer = Rule<MatchScoreList>(MatchScoreList::ResourceFile),
                                                      .MatchMaker = matchMaker,
                                                      .MatchCheckerFactory = checkers,
                                                      .EffectFactory = effects,
                                                      .SpawnSequencer = dynamic_cast<ISequencer&>(spawner),
                                                      .SpawnInjector = nullptr,
                                                      .MoveFinder = moveFinder,
                                                      .Randoms = randoms,
                                                      .LuckModel = Host,
                                                      .MoveChooser = moveChooser,
                                                  })
{
    effects.HyperCube = BoardPicture::PieceFor("H");
    effects.DarkCube = BoardPicture::PieceFor("K");
    Host.Animal = &effects.Effect;
    Actions.OnNewPiece = [this](ModelPiece* piece) { WatchCountdown(piece); };
    // Added before the game begins, so pieces destroyed during the first settling count too. On an
    // unwatched board the list stays empty.
    if (setup.IsWatched) {
        Board.OnPieceDestroyed.Add(this, &TestBoard::OnPieceDestroyed);
    }

    for (int y = 0; y < std::ssize(picture.Rows); ++y) {
        for (int x = 0; x < std::ssize(picture.Rows[y]); ++x) {
            AddCell({x, y}, picture.Rows[y][x]);
        }
    }
    // The cells exist by now, so the setup can look them up to add portals, lanes, clouds and
    // placers, and nothing has been filled yet.
    if (setup.Prepare) {
        setup.Prepare(*this);
    }
    BeginGame();
    Settle();
}

void TestBoard::AddCell(Position position, std::string_view word)
{
    if (word == "_") {
        return;
    }
    // The part before the colon is the piece, the part after it the fixture. Without a colon the
    // whole word is the piece, as a substring up to npos runs to the end.
    const std::size_t colon = word.find(':');
    const std::string_view held = word.substr(0, colon);
    // Spawner cells, written v, take no part in alchemy.
    const bool isLead = setup.HasAlchemy && held != "v";
    auto* cell = arena.New<ModelCell>(ModelCellParameters{
        .CellName = fmt::format("{},{}", position.X, position.Y),
        .X = position.X,
        .Y = position.Y,
        .Spawner = held == "v" ? &spawner : nullptr,
        .RandomSource = &randoms,
        .Board = &Board,
        .AlchemyState = isLead ? AlchemyStateDescription::Clear : AlchemyStateDescription::Disabled,
        .BlockInitialSpawn = held == ".",
    });
    Board.AttachCell(cell);
    AddPiece(cell, held);
    if (colon != std::string_view::npos) {
        AddFixture(cell, word.substr(colon + 1));
    }
}

void TestBoard::AddPiece(ModelCell* cell, std::string_view word)
{
    const ISpawnablePiece* spawnable = BoardPicture::PieceFor(word);
    if (!spawnable) {
        return;
    }
    auto* piece = arena.New<ModelPiece>(*spawnable);
    if (piece->IsDaBomb) {
        // The count follows the first character: if the rest of the word is 12, the sequencer gets
        // 12. A word without a number there makes stoi throw.
        piece->Sequencer = std::make_unique<BombModelSequencer>(std::stoi(std::string(word.substr(1))));
    }
    cell->AttachPiece(piece);
    piece->Init(Board, nullptr, Board.MoveStamp());
    // Pieces of the picture do not come through the action factory, so the shadow view and the
    // countdown are told by hand. Otherwise the consistency check would find a piece here that the
    // view lacks.
    shadow.Show(piece, cell);
    WatchCountdown(piece);
}

void TestBoard::AddFixture(ModelCell* cell, std::string_view word)
{
    // The position in this string is the orientation: ^ is 0, > is 1, v is 2 and < is 3. A word
    // such as abc> gives the name abc and orientation 1. A fixture name that itself ends in v
    // would lose that letter. The word must not be empty.
    const std::size_t orientation = std::string_view("^>v<").find(word.back());
    const bool points = orientation != std::string_view::npos;
    const std::string_view name = word.substr(0, word.size() - (points ? 1 : 0));

    auto* fixture = arena.New<ModelFixture>(Rule<FixtureDefinition>(name));
    fixture->Name = name;
    fixture->Orientation = points ? static_cast<int>(orientation) : 0;
    cell->AttachFixture(fixture);
    fixture->Init(Board, nullptr);
}

// A bomb only goes off when something shows its count.
void TestBoard::WatchCountdown(ModelPiece* piece)
{
    if (piece->Sequencer) {
        piece->Sequencer->OnCounterChanged.Add(this, &TestBoard::OnCountdown);
    }
}

void TestBoard::AddPortal(Position entrance, Position exit)
{
    const PortalParameters in{.Direction = Direction::Down};
    const PortalParameters::Point source{static_cast<float>(entrance.X), static_cast<float>(entrance.Y)};
    // The link is kept at the exit, whose destinations name the entrance; the entrance's own
    // parameters name no partner.
    const PortalParameters out{.Direction = Direction::Up, .IsDestination = true, .Destinations = {source}};
    At(entrance)->ConnectModelCell(entrance.X, entrance.Y, &in);
    At(exit)->ConnectModelCell(exit.X, exit.Y, &out);
}

void TestBoard::AddLane(const std::vector<Position>& track)
{
    std::vector<ShuffleNode*> nodes;
    for (const Position position : track) {
        nodes.push_back(arena.New<ShuffleNode>(At(position), position.X, position.Y, false, false, false));
    }
    for (std::size_t i = 0; i < nodes.size(); ++i) {
        // The modulo closes the ring: of three nodes, the last has index 2 and is followed by (2 +
        // 1) % 3 = 0. A single node follows itself.
        nodes[i]->Next = nodes[(i + 1) % nodes.size()];
        nodes[i]->Next->Prev = nodes[i];
    }
    Board.AttachShuffleGroup(arena.New<ShuffleNodeCollection>(nodes), 0);
}

CloudNodeCollection* TestBoard::AddCloud(const std::vector<Position>& cells, const std::vector<Position>& anchors)
{
    // The board may have anchors from earlier clouds. If there are two, the first new one gets
    // index 2, and the cloud is tied to that one below.
    const std::size_t firstAnchor = Board.DragCellAnchors().size();
    for (const Position anchor : anchors) {
        Board.AttachDragCellAnchor(arena.New<CloudNodeAnchor>(anchor.X, anchor.Y));
    }

    auto* cloud = arena.New<CloudNodeCollection>(Host);
    for (ModelCell* cell : CellsAt(cells)) {
        // Nodes are placed relative to the first anchor: with an anchor at (3, 3), the cell (4, 3)
        // gets the offset (1, 0). So there must be an anchor, and a cell at each position.
        cloud->Nodes.push_back(arena.New<CloudNode>(*cloud, cell, cell->X - anchors[0].X, cell->Y - anchors[0].Y));
    }
    Board.AttachDragCellGroup(cloud);
    cloud->AnchorTo(Board.DragCellAnchors()[firstAnchor]);
    return cloud;
}

void TestBoard::AddPlacer(const std::vector<Position>& cells, std::string_view sequence)
{
    auto& hatchery = Rule<SpawnPaletteSequence>(sequence);
    // Reset before the placer gets it, so that the sequence starts with this board's randoms.
    hatchery.Reset(randoms, nullptr);
    Board.AttachPiecePlacer(
        arena.New<ModelPiecePlacer>(commandFactory, CellsAt(cells), hatchery, hatchery, randoms, false));
}

// A goal or a limit is enough to get a game. Without one, the board is filled directly, and later
// swaps go straight to it as well.
void TestBoard::BeginGame()
{
    if (setup.HasGame || !setup.Goals.empty() || !setup.Limits.empty()) {
        game.emplace(Host, nullptr, Board, Host, setup.Goals, setup.Limits, Host.NoScramble, SCORE_PER_MOVE_LEFT,
                     SCORE_PER_SECOND_LEFT);
        game->BoardBeginGame();
    } else {
        Board.FillBoardCommand();
        Board.PreGameCommand();
    }
}

ModelCell* TestBoard::At(Position position) const
{
    // A box of one cell. Positions outside the board and holes in it give null.
    const CellList cells = Board.QueryBox(position.X, position.X, position.Y, position.Y);
    return cells.empty() ? nullptr : cells.front();
}

// Keeps the order of the positions and leaves null where there is no cell, so both lists have the
// same length.
CellList TestBoard::CellsAt(const std::vector<Position>& positions) const
{
    CellList cells;
    std::ranges::transform(positions, std::back_inserter(cells), [this](Position position) { return At(position); });
    return cells;
}

void TestBoard::Swap(Position from, Position to)
{
    if (!BeginSwap(At(from), At(to))) {
        Fail("The swap was refused");
    }
    Settle();
}

bool TestBoard::BeginSwap(ModelCell* from, ModelCell* to)
{
    if (game) {
        return game->BoardSwapCommand(from, to);
    }
    // No game is there to count the move, so the callback reports it as complete, but only if the
    // swap used one up.
    return Board.SwapCommand(from, to, true, [this](bool, bool moveConsumed, ModelCell*, ModelCell*, IBoardEvent*) {
        if (moveConsumed) {
            Board.NotifyMoveComplete();
        }
    });
}

// Feedback comes last, so that it sees the events that the scheduler and the board finished in
// this same frame.
void TestBoard::Frame()
{
    Scheduler.BeginFrame();
    Scheduler.Update(1.0f / FRAMES_PER_SECOND);
    Board.Update();
    Feedback.Update();
    // The host hears whole seconds only: 1 at frame 60, 2 at frame 120.
    if (++frames % FRAMES_PER_SECOND == 0) {
        Host.OnGameTimeChanged(frames / FRAMES_PER_SECOND);
    }
}

void TestBoard::Frames(int count)
{
    for (int frame = 0; frame < count; ++frame) {
        Frame();
    }
}

bool TestBoard::IsSettled() const
{
    // A paused board counts as resting even with commands pending. The scheduler and the feedback
    // must have run dry in either case.
    const bool modelRests = Board.IsPaused() || (Board.IsIdled() && !Board.HasPendingCommands());
    return modelRests && Scheduler.IsDrained() && Feedback.IsDrained();
}

void TestBoard::Settle()
{
    for (int frame = 0; !IsSettled(); ++frame) {
        // Reached after that many frames have been played without rest. A board that is settled
        // from the start plays none.
        if (frame == MAX_FRAMES_TO_SETTLE) {
            Fail("The board does not settle" + DescribeWaiting(Scheduler));
        }
        Frame();
    }
    if (setup.IsWatched) {
        CheckConsistency();
    }
}

// The hint arrives through the feedback, so this settles and plays one more frame until it is
// there. A hint that is already present is returned after the first settling. Gives nothing when
// the game has halted or the frames run out.
std::optional<PossibleMove> TestBoard::FindMove()
{
    for (int frame = 0; frame < MAX_FRAMES_TO_FIND_MOVE && !(game && game->Halted()); ++frame) {
        Settle();
        if (Feedback.Hint) {
            return Feedback.Hint;
        }
        Frame();
    }
    return std::nullopt;
}

// Holds for a board at rest only: while actions run, reservations are normal and the view lags
// behind the model.
void TestBoard::CheckConsistency() const
{
    std::size_t pieces = 0;
    for (const ModelCell* cell : Board.ActiveCells()) {
        const auto check = [&](bool holds, std::string_view problem) {
            if (!holds) {
                Fail(fmt::format("At ({}, {}) {}", cell->X, cell->Y, problem));
            }
        };
        check(!cell->Piece || cell->Piece->Owner == cell, "is a piece that belongs to another cell");
        check(!cell->Fixture || cell->Fixture->Owner == cell, "is a fixture that belongs to another cell");
        check(!cell->IsBusy() && !(cell->Piece && cell->Piece->IsBusy()), "a reservation is left");
        check(shadow.PieceIn(cell) == cell->Piece, "the view would show another piece than the model holds");
        pieces += cell->Piece ? 1 : 0;
    }
    // The loop above looks at active cells and misses a piece shown anywhere else. The totals
    // catch it: 8 pieces in the cells but 9 shown is a failure.
    if (shadow.ShownPieces() != pieces) {
        Fail("The view would show a piece that is no longer on the board");
    }
}

void TestBoard::Fail(std::string_view problem) const
{
    throw std::runtime_error(fmt::format("{}:{}", problem, Picture().Text()));
}

void TestBoard::OnPieceDestroyed(ModelPiece*, ModelCell* where, IBoardEvent*)
{
    destroyed.push_back({where->X, where->Y});
}

BoardPicture TestBoard::Picture() const
{
    return Draw(&BoardPicture::WordFor);
}

// Marks each cell where at least one piece was destroyed since the board was built; several at one
// place still give a single star.
BoardPicture TestBoard::Destroyed() const
{
    return Draw([this](const ModelCell& cell) {
        return std::ranges::count(destroyed, Position{cell.X, cell.Y}) > 0 ? "*" : ".";
    });
}

BoardPicture TestBoard::Draw(const std::function<std::string(const ModelCell&)>& word) const
{
    // The picture is cut to the bounds. With MinX 1 and MaxX 3 a row has three words, and a cell
    // with X 1 fills the first. Gaps keep the word that AddCell skips.
    const GridBounds bounds(0, 0, Board.ActiveCells());
    const std::vector<std::string> emptyRow(bounds.MaxX - bounds.MinX + 1, "_");
    BoardPicture::Words rows(bounds.MaxY - bounds.MinY + 1, emptyRow);
    for (const ModelCell* cell : Board.ActiveCells()) {
        rows[cell->Y - bounds.MinY][cell->X - bounds.MinX] = word(*cell);
    }
    return BoardPicture(std::move(rows));
}

int TestBoard::CountRecorded(std::string_view kind) const
{
    // Compares the text of the kinds. On an unwatched board nothing is recorded, so the count is
    // 0.
    return static_cast<int>(std::ranges::count(Actions.Recorded, kind));
}

} // namespace Testing
