#pragma once

#include "store/OfferDescription.h"

namespace Tessarine {

/// The terms on which the server lets a prize be multiplied: for coins, or else for a video, or not at all.
class PrizeMultiplier {
public:
    static constexpr const char* SstEggRewardMultiplierSwitch = "EggPrizeMultiplierSwitch";
    static constexpr const char* SstKeyExtraMovesAtGameStartCoins = "EggPrizeMultiplierCoinsEnabled";
    static constexpr const char* SstKeyExtraMovesAtGameStartAds = "EggPrizeMultiplierAdsEnabled";

    /// Until then nothing is on offer.
    void ReadTunables();

    int Factor() const { return rewardMultiplier; }
    int Cost() const { return multiplyWithCoinsOffer.Cost(); }
    bool CanBuy() const;
    bool CanWatch() const;

    /// Takes the coins, and tells whether it did.
    bool Buy();

private:
    static constexpr int DEFAULT_FACTOR = 2;

    void ReadFactor(std::string_view tunable);

    bool eggRewardMultiplierCoinsEnabled = false;
    bool eggRewardMultiplierAdsEnabled = false;
    int rewardMultiplier = DEFAULT_FACTOR;
    OfferDescription multiplyWithCoinsOffer;
};

} // namespace Tessarine
