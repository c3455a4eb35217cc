#pragma once

#include "board/view/effects/Prefabs.h"
#include "board/view/effects/ViewEffect.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

using EffectHandle = Engine::Handle<ViewEffect>;

/// Starts an effect at a point of the world. False without a template, or when the template carries no such effect.
template <class Effect = ViewEffect>
Engine::Handle<Effect> PlayEffect(ObjectHandle effectTemplate, Engine::Vec3 position)
{
    if (!effectTemplate) {
        return {};
    }
    return Engine::Instantiate(effectTemplate, position, effectTemplate->LocalRotation())->Find<Effect>();
}

template <class Effect = ViewEffect>
Engine::Handle<Effect> PlayEffect(const IEffectPrefab* effectPrefab, Engine::Vec3 position)
{
    return PlayEffect<Effect>(Prefab(effectPrefab), position);
}

/// Puts a copy of a template, if there is one, just in front of an object, which carries it from then on.
inline ObjectHandle AttachEffect(ObjectHandle effectTemplate, Engine::SceneObject& carrier)
{
    if (!effectTemplate) {
        return {};
    }
    const ObjectHandle effect = Engine::Instantiate(effectTemplate, carrier.Position() + Engine::Vec3(0, 0, -1));
    effect->SetParent(carrier);
    return effect;
}

/// The effect never was, is gone, or holds the board no longer.
inline bool IsOver(EffectHandle effect)
{
    return !effect || effect->IsFinished();
}

} // namespace Tessarine::View
