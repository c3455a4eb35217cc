/*
 * Keeps the one SDK instance that the game uses; Install replaces the pointer without taking
 * ownership, so the instance must outlive its use through Get.
 */
#include "services/ads/providers/IInterstitialSdk.h"

#include <stdexcept>

namespace Tessarine {

namespace {

constinit IInterstitialSdk* installedInterstitials = nullptr;

} // namespace

IInterstitialSdk& IInterstitialSdk::Get()
{
    if (!installedInterstitials) {
        throw std::logic_error("the interstitial ads SDK is not installed");
    }
    return *installedInterstitials;
}

void IInterstitialSdk::Install(IInterstitialSdk* sdk)
{
    installedInterstitials = sdk;
}

} // namespace Tessarine
