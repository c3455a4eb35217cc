/*
 * Carries an image ad from its payload to its result. LoadCoroutine fetches the picture, Show
 * stores the completion callback and has the subclass put the picture up, and a close or click
 * ends in Finish, which takes it down and reports. The stored callback is also what marks the ad
 * as showing. A click goes to the provider's delegate first, which offers a store page or passes
 * the action on.
 */
#include "services/ads/providers/ImageInterstitial.h"

#include "app/net/JsonMembers.h"
#include "services/links/OpenLink.h"

namespace Kestro::FennixClient {

using namespace Tessarine;
using Engine::Json;

namespace {

constexpr const char* STORE_PRODUCT = "app_store_view_item_id";

} // namespace

Engine::Routine ImageInterstitial::LoadCoroutine(Engine::Handle<ImageInterstitial> interstitial, Json payload,
                                                 std::function<void()> onEnded)
{
    if (payload.contains(STORE_PRODUCT)) {
        interstitial->appStoreView.LoadProduct(TextFormOf(payload[STORE_PRODUCT]));
    }
    if (const auto asset = TextOf(payload, "asset")) {
        interstitial->payload = std::move(payload);
        const auto download = interstitial->adImage.Load(*asset);
        // Only the download is touched from here on, as the interstitial may go during the wait.
        co_await Engine::Until([&] { return download->IsDone(); });
    }
    onEnded();
}

void ImageInterstitial::Show(ShowCompletedDelegate showCompleted)
{
    if (!IsLoaded()) {
        showCompleted(false);
        return;
    }
    // Stored before Appear, since closes and clicks count only while it is set.
    showCompletedCallback = std::move(showCompleted);
    Appear(adImage.GetTexture());
}

void ImageInterstitial::HandleClicked()
{
    if (IsShowing()) {
        // Comes before Finish, whose callback may destroy this object together with the payload
        // and store view.
        handleActionCallback(payload, true, appStoreView);
        Finish(true);
    }
}

void ImageInterstitial::Release()
{
    adImage.Release();
    // When the game quits during an ad, the callback and this would hold each other.
    showCompletedCallback = nullptr;
}

// Taking the callback out makes a second close or click do nothing, and keeps it callable after
// Release has cleared the member.
void ImageInterstitial::Finish(bool wasClicked)
{
    // The callback may be all that keeps this alive, so nothing follows it.
    if (const ShowCompletedDelegate callback = std::exchange(showCompletedCallback, nullptr)) {
        Disappear();
        Release();
        callback(wasClicked);
    }
}

ProviderHandleActionDelegate ImageAdProvider::ProviderActionDelegate()
{
    return [provider = Engine::Handle<ImageAdProvider>(this)](const Json& payload, bool actionNeedsHandling,
                                                              IAppStoreView& appStoreView) {
        // When the product page opens, HandleAction still hears of the click, but with false, so
        // the default handler opens no link as well.
        const bool showsProduct = actionNeedsHandling && payload.contains(STORE_PRODUCT) && appStoreView.ShowProduct();
        provider->HandleAction(payload, actionNeedsHandling && !showsProduct);
    };
}

void ImageAdProvider::OpenActionUrl(const Json& payload, bool actionNeedsHandling)
{
    if (actionNeedsHandling) {
        OpenLink(TextOf(payload, "action").value_or(""));
    }
}

} // namespace Kestro::FennixClient
