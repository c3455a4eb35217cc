#pragma once

#include "app/GameFwd.h"

#include <string>

// Events about what the player does and achieves.

namespace Tessarine::Events {

/// The player has confirmed the start of a level.
struct PlayLevelClicked {
    LevelDescription* levelDescription = nullptr;
};

/// The moves of the level in play have changed.
struct MovesRemainingChanged {
    int MovesRemaining = 0;
    int MaxMoves = 0;
    bool ShouldWarn = false;
};

/// Points are to be added to the score.
struct IncrementScore {
    int Amount = 0;
};

/// A level is certain to be won, though its score is not final.
struct PlayerWonLevelDecided {
    std::string LevelKey;
    int LevelIndex = 0;
    bool PreviouslyWon = false;
};

/// A win was recorded in the player's progress.
struct PlayerWonLevel {
    std::string LevelKey;
    int LevelIndex = 0;
    int Score = 0;
    int Stars = 0;
    bool PreviouslyWon = false;
    int NewStarsAwarded = 0;
};

/// The player has left a level without finishing it.
struct PlayerQuitLevel {
    LevelDescription* Level = nullptr;
};

/// A lost level can no longer be continued.
struct LossIsFinal {};

/// A star has flown from a map node to the player's total.
struct StarTotalAnimateUpdate {};

/// A stat has completed a tier of an achievement.
struct AchievementTierCompleted {
    IAchievement* achievement = nullptr;
};

/// The device goes on as another account, or as the guest that it is without one. Nothing has been sent for them yet.
struct PlayerIDChanged {};

/// Cloud data has replaced the local data: whatever shows progress or inventory must refresh.
struct NetworkDataLoaded {};

/// A use of the interface that telemetry records.
struct UIBehavior {
    std::string Source;
    std::string Subtype;
    std::string Subtype2;
    std::string EventType;
};

} // namespace Tessarine::Events
