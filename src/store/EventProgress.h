#pragma once

#include "profile/save/Persistable.h"
#include "profile/save/PersistableValues.h"

#include <map>
#include <vector>

namespace Tessarine {

/// The saved progress in live events, by event name. A merge never loses a completed level.
class EventProgressData : public Persistence::BundledPersistable<EventProgressData> {
public:
    using BitArray = std::vector<bool>;

    static constexpr std::string_view TypeName = "EventProgressData";

    static void Describe(Engine::Fields<EventProgressData>& fields);
    static EventProgressData OnResolve(const EventProgressData& last, const EventProgressData& sent,
                                       const EventProgressData& server);

    /// Base64 of the bits, lowest first. Text that is not Base64 has no bits.
    static std::string Encode(const BitArray& bits);
    static BitArray Decode(const std::string& text);

    BundledResolveCallback GetBundledResolveCallback() const override { return OnResolve; }

    /// The indexes of the completed levels, encoded.
    Persistence::PersistableStringDictionary EventProgressMap;
    /// The highest level completed in the event's own campaign.
    Persistence::PersistableIntDictionary CampaignProgressMap;
};

/// Which levels the player has completed for each promotion, and how far they are in each event's campaign.
class EventProgress {
public:
    explicit EventProgress(std::shared_ptr<EventProgressData> savedData);

    bool IsComplete(const std::string& eventName, int levelIndex) const;
    /// False for a negative index.
    bool MarkComplete(const std::string& eventName, int levelIndex);
    void Clear(const std::string& eventName);

    /// -1 when none is.
    int GetHighestCompletedEventLevel(const std::string& eventName) const;
    /// Never lowers it.
    void MarkCampaignAdvancement(const std::string& eventName, int levelIndex);
    void ClearCampaignAdvancement(const std::string& eventName);

    void ClearAll();
    /// Only marks the data changed.
    void Reset() { data->OnDataChanged(); }

private:
    std::shared_ptr<EventProgressData> data;
    /// EventProgressMap, decoded.
    std::map<std::string, EventProgressData::BitArray> mainCampaignPlayedLevelscache;
};

} // namespace Tessarine
