/*
 * Copies the effect prefab into the level HUD at the place of the collecting cell, gives it the
 * picture and lets a `SwoopToGameObject` carry it to the destination. `Execute` returns as the
 * flight begins; `OnSwoopComplete` takes over on arrival, punches the target and hides the
 * picture.
 */
#include "board/view/feedback/CollectBlingAction.h"

#include "app/util/TzvUtil.h"
#include "board/animation/feedback/Flights.h"
#include "board/model/ModelCell.h"
#include "board/view/GameUtils.h"
#include "board/view/ViewCell.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/util/Random.h"
#include "shell/hud/Hud.h"

namespace Tessarine::View {

namespace {

constexpr float SHORTEST_FLIGHT = 0.8f;
constexpr float LONGEST_FLIGHT = 1.5f;
constexpr float PUNCH_AMPLITUDE = 0.2f;
constexpr float PUNCH_SECONDS = 0.75f;

void OnSwoopComplete(ObjectHandle item, ObjectHandle target)
{
    // Items can land within one punch of 0.75 s. Another punch would then take a half-swollen
    // scale as its base, so such arrivals skip it. From a scale of 1 the punch aims at 1.2.
    if (target && !Engine::Tween::IsTweening(target)) {
        Engine::Tween::Scale(target, target->LocalScale() + PUNCH_AMPLITUDE, PUNCH_SECONDS)
            .SetEase(Engine::Ease::Punch);
    }
    item->Find<Engine::Image>()->SetEnabled(false);
    GameUtils::AllowFXToComplete(item);
}

} // namespace

// Keeps a reference to the cell and a bare pointer to the sprite, so both must outlive the wait
// for the fence.
CollectBlingAction::CollectBlingAction(const IBoardEvent* fence, const Model::ModelCell& collectedFrom,
                                       ObjectHandle destination, Engine::Sprite* sprite, ObjectHandle effectPrefab)
    : ViewBlingAction(fence), collectedFrom(collectedFrom), destination(destination), baseSprite(sprite),
      effectPrefab(effectPrefab)
{
}

void CollectBlingAction::Execute()
{
    const ObjectHandle levelHud = Hud::Instance()->GetLevelHUDObject();
    // Tested now and not in the constructor, as the destination may have gone or been hidden
    // during the wait.
    if (!effectPrefab || !levelHud || !destination || !destination->IsActiveInHierarchy()) {
        return;
    }
    const Engine::Vec2 start = TzvUtil::BoardToHUDSpace(ViewCell::XYToTransition(collectedFrom.X, collectedFrom.Y));
    const ObjectHandle item = Instantiate(effectPrefab, Engine::Vec3(start, 0), Engine::NO_ROTATION, levelHud);
    item->SetLocalScale(1);
    item->Find<Engine::Image>()->SetSprite(Engine::Handle<Engine::Sprite>(baseSprite));

    if (const auto welcome = destination->Find<Engine::Animator>()) {
        welcome->SetTrigger("Expect");
    }

    const auto swoop = item->Add<SwoopToGameObject>();
    swoop->target = destination;
    // Scales the prefab's own duration: 2 s becomes 1.6 to 3 s, so items that leave together
    // arrive spread out.
    swoop->swoopDuration *= Engine::Random::Range(SHORTEST_FLIGHT, LONGEST_FLIGHT);
    swoop->onSwoopComplete.Add(swoop.Get(), OnSwoopComplete);
}

} // namespace Tessarine::View
