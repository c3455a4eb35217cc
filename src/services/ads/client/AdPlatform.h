#pragma once

#include <optional>
#include <string>

// What some phones offer to ads: a product page inside the game, and an advertising id. This one offers neither.
namespace Kestro::FennixClient {

class IAppStoreView {
public:
    virtual ~IAppStoreView() = default;

    virtual void LoadProduct(const std::string& itemIdentifier) = 0;
    /// False when there is no page to show, and the ad's own address must be opened instead.
    virtual bool ShowProduct() = 0;
};

class AppStoreView final : public IAppStoreView {
public:
    void LoadProduct(const std::string&) override {}
    bool ShowProduct() override { return IsProductLoaded(); }
    bool IsProductLoaded() const { return false; }
};

class AdvertisingSupport {
public:
    static std::optional<std::string> FennixAdvertisingIdentifier() { return std::nullopt; }
    static bool FennixAdvertisingTrackingEnabled() { return false; }
    /// An install cannot be tracked without an advertising id.
    static std::optional<std::string> FormatInstallTrackUrl(const std::string& /*trackInstallUrl*/)
    {
        return std::nullopt;
    }
};

} // namespace Kestro::FennixClient
