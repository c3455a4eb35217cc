/*
 * Checks where values shared between apps are kept: in the keychain, which depends on tracking
 * being allowed, or in the cloud container. The fixture puts a plug-in with two plain maps in
 * place of the real one, so the tests can compare the whole contents of either store after each
 * step.
 */
#include "sdk/tracking/CorvelBridge_Tracking.h"
#include "shell/AppServices.h"
#include "shell/platform/PlugIns.h"
#include "store/serveroffers/PromotionCloudStorageHelper.h"
#include "support/ServicesTest.h"

#include <map>

namespace Tessarine {
namespace {

using Helper = PromotionCloudStorageHelper;
using String = const std::string&;
using Values = std::map<std::string, std::string>;

/// A phone with a keychain and, on request, a cloud container.
struct SharingPlugIns : PlugIns {
    void WriteItemToKeyChain(String service, String key, String value) override
    {
        keychain[service + "/" + key] = value;
    }
    // A missing item throws std::out_of_range here instead of reading as empty text.
    std::string ReadItemFromKeyChain(String service, String key) override { return keychain.at(service + "/" + key); }
    void ResetKeychainItem(String service, String key) override { keychain.erase(service + "/" + key); }
    bool IsICloudContainerAvailable() override { return hasCloud; }
    std::string ReadItemFromICloud(String key, bool, bool) override { return cloud.at(key); }
    void WriteItemToICloud(String key, String value, bool) override { cloud[key] = value; }
    void ResetICloudItem(String key, bool) override { cloud.erase(key); }

    bool hasCloud = false;
    Values keychain;
    Values cloud;
};

class CrossPromoDataTest : public Testing::ServicesTest {
protected:
    CrossPromoDataTest() { services->plugIns = &plugIns; }
    // The services hold only a pointer to the member, so the real plug-in is put back before the
    // member is destroyed.
    ~CrossPromoDataTest() override { services->plugIns = &PlugIns::Instance(); }

    SharingPlugIns plugIns;
};

TEST_F(CrossPromoDataTest, TheKeychainKeepsValuesOnlyWhileTrackingIsAllowed)
{
    CorvelBridge_Tracking::GetComponent().SetEnabled(true);
    Helper::SetCrossPromoData("qvn", "maxLevel", "7", false);
    Helper::SetCrossPromoData("vireo", "maxLevel", "9", false);
    EXPECT_EQ(Helper::GetCrossPromoData("qvn", "maxLevel", false), "7");
    Helper::Initialize();
    // The map key joins service and item with a slash, here "dudor3" and "vireo:maxLevel". The
    // value for "qvn" is gone after being read and Initialize, while the other stays.
    EXPECT_EQ(plugIns.keychain, (Values{{"dudor3/vireo:maxLevel", "9"}}));

    CorvelBridge_Tracking::GetComponent().SetEnabled(false);
    Helper::SetCrossPromoData("qvn", "mon", "1", false);
    // With tracking off the new value is not kept, and the older one reads as empty and is erased
    // as well.
    EXPECT_EQ(Helper::GetCrossPromoData("vireo", "maxLevel", false), "");
    EXPECT_EQ(plugIns.keychain, Values());
}

TEST_F(CrossPromoDataTest, TheCloudComesFirstAndIsClearedOnlyOnRequest)
{
    plugIns.hasCloud = true;
    Helper::SetCrossPromoData("qvn", "mon", "1", true);
    // The last argument decides about the cloud: false leaves the value there, so it can still be
    // read below, and true removes it.
    Helper::RemoveCrossPromoData("qvn", "mon", false);
    EXPECT_EQ(Helper::GetCrossPromoData("qvn", "mon", true), "1");
    EXPECT_EQ(plugIns.keychain, Values());
    Helper::RemoveCrossPromoData("qvn", "mon", true);
    EXPECT_EQ(plugIns.cloud, Values());
}

} // namespace
} // namespace Tessarine
