/*
 * Joins two events that may come in either order, the end of the downloads and the animation's
 * pause frame: each sets its flag and calls Refresh, which acts only when both are set.
 */
#include "shell/loading/SplashContentDownloadHelper.h"

#include "engine/animation/Animator.h"
#include "features/charms/CharmWidget.h"
#include "shell/loading/AllAssetDownloadController.h"

namespace Tessarine {

void SplashContentDownloadHelper::Describe(Engine::Fields<SplashContentDownloadHelper>& fields)
{
    fields.Add("downloadController", &SplashContentDownloadHelper::downloadController);
    fields.Add("animator", &SplashContentDownloadHelper::animator);
    fields.Add("homeMenu", &SplashContentDownloadHelper::homeMenu);
    fields.Method("OnSplashAnimPauseFrame", &SplashContentDownloadHelper::OnSplashAnimPauseFrame);
}

void SplashContentDownloadHelper::OnFirstRun()
{
    downloadController->OnComplete.Add(this, &SplashContentDownloadHelper::OnDownloadComplete);
    // If that download happened earlier, the event need not be waited for, and completion is noted
    // at once.
    if (CharmWidget::HasCharmsDownloadHappened()) {
        OnDownloadComplete();
    }
}

void SplashContentDownloadHelper::OnDownloadComplete()
{
    downloadComplete = true;
    Refresh();
}

void SplashContentDownloadHelper::OnSplashAnimPauseFrame()
{
    // When the downloads are already over, the animation is not stopped: Refresh below sets speed
    // 1 and shows the menu in this same call.
    if (!downloadComplete) {
        animator->SetSpeed(0);
        downloadController->OnSplashAnimPauseFrame();
    }
    hitPauseFrame = true;
    Refresh();
}

void SplashContentDownloadHelper::Refresh()
{
    if (downloadComplete && hitPauseFrame) {
        animator->SetSpeed(1);
        homeMenu->SetActive(true);
    }
}

} // namespace Tessarine
