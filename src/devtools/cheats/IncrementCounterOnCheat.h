#pragma once

#include "store/promotions/PromotionBehavior.h"

namespace Tessarine {

class CounterDescription;

namespace Events {
struct ModifyPromotionCountEvent;
}

/// Lets a tester add to a running promotion's counter, in steps that the promotion lists.
class IncrementCounterOnCheat : public PromotionBehavior {
public:
    static constexpr std::string_view ToolTipPrefix = "Add ";

    static void Describe(Engine::Fields<IncrementCounterOnCheat>& fields);

    void Activate(const std::string& eventName) override;
    void Deactivate() override;

    /// Such as "Add 5 Lanterns".
    std::string GetToolTip(size_t index) const;

private:
    void HandleIncrementCounter(const Events::ModifyPromotionCountEvent& event);

    CounterDescription* destinationCounter = nullptr;
    std::string eventItemName;
    std::vector<int> IncrementValues;
};

} // namespace Tessarine
