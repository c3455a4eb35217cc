#pragma once

#include "ui/dialogs/GenericDialog.h"

namespace Tessarine {

struct VideoReward;

/// Asks for, and shows, the video that stands in for a treat.
class SurpriseChickenWatchVideo : public Engine::Tracked {
public:
    SurpriseChickenWatchVideo();

    static bool ShowVideoButton();

    /// Runs once, if the next video is watched to its end.
    void SetCallbackActions(std::function<void()> onSuccess) { videoCompleteCallback = std::move(onSuccess); }
    void PlayVideoForSurpriseChicken();

private:
    void HandleVideoAdConfimationDialogResult(GenericYesNoDialog::DialogResult result);
    void UserStartedVideo();
    void UserFinishedVideo(const VideoReward& reward);

    std::function<void()> videoCompleteCallback;
    Engine::Handle<Engine::SceneObject> videoAdConfimationDialog;
    bool isWatching = false;
};

} // namespace Tessarine
