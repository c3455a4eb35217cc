/*
 * Sees the download of the charms' artwork through to one outcome and reports it with OnComplete.
 * CharmWidget does the downloading and raises events for success and failure, while this component
 * starts it, mirrors its progress in the bar and handles the result. The working flag is true
 * until the first outcome, and later ones are ignored. A first failure in a run leads through a
 * dialog to Complete, and later failures go there without one.
 */
#include "shell/loading/AllAssetDownloadController.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/platform/IPlugIns.h"
#include "content/bundles/AssetBundleManager.h"
#include "engine/scene/Time.h"
#include "engine/ui/Image.h"
#include "features/charms/CharmList.h"
#include "features/charms/CharmWidget.h"
#include "shell/loading/AssetErrorDialog.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {

namespace {

/// How long to wait for the server's concept file before going by the packaged one.
constexpr float CONCEPT_FILE_WAIT_SECONDS = 10;

} // namespace

void AllAssetDownloadController::Describe(Engine::Fields<AllAssetDownloadController>& fields)
{
    fields.Add("errorDialogPrefab", &AllAssetDownloadController::errorDialogPrefab);
    fields.Add("progressBarImage", &AllAssetDownloadController::progressBarImage);
    fields.Add("progressBar", &AllAssetDownloadController::progressBar);
    fields.Add("text", &AllAssetDownloadController::text);
}

void AllAssetDownloadController::UnloadAllBundles()
{
    // OnDestroy calls this too, and by then there may be no bundle manager to release anything
    // through.
    const auto bundles = Bundles::AssetBundleManager::Instance();
    if (!bundles) {
        return;
    }
    for (const CharmDescription* charm : CharmList::Instance()->Items()) {
        bundles->UnloadAsset(charm->largeConceptID);
    }
}

void AllAssetDownloadController::OnFirstRun()
{
    // Listening comes before the download is started, so that an early outcome is not missed.
    CharmWidget::OnAllCharmsDownloadComplete().Add(this, &AllAssetDownloadController::OnDownloadComplete);
    CharmWidget::OnAllCharmsDownloadFailure().Add(this, &AllAssetDownloadController::OnFailure);
    if (!CharmWidget::HasCharmsDownloadHappened()) {
        StartRoutine(DownloadWhenReady());
    }
    // The bar stays hidden until the splash reaches its pause frame, even if the download is
    // already running.
    ShowProgress(false);
}

void AllAssetDownloadController::OnUpdate()
{
    if (working) {
        // Taking the larger value keeps the bar from running backwards: at 0.6, a reported 0.4
        // leaves it at 0.6.
        progressBarImage->SetFillAmount(
            std::max(progressBarImage->FillAmount(), CharmWidget::GetCurrentAllCharmsDownloadProgress()));
    }
}

void AllAssetDownloadController::OnSplashAnimPauseFrame()
{
    ShowProgress(true);
    progressBarImage->SetFillAmount(CharmWidget::GetCurrentAllCharmsDownloadProgress());
}

Engine::Routine AllAssetDownloadController::DownloadWhenReady()
{
    if (!App::PlugIns().IsNetworkReachable()) {
        OnFailure();
        co_return;
    }
    float timer = CONCEPT_FILE_WAIT_SECONDS;
    // Ends when downloading becomes possible or when 10 seconds of frame time are used up; the
    // download is started in both cases.
    while (timer > 0 && !Bundles::AssetBundleManager::Instance()->CanDownload()) {
        co_await Engine::NextFrame();
        timer -= Engine::Time::Delta();
    }
    CharmWidget::DownloadAllCharms();
}

void AllAssetDownloadController::OnDownloadComplete()
{
    // Lets the first outcome through and also stops OnUpdate from moving the bar.
    if (std::exchange(working, false)) {
        Complete();
    }
}

void AllAssetDownloadController::OnFailure()
{
    if (!std::exchange(working, false)) {
        return;
    }
    // The flag is static, so it outlasts this component and a new one in the same run skips the
    // dialog.
    if (!std::exchange(hasExplainedFailure, true)) {
        ShowErrorDialog();
    } else {
        // Not at once: the splash may have yet to listen.
        CallAfter(0, [this] { Complete(); });
    }
}

void AllAssetDownloadController::ShowErrorDialog()
{
    constexpr float DIALOG_RETRY_SECONDS = 0.2f;
    // The dialog manager may not exist yet this early, so the call repeats itself every 0.2
    // seconds until it does.
    if (!DialogManager::Instance()) {
        CallAfter(DIALOG_RETRY_SECONDS, [this] { ShowErrorDialog(); });
        return;
    }
    // Registered before the dialog is shown, so its closing cannot be missed. The event stands for
    // the last open dialog, so another one still open delays the completion.
    App::EventManager().RegisterListenerForEvent<Events::LastDialogClosed>(this,
                                                                           &AllAssetDownloadController::OnDialogClosed);
    DialogManager::Instance()->ShowDialog<AssetErrorDialog>(errorDialogPrefab)->SetAsPreloadDialog(true);
}

void AllAssetDownloadController::OnDialogClosed(const Events::LastDialogClosed&)
{
    // Without this, dialogs closed later in the game would raise OnComplete again.
    App::EventManager().UnregisterListenerForEvent<Events::LastDialogClosed>(
        this, &AllAssetDownloadController::OnDialogClosed);
    Complete();
}

void AllAssetDownloadController::Complete()
{
    OnComplete();
    ShowProgress(false);
}

void AllAssetDownloadController::ShowProgress(bool shown)
{
    progressBar->SetActive(shown);
    text->SetActive(shown);
}

} // namespace Tessarine
