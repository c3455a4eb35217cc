/*
 * Reads another app's ad, loads its pictures and, on a click-through, opens that app or else its
 * store page. Both links come from the ad and are kept until the tap.
 */
#include "store/serveroffers/CrossPromotion.h"

#include "app/platform/os/TessarineLumensOrreryPlatform.h"
#include "shell/platform/StaticOrreryPlatform.h"

namespace Tessarine {

void CrossPromotion::OnAdJSONLoaded(const Engine::Json* table)
{
    const auto member = [table](const char* key) { return table ? TryGetString(key, *table).value_or("") : ""; };
    promoAppURL = member("appStoreURL");
    promoURIScheme = member("appURIScheme");
    adID = member("id");
    // Here even the icon is required, and both links must be there before a tap can need them.
    if (member("iconURL").empty() || member("adURL").empty() || promoAppURL.empty() || promoURIScheme.empty()) {
        PromotionReady(false, nullptr);
    } else {
        StartCoroutine(LoadPromoAssetsCoroutine(member("iconURL"), member("adURL")));
    }
}

void CrossPromotion::ReportEventToMetrics(const std::string& eventType)
{
    ReportFromMap("xPromoButton", promoURIScheme, eventType);
}

void CrossPromotion::HandleInterstitialClickThrough()
{
    OrreryPlatform::TessarineLumensOrreryPlatform& platform = OrreryPlatform::StaticOrreryPlatform::Get();
    if (platform.CanOpenURL(promoURIScheme, true)) {
        platform.OpenURL(promoURIScheme, true);
    } else {
        platform.OpenURL(promoAppURL, false);
    }
    // Comes last because it raises the close callback, and a listener may then let go of the
    // promotion.
    Promotion::HandleInterstitialClickThrough();
}

} // namespace Tessarine
