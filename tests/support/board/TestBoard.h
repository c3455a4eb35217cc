#pragma once

#include "board/model/Arena.h"
#include "board/model/ModelBoard.h"
#include "board/model/Randoms.h"
#include "board/model/game/ModelGame.h"
#include "board/model/matching/MatchMaker.h"
#include "board/model/moves/MoveChooser.h"
#include "board/model/moves/MoveFinder.h"
#include "board/model/moves/MoveScorer.h"
#include "board/model/spawning/IPieceSpawner.h"
#include "board/transitions/CommandFactory.h"
#include "board/transitions/TransitionFactory.h"
#include "content/levels/LevelDescription.h"
#include "support/board/BoardPicture.h"
#include "support/board/StandInActionFactory.h"
#include "support/board/StandInEffects.h"
#include "support/board/StandInFeedback.h"
#include "support/board/StandInHost.h"

#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace Testing {

class TestBoard;

/// A grid position; the first word of a picture is at (0, 0).
struct Position {
    int X = 0;
    int Y = 0;

    bool operator==(const Position&) const = default;
};

GoalItem Goal(std::string_view name, int value);
LimitItem Limit(std::string_view name, int value);

/// What a picture cannot say about a board.
struct BoardSetup {
    /// The pieces that the spawners give, in this order. The last word stands for all that follow: "." runs them dry.
    const char* Spawns = "x";
    /// The name of a spawn sequence to use instead.
    const char* Sequence = nullptr;
    int Seed = 1;

    /// Without a game nothing is counted, and a board without moves is left alone.
    bool HasGame = false;
    std::vector<GoalItem> Goals{};
    std::vector<LimitItem> Limits{};

    bool HasAlchemy = false;
    /// Checks the recorded work against a shadow of the view, and keeps a log of it.
    bool IsWatched = true;
    /// Adds portals, lanes and the like before the board starts.
    std::function<void(TestBoard&)> Prepare{};
};

/// A board drawn as a picture, played through the real scheduler and the game's own rule data, without a window.
class TestBoard : public Engine::Tracked {
    /// Gives the pieces of a script.
    class ScriptedSpawner final : public Model::IPieceSpawner, public Model::ISequencer {
    public:
        explicit ScriptedSpawner(const BoardPicture& script);

        const Model::ISpawnablePiece* GeneratePiece(Model::IRandoms&) override;
        const Model::ISpawnablePiece* GenerateMatchingPiece(Model::IRandoms& randoms, const DescriptorList&) override;
        void Reset(Model::IRandoms&, const ILuckValue*) override {}
        void AdvanceSequenceCount() override {}
        void EnqueuePiece(const Model::ISpawnablePiece* piece) override { pieces.push_front(piece); }

    private:
        std::deque<const Model::ISpawnablePiece*> pieces;
    };

public:
    static constexpr int MAX_FRAMES_TO_SETTLE = 20'000;

    /// Builds the board, begins the game and lets it settle.
    explicit TestBoard(const BoardPicture& picture, const BoardSetup& setup = {});

    // For `BoardSetup::Prepare`.
    /// What falls to the bottom of `entrance` comes out at the top of `exit`.
    void AddPortal(Position entrance, Position exit);
    /// Each cell moves to the next one's place, and the last to the first's.
    void AddLane(const std::vector<Position>& track);
    /// The cloud sits on the first anchor.
    Model::CloudNodeCollection* AddCloud(const std::vector<Position>& cells, const std::vector<Position>& anchors);
    void AddPlacer(const std::vector<Position>& cells, std::string_view sequence);

    Model::ModelCell* At(Position position) const;
    Model::ModelCell* At(int x, int y) const { return At({x, y}); }

    /// The player's swap, played until the board has settled.
    void Swap(Position from, Position to);

    /// Only submits it; false when it is refused.
    bool BeginSwap(Model::ModelCell* from, Model::ModelCell* to);

    void Frame();
    void Frames(int count);
    bool IsSettled() const;

    /// Plays until the model is idle and all its work has been shown. Throws, with a picture, when that takes too
    /// long or leaves the board inconsistent.
    void Settle();

    /// Plays until the board hints at a move, scrambling if it must; none when the game ends or nothing is hinted.
    std::optional<Model::PossibleMove> FindMove();

    BoardPicture Picture() const;

    /// The board's positions, with a star for each at which a piece has been destroyed.
    BoardPicture Destroyed() const;

    int CountRecorded(std::string_view kind) const;
    Model::ModelGame& Game() { return game.value(); }

private:
    BoardSetup setup;
    Model::Arena arena;
    ScriptedSpawner script;
    Model::IPieceSpawner& spawner;
    Model::Randoms randoms;
    ShadowView shadow;
    StandInEffects effects;
    Model::MatchCheckerFactory checkers;
    Model::MatchMaker matchMaker{checkers};
    Model::MoveScorer moveScorer;
    Model::MoveFinder moveFinder{moveScorer};
    Model::MoveChooser moveChooser{Model::MoveChooser::Mode::RandomPick};

public:
    StandInHost Host;
    ActionScheduler Scheduler;
    StandInActionFactory Actions{Scheduler, shadow, spawner, randoms};
    StandInFeedback Feedback{Scheduler};
    Model::ModelBoard Board;

private:
    void AddCell(Position position, std::string_view word);
    void AddPiece(Model::ModelCell* cell, std::string_view word);
    void AddFixture(Model::ModelCell* cell, std::string_view word);
    void WatchCountdown(Model::ModelPiece* piece);
    void OnCountdown(int /*count*/) {}
    void OnPieceDestroyed(Model::ModelPiece* piece, Model::ModelCell* where, IBoardEvent* why);
    void BeginGame();
    void CheckConsistency() const;
    [[noreturn]] void Fail(std::string_view problem) const;
    Model::CellList CellsAt(const std::vector<Position>& positions) const;
    BoardPicture Draw(const std::function<std::string(const Model::ModelCell&)>& word) const;

    Model::TransitionFactory transitionFactory{Board};
    Model::CommandFactory commandFactory{Board, Host};
    std::optional<Model::ModelGame> game;
    std::vector<Position> destroyed;
    int frames = 0;
};

} // namespace Testing
