#pragma once

#include "services/config/NullLog.h"
#include "services/config/YARM.h"
#include "telemetry/client/WendermoorBase.h"

namespace Kestro::Wendermoor {

/// The telemetry client with its real collaborators: the throttle file, the shared HTTP client and the player's folder.
class Wendermoor {
public:
    Wendermoor(const ClientIdentity& identity, std::string_view gameName, std::string_view environment);

    void SendMetric(const std::string& type, Record record) { impl.SendMetric(type, std::move(record)); }
    void Update();
    void Close() { impl.Close(); }
    double GetThrottlingValueFor(std::string_view key) const { return yarm.GetSamplingValueFor(key); }

private:
    Tessarine::NullLog log;
    Tessarine::YARM yarm;
    WendermoorBase impl;
};

} // namespace Kestro::Wendermoor
