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
    struct Tokens {
        int collected = 0;
        int total = 0;
    };

    Tokens CountTokens() const;
    void OnScoreFinalized(bool won, int score, int stars);
    void SendStatCurrencyMetrics();
    /// Two or three stars multiply the tokens.
    static int CalculateFinalEventGemTotal(int collected);

    StatDescription* gameSessionStatToReport = nullptr;
    StatDescription* totalStatToReport = nullptr;
    Descriptor* trackedThing = nullptr;

    /// A win without a finale multiplies its tokens before the level's record is sent, which must not do so again.
    std::optional<Tokens> beforePayout;
};

} // namespace Tessarine
