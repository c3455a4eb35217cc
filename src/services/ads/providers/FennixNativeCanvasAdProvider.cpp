/*
 * Shows ad pictures on copies of a scene template. CreateAd instantiates AdPrefab under the
 * provider, gives it its look and click handler through Init, and starts the load. The client gets
 * a CanvasAd, which passes calls on for as long as the interstitial exists. Show leads to Appear,
 * which activates the object; a close or click leads to Disappear and then Release, which destroys
 * it, so each copy serves for one showing.
 */
#include "services/ads/providers/FennixNativeCanvasAdProvider.h"

#include "engine/render/Texture.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/Fitters.h"

namespace Kestro::FennixClient {

namespace {

/// What the client holds of an interstitial, which belongs to the scene and can go at any time.
class CanvasAd final : public IAd {
public:
    explicit CanvasAd(Engine::Handle<IAd> interstitial) : interstitial(interstitial) {}

    bool IsLoaded() const override { return interstitial && interstitial->IsLoaded(); }

    void Show(ShowCompletedDelegate showCompleted) override
    {
        if (interstitial) {
            interstitial->Show(std::move(showCompleted));
        } else {
            // The caller waits for a completion, so a vanished interstitial must still give one.
            showCompleted(false);
        }
    }

private:
    Engine::Handle<IAd> interstitial;
};

} // namespace

void FennixOrreryCanvasInterstitial::Describe(Engine::Fields<FennixOrreryCanvasInterstitial>& fields)
{
    using Self = FennixOrreryCanvasInterstitial;
    fields.Add("background", &Self::background);
    fields.Add("closeButton", &Self::closeButton);
    fields.Add("adRawImage", &Self::adRawImage);
    fields.Add("adRectTransform", &Self::adRectTransform);
    // No button is bound to these two in this code; they are exposed by name instead.
    fields.Method("Close", &Self::Close);
    fields.Method("HandleClicked", &Self::HandleClicked);
}

void FennixOrreryCanvasInterstitial::Init(ProviderHandleActionDelegate handleAction, Engine::Color backgroundColor,
                                          Engine::Sprite* closeButtonSprite)
{
    // Has to be set before the ad can be clicked, since HandleClicked calls it without testing it.
    handleActionCallback = std::move(handleAction);
    background->SetColor(backgroundColor);
    closeButton->SetSprite(Engine::Handle<Engine::Sprite>(closeButtonSprite));
}

void FennixOrreryCanvasInterstitial::Appear(const std::shared_ptr<Engine::Texture>& picture)
{
    // The fitter is optional: without one the picture is shown in whatever shape the template
    // gives it.
    if (const auto fitter = adRectTransform->Find<Engine::AspectFitter>()) {
        fitter->SetRatio(picture->Size().x / picture->Size().y);
    }
    adRawImage->SetTexture(picture);
    Owner().SetActive(true);
}

void FennixOrreryCanvasInterstitial::Release()
{
    // The base lets go of the picture and the callback first, while the object is still whole.
    ImageInterstitial::Release();
    Engine::Destroy(Owner());
}

void FennixNativeCanvasAdProvider::Describe(Engine::Fields<FennixNativeCanvasAdProvider>& fields)
{
    fields.Add("BackgroundColor", &FennixNativeCanvasAdProvider::BackgroundColor);
    fields.Add("CloseButton", &FennixNativeCanvasAdProvider::CloseButton);
    fields.Add("AdPrefab", &FennixNativeCanvasAdProvider::AdPrefab);
}

void FennixNativeCanvasAdProvider::CreateAd(const Engine::Json& payload, CreateAdCallback callback)
{
    // An ad that is showing is left alone, because it releases itself when the player closes or
    // clicks it.
    if (CurrentAd && !CurrentAd->IsShowing()) {
        CurrentAd->Release();
    }
    CurrentAd = Engine::Instantiate(AdPrefab, Owner())->Find<FennixOrreryCanvasInterstitial>();
    CurrentAd->Owner().SetName(AdPrefab->Name());
    CurrentAd->Init(ProviderActionDelegate(), BackgroundColor, CloseButton);
    // The wrapper may outlive the interstitial. If that is released during its load, the callback
    // still comes, with an ad that reports itself as not loaded.
    const auto ad = std::make_shared<CanvasAd>(CurrentAd);
    StartRoutine(ImageInterstitial::LoadCoroutine(CurrentAd, payload, std::bind_front(std::move(callback), ad)));
}

void FennixNativeCanvasAdProvider::OnDestroy()
{
    // Empty when no ad was made, or when the last one has already been destroyed.
    if (CurrentAd) {
        CurrentAd->Release();
    }
}

} // namespace Kestro::FennixClient
