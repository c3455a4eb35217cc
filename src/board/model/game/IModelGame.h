#pragma once

#include "board/model/ModelFwd.h"
#include "engine/core/Event.h"

namespace Tessarine {
struct GoalItem;
struct LimitItem;
} // namespace Tessarine

namespace Tessarine::Model {

/// A level in play, as the rest of the application sees it.
class IGame {
public:
    virtual ~IGame() = default;

    /// Null for a board that belongs to no level.
    virtual const LevelDescription* Level() const = 0;
    /// Goes on playing a lost game, after a purchase at the point of loss.
    virtual void ResetFromPOLPurchase() = 0;
};

/// The game as its goals and limits see it.
class IModelGame : public IGame, public Engine::Tracked {
public:
    /// How a game ended. `Loss` is null for a win, `Participants` empty for a loss.
    struct Outcome {
        IBoardEvent* Why;
        CellSpan Participants;
        const LossDescription* Loss;
        int Score;
        const LevelDescription* Level;
        const std::vector<GoalItem>& Goals;
        const std::vector<LimitItem>& Limits;
    };

    virtual FixtureList TakeFixtureCensus(const Descriptor* withDescriptor) const = 0;
    virtual PieceList TakePieceCensus(const Descriptor* withDescriptor) const = 0;
    virtual CellList TakeAlchemyCensus(const std::vector<AlchemyStateDescription>& states) const = 0;

    virtual void BeginGoal(GoalDescription* goal, int current, int target) = 0;
    virtual void BeginLimit(LimitDescription* limit, int current, int target) = 0;
    virtual void UpdateGoal(GoalDescription* goal, int delta, IBoardEvent* why, bool complete) = 0;
    virtual void UpdateLimit(LimitDescription* limit, int delta, IBoardEvent* why, bool warn) = 0;
    virtual void UpdateLimitTarget(LimitDescription* limit, int delta, IBoardEvent* why, bool warn) = 0;

    /// Each goal calls this once, and later one of the next two when it is met.
    virtual void HoldForWin() = 0;
    virtual void WinGame(GoalDescription* goal, IBoardEvent* why, CellSpan participants) = 0;
    /// The goal is met, but play goes on until a limit runs out.
    virtual void PendingWinGame(GoalDescription* goal, IBoardEvent* why, CellSpan participants) = 0;
    /// A limit has run out. The outcome is decided when the board has settled.
    virtual void LoseGame(const LossDescription* loss, bool wantLastHurrah, IBoardEvent* why) = 0;

    virtual void IncrementScore(int points, IBoardEvent* why, CellSpan participants) = 0;
    /// What is left of the first limit; 0 without limits.
    virtual int GetLimitRemaining() const = 0;
    virtual int ScoreForMovesLeft() const = 0;
    virtual int ScoreForSecondsLeft() const = 0;

    /// (whole seconds of game time)
    Engine::Event<int> OnTimeChanged;
    /// (moves used, why)
    Engine::Event<int, IBoardEvent*> OnMovesChanged;
    Engine::Event<ModelPiece*, ModelCell*, IBoardEvent*> OnPieceDestroyed;
    Engine::Event<ModelCell*, const DescriptorSet&, ModelPiece*, IBoardEvent*> OnDestroyPieceDescriptors;
    Engine::Event<ModelFixture*, ModelCell*, IBoardEvent*> OnFixtureDestroyed;
    Engine::Event<ModelFixture*, IBoardEvent*> OnFixtureDescriptorDirty;
    Engine::Event<ModelPiece*, IBoardEvent*> OnPieceDescriptorDirty;
    /// (new score, why, participants); also raised after every move, whether it scored or not.
    Engine::Event<int, IBoardEvent*, CellSpan> OnModelScoreChanged;
    Engine::Event<const Outcome&> OnWinGame;
    Engine::Event<const Outcome&> OnLoseGame;
    Engine::Event<> OnNoMovesRemaining;
    /// (success, cell A, cell B)
    Engine::Event<bool, ModelCell*, ModelCell*> OnSwap;
};

/// The copy of the game's state that the player sees, which follows the model as the feedback plays.
class IGameStateProxy {
public:
    virtual ~IGameStateProxy() = default;

    virtual void BeginScore(int startScore) = 0;
    virtual void BeginGoal(GoalDescription* goal, int current, int target) = 0;
    virtual void BeginLimit(LimitDescription* limit, int current, int target) = 0;
    virtual void EndScore(int finalScore) = 0;
};

/// The level's clock.
class ITimeProvider {
public:
    /// Raised with each new whole second of game time, after the board's update of that frame.
    Engine::Event<int> OnGameTimeChanged;
};

} // namespace Tessarine::Model
