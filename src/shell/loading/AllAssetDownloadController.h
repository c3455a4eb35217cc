#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
class Image;
}

namespace Tessarine::Events {
struct LastDialogClosed;
}

namespace Tessarine {

/// Downloads every charm's large artwork behind the splash, and shows how far it has got.
class AllAssetDownloadController : public Engine::Component {
public:
    static void Describe(Engine::Fields<AllAssetDownloadController>& fields);

    /// Releases the large artwork of every charm.
    static void UnloadAllBundles();

    /// The splash has stopped to wait: shows the bar and its caption.
    void OnSplashAnimPauseFrame();

    /// Raised once the downloads have completed, or have failed and the player has closed the dialog that says so.
    Engine::Event<> OnComplete;

protected:
    void OnFirstRun() override;
    void OnUpdate() override;
    void OnDestroy() override { UnloadAllBundles(); }

private:
    Engine::Routine DownloadWhenReady();
    void OnDownloadComplete();
    void OnFailure();
    void ShowErrorDialog();
    void OnDialogClosed(const Events::LastDialogClosed& event);
    void Complete();
    void ShowProgress(bool shown);

    Engine::Handle<Engine::SceneObject> errorDialogPrefab;
    Engine::Handle<Engine::Image> progressBarImage;
    Engine::Handle<Engine::SceneObject> progressBar;
    Engine::Handle<Engine::SceneObject> text;
    bool working = true;
    /// Once a run is enough, however often the player comes back to the title.
    static inline bool hasExplainedFailure = false;
};

} // namespace Tessarine
