// The parts of the map's crafting button.
#pragma once

#include "engine/animation/Easing.h"
#include "engine/scene/SceneObject.h"
#include "features/crafting/screens/CraftingSupport.h"

namespace Tessarine {

/// Keeps its object away until crafting is unlocked, or about to be.
class CraftingGate : public Engine::Component {
public:
    static void Describe(Engine::Fields<CraftingGate>& fields);

private:
    void OnCreate() override;
    void OnFirstRun() override { Refresh(); }
    void Refresh();

    /// The object shows from this level on in any case; 0 for never.
    int previewFromLevel = 0;
    Crafting::Listening listening;
};

/// A badge that shows while a finished craft waits, and no panel covers the map.
class EnableIfNewCraftingItemIsFinished : public Engine::Component {
public:
    static void Describe(Engine::Fields<EnableIfNewCraftingItemIsFinished>& fields);

    void CheckCraftingState(bool doTweens);

private:
    void OnFirstRun() override;

    template <class Event>
    void SetOn(bool& flag, bool value);
    void SetActivationState(bool doTweens);
    void SafeScale(float from, float to, float seconds, Engine::Ease ease);

    float tweenInTime = 4;
    Engine::Ease tweenInType = Engine::Ease::OutElastic;
    float tweenOutTime = 1;
    Engine::Ease tweenOutType = Engine::Ease::OutQuad;

    bool craftingIsWaiting = false;
    bool isCraftingDialogOpen = false;
    bool isConstellationsDialogOpen = false;
    bool safeScaleTweenInProgress = false;
    Crafting::Listening listening;
};

namespace Ui {

/// Shows one of four looks by the state of the first lab, and counts a running craft down.
class CraftingTimerDisplay : public Engine::Component {
public:
    enum class CraftingState { Locked, Empty, InProgress, Complete };

    static void Describe(Engine::Fields<CraftingTimerDisplay>& fields);

    void RefreshCraftingState();
    void SetState(CraftingState state);

private:
    void OnEnable() override;
    void OnDisable() override { listening.Stop(); }
    Engine::Routine CountDown();

    Engine::Handle<Engine::Label> textField;
    int timeFields = 4;
    Engine::Handle<Engine::SceneObject> lockedStateObject;
    Engine::Handle<Engine::SceneObject> emptyStateObject;
    Engine::Handle<Engine::SceneObject> inProgressStateObject;
    Engine::Handle<Engine::SceneObject> completeStateObject;
    Crafting::Listening listening;
};

} // namespace Ui
} // namespace Tessarine
