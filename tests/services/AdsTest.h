#pragma once

#include "content/levels/LevelDescription.h"
#include "engine/core/Json.h"
#include "profile/LocalRecords.h"
#include "services/ads/placements/FennixManager.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "shell/hud/Hud.h"
#include "standins/ads/InterstitialSdk.h"
#include "support/Ads.h"
#include "support/LevelFlowTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"
#include "tutorial/DialogSequences.h"

namespace Testing {

/// The running game with an ad server, for a player who is past all tutorials.
class AdsTest : public LevelFlowTest {
protected:
    static constexpr const char* PICTURE_AD =
        R"([{"id": "watch", "placements": ["Test", "LevelEnd"], "provider": "fennix",
        "payload": {"asset": "{pictures}/GiftIcon.png", "action": "{host}/partners/quartzel"}}])";

    AdsTest() { options.size = {540, 960}; }

    void ArriveHavingWon(int highestIndex, std::string_view unseenTutorial = {})
    {
        Arrive();
        ASSERT_TRUE(WaitUntil(Tessarine::FennixManager::IsConnected));
        for (Tessarine::DialogSequence* tutorial : Tessarine::DialogSequences::All()->Items()) {
            if (tutorial->Name() != unseenTutorial) {
                Profile().GetInventory().Unlock(tutorial);
                tutorial->CompleteSequence();
            }
        }
        for (int index = 0; index <= highestIndex; ++index) {
            Profile().WinLevel(*Metagame().MainCampaign(), *Metagame().DescriptionFromIndex(index), index, 1000);
        }
    }

    /// Replays the first level, up to its dialog.
    void WinALevel()
    {
        PlayWith({"CollectRed:3"}, {"Moves:1"});
        MatchTheReds();
        WaitFor("NextButton");
    }

    /// Until the map has been entered and has ended its celebration.
    static void WaitForIdleMap()
    {
        WaitForScene("IslandMapMain");
        StepSeconds(2);
        ASSERT_TRUE(WaitUntil([] { return !Metagame().ArePostLevelSequencesActive(); }));
    }

    /// Asks for the placement "Test", and steps until it shows or is over.
    void ShowAd()
    {
        const int before = dismissals;
        Ads().ShowPlacement(
            "Test", "", [this] { ++dismissals; }, true);
        ASSERT_TRUE(WaitUntil([&] { return dismissals > before || IsAdShowing(); }));
        StepSeconds(0.3);
    }

    static bool IsAdShowing()
    {
        return IsShowing("CanvasInterstitial") || IsShowing("PlainInterstitial") || IsShowing("StandInInterstitial");
    }

    /// How often the server has heard of a "view" or a "click" of the ad.
    int Tracked(const std::string& kind, const std::string& adId)
    {
        WaitForAnswers();
        const auto isOfAd = [&](const StandIns::Request& request) { return request.Query("ad") == adId; };
        return static_cast<int>(std::ranges::count_if(Server().Requests("/ads/track/" + kind), isOfAd));
    }

    static Tessarine::FennixManager& Ads() { return *Tessarine::FennixManager::Instance(); }
    static Tessarine::Meta::IMetagame& Metagame() { return Tessarine::Metagame(); }
    static StandIns::InterstitialSdk& Interstitials()
    {
        return static_cast<StandIns::InterstitialSdk&>(Tessarine::IInterstitialSdk::Get());
    }

    int dismissals = 0;
};

} // namespace Testing
