/*
 * Routes changed tunables to the injectors registered by prefix. DataChanged reduces the keys to
 * their base form, and Inject splits each base at the colons to choose the injector.
 */
#include "services/tunables/SSTInjectionManager.h"

#include "engine/core/Log.h"
#include "engine/util/Text.h"

#include <set>

namespace Tessarine {

void SSTInjectionManager::RegisterInjector(std::shared_ptr<IVariableInjector> injector)
{
    // Read before the pointer is moved from on the next line.
    const std::string prefix = injector->GetPrefix();
    injectors[prefix] = std::move(injector);
}

void SSTInjectionManager::DataChanged(const IValueProvider& valueProvider, std::span<const std::string> keys) const
{
    std::set<std::string> handled;
    for (const std::string& key : keys) {
        const std::string base = key.substr(0, key.find(KeySplitter));
        // "Shop:Price" and "Shop:Price@B" share the base "Shop:Price", so the second is skipped.
        if (handled.insert(base).second) {
            Engine::Log::Guard(base, [&] { Inject(valueProvider, base); });
        }
    }
}

void SSTInjectionManager::Inject(const IValueProvider& valueProvider, const std::string& key) const
{
    const std::vector<std::string> parts = Engine::Text::Split(key, Separator);
    const auto injector = injectors.find(parts.front());
    if (parts.size() > 1 && injector != injectors.end()) {
        injector->second->Inject(valueProvider, key, KeyPath(parts).subspan(1));
    }
}

} // namespace Tessarine
