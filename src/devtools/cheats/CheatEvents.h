#pragma once

#include "app/platform/HardwareDevice.h"

#include <string>

namespace Tessarine {
class IncrementCounterOnCheat;
}

// What testers and test drivers ask of the game. AutoCompleteFUE and FakeCinematicTouchEvent are with the tutorial.

namespace Tessarine::Events {

/// The Hud shows or hides its cheat button.
struct ToggleCheatButton {};

/// The Hud opens or closes the cheat menu.
struct ToggleCheatMenuVisibility {};

/// The Hud closes the overlay that it holds.
struct ToggleMetricsCheat {
    bool isGemMetrics = false;
};

/// The Hud closes the overlay that it holds.
struct ToggleTarquelIdCheat {
    bool isTarquelIdCheat = true;
};

/// The map's constellation button counts its stars again.
struct CompleteConstellationCheat {};

/// The map's constellation button counts its stars again. The profile stays as it is.
struct ResetPlayerProfileCheat {
    bool SkipTutorialLevel = false;
};

/// Telemetry starts a new session.
struct ForceNewWendermoorSessionCheat {};

/// A running promotion adds one of its amounts to its counter.
struct ModifyPromotionCountEvent {
    int EventIndex = 0;
};

// The game does not act on the rest.

struct EventCheatActive {
    IncrementCounterOnCheat* cheatbehavior = nullptr;
};

struct FlushQueuedWendermoorDataCheat {};

struct SetWendermoorProtocolTypeCheat {
    enum class ProtocolType { Http, Https };

    ProtocolType Protocol = ProtocolType::Http;
};

struct WinGameCheat {
    bool Automation = false;
    int forcedStars = 0;
};

struct LoseGameCheat {
    bool Automation = false;
};

struct LoseGameWithZeroMovesCheat {
    bool Automation = false;
};

struct SetAutoPlayStateCheat {
    bool ShouldEnable = false;
    bool StopWhenGameEnds = false;
    bool AddBoostsBasedOnDifficulty = false;
};

struct ConsumeMoveCheat {
    int MovesToConsume = 0;
};

struct MinusOneMoveCheat {};
struct PlusOneMoveCheat {};
struct SetToOneMoveCheat {};

struct MinusPlayerLuckCheat {
    float LuckLoss = 0;
};

struct PlusPlayerLuckCheat {
    float LuckGain = 0;
};

struct LoseLivesCheat {
    int targetLives = 0;
};

struct SetZeroCoins {};
struct ReduceBoostTimersCheat {};
struct RemoveAllBoostsCheat {};

struct UnlockAllBoostsCheat {};
struct UnlockAllFeaturesCheat {};
struct UnlockAllHaloGemsCheat {};
struct UnlockAllLevelsCheat {};

struct UnlockBoostCheat {
    /// The boost's key.
    std::string boost;
};

struct UnlockUpToLevelIndexCheat {
    int LevelIndex = 0;
};

struct SetDeviceCapsCheat {
    Platform::HardwareDevice::DeviceCaps newCaps = Platform::HardwareDevice::DeviceCaps::Low;
};

} // namespace Tessarine::Events
