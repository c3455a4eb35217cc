#pragma once

#include "engine/scene/Component.h"

namespace Tessarine {

/// In the scene between two others: lets what the last one used be freed before the next one loads.
class CleanupMemory : public Engine::Component {
private:
    void OnFirstRun() override { StartRoutine(CleanUpThenLoad()); }

    static Engine::Routine CleanUpThenLoad();
};

} // namespace Tessarine
