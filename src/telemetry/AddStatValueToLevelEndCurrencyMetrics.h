#pragma once

#include "store/promotions/PromotionBehavior.h"

namespace Tessarine {

class Descriptor;
class StatDescription;

/// While its promotion runs, follows each level's record with one of the tokens that the level has brought.
class AddStatValueToLevelEndCurrencyMetrics : public PromotionBehavior {
public:
    static void Describe(Engine::Fields<AddStatValueToLevelEndCurrencyMetrics>& fields);

    void Activate(const std::string& eventName) override;
    void Deactivate() override;

private:
    void SendStatCurrencyMetrics();
    /// Two or three stars multiply the tokens.
    int CalculateFinalEventGemTotal() const;

    StatDescription* gameSessionStatToReport = nullptr;
    StatDescription* totalStatToReport = nullptr;
    Descriptor* trackedThing = nullptr;
};

} // namespace Tessarine
