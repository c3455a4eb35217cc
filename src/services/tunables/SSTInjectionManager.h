#pragma once

#include "services/tunables/IVariableInjector.h"

#include <map>
#include <memory>

namespace Tessarine {

/// Hands each tunable whose key is a path to the injector of the path's first part.
class SSTInjectionManager {
public:
    static constexpr char Separator = ':';

    /// What follows it in a key names a split-test variant.
    static constexpr char KeySplitter = '@';

    /// Replaces an injector with the same prefix.
    void RegisterInjector(std::shared_ptr<IVariableInjector> injector);

    /// Injects each key once, whatever variants it has. A failure ends only its own key.
    void DataChanged(const IValueProvider& valueProvider, std::span<const std::string> keys) const;

private:
    void Inject(const IValueProvider& valueProvider, const std::string& key) const;

    std::map<std::string, std::shared_ptr<IVariableInjector>> injectors;
};

} // namespace Tessarine
