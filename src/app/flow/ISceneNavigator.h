#pragma once

#include "app/GameFwd.h"
#include "engine/core/Event.h"

#include <string>

namespace Tessarine {

class IPlayer;

enum class Cinematic { None, IntroPage1, IntroPage2 };

/// Starts scene changes by intent, and knows the level being played.
class ISceneNavigator {
public:
    virtual ~ISceneNavigator() = default;

    /// The player that the map is to focus on; null for the local player.
    virtual IPlayer* FocusPlayer() const = 0;
    virtual bool IsOnMap() const = 0;
    /// Null on the map.
    virtual LevelDescription* CurrentLevel() const = 0;
    /// The level for which a life is being spent, or last was.
    virtual LevelDescription* PendingLevel() const = 0;
    /// The current level's index among all campaigns; -1 without one.
    virtual int CurrentLevelIndex() const = 0;

    /// Spends a life and enters the level, or raises OnLevelLoadFailed.
    virtual void GoToLevel(LevelDescription* level, bool useSimpleFade = false) = 0;
    /// Changes to any scene that is not a level.
    virtual void LoadLevel(const std::string& sceneName, bool useSimpleFade = false) = 0;
    virtual void GoToMap() = 0;
    virtual void GoToMainMenu() = 0;
    virtual void GoToCinematic(Cinematic cinematic) = 0;

    /// The player had no life to spend.
    Engine::Event<> OnLevelLoadFailed;
};

} // namespace Tessarine
