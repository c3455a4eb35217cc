#pragma once

#include "engine/animation/Curve.h"
#include "level/wheel/BoostWheelBase.h"

namespace Engine {
class ScrollView;
class Tween;
} // namespace Engine

namespace Tessarine {

/// The boosts in an upright list, which steps on for as long as one of its two buttons is held.
class BoostWheelScroll : public BoostWheelBase {
public:
    static void Describe(Engine::Fields<BoostWheelScroll>& fields);

    void OnScrollForwardButtonClicked() { BeginScrolling(1); }
    void OnScrollBackButtonClicked() { BeginScrolling(-1); }
    void OnScrollButtonUp() { ScrollButtonActive = false; }

private:
    void OnCreate() override;
    void BuildIcons() override;

    void BindScrollButton(ObjectHandle button, void (BoostWheelScroll::*onPress)());
    void AddIcon(BoostDescription* boost);
    void BeginScrolling(float direction);
    void Step();
    void OnStepComplete();
    Engine::Tween ScrollBy(float distance, float seconds);

    ObjectHandle contentContainer;
    Engine::Handle<Engine::ScrollView> ScrollArea;
    /// Eases the small move with which the list settles.
    Engine::Curve ScrollCurve = Engine::Curve::Eased(Engine::Ease::Linear);
    /// One step, as a share of the whole way.
    float ScrollButtonMoveAmount = 0.15f;
    ObjectHandle ForwardButton;
    ObjectHandle BackButton;

    bool ScrollButtonActive = false;
    /// 1 is toward the top.
    float ScrollDirection = 1;
};

} // namespace Tessarine
