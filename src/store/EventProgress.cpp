/*
 * Keeps completed levels as bits packed into Base64 text, one text for each event name, with a
 * decoded copy in memory so that lookups need not decode. The constructor fills that copy, and
 * MarkComplete, Clear and ClearAll change it together with the saved text, so both must be touched
 * by new code that writes either. Campaign advancement is a plain number for each event and has no
 * cache. Changes end with OnDataChanged, and OnResolve joins two saves.
 */
#include "store/EventProgress.h"

#include "engine/crypto/Crypto.h"

namespace Tessarine {

namespace {

using BitArray = EventProgressData::BitArray;

constexpr std::size_t BYTE_BITS = 8;
constexpr std::size_t WORD_BITS = 32;

/// An array grows by whole words.
void GrowToHold(BitArray& bits, std::size_t count)
{
    // Rounds up to a multiple of 32, so 33 bits become 64. An array that is long enough is left
    // alone, and nothing is ever cut off.
    if (bits.size() < count) {
        bits.resize((count + WORD_BITS - 1) / WORD_BITS * WORD_BITS);
    }
}

std::string EitherOf(const std::string& first, const std::string& second)
{
    BitArray bits = EventProgressData::Decode(first);
    const BitArray others = EventProgressData::Decode(second);
    // Growing first keeps bits[index] in range when the second text is the longer. "AQ==" holds
    // level 0 and "Ag==" level 1; together they give "Aw==".
    GrowToHold(bits, others.size());
    for (std::size_t index = 0; index < others.size(); ++index) {
        bits[index] = bits[index] || others[index];
    }
    return EventProgressData::Encode(bits);
}

} // namespace

void EventProgressData::Describe(Engine::Fields<EventProgressData>& fields)
{
    fields.Add("EventProgressMap", &EventProgressData::EventProgressMap);
    fields.Add("CampaignProgressMap", &EventProgressData::CampaignProgressMap);
}

EventProgressData EventProgressData::OnResolve(const EventProgressData& /*last*/, const EventProgressData& sent,
                                               const EventProgressData& server)
{
    EventProgressData merged = sent;
    merged.EventProgressMap = Persistence::Union(sent.EventProgressMap, server.EventProgressMap, EitherOf);
    merged.CampaignProgressMap = Persistence::UnionOfLargest(sent.CampaignProgressMap, server.CampaignProgressMap);
    return merged;
}

std::string EventProgressData::Encode(const BitArray& bits)
{
    std::string bytes((bits.size() + BYTE_BITS - 1) / BYTE_BITS, '\0');
    for (std::size_t index = 0; index < bits.size(); ++index) {
        if (bits[index]) {
            // Level 10 goes to byte 1 as bit 2, which adds 4 to that byte.
            bytes[index / BYTE_BITS] |= static_cast<char>(1 << index % BYTE_BITS);
        }
    }
    return Engine::Crypto::ToBase64(bytes);
}

BitArray EventProgressData::Decode(const std::string& text)
{
    const std::string bytes = Engine::Crypto::FromBase64(text).value_or("");
    BitArray bits(bytes.size() * BYTE_BITS);
    for (std::size_t index = 0; index < bits.size(); ++index) {
        // A negative char only brings extra ones in above bit 7, and the mask drops them.
        bits[index] = (bytes[index / BYTE_BITS] >> index % BYTE_BITS & 1) != 0;
    }
    return bits;
}

EventProgress::EventProgress(std::shared_ptr<EventProgressData> savedData) : data(std::move(savedData))
{
    for (const auto& [eventName, encoded] : data->EventProgressMap) {
        mainCampaignPlayedLevelscache[eventName] = EventProgressData::Decode(encoded);
    }
}

bool EventProgress::IsComplete(const std::string& eventName, int levelIndex) const
{
    const auto cached = mainCampaignPlayedLevelscache.find(eventName);
    if (cached == mainCampaignPlayedLevelscache.end()) {
        return false;
    }
    const BitArray& bits = cached->second;
    // The array ends near the highest level marked so far, so an index beyond it simply means not
    // completed.
    return levelIndex >= 0 && levelIndex < std::ssize(bits) && bits[static_cast<std::size_t>(levelIndex)];
}

bool EventProgress::MarkComplete(const std::string& eventName, int levelIndex)
{
    if (levelIndex < 0) {
        return false;
    }
    const auto index = static_cast<std::size_t>(levelIndex);
    // A new event starts with exactly index + 1 cleared bits; for a known one the size is ignored,
    // and the next line grows it.
    BitArray& bits = mainCampaignPlayedLevelscache.try_emplace(eventName, index + 1).first->second;
    GrowToHold(bits, index + 1);
    bits[index] = true;
    data->EventProgressMap[eventName] = EventProgressData::Encode(bits);
    data->OnDataChanged();
    return true;
}

void EventProgress::Clear(const std::string& eventName)
{
    data->EventProgressMap.erase(eventName);
    mainCampaignPlayedLevelscache.erase(eventName);
    data->OnDataChanged();
}

int EventProgress::GetHighestCompletedEventLevel(const std::string& eventName) const
{
    return data->CampaignProgressMap.ValueOr(eventName, -1);
}

void EventProgress::MarkCampaignAdvancement(const std::string& eventName, int levelIndex)
{
    // An event without a record takes levelIndex itself. With 7 on record, marking 4 leaves 7.
    const int highest = std::max(data->CampaignProgressMap.ValueOr(eventName, levelIndex), levelIndex);
    data->CampaignProgressMap[eventName] = highest;
    data->OnDataChanged();
}

void EventProgress::ClearCampaignAdvancement(const std::string& eventName)
{
    data->CampaignProgressMap.erase(eventName);
    data->OnDataChanged();
}

void EventProgress::ClearAll()
{
    data->EventProgressMap.clear();
    data->CampaignProgressMap.clear();
    mainCampaignPlayedLevelscache.clear();
    data->OnDataChanged();
}

} // namespace Tessarine
