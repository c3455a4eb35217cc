/*
 * Reads, writes and erases small strings under a prefix and a key, and picks the store afresh on
 * each read or write. Nothing is copied between the stores, so a value written to the keychain is
 * not found once the iCloud container becomes available. When neither may be used, a read or a
 * write erases the keychain copy instead.
 */
#include "store/serveroffers/PromotionCloudStorageHelper.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "sdk/tracking/CorvelBridge_Tracking.h"

namespace Tessarine {
namespace {

constexpr const char* KEYCHAIN_SERVICE = "dudor3";

// OWN_PREFIX and "mon" give "qvn:mon". Both stores use this form, so changing it would orphan
// saved values.
std::string StorageKey(const std::string& prefix, const std::string& key)
{
    return prefix + ":" + key;
}

bool IsTrackingEnabled()
{
    return CorvelBridge_Tracking::GetComponent().IsEnabled();
}

} // namespace

void PromotionCloudStorageHelper::Initialize()
{
    for (const char* key : {"mon", "maxLevel", "lastSessionTimestamp"}) {
        RemoveCrossPromoData(OWN_PREFIX, key, false);
    }
}

std::string PromotionCloudStorageHelper::GetCrossPromoData(const std::string& prefix, const std::string& key, bool sync)
{
    IPlugIns& plugIns = App::PlugIns();
    if (plugIns.IsICloudContainerAvailable()) {
        return plugIns.ReadItemFromICloud(StorageKey(prefix, key), sync, false);
    }
    if (IsTrackingEnabled()) {
        return plugIns.ReadItemFromKeyChain(KEYCHAIN_SERVICE, StorageKey(prefix, key));
    }
    // Allowing tracking again later does not bring this value back.
    RemoveCrossPromoData(prefix, key, false);
    return "";
}

void PromotionCloudStorageHelper::SetCrossPromoData(const std::string& prefix, const std::string& key,
                                                    const std::string& value, bool sync)
{
    IPlugIns& plugIns = App::PlugIns();
    if (plugIns.IsICloudContainerAvailable()) {
        plugIns.WriteItemToICloud(StorageKey(prefix, key), value, sync);
    } else if (IsTrackingEnabled()) {
        plugIns.WriteItemToKeyChain(KEYCHAIN_SERVICE, StorageKey(prefix, key), value);
    } else {
        RemoveCrossPromoData(prefix, key, false);
    }
}

void PromotionCloudStorageHelper::RemoveCrossPromoData(const std::string& prefix, const std::string& key,
                                                       bool includeICloud)
{
    IPlugIns& plugIns = App::PlugIns();
    if (includeICloud && plugIns.IsICloudContainerAvailable()) {
        plugIns.ResetICloudItem(StorageKey(prefix, key), true);
    }
    // Runs whatever happened above, so the keychain copy goes even where iCloud is in use.
    plugIns.ResetKeychainItem(KEYCHAIN_SERVICE, StorageKey(prefix, key));
}

} // namespace Tessarine
