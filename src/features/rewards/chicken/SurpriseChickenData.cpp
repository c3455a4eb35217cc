/*
 * Settles which copy of the chicken's record survives when the sent one and the server's differ,
 * and keeps the date of the last free feed. OnResolve tries its rules in a fixed order, and the
 * first that applies decides. The result is one side's whole record, with at most its date
 * adjusted; counts are never added together.
 */
#include "features/rewards/chicken/SurpriseChickenData.h"

#include "engine/time/Clock.h"
#include "features/rewards/chicken/SurpriseChickenManager.h"

namespace Tessarine {
namespace {

// Reads the date itself, not LastFreeFeed, so a record that has a date but has lost
// isLastFeedKnown still counts as used.
bool StartsAfresh(const SurpriseChickenData& data)
{
    return data.numFreeTreats == 0 && data.numTimesFed == 0 && data.mostRecentDay == Engine::DateTime::MinValue();
}

bool HasChanged(const SurpriseChickenData& data, const SurpriseChickenData& last)
{
    return data.numFreeTreats != last.numFreeTreats || data.numTimesFed != last.numTimesFed;
}

} // namespace

void SurpriseChickenData::Describe(Engine::Fields<SurpriseChickenData>& fields)
{
    fields.Add("numFreeTreats", &SurpriseChickenData::numFreeTreats);
    fields.Add("numTimesFed", &SurpriseChickenData::numTimesFed);
    fields.Add("activeDayString", &SurpriseChickenData::activeDayString);
    fields.Add("activeDay", &SurpriseChickenData::activeDay);
    fields.Add("mostRecentDay", &SurpriseChickenData::mostRecentDay);
    fields.Add("isLastFeedKnown", &SurpriseChickenData::isLastFeedKnown);
}

int SurpriseChickenData::GetUseableTreatCount(const SurpriseChickenData& data)
{
    // With 3 free treats but room for only 1 more feed, this gives 1. It falls below zero if
    // numTimesFed exceeds the limit.
    return std::min(data.numFreeTreats, SurpriseChickenManager::maxFeedLimit - data.numTimesFed);
}

SurpriseChickenData SurpriseChickenData::OnResolve(const SurpriseChickenData& lastSuccessfulSave,
                                                   const SurpriseChickenData& dataSent,
                                                   const SurpriseChickenData& dataOnServer)
{
    if (StartsAfresh(dataSent)) {
        return dataOnServer;
    }
    // A time ahead was saved by a clock that was wrong, and counts as now.
    const Engine::DateTime now = Engine::Clock::UtcNow();
    const Engine::DateTime lastFeedHere = std::min(dataSent.LastFreeFeed(), now);
    const Engine::DateTime lastFeedThere = std::min(dataOnServer.LastFreeFeed(), now);
    // The server's copy has lost the flag that the last save had, so its feed reads as the
    // earliest date. Comparing dates would then favour the sent copy wrongly, and the counts
    // decide instead.
    const bool wasSavedByOlderGame = lastSuccessfulSave.isLastFeedKnown && !dataOnServer.isLastFeedKnown;
    // The other side does not know of the later feed, and may have granted itself the same treat since.
    if (lastFeedHere != lastFeedThere && !wasSavedByOlderGame) {
        // With a feed here at 10:00 and one there at 12:00, the server's copy is kept, dated
        // 12:00.
        SurpriseChickenData merged = lastFeedHere > lastFeedThere ? dataSent : dataOnServer;
        // Else a time ahead would win every merge until then.
        merged.mostRecentDay = std::max(lastFeedHere, lastFeedThere);
        return merged;
    }
    if (!HasChanged(dataSent, lastSuccessfulSave)) {
        return dataOnServer;
    }
    if (!HasChanged(dataOnServer, lastSuccessfulSave)) {
        return dataSent;
    }
    const int sent = GetUseableTreatCount(dataSent);
    const int onServer = GetUseableTreatCount(dataOnServer);
    // 2 usable treats sent against 1 on the server keeps the sent copy. At 1 each, 2 feeds sent
    // against 3 keeps it too, while equal feeds keep the server's.
    const bool keepsSent = sent != onServer ? sent > onServer : dataSent.numTimesFed < dataOnServer.numTimesFed;
    return keepsSent ? dataSent : dataOnServer;
}

// Sets the date and its flag together, since LastFreeFeed ignores a date without the flag.
void SurpriseChickenData::NoteFreeFeed(Engine::DateTime utcNow)
{
    mostRecentDay = utcNow;
    isLastFeedKnown = true;
}

void SurpriseChickenData::Reset()
{
    numFreeTreats = 0;
    numTimesFed = 0;
    activeDayString.clear();
    activeDay = {};
    mostRecentDay = {};
    isLastFeedKnown = false;
}

} // namespace Tessarine
