#pragma once

#include "store/promotions/map/MapHudBehavior.h"

namespace Tessarine {

class GoalMapAnimationBehavior;
class StatCounterDisplay;
class StatDescription;

/// Puts the event's button on the map, with the total of its tokens.
class PromotionButtonDisplayBehavior final : public MapHudBehavior {
public:
    /// With an animation, the total catches up only when the last level's tokens have flown in.
    struct OptionalAnimationData {
        static void Describe(Engine::Fields<OptionalAnimationData>& fields);

        bool hasAnimation = false;
        GoalMapAnimationBehavior* goalMapAnimation = nullptr;
        /// The tokens of the last level.
        const StatDescription* animationRelatedStat = nullptr;
    };

    static void Describe(Engine::Fields<PromotionButtonDisplayBehavior>& fields);

    void Deactivate() override;

private:
    void OnMapHudActivated() override;
    void FollowAnimation(StatCounterDisplay& statCounterDisplay, GoalMapAnimationBehavior& animation) const;

    ObjectHandle buttonPrefab;
    std::string parentObjectTag;
    const StatDescription* optionalStatCounter = nullptr;
    OptionalAnimationData optionalAnimationData;

    ObjectHandle button;
};

} // namespace Tessarine
