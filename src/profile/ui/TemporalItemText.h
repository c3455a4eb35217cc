#pragma once

#include "engine/scene/Component.h"

namespace Engine {
class Label;
}

namespace Tessarine {

/// Counts down the wait for the chicken's free treat, and shows nothing once it is over.
class TemporalItemText : public Engine::Component {
public:
    static void Describe(Engine::Fields<TemporalItemText>& fields);

    Engine::Handle<Engine::Label> timerText;

private:
    void OnEnable() override { StartRoutine(Refresh()); }
    void OnDisable() override { StopAllRoutines(); }

    Engine::Routine Refresh();
};

} // namespace Tessarine
