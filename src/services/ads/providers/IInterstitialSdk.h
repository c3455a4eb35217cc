#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

namespace Tessarine {

/// What the game needs of the interstitial ads SDK. Callbacks come on the main thread, never inside a call.
class IInterstitialSdk {
public:
    struct AdRequest {
        std::string adUnitId;
        std::map<std::string, std::string> extras;
        bool isChildDirected = false;
    };

    /// A loaded ad, to be shown once.
    class Interstitial {
    public:
        virtual ~Interstitial() = default;
        /// The callback also comes when the ad could not be shown after all.
        virtual void Show(std::function<void()> onClosed) = 0;
    };

    /// Gets null when there is no ad.
    using LoadCallback = std::function<void(std::shared_ptr<Interstitial>)>;

    virtual ~IInterstitialSdk() = default;

    /// The SDK that the launcher has installed. Throws when there is none.
    static IInterstitialSdk& Get();
    static void Install(IInterstitialSdk* sdk);

    virtual void Initialize(const std::string& applicationId) = 0;
    virtual void LoadAd(const AdRequest& request, LoadCallback onOutcome) = 0;
};

} // namespace Tessarine
