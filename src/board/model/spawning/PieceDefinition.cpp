/*
 * Binds the data of a piece kind to its members and answers what the board asks when it builds a
 * piece. `OnLoaded` completes the descriptors and the template name, so it has to run before those
 * are read.
 */
#include "board/model/spawning/PieceDefinition.h"

#include "board/model/BombModelSequencer.h"
#include "board/model/EffectDefinition.h"
#include "board/model/damage/DamagePattern.h"
#include "board/model/spawning/FixtureDefinition.h"
#include "content/descriptors/Descriptor.h"

namespace Tessarine::Model {

void PieceDefinition::Describe(Engine::Fields<PieceDefinition>& fields)
{
    fields.Add("ViewTemplate", &PieceDefinition::ViewTemplate);
    fields.Add("MatchDescriptors", &PieceDefinition::matchDescriptors);
    fields.Add("BehaviorDescriptors", &PieceDefinition::behaviorDescriptors);
    fields.Add("DetonationCount", &PieceDefinition::DetonationCount);
    fields.Add("ReplacementFixture", &PieceDefinition::replacementFixture);
    fields.Add("DetonatorDamagePatterns", &PieceDefinition::detonatorDamagePatterns);
    fields.Add("DetonatorEffectPrefab", &PieceDefinition::detonatorEffectPrefab);
}

void PieceDefinition::OnLoaded()
{
    // Appends in place, so a second call would list the colours twice: behaviours {A} with colours
    // {B} become {A, B}.
    behaviorDescriptors.insert(behaviorDescriptors.end(), matchDescriptors.begin(), matchDescriptors.end());
    if (ViewTemplate.empty()) {
        ViewTemplate = Name();
    }
}

const ISpawnableFixture* PieceDefinition::ReplacementFixture() const
{
    return replacementFixture;
}

std::unique_ptr<IModelSequencer> PieceDefinition::CreateSequencer() const
{
    // Each call makes a separate countdown, so bombs of one kind do not share their count.
    return DetonationCount > 0 ? std::make_unique<BombModelSequencer>(DetonationCount) : nullptr;
}

const IDamagePattern* PieceDefinition::DetonationDamagePattern() const
{
    // The definition is its own pattern: `FilterCells` unites the listed ones, and the null spares
    // callers an empty pattern.
    return detonatorDamagePatterns.empty() ? nullptr : this;
}

const IEffectPrefab* PieceDefinition::DetonationEffectPrefab() const
{
    return detonatorEffectPrefab;
}

CellList PieceDefinition::FilterCells(const ICellCollection& collection, const PatternAnchors& anchors) const
{
    return DamagePattern::Unite(detonatorDamagePatterns, collection, anchors);
}

} // namespace Tessarine::Model
