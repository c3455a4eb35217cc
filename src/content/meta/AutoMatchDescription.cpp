/*
 * Binds the data of a special swap to its asset fields and answers whether the swap damages
 * fixtures. The rest of the behaviour is plain data: a pair of descriptors, scores, counters,
 * damage patterns and two parallel sets of effects.
 */
#include "content/meta/AutoMatchDescription.h"

#include "board/model/EffectDefinition.h"
#include "board/model/damage/DamagePattern.h"
#include "content/descriptors/Descriptor.h"
#include "content/items/CounterDescription.h"

namespace Tessarine {

void AutoMatchDescription::Describe(Engine::Fields<AutoMatchDescription>& fields)
{
    using Swap = AutoMatchDescription;
    fields.Add("DescriptorA", &Swap::DescriptorA);
    fields.Add("DescriptorB", &Swap::DescriptorB);
    fields.Add("CountersToIncrement", &Swap::CountersToIncrement);
    fields.Add("BaseScore", &Swap::BaseScore);
    fields.Add("PerGemDestroyedScore", &Swap::PerGemDestroyedScore);
    fields.Add("SwapBeforeDetonate", &Swap::SwapBeforeDetonate);
    fields.Add("SwapCellIsKeystone", &Swap::SwapCellIsKeystone);
    fields.Add("DamagePatterns", &Swap::DamagePatterns);
    fields.Add("EffectPrefabsSwappedPiece", &Swap::EffectPrefabsSwappedPiece);
    fields.Add("EffectPrefabsPartnerPiece", &Swap::EffectPrefabsPartnerPiece);
    fields.Add("EffectPrefabsPieceA", &Swap::EffectPrefabsPieceA);
    fields.Add("EffectPrefabsPieceB", &Swap::EffectPrefabsPieceB);
    fields.Add("EffectSwapMiddle", &Swap::EffectSwapMiddle);
    // The `_Low` fields mirror the five effect fields above, so an effect slot added to one set
    // needs a counterpart here.
    fields.Add("EffectPrefabsSwappedPiece_Low", &Swap::EffectPrefabsSwappedPiece_Low);
    fields.Add("EffectPrefabsPartnerPiece_Low", &Swap::EffectPrefabsPartnerPiece_Low);
    fields.Add("EffectPrefabsPieceA_Low", &Swap::EffectPrefabsPieceA_Low);
    fields.Add("EffectPrefabsPieceB_Low", &Swap::EffectPrefabsPieceB_Low);
    fields.Add("EffectSwapMiddle_Low", &Swap::EffectSwapMiddle_Low);
}

bool AutoMatchDescription::DealFixtureDamage() const
{
    // The empty test has to come first, since `front()` on an empty vector is undefined. Later
    // patterns are not asked: if the first answers false and the second true, the result is false.
    return DamagePatterns.empty() || DamagePatterns.front()->DealFixtureDamage();
}

} // namespace Tessarine
