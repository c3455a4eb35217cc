/*
 * Answers each ad request through the main thread's queue with a poster, or with null if there is
 * no fill. The poster opens an AdScreen and reports its closing, however it ended.
 */
#include "standins/ads/InterstitialSdk.h"

#include "engine/net/Http.h"
#include "engine/util/MainThread.h"
#include "standins/ads/AdScreen.h"

namespace StandIns {

namespace {

class Poster : public Tessarine::IInterstitialSdk::Interstitial {
public:
    explicit Poster(bool canBeShown) : canBeShown(canBeShown) {}

    void Show(std::function<void()> onClosed) override
    {
        // A poster shows once; a later Show, or one made to fail, opens nothing but still reports
        // closed, so a waiting caller goes on.
        if (std::exchange(canBeShown, false)) {
            AdScreen::Open("StandInInterstitial", [onClosed = std::move(onClosed)](AdScreen::Ending) { onClosed(); });
        } else {
            Engine::MainThread::Post(std::move(onClosed));
        }
    }

private:
    bool canBeShown;
};

} // namespace

InterstitialSdk::InterstitialSdk()
{
    Install(this);
}

InterstitialSdk::~InterstitialSdk()
{
    Install(nullptr);
}

void InterstitialSdk::LoadAd(const AdRequest& request, LoadCallback onOutcome)
{
    requests.push_back(request);
    const bool isFilled = hasFill && !applicationId.empty() && !request.adUnitId.empty() && !Engine::Http::IsOffline();
    const auto poster = isFilled ? std::make_shared<Poster>(!failsToShow) : nullptr;
    Engine::MainThread::Post(std::bind_front(std::move(onOutcome), poster));
}

} // namespace StandIns
