#pragma once

#include "engine/scene/SceneObject.h"
#include "features/crafting/screens/CraftingSupport.h"

namespace Engine {
class Image;
}

namespace Tessarine::Ui {

/// The look of the crafting panel's tab in a level: idle, at work with a meter and a countdown, or ready to collect.
class CraftingNavigationButton : public Engine::Component {
public:
    enum class State { None, Default, InProgress, ReadyToCollect };

    static void Describe(Engine::Fields<CraftingNavigationButton>& fields);

    void SetState(State state);

private:
    void OnCreate() override;
    void OnEnable() override { FollowLab(); }
    void OnUpdate() override;

    void FollowLab();
    void EndCraft(State state);
    void ShowEffectOf(State state);

    ObjectHandle DefaultView;
    ObjectHandle InProgressView;
    ObjectHandle ReadyToCollectView;
    ObjectHandle InProgressEffect;
    ObjectHandle CompleteEffect;
    Engine::Handle<Engine::Image> progressMeter;
    Engine::Handle<Engine::Label> progressText;
    /// The meter's fill between crafts, at the start of one, and at its end.
    float underfill = 0.2f;
    float fillMin = 0.2f;
    float fillMax = 0.8f;

    State currentState = State::None;
    Crafting::Listening listening;
};

} // namespace Tessarine::Ui
