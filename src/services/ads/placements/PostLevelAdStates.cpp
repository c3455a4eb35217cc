#include "services/ads/placements/PostLevelAdStates.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/util/CoroutineUtil.h"
#include "services/ads/placements/FennixManager.h"
#include "services/ads/placements/JSONInterstitial.h"
#include "shell/hud/Hud.h"
#include "shell/loading/LoadingEvents.h"
#include "tutorial/FUEController.h"

namespace Tessarine {

void PostLevelInterstitialState::Request(const std::string& placement)
{
    // Not even asked for: an ad's gift is paid on arrival, and its picture would never be seen.
    if (FUEController::IsLessonAtHand()) {
        OnPromotionReady(false);
        return;
    }
    isWaiting = true;
    interstitial = std::make_shared<JSONInterstitial>();
    const auto onReady = [state = Engine::Handle<PostLevelInterstitialState>(this)](bool success, const auto&) {
        if (state && state->interstitial) {
            state->OnPromotionReady(success);
        }
    };
    interstitial->Initialize(CoroutineUtil::Instance(), onReady);
    interstitial->LoadPromotionData(placement);
}

void PostLevelInterstitialState::OnPromotionReady(bool success)
{
    if (!success) {
        isWaiting = false;
        return;
    }
    interstitial->closeCallback.Add(this, &PostLevelInterstitialState::OnFennixDismissed);
    Hud::Instance()->ShowInterstitial(interstitial);
}

Engine::Routine PostLevelInterstitialState::RunStateCoroutine()
{
    co_await Engine::Until([&] { return !isWaiting; });
}

void PostLevelInterstitialState::Cleanup()
{
    interstitial.reset();
}

void PostLevelShowGameStartFennix::Setup()
{
    if (!stateData && !std::exchange(hasShownGameStartYet, true)) {
        Request(FennixManager::PLACEMENT_GAME_START);
    }
}

void PostLevelShowMapFennix::Setup()
{
    // First, because a request that is skipped answers inside the call.
    isDownloading = true;
    App::EventManager().SendEvent<Events::ShowDownloadInterstitialBegin>();
    Request(FennixManager::PLACEMENT_MAP_SHOWN);
}

void PostLevelShowMapFennix::OnPromotionReady(bool success)
{
    EndDownload();
    PostLevelInterstitialState::OnPromotionReady(success);
}

void PostLevelShowMapFennix::Cleanup()
{
    EndDownload();
    PostLevelInterstitialState::Cleanup();
}

void PostLevelShowMapFennix::EndDownload()
{
    if (std::exchange(isDownloading, false)) {
        App::EventManager().SendEvent<Events::ShowDownloadInterstitialEnd>();
    }
}

} // namespace Tessarine
