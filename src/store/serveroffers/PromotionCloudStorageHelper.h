#pragma once

#include <string>

namespace Tessarine {

/// Small values that the maker's apps share, each under its app's prefix: in the device's cloud container, or else in
/// its keychain while the player allows tracking. Android has neither, so nothing is kept there.
class PromotionCloudStorageHelper {
public:
    static constexpr const char* OWN_PREFIX = "qvn";

    /// Takes this app's values out of the keychain.
    static void Initialize();

    /// Empty when there is none.
    static std::string GetCrossPromoData(const std::string& prefix, const std::string& key, bool sync);
    static void SetCrossPromoData(const std::string& prefix, const std::string& key, const std::string& value,
                                  bool sync);
    static void RemoveCrossPromoData(const std::string& prefix, const std::string& key, bool includeICloud);
};

} // namespace Tessarine
