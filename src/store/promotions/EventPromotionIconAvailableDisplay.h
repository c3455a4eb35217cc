#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
class Sprite;
}

namespace Tessarine {

class LevelDescription;

/// The icon that tells, on a level's node and on its pregame dialog, that an event's reward is still to be had there.
struct EventPromotionIconAvailableDisplay {
    /// Answers the level's icon, or null.
    using GetPromotionLevelStartRewardAvailableDelegate = Engine::Query<Engine::Sprite*, const LevelDescription*>;

    static void Describe(Engine::Fields<EventPromotionIconAvailableDisplay>& fields);

    void SetupPromotionRewards(const GetPromotionLevelStartRewardAvailableDelegate& hook,
                               const LevelDescription* level) const;
    void SetSprite(Engine::Sprite* sprite) const;

    Engine::Handle<Engine::SceneObject> eventRewardAvailableAnchor;
    Engine::Handle<Engine::SceneObject> eventRewardSprite;
};

/// Puts the sprite on the object's image, or else on its sprite renderer. Does nothing for null.
void ShowEventSprite(Engine::SceneObject& object, Engine::Sprite* sprite);

} // namespace Tessarine
