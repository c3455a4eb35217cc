#pragma once

#include "services/ads/client/GameVariables.h"
#include "store/promotions/PromotionBehavior.h"

namespace Tessarine {

class StatDescription;

/// Tells the ad server one of the player's statistics for as long as its promotion runs.
class AddStatValueToFennix : public PromotionBehavior {
public:
    static void Describe(Engine::Fields<AddStatValueToFennix>& fields);

    void Activate(const std::string& eventName) override;
    void Deactivate() override;

    std::string fennixPropertyName;
    StatDescription* statToReport = nullptr;

private:
    void AddStatParameters(Kestro::FennixClient::GameVariables& variables);
};

} // namespace Tessarine
