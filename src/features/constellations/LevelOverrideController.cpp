/*
 * Keeps the overrides in the shared record, as a map from a campaign index written as text to a
 * level key. Both methods that change the map call OnDataChanged afterwards. Looking up an index
 * is direct, while looking up a level key walks through the entries.
 */
#include "features/constellations/LevelOverrideController.h"

#include "engine/core/Log.h"
#include "engine/util/Numbers.h"
#include "features/constellations/ConstellationData.h"

namespace Tessarine::Meta {

void LevelOverrideController::Reset()
{
    data->LevelOverrides.clear();
    data->OnDataChanged();
}

void LevelOverrideController::OverrideCampaignLevel(int index, const std::string& levelKey)
{
    // Index 12 is stored under "12", and a second override for the same index replaces the first.
    data->LevelOverrides[std::to_string(index)] = levelKey;
    data->OnDataChanged();
}

std::optional<std::string> LevelOverrideController::LevelOverrideKey(int levelIndex) const
{
    const std::string* key = data->LevelOverrides.TryGet(std::to_string(levelIndex));
    return key ? std::optional(*key) : std::nullopt;
}

int LevelOverrideController::LevelOverride(const std::string& key) const
{
    for (const auto& [indexText, levelKey] : data->LevelOverrides) {
        if (levelKey != key) {
            continue;
        }
        const std::optional<int> index = Engine::Numbers::ParseInt(indexText);
        if (!index) {
            Engine::Log::Error("Could not parse level override key as int: {}", indexText);
        }
        // The first entry with the key decides: if its index does not parse, the answer is -1 and
        // later entries are not tried.
        return index.value_or(-1);
    }
    return -1;
}

} // namespace Tessarine::Meta
