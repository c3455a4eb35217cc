#pragma once

#include <string>
#include <vector>

#include "engine/assets/Asset.h"

namespace Tessarine {

class LevelDescription;
class PromotionBehavior;
class PromotionLevelCriterion;

/// A live event: what it does to the game, and in which levels. It comes in a bundle, named by its concept id.
class PromotionData final : public Engine::Asset {
public:
    static void Describe(Engine::Fields<PromotionData>& fields);

    void Activate(const std::string& conceptID);
    void Deactivate();
    bool IsActive() const { return isActive; }

private:
    void OnGameplayEnter(LevelDescription* level);
    void OnGameplayExit() { SetDisabledInLevel(false); }
    void SetDisabledInLevel(bool disabled);

    std::vector<PromotionLevelCriterion*> levelCriteria;
    std::vector<PromotionBehavior*> behaviors;

    bool isActive = false;
    /// The behaviours that act inside a level are paused for this one.
    bool isDisabledInLevel = false;
    std::string eventName;
};

} // namespace Tessarine
