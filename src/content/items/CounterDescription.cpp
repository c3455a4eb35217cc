/*
 * Ties the field names of a counter, such as "_Key", to the members; an empty key falls back to
 * the asset name in `Key()`.
 */
#include "content/items/CounterDescription.h"

namespace Tessarine {

void CounterDescription::Describe(Engine::Fields<CounterDescription>& fields)
{
    fields.Add("_Key", &CounterDescription::key);
    fields.Add("_ReportToMetrics", &CounterDescription::reportToMetrics).Tunable();
    fields.Add("_MetricsKey", &CounterDescription::metricsKey);
}

} // namespace Tessarine
