#pragma once

#include "support/TutorialTest.h"

#include <optional>

namespace Testing {

/// The game that the benchmarks share, since a process can start it only once. Its player has won nearly every level
/// and has every feature.
class RunningGame : public Tessarine::TutorialTest {
public:
    RunningGame();

    /// Starts it the first time.
    static RunningGame& Instance();
    /// To be called before the program exits, while the singletons that the game uses are still there.
    static void Quit();

    static void StayFor(double seconds) { StepSeconds(seconds); }
    void GoToMap();
    static bool IsOnMap();
    /// Clears the stage for other benchmarks.
    static void LeaveStageEmpty();

    /// A full board with two hypercubes side by side, which swapping sets off.
    void FillBoard();
    void SetOffHypercubes();

    static void LeafThroughIslands();

    void OpenSky();
    static void WatchStarsFill();

    void OpenCharms();
    static void FlickThroughCharms();

private:
    static std::optional<RunningGame>& Game();

    void TestBody() override {}

    void Arrive();
};

} // namespace Testing
