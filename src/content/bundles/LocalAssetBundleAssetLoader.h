#pragma once

#include "content/bundles/AssetBundleAssetLoader.h"

namespace Tessarine::Bundles {

/// The bundle loader with a local folder in the server's place.
class LocalAssetBundleAssetLoader : public AssetBundleAssetLoader {
public:
    static constexpr const char* PathPrefix = "file://";

    std::string URL() const override { return PathPrefix + localFolderPath; }

    /// With a closing slash. Set it after the component is created.
    std::string localFolderPath;

protected:
    void OnCreate() override { localFolderPath.clear(); }
};

} // namespace Tessarine::Bundles
