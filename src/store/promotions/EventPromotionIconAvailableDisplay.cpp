/*
 * Shows an event's reward icon by asking a hook for the level's sprite, and hides the whole anchor
 * when there is none. ShowEventSprite does the drawing for this display and for other event icons,
 * on interface images and scene sprites alike.
 */
#include "store/promotions/EventPromotionIconAvailableDisplay.h"

#include "engine/core/Log.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/Image.h"

namespace Tessarine {

void EventPromotionIconAvailableDisplay::Describe(Engine::Fields<EventPromotionIconAvailableDisplay>& fields)
{
    fields.Add("eventRewardAvailableAnchor", &EventPromotionIconAvailableDisplay::eventRewardAvailableAnchor);
    fields.Add("eventRewardSprite", &EventPromotionIconAvailableDisplay::eventRewardSprite);
}

void EventPromotionIconAvailableDisplay::SetupPromotionRewards(
    const GetPromotionLevelStartRewardAvailableDelegate& hook, const LevelDescription* level) const
{
    if (!eventRewardAvailableAnchor) {
        return;
    }
    // The anchor is hidden here too, so a template that lacks the sprite object does not show a
    // reward without its icon.
    if (!eventRewardSprite) {
        Engine::Log::Warning("Promotion Reward Sprite does not exist in dialog: {}",
                             eventRewardAvailableAnchor->Name());
        eventRewardAvailableAnchor->SetActive(false);
        return;
    }
    // Without an event nobody answers.
    Engine::Sprite* sprite = hook(level).value_or(nullptr);
    SetSprite(sprite);
    // A null sprite leaves the previous picture in place, so it is the anchor that must hide it.
    eventRewardAvailableAnchor->SetActive(sprite != nullptr);
}

void EventPromotionIconAvailableDisplay::SetSprite(Engine::Sprite* sprite) const
{
    ShowEventSprite(*eventRewardSprite, sprite);
}

void ShowEventSprite(Engine::SceneObject& object, Engine::Sprite* sprite)
{
    if (!sprite) {
        return;
    }
    // The image goes first: an object with both components has only its image changed.
    if (const auto image = object.Find<Engine::Image>()) {
        image->SetSprite(Engine::Handle<Engine::Sprite>(sprite));
    } else if (const auto renderer = object.Find<Engine::SpriteRenderer>()) {
        renderer->SetSprite(Engine::Handle<Engine::Sprite>(sprite));
    } else {
        Engine::Log::Warning("{} has neither an image nor a sprite renderer", object.Name());
    }
}

} // namespace Tessarine
