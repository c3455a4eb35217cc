#pragma once

#include "content/bundles/IAssetLoader.h"
#include "engine/scene/Component.h"

namespace Tessarine {
class IApplication;
}

namespace Tessarine::Bundles {

class AssetBundleManager;

/// A loader that lives on the manager's scene object.
class AssetLoader : public Engine::Component, public IAssetLoader {
public:
    virtual void Initialize(IApplication& app, AssetBundleManager& manager, const std::string& environment,
                            const std::string& platform) = 0;
};

} // namespace Tessarine::Bundles
