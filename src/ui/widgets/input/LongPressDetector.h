#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::Ui {

/// Notices a finger that rests on its object's rectangle, whatever lies over it. Any movement starts the wait afresh.
class LongPressDetector : public Engine::Component {
public:
    static void Describe(Engine::Fields<LongPressDetector>& fields);

    Engine::Event<Engine::Handle<Engine::SceneObject>> OnLongPress;

protected:
    void OnUpdate() override;

private:
    enum class State { Idle, Timing, Fired };

    void StartTiming();
    void Rest();

    float touchTimeThreshold = 0.5f;
    State state = State::Idle;
    double touchTime = 0;
};

} // namespace Tessarine::Ui
