/*
 * Turns weighted palette entries into pieces to spawn. A draw picks an entry by weight, may pass
 * its piece through the replacement map, and is then resolved either to a plain piece definition
 * or to a definition paired with a starting count. The palette owns these pairs and hands out the
 * same object when a pair comes up again. The replacement map keeps its own tally of swaps, which
 * is shared by the palettes that point to it and runs until it is reset.
 */
#include "board/model/spawning/SpawnPalette.h"

#include "board/model/ModelPiece.h"
#include "board/model/Randoms.h"
#include "board/model/spawning/PieceDefinition.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <iterator>

namespace Tessarine::Model {

void TimeBombParameters::Describe(Engine::Fields<TimeBombParameters>& fields)
{
    fields.Add("detonationCount", &TimeBombParameters::detonationCount);
}

void SpawnTemplate::Describe(Engine::Fields<SpawnTemplate>& fields)
{
    fields.Add("Prefab", &SpawnTemplate::Prefab);
    fields.Add("ChanceWeight", &SpawnTemplate::ChanceWeight);
    fields.Add("ParameterObject", &SpawnTemplate::ParameterObject);
}

SpawnTemplate SpawnTemplate::FromJson(const Engine::Json& json, Engine::ReadContext& context)
{
    // A plain "RedGem" gets weight 1, while ["RedGem", 2.5] gets 2.5. The cast is to a reference,
    // so an asset of another type throws instead of leaving a null piece behind.
    const auto name = (json.is_array() ? json.at(0) : json).get<std::string>();
    return {.Prefab = &dynamic_cast<PieceDefinition&>(context.FindAsset(name, Engine::IsA<PieceDefinition>)),
            .ChanceWeight = json.is_array() ? json.at(1).get<float>() : 1.0f};
}

SpawnPalette::SpawnablePiece::SpawnablePiece(const PieceDefinition& piece, const IParameterObject& parameterObject)
    : piece(&piece), parameterObject(&parameterObject)
{
}

const DescriptorArray& SpawnPalette::SpawnablePiece::MatchDescriptors() const
{
    return piece->MatchDescriptors();
}

const DescriptorArray& SpawnPalette::SpawnablePiece::BehaviorDescriptors() const
{
    return piece->BehaviorDescriptors();
}

const ISpawnableFixture* SpawnPalette::SpawnablePiece::ReplacementFixture() const
{
    return piece->ReplacementFixture();
}

std::unique_ptr<IModelSequencer> SpawnPalette::SpawnablePiece::CreateSequencer() const
{
    // One SpawnablePiece can stand for many pieces on a board, so each call makes a separate
    // sequencer that starts from the same number.
    return std::make_unique<BombModelSequencer>(parameterObject->GetIntParameter());
}

const IDamagePattern* SpawnPalette::SpawnablePiece::DetonationDamagePattern() const
{
    return piece->DetonationDamagePattern();
}

const IEffectPrefab* SpawnPalette::SpawnablePiece::DetonationEffectPrefab() const
{
    return piece->DetonationEffectPrefab();
}

void SpawnPalette::Describe(Engine::Fields<SpawnPalette>& fields)
{
    fields.Add("defaultPrefab", &SpawnPalette::defaultPrefab);
    fields.Add("Palette", &SpawnPalette::Palette);
    fields.Add("Replacements", &SpawnPalette::Replacements);
}

std::optional<SpawnTemplate> SpawnPalette::GenerateTemplate(IRandoms& randoms)
{
    return Draw(Palette, randoms);
}

const ISpawnablePiece* SpawnPalette::GeneratePiece(IRandoms& randoms)
{
    return GenerateSpawnablePiece(GenerateTemplate(randoms));
}

const ISpawnablePiece* SpawnPalette::GenerateMatchingPiece(IRandoms& randoms, const DescriptorList& matchDescriptors)
{
    // The weights are summed again over the matching entries alone: if those weigh 1 and 3, their
    // chances are a quarter and three quarters. When nothing matches, the empty list makes the
    // draw fail and the result is null.
    std::vector<SpawnTemplate> matching;
    std::ranges::copy_if(Palette, std::back_inserter(matching), [&](const SpawnTemplate& entry) {
        return entry.Prefab && ModelPiece::MatchesPiece(matchDescriptors, entry.Prefab->MatchDescriptors());
    });
    return GenerateSpawnablePiece(Draw(matching, randoms));
}

std::optional<SpawnTemplate> SpawnPalette::Draw(const std::vector<SpawnTemplate>& entries, IRandoms& randoms) const
{
    float totalWeight = 0;
    for (const SpawnTemplate& entry : entries) {
        totalWeight += entry.ChanceWeight;
    }
    // Besides a palette without weight, this catches an empty list, for which `size() - 1` below
    // would wrap round.
    if (totalWeight <= 0) {
        return std::nullopt;
    }

    // With weights 2, 3 and 5 the total is 10. A draw of 4 leaves 2 after the first entry and -1
    // after the second, so the second is taken. The loop stops short of the last entry, so
    // rounding in the subtractions cannot leave the draw without a result.
    float remaining = randoms.Range(0.0f, totalWeight);
    for (const SpawnTemplate& entry : std::span(entries).first(entries.size() - 1)) {
        remaining -= entry.ChanceWeight;
        if (remaining <= 0) {
            return Replacements ? SpawnTemplate{Replacements->DoReplacement(GetPrefab(entry), randoms)} : entry;
        }
    }
    // The last entry takes whatever is left, and is never replaced.
    return entries.back();
}

const PieceDefinition* SpawnPalette::GetPrefab(const SpawnTemplate& entry) const
{
    // Still null when the entry has no piece and the palette has no default; callers have to allow
    // for that.
    return entry.Prefab ? entry.Prefab : defaultPrefab;
}

const ISpawnablePiece* SpawnPalette::GenerateSpawnablePiece(const std::optional<SpawnTemplate>& entry)
{
    const PieceDefinition* piece = entry ? GetPrefab(*entry) : nullptr;
    // A non-null piece implies that there is an entry, so reading its parameter is valid here.
    // Without a parameter the shared definition itself serves as the spawnable piece.
    if (!piece || !entry->ParameterObject) {
        return piece;
    }
    // Pairs are compared by address, not by content. They sit in a list because adding to it
    // leaves the pointers already handed out valid, which a growing vector would not.
    for (const SpawnablePiece& spawnable : spawnables) {
        if (&spawnable.Prefab() == piece && &spawnable.ParameterObject() == entry->ParameterObject) {
            return &spawnable;
        }
    }
    return &spawnables.emplace_back(*piece, *entry->ParameterObject);
}

void SpawnPalette::ResetReplacements()
{
    if (Replacements) {
        Replacements->Reset();
    }
}

void ReplacementMap::ReplacementPair::Describe(Engine::Fields<ReplacementPair>& fields)
{
    fields.Add("OriginalPiece", &ReplacementPair::OriginalPiece);
    fields.Add("ReplacementPiece", &ReplacementPair::ReplacementPiece);
}

void ReplacementMap::Describe(Engine::Fields<ReplacementMap>& fields)
{
    fields.Add("Map", &ReplacementMap::Map);
    fields.Add("MaxReplacements", &ReplacementMap::MaxReplacements);
    fields.Add("ChanceOfReplacement", &ReplacementMap::ChanceOfReplacement);
}

const PieceDefinition* ReplacementMap::DoReplacement(const PieceDefinition* piece, IRandoms& randoms)
{
    // With the default limits, a number above 0.01 keeps the piece, and after one swap the piece
    // is kept until the next reset.
    if (totalReplacements >= MaxReplacements || randoms.Range(0.0f, 1.0f) > ChanceOfReplacement) {
        return piece;
    }
    // The first pair for a piece wins. A piece that has no pair uses up none of the allowance.
    const auto pair = std::ranges::find(Map, piece, &ReplacementPair::OriginalPiece);
    if (pair == Map.end()) {
        return piece;
    }
    ++totalReplacements;
    return pair->ReplacementPiece;
}

} // namespace Tessarine::Model
