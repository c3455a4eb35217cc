/*
 * Reads the stored choice about usage tracking; an entry that does not parse as a boolean counts
 * as allowed.
 */
#include "shell/startup/UsageSharing.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "engine/util/Text.h"

namespace Tessarine {

bool IsUsageSharingAllowed()
{
    return Engine::Text::ParseBool(App::PlugIns().GetValueFromRegistry(USAGE_SHARING_KEY, "", true)).value_or(true);
}

} // namespace Tessarine
