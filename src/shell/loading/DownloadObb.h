#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class Button;
class Label;
} // namespace Engine

namespace Tessarine {

/// The scene that fetches the expansion file and copies the sound banks out. This build ships whole, so the scene is
/// left as soon as it is enabled; only the retry button starts the download.
class DownloadObb : public Engine::Component {
public:
    static void Describe(Engine::Fields<DownloadObb>& fields);

    /// Copies the sound banks and their media to the player's folder, and tells whether all of them arrived.
    static bool extractAssets();

    void OnRetryClick() { StartDownload(); }
    void StartDownload();
    bool FindExternalStorage();

    void SetDownloading();
    void SetNoExternalStorage();
    void SetDownloadFailed();

protected:
    void OnEnable() override;

private:
    Engine::Routine loadLevel();
    /// Shows the title, the one message and what goes with it.
    void Show(const std::string& titleKey, Engine::Handle<Engine::Label> message, const std::string& messageKey);

    Engine::Handle<Engine::Label> TitleLabel;
    Engine::Handle<Engine::Label> NoExternalStorageLabel;
    Engine::Handle<Engine::Label> DownloadFailedLabel;
    Engine::Handle<Engine::Label> WaitLabel;
    Engine::Handle<Engine::Button> RetryButton;
    Engine::Handle<Engine::Label> RetryButtonText;
    Engine::Handle<Engine::SceneObject> LoadingIndicator;
    std::string nextScene;
    std::string expPath;
    bool alreadyLogged = false;
    bool downloadStarted = false;
};

} // namespace Tessarine
