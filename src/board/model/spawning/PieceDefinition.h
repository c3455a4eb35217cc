#pragma once

#include "board/model/damage/IDamagePattern.h"
#include "board/model/spawning/ISpawnablePiece.h"
#include "engine/assets/Asset.h"

#include <string>

namespace Tessarine::Model {

class DamagePattern;
class EffectDefinition;

/// One kind of piece: its rules, which the model and the view share, and the template that shows it.
class PieceDefinition : public Engine::Asset, public ISpawnablePiece, private IDamagePattern {
public:
    static void Describe(Engine::Fields<PieceDefinition>& fields);
    void OnLoaded() override;

    const DescriptorArray& MatchDescriptors() const override { return matchDescriptors; }
    const DescriptorArray& BehaviorDescriptors() const override { return behaviorDescriptors; }
    const ISpawnableFixture* ReplacementFixture() const override;
    std::unique_ptr<IModelSequencer> CreateSequencer() const override;
    /// All of the piece's patterns together; null when it has none.
    const IDamagePattern* DetonationDamagePattern() const override;
    const IEffectPrefab* DetonationEffectPrefab() const override;
    const PieceDefinition& Prefab() const override { return *this; }

    /// The name of the view's object template; the asset's own name unless the data gives another.
    std::string ViewTemplate;
    /// The moves on a bomb's countdown; 0 for a piece without one.
    int DetonationCount = 0;

private:
    CellList FilterCells(const ICellCollection& collection, const PatternAnchors& anchors) const override;

    /// The colours also count as behaviour descriptors; the data lists them once.
    DescriptorArray matchDescriptors;
    DescriptorArray behaviorDescriptors;
    const FixtureDefinition* replacementFixture = nullptr;
    std::vector<const DamagePattern*> detonatorDamagePatterns;
    const EffectDefinition* detonatorEffectPrefab = nullptr;
};

} // namespace Tessarine::Model
