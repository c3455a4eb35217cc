#include "services/ads/providers/IInterstitialSdk.h"

#include <stdexcept>

namespace Tessarine {

namespace {

constinit IInterstitialSdk* installed = nullptr;

} // namespace

IInterstitialSdk& IInterstitialSdk::Get()
{
    if (!installed) {
        throw std::logic_error("the interstitial ads SDK is not installed");
    }
    return *installed;
}

void IInterstitialSdk::Install(IInterstitialSdk* sdk)
{
    installed = sdk;
}

} // namespace Tessarine
