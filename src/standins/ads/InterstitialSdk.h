#pragma once

#include "services/ads/providers/IInterstitialSdk.h"

#include <vector>

namespace StandIns {

/// Plays the interstitial ads SDK with a moving poster of our own. It installs itself for as long as it lives.
class InterstitialSdk : public Tessarine::IInterstitialSdk {
public:
    InterstitialSdk();
    ~InterstitialSdk() override;

    void Initialize(const std::string& id) override { applicationId = id; }
    void LoadAd(const AdRequest& request, LoadCallback onOutcome) override;

    // What tests can arrange, for the ads that are loaded from then on.
    bool hasFill = true;
    bool failsToShow = false;

    // What the game has said.
    std::string applicationId;
    std::vector<AdRequest> requests;
};

} // namespace StandIns
