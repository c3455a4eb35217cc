/*
 * Takes in the data of a map ad, claims the gift it carries and later reports that gift to
 * telemetry. Loading sets the ad's id, its link and the rewards, which the reports and the click
 * then read, so the data has to arrive first. The rewards reach the metrics through the "ShowAd"
 * report, not at the moment they are granted.
 */
#include "services/ads/placements/JSONInterstitial.h"

#include "app/App.h"
#include "content/items/InventoryItem.h"
#include "content/maps/TemporalItems.h"
#include "engine/core/Json.h"
#include "engine/util/Numbers.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "services/ads/rewards/GameService.h"
#include "services/links/OpenLink.h"
#include "telemetry/WendermoorObject.h"

namespace Tessarine {

namespace {

struct RewardFigures {
    int amount = 0;
    int balance = 0;
};

/// Those of a timed item are in minutes.
RewardFigures FiguresOf(const std::string& key, int quantity)
{
    // The key is tried as an inventory item first, then as a timed item; a key that is neither
    // gives zeros. Two of a timed item lasting 30 minutes give an amount of 60, with the minutes
    // still left on it as the balance.
    Meta::IPlayerProfile& profile = Profile();
    if (const InventoryItem* item = FindRewardItem(key)) {
        return {quantity, profile.GetInventory().QuantityInInventory(item)};
    }
    if (const TemporalItem* item = TemporalItems::FromKey(key)) {
        return {Engine::Numbers::RoundToInt((item->DefaultInitialDuration() * quantity).TotalMinutes()),
                Engine::Numbers::RoundToInt(profile.GetTemporals().TimeRemaining(item).TotalMinutes())};
    }
    return {};
}

} // namespace

void JSONInterstitial::OnAdJSONLoaded(const Engine::Json* result)
{
    // With a null result each member falls back to the default text, and the steps below still
    // run.
    const auto member = [result](const char* key) { return result ? TryGetString(key, *result).value_or("") : ""; };
    adID = member("id");
    clickThroughURL = member("clickThroughURL");
    if (DeepLinkController* links = App::Instance().DeepLinkController()) {
        // If the link yields no grant, an empty set replaces the rewards of any earlier load, so
        // they are not reported under this ad's id.
        rewards = links->HandleGrantLink(member("grantLink")).value_or(DeepLinkController::Granted());
    }
    const std::string pictureUrl = member("adURL");
    // The icon is requested only together with a picture.
    StartCoroutine(LoadPromoAssetsCoroutine(pictureUrl.empty() ? "" : member("iconURL"), pictureUrl));
}

void JSONInterstitial::ReportEventToMetrics(const std::string& eventType)
{
    WendermoorObject::Instance().ReportUIBehavior(SourceNames::Map, "FennixInterstitial", adID, eventType);
    if (eventType == "ShowAd" && !rewards.empty()) {
        SendRewardMetrics();
    }
}

void JSONInterstitial::SendRewardMetrics() const
{
    WendermoorObject& reporter = WendermoorObject::Instance();
    const std::uint64_t eventId = reporter.SendCurrencyEvent({
        {"CraftingStationUsed", -1},
        {"Driver", ""},
        {"Type", "FennixReward"},
        {"Subtype", adID},
        {"Recipe", ""},
        {"TimeRemaining", 0},
    });
    // The details refer to the event by its id, so the event is sent first. Balances are read now,
    // not when the gift was granted.
    for (const auto& [key, quantity] : rewards) {
        const RewardFigures figures = FiguresOf(key, quantity);
        reporter.SendCurrencyDetails(eventId, key, figures.amount, figures.balance);
    }
}

void JSONInterstitial::HandleInterstitialClickThrough()
{
    OpenLink(clickThroughURL);
    Promotion::HandleInterstitialClickThrough();
}

} // namespace Tessarine
