/*
 * Restores a saved offer if there is one, and otherwise asks the server and saves what it sends.
 * Both ways lead through LoadPictures, and unaskedPlacement remembers that the server has not been
 * asked yet. If a restored offer's pictures fail, PromotionReady uses it to ask once.
 */
#include "store/serveroffers/StaticOffer.h"

#include "services/ads/placements/FennixManager.h"

namespace Tessarine {

void StaticOffer::LoadPromotionData(const std::string& placementName)
{
    unaskedPlacement = placementName;
    if (!AttemptLoadFromPersistence()) {
        Promotion::LoadPromotionData(std::exchange(unaskedPlacement, {}));
    }
}

bool StaticOffer::AttemptLoadFromPersistence()
{
    if (persistedData->iconURL.empty() || persistedData->interstitialURL.empty()) {
        return false;
    }
    adID = persistedData->adID;
    offerKey = persistedData->key;
    LoadPictures();
    return true;
}

void StaticOffer::OnAdJSONLoaded(const Engine::Json* table)
{
    const auto member = [table](const char* key) { return table ? TryGetString(key, *table).value_or("") : ""; };
    // A missing table makes these empty too. The icon's URL is not required here, but without it
    // AttemptLoadFromPersistence will not restore the offer.
    if (member("adURL").empty() || member("key").empty() || member("id").empty()) {
        PromotionReady(false, nullptr);
        return;
    }
    persistedData->iconURL = member("iconURL");
    persistedData->interstitialURL = member("adURL");
    persistedData->key = offerKey = member("key");
    persistedData->adID = adID = member("id");
    persistedData->OnDataChanged();
    LoadPictures();
}

void StaticOffer::PromotionReady(bool ready, const TexturePtr& icon)
{
    // Emptied before anything else, so a failed answer from the server does not ask again.
    const std::string placement = std::exchange(unaskedPlacement, {});
    Promotion::PromotionReady(ready, icon);
    // Offline the saved offer is kept, for a later load to try again.
    if (!ready && !placement.empty() && FennixManager::IsConnected()) {
        ClearOffer();
        Promotion::LoadPromotionData(placement);
    }
}

void StaticOffer::ReportEventToMetrics(const std::string& eventType)
{
    ReportFromMap("StaticOffer", "unlimited", eventType);
}

} // namespace Tessarine
