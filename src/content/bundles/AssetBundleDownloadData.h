#pragma once

#include "app/platform/NetworkMonitorStatus.h"
#include "engine/time/DateTime.h"

#include <string>

namespace Tessarine::Bundles {

/// The record of one download, from its start to its last try.
class AssetBundleDownloadData {
public:
    AssetBundleDownloadData(std::string bundleName, bool packaged);

    void Complete(std::string finalError, NetworkMonitorStatus status, unsigned retries);

    /// "Concept File" for the server's concept file.
    const std::string& BundleName() const { return bundleName; }
    NetworkMonitorStatus Network() const { return network; }
    Engine::TimeSpan DownloadTime() const { return downloadTime; }
    unsigned RetryCount() const { return retryCount; }
    /// Empty on success.
    const std::string& Error() const { return error; }

    std::string ToString() const;

private:
    std::string bundleName;
    NetworkMonitorStatus network = NetworkMonitorStatus::Unknown;
    bool packaged;
    int frame;
    Engine::DateTime startTime;
    Engine::TimeSpan downloadTime;
    unsigned retryCount = 0;
    std::string error;
};

} // namespace Tessarine::Bundles
