#include "features/rewards/chicken/SurpriseChickenData.h"

#include "engine/time/Clock.h"
#include "features/rewards/chicken/SurpriseChickenManager.h"

namespace Tessarine {
namespace {

/// A time ahead was saved by a clock that was wrong, and counts as now.
Engine::DateTime LastFreeFeed(const SurpriseChickenData& data)
{
    return std::min(data.mostRecentDay, Engine::Clock::UtcNow());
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
}

int SurpriseChickenData::GetUseableTreatCount(const SurpriseChickenData& data)
{
    return std::min(data.numFreeTreats, SurpriseChickenManager::maxFeedLimit - data.numTimesFed);
}

SurpriseChickenData SurpriseChickenData::OnResolve(const SurpriseChickenData& lastSuccessfulSave,
                                                   const SurpriseChickenData& dataSent,
                                                   const SurpriseChickenData& dataOnServer)
{
    // The other side does not know of that feed, and may have granted itself the same treat since.
    if (LastFreeFeed(dataSent) != LastFreeFeed(dataOnServer)) {
        SurpriseChickenData merged = LastFreeFeed(dataSent) > LastFreeFeed(dataOnServer) ? dataSent : dataOnServer;
        // Else a time ahead would win every merge until then.
        merged.mostRecentDay = LastFreeFeed(merged);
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
    const bool keepsSent = sent != onServer ? sent > onServer : dataSent.numTimesFed < dataOnServer.numTimesFed;
    return keepsSent ? dataSent : dataOnServer;
}

void SurpriseChickenData::Reset()
{
    numFreeTreats = 0;
    numTimesFed = 0;
    activeDayString.clear();
    activeDay = {};
    mostRecentDay = {};
}

} // namespace Tessarine
