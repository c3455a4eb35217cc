#pragma once

#include "board/model/recording/IEffectFactory.h"
#include "engine/assets/Asset.h"

#include <string>

namespace Tessarine::Model {

/// An effect that the rule data names: a piece's detonation, a special swap, a promotion.
class EffectDefinition : public Engine::Asset, public IEffectPrefab {
public:
    static void Describe(Engine::Fields<EffectDefinition>& fields);
    void OnLoaded() override;

    /// The name of the view's object template; the asset's own name unless the data gives another.
    std::string ViewTemplate;
};

} // namespace Tessarine::Model
