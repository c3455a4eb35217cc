#pragma once

#include "board/model/recording/IEffectFactory.h"
#include "board/view/ViewFwd.h"

// Between the scene's templates and what the model holds in their place.

namespace Tessarine::View {

/// What the model can hold of a template, for the rest of the run; null for a false handle.
const IEffectPrefab* AsEffectPrefab(ObjectHandle effectTemplate);

/// The template to instantiate; false for null, and when the template is missing or has been unloaded.
ObjectHandle Prefab(const IEffectPrefab* effect);
ObjectHandle Prefab(const Model::ISpawnablePiece& piece);
ObjectHandle Prefab(const Model::ISpawnableFixture& fixture);

} // namespace Tessarine::View
