/*
 * Fetches difficulty ranges from the ad server, merges them into the saved list and looks up the
 * entry for a level. LoadDDAData asks through FennixManager, and its answer comes back to
 * OnDDADataLoaded, which reads, merges and marks the data dirty. A lookup takes the first entry
 * that holds the level, so the order the merge leaves behind decides which entry counts.
 * Initialize replaces the empty starting data with the persisted object, and data from the network
 * later replaces that.
 */
#include "services/ads/difficulty/DDAFennixProvider.h"

#include "app/net/JsonMembers.h"
#include "engine/core/Json.h"
#include "engine/util/Numbers.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "profile/save/GamePersistableManager.h"
#include "services/ads/placements/FennixManager.h"

namespace Tessarine {

using Engine::Json;
using Entry = DDAFennixProvider::Entry;
using Entries = std::vector<Entry>;

namespace {

/// Far more than there are levels; all that is taken gets saved.
constexpr std::size_t MOST_ENTRIES_IN_AN_ANSWER = 1000;

int TryGetInt(const std::string& key, const Json& table)
{
    return WholeNumberOf(MemberOf(table, key));
}

float TryGetFloat(const std::string& key, const Json& table)
{
    // Well within what a saved float can hold.
    constexpr double LARGEST = 1e30;
    const Json& member = MemberOf(table, key);
    // The clamp comes before the cast because converting a double beyond a float's range is
    // undefined: 1e300 becomes 1e30. Anything that is not a number gives 0.
    return member.is_number() ? static_cast<float>(std::clamp(member.get<double>(), -LARGEST, LARGEST)) : 0;
}

std::vector<int> TryGetIntList(const std::string& key, const Json& table)
{
    std::vector<int> numbers;
    std::ranges::transform(ListOf(table, key), std::back_inserter(numbers), WholeNumberOf);
    return numbers;
}

std::vector<std::string> TryGetStringList(const std::string& key, const Json& table)
{
    std::vector<std::string> texts;
    // Each element yields exactly one text, so positions in the list keep matching the steps of
    // the sequence.
    std::ranges::transform(ListOf(table, key), std::back_inserter(texts), TextFormOf);
    return texts;
}

Entry ReadEntry(const Json& table)
{
    // Comparing with true accepts only a JSON boolean; a number 1 or a text "true" reads as false.
    return {
        .LevelMin = TryGetInt("levelMin", table),
        .LevelMax = TryGetInt("levelMax", table),
        .LuckGain = TryGetFloat("luckGain", table),
        .IsEnabled = MemberOf(table, "enable") == true,
        .IsAdditionalStepsAutoCalculated = MemberOf(table, "isAdditionalStepsAutoCalculated") == true,
        .SpawnPaletteSequenceOverride = TextOf(table, "spawnPaletteSequenceOverride").value_or(""),
        .AdditionalSteps = TryGetIntList("additionalSteps", table),
        .SpawnPaletteOverride = TryGetStringList("spawnPaletteOverride", table),
    };
}

bool HaveSameLevels(const Entry& first, const Entry& second)
{
    return first.LevelMin == second.LevelMin && first.LevelMax == second.LevelMax;
}

void InsertAndResolve(Entries& list, std::size_t position, const Entry& entry)
{
    list.insert(list.begin() + static_cast<std::ptrdiff_t>(position), entry);
    DDAFennixProvider::ResolveLevelOverlap(list, position);
}

/// A single level cuts nothing: it goes before the range that holds it, and so wins.
void MergeSingleLevel(Entries& list, const Entry& level)
{
    const auto place = std::ranges::find_if(
        list, [&](const Entry& saved) { return HaveSameLevels(saved, level) || level.LevelMin < saved.LevelMax; });
    if (place != list.end() && HaveSameLevels(*place, level)) {
        *place = level;
    } else {
        // When the search found nothing, `place` is the end of the list and this appends.
        list.insert(place, level);
    }
}

// Looks for the index at which the range belongs, then lets the overlap be cut. With 1-10 and
// 11-20 saved, 5-15 starts inside the first, so it goes to index 1 and the list becomes 1-4, 5-15,
// 16-20. A range with the same two ends as the entry being looked at replaces it in place.
void MergeRange(Entries& list, const Entry& range)
{
    std::optional<std::size_t> candidate;
    for (std::size_t index = 0; index < list.size(); ++index) {
        Entry& saved = list[index];
        if (HaveSameLevels(saved, range)) {
            saved = range;
            return;
        }
        if (range.LevelMin == saved.LevelMin) {
            candidate = index;
            break;
        }
        if (range.LevelMin > saved.LevelMin) {
            // Behind this entry for now; the search goes on while the range starts beyond the
            // entry's end, so a later one can move the place further back.
            candidate = index + 1;
            if (range.LevelMin <= saved.LevelMax) {
                break;
            }
        }
    }
    // Merge deals with ranges that start below the first entry before calling this, so from there
    // a place is always found.
    if (candidate) {
        InsertAndResolve(list, *candidate, range);
    }
}

} // namespace

DDAFennixProvider& DDAFennixProvider::Instance()
{
    static DDAFennixProvider instance;
    return instance;
}

void DDAFennixProvider::Initialize()
{
    fennixData = Persistence::GamePersistableManager::GetPersistable<DDAFennixData>(this);
}

void DDAFennixProvider::OnNetworkDataLoaded(const Persistence::PersistableType&,
                                            const std::shared_ptr<Persistence::IPersistable>& newData)
{
    // The type argument is not read; the cast relies on this consumer having asked for
    // DDAFennixData alone. The whole object is replaced, so don't keep a pointer to the old one.
    fennixData = std::static_pointer_cast<DDAFennixData>(newData);
    fennixData->MarkDirty();
}

void DDAFennixProvider::LoadDDAData(const std::string& placementName)
{
    if (const auto manager = FennixManager::Instance()) {
        manager->GetAdJSON(placementName, "", [](const Json* result) { Instance().OnDDADataLoaded(result); });
    }
}

void DDAFennixProvider::OnDDADataLoaded(const Json* result)
{
    // Without an answer the saved ranges stay as they are and nothing is marked dirty.
    if (!result) {
        return;
    }
    DDAFennixData server;
    for (const Json& table : ListOf(*result, "DDALevelData")) {
        // Elements that are not objects are passed over and do not count towards the limit.
        if (table.is_object() && server.LevelData.size() < MOST_ENTRIES_IN_AN_ANSWER) {
            server.LevelData.push_back(ReadEntry(table));
        }
    }
    Merge(*fennixData, server);
    fennixData->MarkDirty();
}

void DDAFennixProvider::Merge(DDAFennixData& local, const DDAFennixData& server)
{
    Entries& list = local.LevelData;
    // The first answer is taken whole, in the server's order, with no sorting or cutting.
    if (list.empty()) {
        list = server.LevelData;
        return;
    }
    // Puts the highest end last, which the check against back() below needs. Being stable, it
    // keeps entries with equal ends in their order, and with it which of them counts.
    std::ranges::stable_sort(list, {}, &Entry::LevelMax);
    for (const Entry& entry : server.LevelData) {
        if (std::min(entry.LevelMin, entry.LevelMax) < list.front().LevelMin) {
            InsertAndResolve(list, 0, entry);
            return;
        }
        if (entry.LevelMin > list.back().LevelMax) {
            list.push_back(entry);
            return;
        }
        if (entry.LevelMin == entry.LevelMax) {
            MergeSingleLevel(list, entry);
        } else {
            MergeRange(list, entry);
        }
    }
}

void DDAFennixProvider::ResolveLevelOverlap(Entries& mergedList, std::size_t insertPos)
{
    const int first = mergedList.at(insertPos).LevelMin;
    const int last = mergedList.at(insertPos).LevelMax;
    if (insertPos > 0 && mergedList[insertPos - 1].LevelMax >= first) {
        // Subtracting in floating point keeps the lowest int from overflowing before the result is
        // brought back to an int. A new range from 5 makes the one before it end at 4.
        mergedList[insertPos - 1].LevelMax = Engine::Numbers::Saturate(first - 1.0);
    }
    const auto after = mergedList.begin() + static_cast<std::ptrdiff_t>(insertPos + 1);
    const auto reachesBeyond = [last](const Entry& entry) { return entry.LevelMax > last; };
    // Drops the entries that end within the new one, up to the first that reaches further, so it
    // counts on later entries having later ends. After a new 5-15, the entries 6-9 and 10-15 go,
    // and 12-20 becomes 16-20.
    const auto next = mergedList.erase(after, std::find_if(after, mergedList.end(), reachesBeyond));
    if (next != mergedList.end() && next->LevelMin <= last) {
        // It ends beyond `last`, so there is a number after that.
        next->LevelMin = last + 1;
    }
}

std::optional<Entry> DDAFennixProvider::IsFennixDDAAvailableForLevel(const LevelDescription* level) const
{
    // A daily challenge is in no campaign, and that is no error.
    const int index = level ? Metagame().IndexFromDescription(level, false) : -1;
    return index < 0 ? std::nullopt : IsFennixDDAAvailableForLevel(index);
}

std::optional<Entry> DDAFennixProvider::IsFennixDDAAvailableForLevel(int levelIndex) const
{
    // Both ends are included. The entry is returned even when its IsEnabled is false, so the
    // caller has to look at that flag. It is a copy, which stays valid when the list changes.
    for (const Entry& entry : fennixData->LevelData) {
        if (entry.LevelMin <= levelIndex && levelIndex <= entry.LevelMax) {
            return entry;
        }
    }
    return std::nullopt;
}

} // namespace Tessarine
