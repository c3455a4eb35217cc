/*
 * Shows downloaded pictures on a plain screen that is built anew for each showing. CreateAd makes
 * an interstitial, lists it and starts its load; the screen comes only with Appear and goes with
 * Disappear. While an ad shows, OnUpdate sizes its close button again on each update. The list and
 * the client share ownership of the ads, so leaving the list does not by itself destroy one.
 */
#include "services/ads/providers/FennixNativeAdProvider.h"

#include "engine/platform/Screen.h"
#include "engine/render/Texture.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputCover.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/layout/Fitters.h"

namespace Kestro::FennixClient {

using Interstitial = FennixNativeAdProvider::FennixOrreryInterstitial;

namespace {

constexpr float CLOSE_BUTTON_SHARE_OF_DIAGONAL = 0.05f;
constexpr float CLOSE_BUTTON_EXTRA_PIXELS = 5;

} // namespace

Interstitial::FennixOrreryInterstitial(ProviderHandleActionDelegate handleAction, Engine::Color backgroundColor,
                                       Engine::Sprite* closeButtonTexture)
    : backgroundColor(backgroundColor), closeButtonTexture(closeButtonTexture)
{
    // Set in the body because the member belongs to the base class, which an initializer list here
    // cannot reach.
    handleActionCallback = std::move(handleAction);
}

void Interstitial::Appear(const std::shared_ptr<Engine::Texture>& picture)
{
    screen = Engine::Instantiate(Engine::LoadTemplate("PlainInterstitial"));
    screen->SetName("PlainInterstitial");
    // The ad waits for the player to close it, so a change of scene must not take its screen away.
    screen->KeepAcrossScenes();
    screen->Find<Engine::InputCover>()->BackPressed.Add(this, [this] { Close(); });

    const Engine::SceneObject& background = *screen->FindChild("Background");
    background.Find<Engine::Image>()->SetColor(backgroundColor);
    background.Find<Engine::Button>()->Clicked.Add(this, [this] { HandleClicked(); });

    const Engine::SceneObject& frame = *screen->FindChild("Picture");
    frame.Find<Engine::RawImage>()->SetTexture(picture);
    frame.Find<Engine::AspectFitter>()->SetRatio(picture->Size().x / picture->Size().y);

    const Engine::SceneObject& closeButton = *screen->FindChild("CloseButton");
    closeButton.Find<Engine::Image>()->SetSprite(Engine::Handle<Engine::Sprite>(closeButtonTexture));
    closeButton.Find<Engine::Button>()->Clicked.Add(this, [this] { Close(); });
    // Sizes the button now, without waiting for the next OnUpdate.
    Render();
}

void Interstitial::Render()
{
    const float diagonal = glm::length(Engine::Screen::Instance().Size());
    // On a screen of 1080 by 1920 the diagonal is about 2203 pixels, so the side is 0.05 * 2203 +
    // 5, or about 115.
    const float side = CLOSE_BUTTON_SHARE_OF_DIAGONAL * diagonal + CLOSE_BUTTON_EXTRA_PIXELS;
    screen->FindChild("CloseButton")->SetSize({side, side});
}

void Interstitial::Disappear()
{
    screen->SetActive(false);
    Engine::Destroy(screen);
}

void FennixNativeAdProvider::Describe(Engine::Fields<FennixNativeAdProvider>& fields)
{
    fields.Add("BackgroundColor", &FennixNativeAdProvider::BackgroundColor);
    fields.Add("CloseButtonTexture", &FennixNativeAdProvider::CloseButtonTexture);
}

void FennixNativeAdProvider::CreateAd(const Engine::Json& payload, CreateAdCallback callback)
{
    // This also drops ads that are still loading or were never shown. One that is loading lives on
    // through the callback bound to its coroutine.
    std::erase_if(ads, [](const auto& earlier) { return !earlier->IsShowing(); });
    const auto ad = std::make_shared<Interstitial>(ProviderActionDelegate(), BackgroundColor, CloseButtonTexture);
    ads.push_back(ad);
    // The coroutine gets only a handle to the ad; the shared pointer bound into the callback keeps
    // it alive until the load ends.
    StartRoutine(ImageInterstitial::LoadCoroutine(ad.get(), payload, std::bind_front(std::move(callback), ad)));
}

void FennixNativeAdProvider::OnUpdate()
{
    for (const auto& ad : ads) {
        // Render needs the screen, which exists only during a showing.
        if (ad->IsShowing()) {
            ad->Render();
        }
    }
}

void FennixNativeAdProvider::OnDestroy()
{
    for (const auto& ad : ads) {
        ad->Release();
    }
}

} // namespace Kestro::FennixClient
