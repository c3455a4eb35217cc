/*
 * Hands tuned values to SSTReflectionUtil, which follows the key path from the application root or
 * from the current metagame.
 */
#include "profile/meta/VariableInjectors.h"

#include "profile/LocalRecords.h"
#include "profile/meta/Metagame.h"
#include "services/tunables/SSTReflectionUtil.h"
#include "shell/TzvApp.h"

namespace Tessarine::Meta {

void AppVariableInjector::Inject(const IValueProvider& valueProvider, const std::string& key, KeyPath path)
{
    if (const auto root = TzvApp::Instance()) {
        SSTReflectionUtil::SetPathThroughObject(valueProvider, key, path, *root);
    }
}

void MetagameVariableInjector::Inject(const IValueProvider& valueProvider, const std::string& key, KeyPath path)
{
    // Another implementation of the metagame is passed over, since the path starts at this
    // concrete class.
    if (auto* metagame = dynamic_cast<Metagame*>(&Tessarine::Metagame())) {
        SSTReflectionUtil::SetPathThroughObject(valueProvider, key, path, *metagame);
    }
}

} // namespace Tessarine::Meta
