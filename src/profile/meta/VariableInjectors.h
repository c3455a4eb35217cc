#pragma once

#include "services/tunables/IVariableInjector.h"

namespace Tessarine::Meta {

/// Lets tunables named "app:..." set the members that the application root marks as tunable.
class AppVariableInjector final : public IVariableInjector {
public:
    std::string GetPrefix() const override { return "app"; }
    void Inject(const IValueProvider& valueProvider, const std::string& key, KeyPath path) override;
};

/// The same for the local player's metagame, such as "metagame:MinutesPerLife".
class MetagameVariableInjector final : public IVariableInjector {
public:
    std::string GetPrefix() const override { return "metagame"; }
    void Inject(const IValueProvider& valueProvider, const std::string& key, KeyPath path) override;
};

} // namespace Tessarine::Meta
