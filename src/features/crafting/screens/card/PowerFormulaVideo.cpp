// The video that a card offers for some of a craft's time.

#include "features/crafting/screens/card/PowerFormula.h"

#include "app/events/PlatformEvents.h"
#include "app/localization/ILocalizer.h"
#include "app/localization/LocalText.h"
#include "engine/animation/Tween.h"
#include "engine/core/WhileAlive.h"
#include "engine/ui/Label.h"
#include "engine/util/Numbers.h"
#include "services/ads/video/SupersonicManager.h"
#include "services/ads/video/VideoConfirmation.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {

using namespace Crafting;

namespace {

constexpr std::string_view LOCATION = VideoSSTValues::craftingTimePlacement;
constexpr int SPEED_UP_MINUTES = 30;
constexpr float FILL_SECONDS = 0.8f;

// An offer needs strictly more than this left: with exactly one minute to go, CanOfferVideo
// already answers false.
const Engine::TimeSpan minimumVideoTime(0, 1, 0);
const Engine::TimeSpan speedUpTimeSpan(0, SPEED_UP_MINUTES, 0);

bool IsVideoAvailable()
{
    return SupersonicManager::Instance().GetIsVideoAvailable(LOCATION);
}

std::string TextWithMinutes(std::string_view id)
{
    // The number goes in under both placeholder names, so a text may use either of them.
    const std::string minutes = std::to_string(SPEED_UP_MINUTES);
    return Localized(id, {{ILocalizer::TIMESTAMP, minutes}, {ILocalizer::COUNT, minutes}});
}

} // namespace

void PowerFormula::ListenForVideos()
{
    // Without a button no video can be started from here, so there is nothing to listen for.
    if (!VideoButton) {
        return;
    }
    listening.To<Events::NetworkMonitorEvent>([this] { UpdateVideoButton(); });
    // Rewards carry their placement, and those of other placements are ignored. The end event has
    // no such filter, so CancelVideo relies on videoInProgress alone.
    listening.To(SupersonicManager::Instance().videoRewardGranted, [this](const VideoReward& reward) {
        if (reward.location == LOCATION) {
            OnVideoRewardGranted();
        }
    });
    listening.To(SupersonicManager::Instance().OnVideoEnded, [this] { CancelVideo(); });
}

bool PowerFormula::CanOfferVideo()
{
    // Refreshes currentLab as a side effect, and the click and reward handlers go on working with
    // the lab found here. IsRunning must stay ahead of the TimeRemaining call.
    currentLab = FocusedLab();
    return recipeDescription && !recipeDescription->HideVideoAd && IsRunning(currentLab) &&
           currentLab->TimeRemaining() > minimumVideoTime && SupersonicManager::Instance().CanOfferVideo(LOCATION);
}

bool PowerFormula::SkipsOnlyPartOfTheWait() const
{
    // With 45 minutes left the video skips a part, and the button says "VideoSkip". With 30 or
    // fewer it covers the whole wait, and the button says "ButtonHurry".
    return currentLab->TimeRemaining() > speedUpTimeSpan;
}

void PowerFormula::UpdateVideoButton()
{
    if (!VideoButton) {
        return;
    }
    ShowOrHideInMotion(VideoButton, CanOfferVideo());
    if (VideoButton->IsActiveSelf()) {
        ShowText(VideoButton->FindInChildren<Engine::Label>(),
                 TextWithMinutes(SkipsOnlyPartOfTheWait() ? "VideoSkip" : "ButtonHurry"));
    }
}

void PowerFormula::HideVideoButtonNearTheEnd(Engine::TimeSpan timeLeft)
{
    if (VideoButton && VideoButton->IsActiveSelf() && timeLeft < minimumVideoTime) {
        UpdateVideoButton();
    }
}

void PowerFormula::OnVideoClicked()
{
    // A click does nothing while a question is open or a video is in progress, so there is one of
    // each at most.
    if (videoInProgress || videoAdConfimationDialog || !IsRunning(currentLab) || !IsVideoAvailable()) {
        return;
    }
    const char* question =
        SkipsOnlyPartOfTheWait() ? "VideoAdConfimationBody_SkipTime" : "VideoAdConfimationBody_SkipTime2";
    // WhileAlive ties the answer to this object, because the dialog may outlast the card.
    videoAdConfimationDialog =
        ShowVideoConfirmation(TextWithMinutes(question), Engine::WhileAlive(this, &PowerFormula::OnVideoAnswered));
}

void PowerFormula::OnVideoAnswered(GenericYesNoDialog::DialogResult answer)
{
    const bool isWanted = answer == GenericYesNoDialog::DialogResult::YesButtonClicked;
    // The craft may have ended or the video gone while the question was open, so both are checked
    // again.
    if (isWanted && IsRunning(currentLab) && IsVideoAvailable()) {
        OnVideoStarted();
        // Set before the video is shown, so that an event raised during that call already finds it
        // in progress.
        videoInProgress = true;
        SupersonicManager::Instance().ShowRewardedVideo(LOCATION);
    }
    UpdateVideoButton();
}

void PowerFormula::CancelVideo()
{
    // The exchange clears the flag and tells whether it was set, so an end that follows the reward
    // is not taken for a cancellation.
    if (std::exchange(videoInProgress, false)) {
        OnVideoCanceled();
    }
}

void PowerFormula::OnVideoRewardGranted()
{
    if (!std::exchange(videoInProgress, false)) {
        return;
    }
    OnVideoComplete();
    // The craft can finish while the video plays. The video still counts as complete, but no time
    // is skipped.
    if (IsBusy(currentLab)) {
        SkipTime();
    }
    UpdateVideoButton();
}

// Takes the time off the lab at once and lets the display catch up over FILL_SECONDS. From 50
// minutes left, the lab drops to 20 immediately, while the shown seconds run from 3000 down to
// 1200.
void PowerFormula::SkipTime()
{
    const auto secondsLeft = [this] { return static_cast<float>(TimeLeft(*currentLab).TotalSeconds()); };
    // x holds the progress and y the seconds. This pair must be read before the time is reduced,
    // or the animation would have no distance to cover.
    const Engine::Vec2 before(LabProgress(), secondsLeft());
    currentLab->ReduceTimeRemaining(speedUpTimeSpan);
    const Engine::Vec2 after(LabProgress(), secondsLeft());

    const auto show = [this, before, after](float share) {
        animFillProgress = std::lerp(before.x, after.x, share);
        animCraftSecondsRemaining = Engine::Numbers::FloorToInt(std::lerp(before.y, after.y, share));
    };
    animationInProgress = true;
    // Puts the starting values in place now, without waiting for the tween's first step.
    show(0);
    Engine::Tween::Value(Owner(), 0, 1, FILL_SECONDS, show).SetEase(Engine::Ease::OutQuad).OnComplete([this] {
        animationInProgress = false;
        OnAnimationComplete();
    });
}

} // namespace Tessarine
