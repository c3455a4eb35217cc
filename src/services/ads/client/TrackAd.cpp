/*
 * Wraps ads so that the server hears of views, clicks and installs through addresses that came
 * with the ad. Show reports the view, hands over to the wrapped ad and, once that closes, lets
 * OnClicked act on a click before the caller's callback runs. A click is reported by default,
 * while an ad with a reward redeems its claim token instead. The native ad wraps only the empty
 * ad, so its consumer loads it, draws it and calls HandleAction itself.
 */
#include "services/ads/client/TrackAd.h"

#include "app/App.h"
#include "app/net/JsonMembers.h"
#include "app/platform/IPlugIns.h"
#include "services/ads/rewards/GameService.h"

namespace Kestro::FennixClient {

using namespace Tessarine;
using Engine::Json;

TrackingUrls TrackingUrls::Of(const Json& ad)
{
    return {TextOf(ad, "view_track"), TextOf(ad, "click_track"), TextOf(ad, "install_track")};
}

TrackAd::TrackAd(std::shared_ptr<IAd> adToWrap, HttpHandle http, TrackingUrls urls, std::shared_ptr<ILog> log)
    : http(http), adToWrap(std::move(adToWrap)), urls(std::move(urls)), log(std::move(log))
{
}

void TrackAd::Show(ShowCompletedDelegate showCompleted)
{
    TrackView();
    // The callback owns a share of this ad, which keeps it alive until the wrapped one closes.
    // That needs the ad to be held by a shared_ptr already; otherwise shared_from_this throws.
    adToWrap->Show([self = shared_from_this(), showCompleted = std::move(showCompleted)](bool wasClicked) {
        if (wasClicked) {
            self->OnClicked();
        }
        showCompleted(wasClicked);
    });
}

void TrackAd::TrackInstall() const
{
    const auto url =
        urls.installTrackUrl ? AdvertisingSupport::FormatInstallTrackUrl(*urls.installTrackUrl) : std::nullopt;
    if (url) {
        http->Get(*url, {});
        log->Debug(fmt::format("Sending track install url: {0}", *url));
    }
}

void TrackAd::Post(const std::optional<std::string>& url) const
{
    if (url) {
        http->Post(*url, " ", {});
    }
}

AdWithReward::AdWithReward(std::shared_ptr<IAd> adToWrap, HttpHandle http, TrackingUrls urls, const Json& payload,
                           std::shared_ptr<ILog> log)
    : TrackAd(std::move(adToWrap), http, std::move(urls), std::move(log)),
      claimToken(TextOf(payload, "claim_token").value_or(""))
{
    // A reward of another type leaves the field null, and HasReward then answers false.
    if (const Json& promised = MemberOf(payload, "reward"); promised.is_object()) {
        reward = promised;
    }
}

void AdWithReward::OnClicked() const
{
    GameService(*http).RedeemClaimToken(App::PlugIns().GetVendorID(), claimToken);
}

FennixNativeOrreryAd::FennixNativeOrreryAd(HttpHandle http, std::string payload, TrackingUrls urls,
                                           std::unique_ptr<IAppStoreView> appStoreView)
    : TrackAd(EmptyAd::Instance(), http, std::move(urls), std::make_shared<OrreryLog>()), payload(std::move(payload)),
      appStoreView(std::move(appStoreView))
{
}

Json FennixNativeOrreryAd::GetHashtablePayload() const
{
    return DecodeTable(payload);
}

Engine::Routine FennixNativeOrreryAd::LoadCoroutine(LoadCallback loadCallback)
{
    // The coroutine uses adImage and hands out *this after waiting, so it holds the ad across the
    // download.
    const auto keptAlive = shared_from_this();
    const Json table = GetHashtablePayload();
    if (const auto product = TextOf(table, "app_store_view_item_id")) {
        appStoreView->LoadProduct(*product);
    }
    if (const auto asset = TextOf(table, "asset")) {
        const auto download = adImage.Load(*asset);
        co_await Engine::Until([&] { return download->IsDone(); });
    }
    // Runs with or without an asset, and the download's outcome is not checked here, so the
    // callback should ask IsLoaded.
    loadCallback(*this);
}

bool FennixNativeOrreryAd::HandleAction()
{
    TrackClick();
    TrackInstall();
    return !appStoreView->ShowProduct();
}

} // namespace Kestro::FennixClient
