#pragma once

#include "engine/assets/Asset.h"

#include <vector>

namespace Tessarine {

class CounterDescription;
class Descriptor;

namespace Model {
class DamagePattern;
class EffectDefinition;
} // namespace Model

/// What happens when two special pieces are swapped with each other, in either order.
class AutoMatchDescription : public Engine::Asset {
public:
    using Effects = std::vector<const Model::EffectDefinition*>;

    static void Describe(Engine::Fields<AutoMatchDescription>& fields);

    /// The first damage pattern decides; true without one.
    bool DealFixtureDamage() const;

    Descriptor* DescriptorA = nullptr;
    Descriptor* DescriptorB = nullptr;
    std::vector<CounterDescription*> CountersToIncrement;
    int BaseScore = 0;
    int PerGemDestroyedScore = 0;

    /// The two pieces change places before the combination goes off.
    bool SwapBeforeDetonate = true;

    /// The keystone is the cell of the piece that the player moved, not the second cell of the pair.
    bool SwapCellIsKeystone = true;
    std::vector<Model::DamagePattern*> DamagePatterns;

    /// For devices of the high performance class.
    Effects EffectPrefabsSwappedPiece;
    Effects EffectPrefabsPartnerPiece;
    Effects EffectPrefabsPieceA;
    Effects EffectPrefabsPieceB;
    Effects EffectSwapMiddle;

    /// For all other devices.
    Effects EffectPrefabsSwappedPiece_Low;
    Effects EffectPrefabsPartnerPiece_Low;
    Effects EffectPrefabsPieceA_Low;
    Effects EffectPrefabsPieceB_Low;
    Effects EffectSwapMiddle_Low;
};

} // namespace Tessarine
