/*
 * Chooses the palette to spawn from by walking through a list of steps. `Reset` puts the walk at
 * its start, `AdvanceSequenceCount` moves it on, and the generating methods only read the current
 * step. Pieces that were queued from outside go out before anything is drawn from a palette,
 * provided that they suit the request.
 */
#include "board/model/spawning/SpawnPaletteSequence.h"

#include "board/model/ModelPiece.h"
#include "board/model/Randoms.h"
#include "board/model/spawning/ILuckValue.h"
#include "engine/util/Numbers.h"

#include <nlohmann/json.hpp>

namespace Tessarine::Model {

void SequencePair::Describe(Engine::Fields<SequencePair>& fields)
{
    fields.Add("Palette", &SequencePair::Palette);
    fields.Add("SequenceSteps", &SequencePair::SequenceSteps);
    fields.Add("AdditionalSteps", &SequencePair::AdditionalSteps);
}

SequencePair SequencePair::FromJson(const Engine::Json& json, Engine::ReadContext& context)
{
    const auto name = (json.is_array() ? json.at(0) : json).get<std::string>();
    // The short forms leave `AdditionalSteps` at 0, so such a step gets nothing from luck.
    return {.SequenceSteps = json.is_array() ? json.at(1).get<int>() : 0,
            .Palette = &dynamic_cast<SpawnPalette&>(context.FindAsset(name, Engine::IsA<SpawnPalette>))};
}

void SpawnPaletteSequence::Describe(Engine::Fields<SpawnPaletteSequence>& fields)
{
    fields.Add("loopSequence", &SpawnPaletteSequence::loopSequence);
    fields.Add("Sequence", &SpawnPaletteSequence::Sequence);
}

int SpawnPaletteSequence::LuckForStep(IRandoms& randoms, const SequencePair& pair, float luck)
{
    // With a luck of 1, 6 additional steps and a draw of 0.5, the result is 3.
    const float steps = randoms.Range(0.0f, 1.0f) * luck * static_cast<float>(pair.AdditionalSteps);
    return Engine::Numbers::RoundToInt(steps);
}

std::optional<SpawnTemplate> SpawnPaletteSequence::GenerateTemplate(IRandoms& randoms)
{
    // The queue is passed over here, since it holds finished pieces and not templates.
    SpawnPalette* palette = CurrentPalette();
    return palette ? palette->GenerateTemplate(randoms) : std::nullopt;
}

const ISpawnablePiece* SpawnPaletteSequence::GeneratePiece(IRandoms& randoms)
{
    if (!queue.empty()) {
        return Dequeue();
    }
    SpawnPalette* palette = CurrentPalette();
    return palette ? palette->GeneratePiece(randoms) : nullptr;
}

const ISpawnablePiece* SpawnPaletteSequence::GenerateMatchingPiece(IRandoms& randoms,
                                                                   const DescriptorList& matchDescriptors)
{
    // Only the front of the queue is tested. If it does not match, it stays there for a later call
    // and the palette supplies this piece.
    if (!queue.empty() && ModelPiece::MatchesPiece(matchDescriptors, queue.front()->MatchDescriptors())) {
        return Dequeue();
    }
    SpawnPalette* palette = CurrentPalette();
    return palette ? palette->GenerateMatchingPiece(randoms, matchDescriptors) : nullptr;
}

void SpawnPaletteSequence::Reset(IRandoms& randoms, const ILuckValue* luck)
{
    step = 0;
    // Luck lengthens the first step by starting below zero: with 3 extra steps and a length of 10,
    // the count runs from -3 to 10, which takes 13 advances. Without a luck value the count starts
    // at 0.
    count = Sequence.empty() ? 0 : -LuckForStep(randoms, Sequence.front(), luck ? luck->PlayerLuck() : 0.0f);
    queue.clear();
    // Steps may share a palette or a map. Resetting it more than once does no harm, because that
    // only sets its tally to zero.
    for (const SequencePair& pair : Sequence) {
        if (pair.Palette) {
            pair.Palette->ResetReplacements();
        }
    }
}

void SpawnPaletteSequence::AdvanceSequenceCount()
{
    // With lengths 2 and 3, two advances complete the first step. The second is then the last, so
    // its length is not consulted: the next advance either loops to the start or changes nothing.
    // Looping does not draw luck again. A step of length 0 that is not the last still takes one
    // advance, as the count goes up before it is compared.
    if (step + 1 < static_cast<int>(Sequence.size())) {
        ++count;
        if (count >= GetSequenceStepCount(step)) {
            count = 0;
            ++step;
        }
    } else if (loopSequence) {
        count = 0;
        step = 0;
    }
}

int SpawnPaletteSequence::GetSequenceStepCount(int stepIndex) const
{
    // An index outside the sequence throws.
    const SequencePair& pair = Sequence.at(static_cast<std::size_t>(stepIndex));
    if (!pair.Palette) {
        return pair.SequenceSteps;
    }
    // Overrides are keyed by the size of the palette: "c5" is for the steps with five colours.
    const auto overridden = OverrideSequenceStepCounts.find("c" + std::to_string(pair.Palette->Palette.size()));
    return overridden != OverrideSequenceStepCounts.end() ? overridden->second : pair.SequenceSteps;
}

void SpawnPaletteSequence::SetReplacementPolicy(ReplacementMap* replacements)
{
    for (const SequencePair& pair : Sequence) {
        if (pair.Palette) {
            pair.Palette->SetReplacementPolicy(replacements);
        }
    }
}

SpawnPalette* SpawnPaletteSequence::CurrentPalette() const
{
    // The bounds check covers an empty sequence, where step 0 does not exist.
    const auto index = static_cast<std::size_t>(step);
    return index < Sequence.size() ? Sequence[index].Palette : nullptr;
}

const ISpawnablePiece* SpawnPaletteSequence::Dequeue()
{
    // The queue must not be empty, which both callers check first.
    const ISpawnablePiece* piece = queue.front();
    queue.erase(queue.begin());
    return piece;
}

} // namespace Tessarine::Model
