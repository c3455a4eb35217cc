/*
 * Offers a rewarded video after a yes/no question and runs the stored callback once its reward is
 * granted. The caller sets the callback first, then asks for the video; a yes sets isWatching and
 * starts it. The reward must arrive before the video's end is reported, since that clears
 * isWatching.
 */
#include "features/rewards/screens/chicken/SurpriseChickenWatchVideo.h"

#include "app/localization/LocalText.h"
#include "engine/core/WhileAlive.h"
#include "services/ads/video/SupersonicManager.h"
#include "services/ads/video/VideoConfirmation.h"
#include "services/tunables/VideoSSTValues.h"

namespace Tessarine {

namespace {

constexpr std::string_view PLACEMENT = VideoSSTValues::surpriseChickenFeedPlacement;

} // namespace

SurpriseChickenWatchVideo::SurpriseChickenWatchVideo()
{
    SupersonicManager& videos = SupersonicManager::Instance();
    videos.videoRewardGranted.Add(this, &SurpriseChickenWatchVideo::UserFinishedVideo);
    videos.OnVideoEnded.Add(this, [this] { isWatching = false; });
}

bool SurpriseChickenWatchVideo::ShowVideoButton()
{
    return SupersonicManager::Instance().GetIsVideoAvailable(PLACEMENT);
}

void SurpriseChickenWatchVideo::PlayVideoForSurpriseChicken()
{
    // One question at a time, and none when no video is available.
    if (videoAdConfimationDialog || !ShowVideoButton()) {
        return;
    }
    videoAdConfimationDialog = ShowVideoConfirmation(
        Localized("VideoAdConfimationBody_ChickenTreat"),
        Engine::WhileAlive(this, &SurpriseChickenWatchVideo::HandleVideoAdConfimationDialogResult));
}

void SurpriseChickenWatchVideo::HandleVideoAdConfimationDialogResult(GenericYesNoDialog::DialogResult result)
{
    if (result == GenericYesNoDialog::DialogResult::YesButtonClicked) {
        UserStartedVideo();
    }
}

void SurpriseChickenWatchVideo::UserStartedVideo()
{
    isWatching = true;
    SupersonicManager::Instance().ShowRewardedVideo(PLACEMENT);
}

void SurpriseChickenWatchVideo::UserFinishedVideo(const VideoReward& reward)
{
    // The reward event is shared, so rewards for other placements, or without a video started
    // here, are passed over.
    if (isWatching && reward.location == PLACEMENT && videoCompleteCallback) {
        // Emptied before it runs, so a repeated reward cannot feed twice and the callback may set
        // a successor.
        std::exchange(videoCompleteCallback, {})();
    }
}

} // namespace Tessarine
