#pragma once

#include "engine/assets/Asset.h"
#include "engine/time/DateTime.h"

namespace Tessarine {

/// A stretch of time, such as a sale, whose two ends the server sets.
class SSTTimerActivationCriterion : public Engine::Asset {
public:
    static void Describe(Engine::Fields<SSTTimerActivationCriterion>& fields);

    /// Reads the two ends. Without them the stretch never begins.
    void Init();
    bool IsActive() const;
    Engine::TimeSpan GetTimeRemaining() const;

private:
    /// The names of the two tunables.
    std::string startPrefix;
    std::string endPrefix;
    Engine::DateTime startTime = Engine::DateTime::MaxValue();
    Engine::DateTime endTime = Engine::DateTime::MaxValue();
};

} // namespace Tessarine
