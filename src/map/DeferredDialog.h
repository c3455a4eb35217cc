#pragma once

#include "engine/core/Handle.h"
#include "map/DownloadInterstitial.h"

#include <functional>
#include <string>

namespace Engine {
class SceneObject;
}

namespace Tessarine::Map {

/// A dialog that may be asked for before its template has come. It then waits behind the download spinner.
class DeferredDialog : public Engine::Tracked {
public:
    using ObjectHandle = Engine::Handle<Engine::SceneObject>;
    /// Gets a false handle when the template could not be loaded.
    using OnShown = std::function<void(ObjectHandle dialog)>;

    void Load(const std::string& conceptID);
    void SetPrefab(ObjectHandle newPrefab);

    /// Asked again while it waits, it still opens once.
    void Show(OnShown onShown = {});
    /// Stops waiting.
    void Cancel() { interstitial.End(); }

private:
    void Open();

    ObjectHandle prefab;
    bool isAnswered = false;
    OnShown pendingOnShown;
    DownloadInterstitial interstitial;
};

} // namespace Tessarine::Map
