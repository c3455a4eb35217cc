#pragma once

#include "engine/scene/Component.h"
#include "tutorial/TutorialEvents.h"
#include "ui/AutomationInterfaces.h"

namespace Tessarine {

/// A page of the intro. Once it has been told, it answers one tap.
class CinematicControllerBase : public Engine::Component, public Automation::IAutomationTouchPage {
public:
    static void Describe(Engine::Fields<CinematicControllerBase>& fields);

    bool DidUserTap() const;
    bool IsTimeToAllowUserInput() const;
    void FakeTouch() override;

protected:
    virtual void OnUserTap() {}

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstRun() override;
    void OnUpdate() override;
    void OnFakeTouch(const Events::FakeCinematicTouchEvent& /*event*/) { isFakeTouchTriggered = true; }

    /// Taps count only while this shows.
    Engine::Handle<Engine::SceneObject> RequireEnabledBeforeUserTap;

    bool CanNavigate = false;
    bool isFakeTouchTriggered = false;
    bool hasBeenTapped = false;
};

/// Turns to the second page.
class IntroPage1Controller : public CinematicControllerBase {
    void OnUserTap() override;
};

/// Goes straight on to the campaign's second level.
class IntroPage2Controller : public CinematicControllerBase {
public:
    static void Describe(Engine::Fields<IntroPage2Controller>& fields);

    void HandleBackButtonTapped();

private:
    void OnUserTap() override;
};

} // namespace Tessarine
