#include "devtools/DevToolsTypes.h"

#include "devtools/automation/AutomationConnectionManager.h"
#include "devtools/automation/AutomationGameObjectUtils.h"
#include "devtools/performance/Overlays.h"
#include "engine/reflect/TypeRegistry.h"

namespace Tessarine {

void RegisterDevToolsTypes(Engine::TypeRegistry& types)
{
    types.Add<Automation::AutomationConnectionManager, Automation::AutomationFindable>();
    types.Add<Performance::CrossPlatformAutomationPerformanceMetrics, Performance::GemMetricsView,
              Performance::TarquelLogsView>();
}

} // namespace Tessarine
