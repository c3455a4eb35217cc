/*
 * Adds the developer tools' types to the type registry in one call, grouped by area: automation,
 * performance, cheats and testing.
 */
#include "devtools/DevToolsTypes.h"

#include "devtools/automation/AutomationConnectionManager.h"
#include "devtools/automation/AutomationGameObjectUtils.h"
#include "devtools/cheats/CheatDialog.h"
#include "devtools/cheats/CheatDialogItems.h"
#include "devtools/cheats/CheatList.h"
#include "devtools/cheats/DeviceLogger.h"
#include "devtools/cheats/IncrementCounterOnCheat.h"
#include "devtools/cheats/TestManager.h"
#include "devtools/performance/Overlays.h"
#include "engine/reflect/TypeRegistry.h"

namespace Tessarine {

void RegisterDevToolsTypes(Engine::TypeRegistry& types)
{
    // `AutomationFindable` comes from AutomationGameObjectUtils.h. The request handler and the web
    // socket client are not in this list; `AutomationConnectionManager` adds those to its own
    // object in code.
    types.Add<Automation::AutomationConnectionManager, Automation::AutomationFindable>();
    types.Add<Performance::CrossPlatformAutomationPerformanceMetrics, Performance::GemMetricsView,
              Performance::TarquelLogsView>();
    types.Add<Cheats::CheatList, Cheats::CheatDialog, Cheats::CheatDialogCheatButton, Cheats::CheatDialogCheckbox,
              Cheats::CheatDialogNavigationButton>();
    types.Add<IncrementCounterOnCheat, LifecycleLog, TestManager>();
}

} // namespace Tessarine
