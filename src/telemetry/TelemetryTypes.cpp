/*
 * Adds the telemetry's reporting types to the registry it is given, which must happen before data
 * that names them is loaded.
 */
#include "telemetry/TelemetryTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "telemetry/AddStatValueToLevelEndCurrencyMetrics.h"
#include "telemetry/MetricsDataGatherers.h"

namespace Tessarine {

void RegisterTelemetryTypes(Engine::TypeRegistry& types)
{
    types.Add<EventCollectorMetricsReporter, GenericMetricsDataGatherer, ReportMetricsOnShow>();
    types.Add<AddStatValueToLevelEndCurrencyMetrics>();
}

} // namespace Tessarine
