#pragma once

#include <functional>

#include "level/dialogs/LootAwards.h"
#include "ui/dialogs/Dialog.h"

namespace Engine {
class Label;
}

namespace Tessarine {

class LevelDescription;
class LossDescription;

/// The dialog at the end of a level, with its score and stars. What the player chooses happens once it has gone.
class GameOverDialog : public Dialog {
public:
    static void Describe(Engine::Fields<GameOverDialog>& fields);

    static ObjectHandle Create(ObjectHandle prefab, const std::string& titleText, int score,
                               const LootAwards& lootAwards, LossDescription* lossDescription);

    /// False while none is open.
    static Engine::Handle<GameOverDialog> Instance();

    virtual bool Won() const = 0;
    /// Known from the dialog's first frame on.
    int StarCount() const { return starCount; }
    const LootAwards& GetLootAwards() const { return lootAwards; }

    void CloseThenReturnToMap(bool won);
    void CloseThenCallback(std::function<void()> callback);
    static void ReturnToMap(bool won);

protected:
    void OnCreate() override;
    void OnFirstRun() override;
    void OnDestroy() override;

    /// Runs in the dialog's first frame, when the level is known.
    virtual void Initialize();

    /// Serves a button once any advertisement for the end of the level is over. Only the first press counts.
    void HandleButtonClickedWithAction(const std::function<void()>& action);

    /// Closes, and then plays the level again or, without a life, offers more.
    void ReplayLevel();

    LevelDescription* currentLevel = nullptr;
    LossDescription* lossReason = nullptr;

private:
    void ShowStars();
    /// Told by the intro of three stars. It lasts until the dialog has left.
    void Celebrate() { celebration->SetActive(true); }
    void ShowLeaderBoard() const;

    Engine::Handle<Engine::Label> scoreLabel;
    Engine::Handle<Engine::Label> titleLabel;
    Engine::Handle<Engine::Label> levelNumber;
    ObjectHandle replayButton;
    ObjectHandle leaderBoardWidget;
    ObjectHandle celebration;

    int score = 0;
    int starCount = 0;
    LootAwards lootAwards;
    std::function<void()> closeCallback;
    bool waitForFennix = false;
};

} // namespace Tessarine
