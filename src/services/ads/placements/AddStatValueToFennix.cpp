/*
 * Adds a statistic to the ad server's variables by listening to FennixManager's
 * addPromotionParameters between Activate and Deactivate. Without a manager both do nothing.
 */
#include "services/ads/placements/AddStatValueToFennix.h"

#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "services/ads/placements/FennixManager.h"

namespace Tessarine {

void AddStatValueToFennix::Describe(Engine::Fields<AddStatValueToFennix>& fields)
{
    fields.Add("fennixPropertyName", &AddStatValueToFennix::fennixPropertyName);
    fields.Add("statToReport", &AddStatValueToFennix::statToReport);
}

void AddStatValueToFennix::Activate(const std::string& /*eventName*/)
{
    if (const auto manager = FennixManager::Instance()) {
        manager->addPromotionParameters.Add(this, &AddStatValueToFennix::AddStatParameters);
    }
}

void AddStatValueToFennix::Deactivate()
{
    if (const auto manager = FennixManager::Instance()) {
        manager->addPromotionParameters.RemoveAll(this);
    }
}

void AddStatValueToFennix::AddStatParameters(Kestro::FennixClient::GameVariables& variables)
{
    // The statistic is read on each call, so the server gets its value at that moment. An entry
    // already under this name is overwritten.
    variables[fennixPropertyName] = std::to_string(Profile().GetStats().Value(statToReport));
}

} // namespace Tessarine
