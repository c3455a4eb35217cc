#pragma once

#include "board/model/spawning/ISpawnablePiece.h"
#include "engine/assets/Asset.h"

#include <string>

namespace Tessarine::Model {

/// One kind of fixture: its rules, which the model and the view share, and the template that shows it.
class FixtureDefinition : public Engine::Asset, public ISpawnableFixture {
public:
    static void Describe(Engine::Fields<FixtureDefinition>& fields);
    void OnLoaded() override;

    const DescriptorArray& GetDescriptors() const override { return BehaviorDescriptors; }
    int GetHitPoints() const override { return HitPoints; }
    const Descriptor* GetDamageAffinity() const override { return DamageAffinity; }
    const FixtureDefinition& GetPrefab() const override { return *this; }

    /// The name of the view's object template; the asset's own name unless the data gives another.
    std::string ViewTemplate;
    DescriptorArray BehaviorDescriptors;
    int HitPoints = 1;
    const Descriptor* DamageAffinity = nullptr;
};

} // namespace Tessarine::Model
