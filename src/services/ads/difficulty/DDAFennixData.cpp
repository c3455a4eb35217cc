/*
 * Describes the saved difficulty ranges field by field, settles cloud conflicts and prints the
 * ranges as text. The two Describe methods pair a name with a member pointer, one for the list and
 * one for the entries within it.
 */
#include "services/ads/difficulty/DDAFennixData.h"

namespace Tessarine {

namespace {

// Lists are printed one line per step, numbered from 0: steps {2, 0} give "AdditionalSteps[0]: 2"
// and "AdditionalSteps[1]: 0". An empty list adds no line.
std::string Summary(const DDAFennixData::DDAFennixLevelData& entry)
{
    using Engine::Text::FromBool;
    std::string text = fmt::format("\tlevelMin: {}\n\tlevelMax: {}\n\tluckGain: {}\n\tenable: {}\n", entry.LevelMin,
                                   entry.LevelMax, entry.LuckGain, FromBool(entry.IsEnabled));
    text += fmt::format("\tisAdditionalStepsAutoCalculated: {}\n\tspawnPaletteSequenceOverride: {}\n",
                        FromBool(entry.IsAdditionalStepsAutoCalculated), entry.SpawnPaletteSequenceOverride);
    for (std::size_t step = 0; step < entry.AdditionalSteps.size(); ++step) {
        text += fmt::format("\tAdditionalSteps[{0}]: {1}\n", step, entry.AdditionalSteps[step]);
    }
    for (std::size_t step = 0; step < entry.SpawnPaletteOverride.size(); ++step) {
        text += fmt::format("\tSpawnPaletteOverride[{0}]: {1}\n", step, entry.SpawnPaletteOverride[step]);
    }
    return text;
}

} // namespace

// A new member of the entry needs its own line here, or whatever works through the fields will not
// know of it.
void DDAFennixData::DDAFennixLevelData::Describe(Engine::Fields<DDAFennixLevelData>& fields)
{
    using Self = DDAFennixLevelData;
    fields.Add("LevelMin", &Self::LevelMin);
    fields.Add("LevelMax", &Self::LevelMax);
    fields.Add("LuckGain", &Self::LuckGain);
    fields.Add("IsEnabled", &Self::IsEnabled);
    fields.Add("IsAdditionalStepsAutoCalculated", &Self::IsAdditionalStepsAutoCalculated);
    fields.Add("SpawnPaletteSequenceOverride", &Self::SpawnPaletteSequenceOverride);
    fields.Add("AdditionalSteps", &Self::AdditionalSteps);
    fields.Add("SpawnPaletteOverride", &Self::SpawnPaletteOverride);
}

void DDAFennixData::Describe(Engine::Fields<DDAFennixData>& fields)
{
    fields.Add("LevelData", &DDAFennixData::LevelData);
}

DDAFennixData::ResolveCallback DDAFennixData::GetResolveCallback() const
{
    // The first two versions are ignored, so ranges found only in them are lost. Copy brings over
    // LevelData alone; the rest of the result keeps the state of a new object.
    return [](const DDAFennixData&, const DDAFennixData&, const DDAFennixData& server) {
        DDAFennixData merged;
        Copy(merged, server);
        return merged;
    };
}

std::string DDAFennixData::ToString() const
{
    std::string text = "[DDAPersistedData]\n";
    for (std::size_t index = 0; index < LevelData.size(); ++index) {
        text += fmt::format("\tindex: {}\n{}", index, Summary(LevelData[index]));
    }
    return text;
}

} // namespace Tessarine
