#pragma once

#include "engine/scene/Component.h"

// Lets a screen's template say what telemetry is told each time it is shown.

namespace Tessarine {

class StatDescription;

/// Describes a screen in the four texts of an interface record.
class IMetricsDataGatherer {
public:
    virtual ~IMetricsDataGatherer() = default;

    virtual std::string Source() const = 0;
    virtual std::string Subtype() const = 0;
    virtual std::string Subtype2() const = 0;
    virtual std::string EventType() const = 0;
};

/// Four fixed texts.
class GenericMetricsDataGatherer : public Engine::Component, public IMetricsDataGatherer {
public:
    static void Describe(Engine::Fields<GenericMetricsDataGatherer>& fields);

    std::string Source() const override { return source; }
    std::string Subtype() const override { return subtype; }
    std::string Subtype2() const override { return subtype2; }
    std::string EventType() const override { return eventType; }

private:
    std::string source;
    std::string subtype;
    std::string subtype2;
    std::string eventType;
};

/// The offer to multiply a promotion's tokens, with the number that the player has collected.
class EventCollectorMetricsReporter : public Engine::Component, public IMetricsDataGatherer {
public:
    static void Describe(Engine::Fields<EventCollectorMetricsReporter>& fields);

    std::string Source() const override { return "EndOfLevel"; }
    std::string Subtype() const override { return "PromoMultiplier"; }
    std::string Subtype2() const override;
    std::string EventType() const override { return eventType; }

private:
    StatDescription* sourceStat = nullptr;
    std::string eventType;
};

/// Sends its gatherer's record whenever its object is shown.
class ReportMetricsOnShow : public Engine::Component {
public:
    static void Describe(Engine::Fields<ReportMetricsOnShow>& fields);

private:
    void OnEnable() override;

    /// The object that has the gatherer.
    Engine::Handle<Engine::SceneObject> DataGatherer;
};

} // namespace Tessarine
