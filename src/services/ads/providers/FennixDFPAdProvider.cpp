/*
 * Loads and shows ads through the installed interstitial SDK. CreateAd turns the payload's ad unit
 * into a request that fits the player's age and consent, then wraps the outcome, null included, in
 * an ad for the callback. Showing that ad passes its completion on to the SDK, or completes at
 * once if nothing loaded.
 */
#include "services/ads/providers/FennixDFPAdProvider.h"

#include "app/net/JsonMembers.h"
#include "engine/io/Settings.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "shell/legal/AgeCompliance.h"

namespace Kestro::FennixClient {

using namespace Tessarine;

namespace {

IInterstitialSdk::AdRequest RequestFor(std::string adUnitId)
{
    // Age comes before consent: a player who fails this check gets "npa" 1 whatever they have
    // chosen.
    if (!AgeCompliance::GetInstance().IsAgeCompliant()) {
        return {std::move(adUnitId), {{"npa", "1"}, {"max_ad_content_rating", "PG"}}, true};
    }
    const bool hasOptedOut = Profile().GetHasOptedOut();
    return {std::move(adUnitId), {{"npa", hasOptedOut ? "1" : "0"}}, false};
}

} // namespace

void FennixDFPAdProvider::DFPOrreryAd::Show(ShowCompletedDelegate showCompleted)
{
    if (Ad) {
        // The SDK's closing callback has no argument, so the click result is bound in advance.
        Ad->Show(std::bind_front(std::move(showCompleted), false));
    } else {
        showCompleted(false);
    }
}

void FennixDFPAdProvider::Initialize(std::function<void()> onInitialized)
{
    IInterstitialSdk::Get().Initialize(Engine::Settings::Get("interstitialAppId"));
    if (onInitialized) {
        onInitialized();
    }
}

void FennixDFPAdProvider::CreateAd(const Engine::Json& payload, CreateAdCallback callback)
{
    const auto onOutcome = [life = Life(), callback = std::move(callback)](auto interstitial) {
        // Once the provider is gone, the outcome is dropped and the callback is not called.
        if (life.IsAlive()) {
            callback(std::make_shared<DFPOrreryAd>(std::move(interstitial)));
        }
    };
    IInterstitialSdk::Get().LoadAd(RequestFor(TextOf(payload, "ad_unit_id").value_or("")), onOutcome);
}

} // namespace Kestro::FennixClient
