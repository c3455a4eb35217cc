#pragma once

#include "engine/animation/Tween.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
class Animator;
class Button;
class Image;
class Label;
} // namespace Engine

namespace Tessarine {

/// Shows the player's lives on a beating heart, the time to the next one, and a button that offers more.
class LivesWidget : public Engine::Component {
public:
    static void Describe(Engine::Fields<LivesWidget>& fields);

    /// The newest of the widgets that have run; false when there is none.
    static Engine::Handle<LivesWidget> LastInstance();

    void OnClick();
    /// Makes the next refresh time the heartbeat anew.
    void SetLivesDirty() { previousLifeCount = -1; }
    void DisableUpdates(bool disable);
    /// Even when it is enabled, the button shows only while there is room for a life.
    void EnableAddButton(bool enable);
    void PlayCollectAnimation();

private:
    void OnEnable() override;
    void OnFirstRun() override;
    void OnDisable() override;

    void ReadHalfTimeTunable();
    void HandleOnlineData(bool firstTime);
    Engine::Routine RefreshEverySecond();
    void Refresh();
    void ShowHeart(int lives, bool areInfinite);
    void Pulse(int lives);

    Engine::Handle<Engine::Image> HeartIcon;
    Engine::Handle<Engine::Image> InfiniteHeartIcon;
    Engine::Handle<Engine::Image> HalfTimeHeartIcon;
    Engine::Handle<Engine::SceneObject> HeartIconContainer;
    Engine::Handle<Engine::Label> LivesLabel;
    Engine::Handle<Engine::Label> TimeLabel;
    Engine::Handle<Engine::Button> GetMoreButton;
    /// Whether the heart turns grey when no life is left.
    bool controlHeartColor = true;
    /// Whether the life that was paid for the level in play still shows as held.
    bool countsLifeInPlay = true;
    Engine::Handle<Engine::Animator> CollectionAnimator;

    Engine::Tween livesScaleTween;
    Engine::RoutineHandle refreshRoutine;
    int previousLifeCount = -1;
    bool hasStarted = false;
    bool isAddButtonEnabled = true;
    bool usingHalfTimeHeart = false;
    bool updatesDisabled = false;
};

} // namespace Tessarine
