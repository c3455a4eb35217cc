#pragma once

#include "app/flow/ISceneNavigator.h"

namespace Tessarine {

/// Announces each scene change on the game-flow hub and hands the change itself to the UI shell.
class SceneNavigator : public ISceneNavigator {
public:
    static constexpr const char* LevelSelectSceneName = "IslandMapMain";
    static constexpr const char* GameSceneName = "GameScene";
    static constexpr const char* MainMenuSceneName = "MainMenu";

    IPlayer* FocusPlayer() const override { return focusPlayer; }
    bool IsOnMap() const override;
    LevelDescription* CurrentLevel() const override;
    LevelDescription* PendingLevel() const override { return ThePendingLevel; }
    int CurrentLevelIndex() const override;

    void GoToLevel(LevelDescription* level, bool useSimpleFade) override;
    void LoadLevel(const std::string& sceneName, bool useSimpleFade) override;
    void GoToMap() override;
    void GoToMainMenu() override;
    void GoToCinematic(Cinematic cinematic) override;

protected:
    /// `level` is null for every scene but the board's.
    virtual void ChangeScenes(const std::string& sceneName, LevelDescription* level, bool useSimpleFade);

private:
    void OnLifeSpent();
    void OnNoLifeToSpend();

    bool _useSimpleFade = false;
    IPlayer* focusPlayer = nullptr;
    LevelDescription* ThePendingLevel = nullptr;
    LevelDescription* TheCurrentLevel = nullptr;
};

} // namespace Tessarine
