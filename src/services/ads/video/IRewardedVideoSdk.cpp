/*
 * Holds one process-wide pointer to the rewarded-video SDK, which is not owned here; Get throws
 * until Install has been given a non-null one.
 */
#include "services/ads/video/IRewardedVideoSdk.h"

#include <stdexcept>

namespace Tessarine {

namespace {

constinit IRewardedVideoSdk* installedVideos = nullptr;

} // namespace

IRewardedVideoSdk& IRewardedVideoSdk::Get()
{
    if (!installedVideos) {
        throw std::logic_error("the rewarded-video SDK is not installed");
    }
    return *installedVideos;
}

void IRewardedVideoSdk::Install(IRewardedVideoSdk* sdk)
{
    installedVideos = sdk;
}

} // namespace Tessarine
