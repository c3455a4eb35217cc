/*
 * Works out from server switches and tunables whether a prize may be multiplied, by how much and
 * for what. ReadTunables must run first, as both kinds of offer start out disabled. CanBuy and
 * CanWatch then combine that answer with what the profile or the video service allows at the
 * moment, and Buy carries out the coin purchase.
 */
#include "features/rewards/screens/prizes/PrizeMultiplier.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "content/maps/Currencies.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "services/ads/video/SupersonicManager.h"
#include "services/tunables/KillSwitchService.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "services/tunables/VideoSSTValues.h"
#include "store/purchase/MTXDecider.h"

#include <algorithm>

namespace Tessarine {

namespace {

constexpr int DEFAULT_COST = 20;
constexpr int HIGHEST_FACTOR = 100;

} // namespace

void PrizeMultiplier::ReadTunables()
{
    const KillSwitchService& switches = KillSwitchService::Instance();
    // This switch governs both offers; when it is off, neither is enabled and the factor stays at
    // its default of 2.
    if (!switches.IsFeatureEnabled(SstEggRewardMultiplierSwitch)) {
        return;
    }
    // Coins win when both switches are on, so at most one kind of offer is enabled by a call.
    if (switches.IsFeatureEnabled(SstKeyExtraMovesAtGameStartCoins)) {
        eggRewardMultiplierCoinsEnabled = true;
        const int cost =
            ServerSideTunablesManager::Instance().GetIntProperty("eggPrizeMultiplierCoinsCost", DEFAULT_COST);
        multiplyWithCoinsOffer.SetCost(cost);
        multiplyWithCoinsOffer.SetCurrency(Currencies::Gold());
        ReadFactor("eggPrizeMultiplierCoinsValue");
    } else if (switches.IsFeatureEnabled(SstKeyExtraMovesAtGameStartAds)) {
        eggRewardMultiplierAdsEnabled = true;
        const bool isSpender = SupersonicManager::Instance().isSpender();
        // The key depends on whether the player is a spender, so the two groups can be given
        // different factors.
        ReadFactor(VideoSSTValues::CreateSSTKey(isSpender, VideoSSTValues::eggPrizeMultiplierPlacement));
    }
}

void PrizeMultiplier::ReadFactor(std::string_view tunable)
{
    const int factor = ServerSideTunablesManager::Instance().GetIntProperty(tunable, DEFAULT_FACTOR);
    // A server value of 0 becomes 1 and 250 becomes 100, so a bad setting can neither wipe out a
    // prize nor inflate it without limit.
    rewardMultiplier = std::clamp(factor, 1, HIGHEST_FACTOR);
}

bool PrizeMultiplier::CanBuy() const
{
    return eggRewardMultiplierCoinsEnabled && Profile().CanPurchaseOffer(&multiplyWithCoinsOffer);
}

bool PrizeMultiplier::CanWatch() const
{
    return eggRewardMultiplierAdsEnabled &&
           SupersonicManager::Instance().CanOfferVideo(VideoSSTValues::eggPrizeMultiplierPlacement);
}

bool PrizeMultiplier::Buy()
{
    bool isAccepted = false;
    if (CanBuy()) {
        // The callback has to run before PurchaseOffer returns, since the result is read straight
        // afterwards from a local. If it is not called, Buy reports false and no spending event is
        // sent.
        Profile().PurchaseOffer(&multiplyWithCoinsOffer, [&](IOffer*) { isAccepted = true; });
    }
    if (isAccepted) {
        App::EventManager().SendEvent(Events::VirtualCurrencySpent{.Offer = &multiplyWithCoinsOffer});
    }
    return isAccepted;
}

} // namespace Tessarine
