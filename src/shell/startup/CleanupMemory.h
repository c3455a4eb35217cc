#pragma once

#include "engine/scene/Component.h"

namespace Tessarine {

/// In the scene between two others: gives back the memory that the last one used, then lets the next one load.
class CleanupMemory : public Engine::Component {
private:
    void OnFirstRun() override { StartRoutine(CleanUpThenLoad()); }

    static Engine::Routine CleanUpThenLoad();
};

} // namespace Tessarine
