/*
 * Puts an ad between the player and the map. A subclass's Setup calls Request, which raises
 * isWaiting and starts the fetch, and the state's coroutine holds until the flag falls. It falls
 * when the fetch fails or when the player dismisses the ad. If Request is not called, or turns
 * back at a lesson, the flag stays down and the coroutine has nothing to wait for.
 */
#include "services/ads/placements/PostLevelAdStates.h"

#include "app/util/CoroutineUtil.h"
#include "services/ads/placements/FennixManager.h"
#include "services/ads/placements/JSONInterstitial.h"
#include "shell/hud/Hud.h"
#include "tutorial/FUEController.h"

namespace Tessarine {

void PostLevelInterstitialState::Request(const std::string& placement)
{
    // Not even asked for: an ad's gift is paid on arrival, and its picture would never be seen.
    if (FUEController::IsLessonAtHand()) {
        return;
    }
    isWaiting = true;
    // First, because a request that is skipped answers inside the call.
    spinner.Begin();
    interstitial = std::make_shared<JSONInterstitial>();
    const auto onReady = [state = Engine::Handle<PostLevelInterstitialState>(this)](bool success, const auto&) {
        // Cleanup drops the interstitial, so an answer that comes after it is ignored.
        if (state && state->interstitial) {
            state->OnPromotionReady(success);
        }
    };
    interstitial->Initialize(CoroutineUtil::Instance(), onReady);
    interstitial->LoadPromotionData(placement);
}

void PostLevelInterstitialState::OnPromotionReady(bool success)
{
    spinner.End();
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
    // Needed when the state is cleaned up before any answer, as OnPromotionReady has not ended the
    // spinner then.
    spinner.End();
    interstitial.reset();
}

void PostLevelShowGameStartFennix::Setup()
{
    // The state data is tested first, so a visit that has some leaves the flag alone, and a later
    // visit without any can still make the request.
    if (!stateData && !std::exchange(hasShownGameStartYet, true)) {
        Request(FennixManager::PLACEMENT_GAME_START);
    }
}

void PostLevelShowMapFennix::Setup()
{
    Request(FennixManager::PLACEMENT_MAP_SHOWN);
}

} // namespace Tessarine
