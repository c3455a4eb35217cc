#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class Label;
}

namespace Tessarine {

class ILimitState;

/// On a level that is played against the clock alone, shows the time in the place of the moves.
class TimeLimitDisplay : public Engine::Component {
public:
    static void Describe(Engine::Fields<TimeLimitDisplay>& fields);

private:
    void OnFirstRun() override;
    void Show(ILimitState& limit);

    Engine::Handle<Engine::Label> timeLabel;
    Engine::Handle<Engine::Label> caption;
    Engine::Color warningColor;
};

} // namespace Tessarine
