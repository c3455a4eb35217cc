#pragma once

#include "services/tunables/IVariableInjector.h"

namespace Tessarine {

/// Lets tunables change the store's offers: "mtxOffer:byKey:<key>:<member>" or "mtxOffer:byIndex:<index>:<member>".
class MTXOfferInjector final : public IVariableInjector {
public:
    std::string GetPrefix() const override { return "mtxOffer"; }
    void Inject(const IValueProvider& valueProvider, const std::string& key, KeyPath path) override;
};

} // namespace Tessarine
