#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class Animator;
}

namespace Tessarine {

class AllAssetDownloadController;

/// Holds the splash animation at its pause frame until the downloads are over, and then brings on the home menu.
/// It must come before the download controller in the scene, so that it listens before the downloads start.
class SplashContentDownloadHelper : public Engine::Component {
public:
    static void Describe(Engine::Fields<SplashContentDownloadHelper>& fields);

    /// An event of the splash animation.
    void OnSplashAnimPauseFrame();

protected:
    void OnFirstRun() override;

private:
    void OnDownloadComplete();
    void Refresh();

    Engine::Handle<AllAssetDownloadController> downloadController;
    Engine::Handle<Engine::Animator> animator;
    Engine::Handle<Engine::SceneObject> homeMenu;
    bool downloadComplete = false;
    bool hitPauseFrame = false;
};

} // namespace Tessarine
