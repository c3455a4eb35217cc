#pragma once

#include "engine/core/JsonFwd.h"
#include "services/ads/difficulty/DDAFennixData.h"

namespace Tessarine {

class LevelDescription;

/// Fetches the ad server's difficulty ranges after each level, keeps them, and finds the one for a board.
class DDAFennixProvider : public Engine::Tracked, public Persistence::IPersistableConsumer {
public:
    using Entry = DDAFennixData::DDAFennixLevelData;

    static DDAFennixProvider& Instance();

    /// The server's entries cut into those of `local`. One that falls before or after all of them ends the merge.
    static void Merge(DDAFennixData& local, const DDAFennixData& server);
    /// Shortens or removes the neighbours of the entry at that position where they overlap it.
    static void ResolveLevelOverlap(std::vector<Entry>& mergedList, std::size_t insertPos);

    void Initialize();

    void LoadDDAData(const std::string& placementName);
    /// Null when there was no answer.
    void OnDDADataLoaded(const Engine::Json* result);

    /// The entry that applies, if any.
    std::optional<Entry> IsFennixDDAAvailableForLevel(const LevelDescription* level) const;
    std::optional<Entry> IsFennixDDAAvailableForLevel(int levelIndex) const;

    void OnNetworkDataLoaded(const Persistence::PersistableType& type,
                             const std::shared_ptr<Persistence::IPersistable>& newData) override;

private:
    std::shared_ptr<DDAFennixData> fennixData = std::make_shared<DDAFennixData>();
};

} // namespace Tessarine
