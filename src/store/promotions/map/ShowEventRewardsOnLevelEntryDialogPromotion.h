#pragma once

#include "store/promotions/PromotionBehavior.h"

namespace Engine {
class Sprite;
}

namespace Tessarine {

class LevelDescription;

/// Marks the nodes and the pregame dialogs of the levels that have yet to be won for the event.
class ShowEventRewardsOnLevelEntryDialogPromotion final : public PromotionBehavior {
public:
    static void Describe(Engine::Fields<ShowEventRewardsOnLevelEntryDialogPromotion>& fields);

    void Activate(const std::string& name) override;
    void Deactivate() override;

private:
    Engine::Sprite* GetRewardAvailable(const LevelDescription* level) const;

    Engine::Sprite* EventRewardAvailableSprite = nullptr;
    std::string eventName;
};

} // namespace Tessarine
