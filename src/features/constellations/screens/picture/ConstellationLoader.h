#pragma once

#include <functional>

#include "engine/scene/SceneObject.h"
#include "map/DownloadInterstitial.h"

namespace Tessarine {

class ConstellationController;
class ConstellationDescription;

/// Fetches a constellation's picture and makes it under its own object. It holds the bundle for as long as it lives.
class ConstellationLoader : public Engine::Component {
public:
    using OnConstellationLoaded = std::function<void(ConstellationController&)>;

    /// May call back before it returns. If the picture is missing it never does: the player is told and led to the map.
    void Load(const ConstellationDescription& description, OnConstellationLoaded onComplete);
    void LoadConstellationMap(const std::string& conceptId);

private:
    void OnDestroy() override;
    void OnImagePrefabLoaded(const std::string& conceptId, Engine::Handle<Engine::SceneObject> asset);
    static void ShowLoadFailure();
    static void OnDialogClicked();

    OnConstellationLoaded onCompleteAction;
    /// Asked for or held; empty after a failure.
    std::string conceptInUse;
    Map::DownloadInterstitial interstitial;
};

} // namespace Tessarine
