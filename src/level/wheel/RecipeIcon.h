#pragma once

#include "app/events/PlayerEvents.h"
#include "level/input/BoardTouchControl.h"
#include "ui/AutomationInterfaces.h"

namespace Engine {
class Animator;
class Image;
class Label;
} // namespace Engine

namespace Tessarine {

class TooltipHelper;

/// One button of the boost wheel: a boost's picture and stock. A tap uses the boost, or arms it for the board.
class RecipeIcon : public Engine::Component, public Automation::IAutomationNameSuffix {
public:
    /// A button is `Dimmed` while another boost is selected.
    enum class State { Normal, Disabled, Dimmed, Selected };

    /// The look of one state.
    struct StateConfiguration {
        static void Describe(Engine::Fields<StateConfiguration>& fields);

        State state = State::Normal;
        ObjectHandle background;
        /// When pooled, the template of which an instance is borrowed for as long as the state lasts.
        ObjectHandle foreground;
        bool foregroundIsPooledObject = false;
        ObjectHandle parentForPooledObject;
        float iconAlpha = 1;
        float counterIconAlpha = 1;
        bool counterShadowEnabled = true;
        float scale = 1;

        ObjectHandle pooledInstance;
    };

    static void Describe(Engine::Fields<RecipeIcon>& fields);

    BoostDescription* Boost() const { return boost; }
    void SetBoost(BoostDescription* newBoost);
    void SetVisibility(bool visible);
    bool IsVisible() const { return contentContainer->IsActiveInHierarchy(); }

    // While it moves, it is seen elsewhere than its object.
    Engine::Vec3 SeenPosition() const { return contentContainer->Position(); }
    void GlideFrom(Engine::Vec3 position);
    void Grow();

    State CurrentState() const { return currentState; }
    /// `activeBoost` is the boost that is selected on the wheel, or null.
    void UpdateState(const BoostDescription* activeBoost);

    // Taps are ignored while either is set.
    void LockBoosts(bool locked) { boostsLocked = locked; }
    void SetBoardInMotion(bool inMotion) { boardInMotion = inMotion; }

    void OnClick();
    void PlayExplosion();

    std::string AutomationNameSuffix() const override;

    /// Raised with this button when its boost is armed, and with null when it no longer is.
    Engine::Event<RecipeIcon*> SetActiveEvent;
    Engine::Handle<TooltipHelper> tooltipHelper;

private:
    void OnEnable() override;
    void OnDisable() override;

    void OnNetworkDataLoaded(const Events::NetworkDataLoaded& /*event*/) { RefreshNextFrame(); }
    void RefreshNextFrame();
    Engine::Routine DeferredRefresh();
    bool CanBeUsed() const;
    State ChooseState() const;
    void PlayChangeSound(State newState) const;
    void SetState(State newState);
    void LetLookFade() const;
    static void ShowForeground(StateConfiguration& look, bool isShown);
    void ApplyAlphas(const StateConfiguration& look);
    void UpdateCount();

    void AskForMore();
    void Arm();
    void OnTouchControllerModeChange(BoardTouchControl::Mode newMode, BoostDescription* pendingBoost);

    ObjectHandle contentContainer;
    Engine::Handle<Engine::Image> iconImage;
    std::vector<StateConfiguration> stateConfigurations;
    /// Stands in for the counter's badge while the player owns none.
    Engine::Handle<Engine::Image> plusIcon;
    Engine::Handle<Engine::Image> counterImage;
    Engine::Handle<Engine::Label> inventoryCount;
    Engine::Handle<Engine::Animator> IconAnimator;

    BoostDescription* boost = nullptr;
    const BoostDescription* lastActiveBoost = nullptr;
    State currentState = State::Normal;
    /// A button that has just come into view has no earlier look to fade from.
    bool hasLook = false;
    bool boostsLocked = false;
    bool boardInMotion = false;
};

} // namespace Tessarine
