/*
 * Carries an ad from the server's answer to its pictures and on to the close of its interstitial.
 * LoadPromotionData leads to the derived OnAdJSONLoaded, which may start the picture routine, and
 * PromotionReady then tells the owner. Initialize must come first, because it sets the
 * bootstrapper and the callback that these steps need. Pending answers and downloads hold a shared
 * pointer, so Destroy cuts them off from the owner without ending the object under them.
 */
#include "store/serveroffers/Promotion.h"

#include "app/net/JsonMembers.h"
#include "app/net/PictureDownload.h"
#include "engine/core/Json.h"
#include "engine/render/Texture.h"
#include "engine/util/Text.h"
#include "services/ads/placements/FennixManager.h"
#include "telemetry/WendermoorObject.h"

namespace Tessarine {
namespace {

/// Leaves the picture at `url` in `held`, or none when it cannot be had.
Engine::Routine Fetch(std::string url, Promotion::TexturePtr& held)
{
    // The picture's name doubles as the cache key. An empty address leaves an older picture in
    // place, which is why the caller tests the address as well.
    if (url.empty() || (held && held->Name() == url)) {
        co_return;
    }
    held.reset();
    const auto picture = PictureDownload::Start(url);
    co_await Engine::Until([&] { return picture->IsDone(); });
    held = picture->GetTexture();
    if (held) {
        held->SetName(url);
    }
}

} // namespace

void Promotion::Initialize(Engine::Handle<Engine::Component> newBootstrapper, PromotionReadyCallback onReady)
{
    bootstrapper = newBootstrapper;
    promotionReadyCallback = std::move(onReady);
}

void Promotion::Destroy()
{
    download.Stop();
    bootstrapper = {};
    interstitialTexture.reset();
    iconTexture.reset();
}

void Promotion::LoadPromotionData(const std::string& placementName)
{
    const auto ads = FennixManager::Instance();
    if (!ads) {
        // A missing ads manager is treated like an answer without an ad, so the derived class
        // needs no second path for it.
        OnAdJSONLoaded(nullptr);
        return;
    }
    // Held until the answer: the server counts the ad as delivered, so its gift or offer must not be lost.
    ads->GetAdJSON(placementName, "", std::bind_front(&Promotion::OnAdJSONLoaded, shared_from_this()));
}

void Promotion::HandleInterstitialClickThrough()
{
    WendermoorObject::Instance().ReportFennixVariables(true, adID);
    ReportEventToMetrics("ClickThrough");
    CallCloseCallback();
}

void Promotion::HandleInterstitialClosed()
{
    WendermoorObject::Instance().ReportFennixVariables(false, adID);
    ReportEventToMetrics("Close");
    CallCloseCallback();
}

void Promotion::CallCloseCallback()
{
    // A listener may let go of the promotion.
    const auto held = shared_from_this();
    closeCallback();
}

std::optional<std::string> Promotion::TryGetString(const std::string& key, const Engine::Json& table)
{
    return TextOf(table, key);
}

bool Promotion::TryGetBool(const std::string& key, const Engine::Json& table)
{
    return Engine::Text::ParseBool(TryGetString(key, table).value_or("")).value_or(false);
}

void Promotion::ReportFromMap(const char* subtype, const std::string& subtype2, const std::string& eventType)
{
    WendermoorObject::Instance().ReportUIBehavior("Map", subtype, subtype2, eventType);
}

void Promotion::StartCoroutine(Engine::Routine routine)
{
    // If the bootstrapper is inactive, the routine is dropped and no ready call follows.
    if (bootstrapper && bootstrapper->IsActiveAndEnabled()) {
        download.Stop();
        // The routine may finish at once if the pictures are at hand, and the owner may then let
        // go of the promotion before download is assigned.
        const auto held = shared_from_this();
        download = bootstrapper->StartRoutine(std::move(routine));
    }
}

Engine::Routine Promotion::LoadPromoAssetsCoroutine(std::string iconURL, std::string interstitialURL)
{
    // Fetch writes to this promotion's members by reference, so the promotion must live through
    // both waits.
    const auto held = shared_from_this();
    co_await Fetch(iconURL, iconTexture);
    co_await Fetch(interstitialURL, interstitialTexture);
    PromotionReady(!interstitialURL.empty() && interstitialTexture, iconTexture);
}

void Promotion::PromotionReady(bool ready, const TexturePtr& icon)
{
    if (bootstrapper && promotionReadyCallback) {
        promotionReadyCallback(ready, icon);
    }
}

} // namespace Tessarine
