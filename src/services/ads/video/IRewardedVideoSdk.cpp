#include "services/ads/video/IRewardedVideoSdk.h"

#include <stdexcept>

namespace Tessarine {

namespace {

constinit IRewardedVideoSdk* installed = nullptr;

} // namespace

IRewardedVideoSdk& IRewardedVideoSdk::Get()
{
    if (!installed) {
        throw std::logic_error("the rewarded-video SDK is not installed");
    }
    return *installed;
}

void IRewardedVideoSdk::Install(IRewardedVideoSdk* sdk)
{
    installed = sdk;
}

} // namespace Tessarine
