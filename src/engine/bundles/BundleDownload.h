#pragma once

#include "engine/net/Http.h"

#include <string>
#include <vector>

namespace Engine {

class Bundle;

/// Fetches a bundle, or takes it from the cache in the player's folder when that holds this version. Only an archive
/// that is whole enters the cache, where it replaces the bundle's other versions. Local files are not cached, nor is an
/// archive whose comment names another version: it serves only until the next load.
/// It never ends inside the constructor; destroying it cancels it.
class BundleDownload {
public:
    BundleDownload(std::string url, int version, std::vector<Bundle*> dependencies = {});
    BundleDownload(const BundleDownload&) = delete;
    BundleDownload& operator=(const BundleDownload&) = delete;
    ~BundleDownload() { Cancel(); }

    bool IsDone() const { return result != nullptr || !error.empty(); }
    float Progress() const { return request->Progress(); }
    const std::string& Error() const { return error; }
    /// Null until it has succeeded.
    Bundle* Result() const { return result; }

    /// Stops the transfer, if it is still running.
    void Cancel() { request->Cancel(); }

private:
    void Fetch();
    void OnCacheRead(const HttpResponse& response);
    void OnFetched(const HttpResponse& response);
    void Open(const std::string& bytes);

    std::string url;
    int version;
    std::string cacheFile;
    std::vector<Bundle*> dependencies;
    HttpRequestPtr request;
    Bundle* result = nullptr;
    std::string error;
};

} // namespace Engine
