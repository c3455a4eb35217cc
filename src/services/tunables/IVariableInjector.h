#pragma once

#include "services/tunables/IValueProvider.h"

#include <span>
#include <string>

namespace Tessarine {

/// The parts of a tunable's key, which are separated by colons.
using KeyPath = std::span<const std::string>;

/// Writes the tunables whose keys start with its prefix into the members of live game data.
class IVariableInjector {
public:
    virtual ~IVariableInjector() = default;

    virtual std::string GetPrefix() const = 0;

    /// `path` holds the parts of `key` after the prefix.
    virtual void Inject(const IValueProvider& valueProvider, const std::string& key, KeyPath path) = 0;
};

} // namespace Tessarine
