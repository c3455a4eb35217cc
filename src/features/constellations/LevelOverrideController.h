#pragma once

#include <memory>
#include <optional>
#include <string>

namespace Tessarine::Meta {

class ConstellationData;

/// Remembers which levels stand in at places of the campaign.
class LevelOverrideController {
public:
    explicit LevelOverrideController(std::shared_ptr<ConstellationData> record) : data(std::move(record)) {}

    void Reset();
    void OverrideCampaignLevel(int index, const std::string& levelKey);
    std::optional<std::string> LevelOverrideKey(int levelIndex) const;
    /// The index at which that level stands in; -1 for none.
    int LevelOverride(const std::string& key) const;

private:
    std::shared_ptr<ConstellationData> data;
};

} // namespace Tessarine::Meta
