#pragma once

#include "content/maps/IContentItem.h"
#include "engine/assets/Asset.h"

#include <string>

namespace Tessarine {

/// Marks whatever the player's counters can keep a tally of.
class ICounter {
public:
    virtual ~ICounter() = default;
};

/// One tally of the game, such as the levels beaten.
class CounterDescription : public Engine::Asset, public ICounter, public IContentItem {
public:
    static void Describe(Engine::Fields<CounterDescription>& fields);

    const std::string& Key() const override { return key.empty() ? Name() : key; }
    bool ReportToMetrics() const { return reportToMetrics; }

    /// The name under which telemetry reports it: the key, unless another is given.
    const std::string& MetricsKey() const { return metricsKey.empty() ? Key() : metricsKey; }

private:
    std::string key;
    bool reportToMetrics = false;
    std::string metricsKey;
};

} // namespace Tessarine
