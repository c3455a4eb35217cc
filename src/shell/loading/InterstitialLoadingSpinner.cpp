/*
 * Counts the begin and end events of downloads and keeps one modal spinner up while the count is
 * above zero. The first begin shows it at once or after a delay, and the end that returns the
 * count to zero hides it. The object outlives scene changes, and so does the count.
 */
#include "shell/loading/InterstitialLoadingSpinner.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "shell/hud/Hud.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine::Loading {

namespace {

constexpr float DELAY_SECONDS = 0.5f;

} // namespace

void InterstitialLoadingSpinner::Describe(Engine::Fields<InterstitialLoadingSpinner>& fields)
{
    fields.Add("root", &InterstitialLoadingSpinner::root);
}

void InterstitialLoadingSpinner::OnFirstRun()
{
    Owner().KeepAcrossScenes();
    loadingCount = 0;
    IEventManager& events = App::EventManager();
    events.RegisterListenerForEvent<Events::ShowDownloadInterstitialBegin>(this,
                                                                           &InterstitialLoadingSpinner::OnLoadBegin);
    events.RegisterListenerForEvent<Events::ShowDownloadInterstitialEnd>(this, &InterstitialLoadingSpinner::OnLoadEnd);
}

void InterstitialLoadingSpinner::OnLoadBegin(const Events::ShowDownloadInterstitialBegin& event)
{
    // The old count is tested: begin, begin, end, end takes it through 1, 2, 1, 0, so only the
    // first begin starts anything, and its ShowImmediate alone counts.
    if (loadingCount++ != 0) {
        return;
    }
    if (event.ShowImmediate) {
        Enable();
    } else {
        StartRoutine(EnableAfterDelay());
    }
}

void InterstitialLoadingSpinner::OnLoadEnd(const Events::ShowDownloadInterstitialEnd&)
{
    if (--loadingCount == 0) {
        Disable();
    }
}

Engine::Routine InterstitialLoadingSpinner::EnableAfterDelay()
{
    co_await Engine::Seconds(DELAY_SECONDS);
    Enable();
}

void InterstitialLoadingSpinner::Enable()
{
    root->SetParent(Hud::Instance()->ModalDialogAnchor, Engine::Keep::Local);
    root->SetAsLastSibling();
    root->SetActive(true);
    DialogManager::Instance()->ShowExistingDialog(Owner());
}

void InterstitialLoadingSpinner::Disable()
{
    if (DialogManager::Instance()) {
        DialogManager::Instance()->DialogClosed(Owner());
    }
    // Stops a delay that is still running; otherwise a download that ends after 0.2 seconds would
    // get its spinner at 0.5, with no end left to hide it.
    StopAllRoutines();
    HideInMotion(root);
}

} // namespace Tessarine::Loading
