#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class Label;
}

namespace Tessarine::Ui {

/// The map's count of stars towards the current constellation. It rises as the stars of a win pop on their node.
class ConstellationsStarCounterDisplay : public Engine::Component {
public:
    enum class ButtonState { Locked, InProgress, Complete };

    static void Describe(Engine::Fields<ConstellationsStarCounterDisplay>& fields);

    void CalculateConstellationStarCounts();
    void RefreshDisplay();
    void SetState(ButtonState state);

private:
    void OnFirstRun() override;
    void OnStarTotalAnimateUpdate();
    void CountAllStars();
    ButtonState StateForCounts() const;

    Engine::Handle<Engine::Label> textField;
    /// What carries the text, and is not shown under the lock.
    ObjectHandle countObject;
    ObjectHandle lockedStateObject;
    ObjectHandle inProgressStateObject;
    ObjectHandle completeStateObject;
    /// Shown while a visit would bring a reward.
    ObjectHandle badge;

    int totalStarsCollected = 0;
    int totalStarsRequired = 0;
};

} // namespace Tessarine::Ui
