#include "features/rewards/chicken/SurpriseChickenData.h"

#include "features/rewards/chicken/SurpriseChickenManager.h"

namespace Tessarine {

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

SurpriseChickenData SurpriseChickenData::OnResolve(const SurpriseChickenData&, const SurpriseChickenData& dataSent,
                                                   const SurpriseChickenData& dataOnServer)
{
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
