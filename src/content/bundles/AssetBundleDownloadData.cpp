/*
 * Stamps a download with the frame and local time at which its record is made, takes in the
 * outcome when Complete is called, and lays both out as text.
 */
#include "content/bundles/AssetBundleDownloadData.h"

#include "engine/reflect/Enums.h"
#include "engine/scene/Time.h"
#include "engine/time/Clock.h"
#include "engine/util/Text.h"

namespace Tessarine::Bundles {

AssetBundleDownloadData::AssetBundleDownloadData(std::string bundleName, bool packaged)
    : bundleName(std::move(bundleName)), packaged(packaged), frame(static_cast<int>(Engine::Time::FrameCount())),
      startTime(Engine::Clock::LocalNow())
{
}

void AssetBundleDownloadData::Complete(std::string finalError, NetworkMonitorStatus status, unsigned retries)
{
    error = std::move(finalError);
    network = status;
    retryCount = retries;
    // Counts from construction, so if one record covers several tries, the earlier tries and the
    // waits between them are part of the time.
    downloadTime = Engine::Clock::LocalNow() - startTime;
}

std::string AssetBundleDownloadData::ToString() const
{
    return Engine::Text::Format(
        "{0}\n-Frame Started: {1}\n-Time: {2}s\n-Packaged: {3}\n-Network: {4}\n-Retry Count: {5}\n-Error: {6}",
        bundleName, frame, downloadTime.TotalSeconds(), packaged, Engine::EnumName(network), retryCount, error);
}

} // namespace Tessarine::Bundles
