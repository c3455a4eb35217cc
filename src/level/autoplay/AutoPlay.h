#pragma once

#include "board/model/moves/MoveChooser.h"
#include "board/view/ViewFwd.h"
#include "engine/scene/Component.h"
#include "level/autoplay/TargetSets.h"

#include <optional>

namespace Tessarine {

/// An unattended player, for testing. In a level it makes the best move, drags clouds and uses the boosts it owns;
/// everywhere it presses what carries an `AutoPlayTarget`.
class AutoPlay : public Engine::Component {
public:
    static constexpr std::string_view RESOURCE_NAME = "Tessarine/Prefabs/AutoPlay";
    static constexpr float TimeBetweenSimulatedClicks = 1;

    static void Describe(Engine::Fields<AutoPlay>& fields);

    /// False while it is not enabled.
    static Engine::Handle<AutoPlay> Instance();
    static bool IsAutoPlayEnabled() { return static_cast<bool>(Instance()); }
    /// Does nothing without an application root. Unless it stops when a game ends, it goes on from level to level.
    static void EnableAutoPlay(bool stopWhenGameEnds, bool addBoostsBasedOnDifficulty = false);
    static void DisableAutoPlay();

    void RegisterTarget(AutoPlayTarget& target);
    void UnregisterTarget(AutoPlayTarget& target) { targetSets.Remove(target); }

    /// Which of the moves on the board it makes.
    Model::MoveChooser::Mode PickMode = Model::MoveChooser::Mode::BestPick;
    /// How long it thinks before a move, on average, beginning when the board has come to rest. With none it makes a
    /// move as soon as it is hinted at, or a moment later.
    float ThinkingSeconds = 0;

    int Wins = 0;
    int Losses = 0;

private:
    struct Hint {
        View::CellHandle CellA;
        View::CellHandle CellB;
    };

    void OnFirstRun() override;
    void OnApplicationQuit() override;
    void OnDestroy() override;

    Engine::Routine AnnounceWhenInitialized();
    Engine::Routine Play();
    void ClickAutoPlayTarget();
    Engine::Routine SkipTutorialStepsThatWait();

    void ConnectBoard(Engine::Handle<View::ViewBoard> board);
    void DisconnectBoard();
    void HandleOnWinGame();
    void HandleOnLoseGame(LossDescription* reason);
    void EndGame();
    Engine::Routine ReturnToMap();

    void HandleOnHint(View::CellHandle cellA, View::CellHandle cellB);
    void ReadHintFromBoard();
    void RestartMoveWatchdog();
    Engine::Routine MoveWatchdog();
    bool IsReadyToMove() const;
    float GetTimeTillMove() const;
    Engine::Routine Swap(Hint hint);

    float GetTimeTillNextCloudMove() const;
    Engine::Routine DragCloud();
    void DropCloud();
    float GetTimeTillNextBoostMoveTry() const;
    Engine::Routine TryBoost();

    float TimeBetweenBoosts = 10;
    float TimeBetweenBoostsAlmostOutOfMoves = 4;
    bool DontDestroy = false;
    bool EnableCloudMovements = true;
    float TimeBetweenCloudMoves = 4;

    bool StopWhenGameEnds = false;
    bool AddBoostsBasedOnDifficulty = false;
    TargetSets targetSets;
    double LastSimulatedClickTime = 0;
    Engine::Handle<View::ViewBoard> Board;
    std::optional<Hint> CurrentHint;
    Engine::Handle<View::CellGroup> draggedCloud;
    Engine::RoutineHandle nextMove;
    Engine::RoutineHandle moveWatchdog;
    Engine::RoutineHandle exitRoutine;
};

} // namespace Tessarine
