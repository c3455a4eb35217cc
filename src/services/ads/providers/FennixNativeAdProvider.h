#pragma once

#include "engine/scene/SceneObject.h"
#include "services/ads/providers/ImageInterstitial.h"

namespace Engine {
class Sprite;
}

namespace Kestro::FennixClient {

/// Shows the server's pictures on a plain screen that is laid out in pixels, all of which takes the click.
class FennixNativeAdProvider final : public ImageAdProvider {
public:
    class FennixOrreryInterstitial final : public ImageInterstitial, public Engine::Tracked {
    public:
        FennixOrreryInterstitial(ProviderHandleActionDelegate handleAction, Engine::Color backgroundColor,
                                 Engine::Sprite* closeButtonTexture);

        /// Fits the close button to the screen as it is now.
        void Render();

    private:
        void Appear(const std::shared_ptr<Engine::Texture>& picture) override;
        void Disappear() override;

        Engine::Color backgroundColor;
        Engine::Sprite* closeButtonTexture;
        Engine::Handle<Engine::SceneObject> screen;
    };

    static void Describe(Engine::Fields<FennixNativeAdProvider>& fields);

    /// An earlier ad that is showing stays until it is closed.
    void CreateAd(const Engine::Json& payload, CreateAdCallback callback) override;

private:
    void OnUpdate() override;
    void OnDestroy() override;

    Engine::Color BackgroundColor{1, 1, 1, 1};
    Engine::Sprite* CloseButtonTexture = nullptr;
    /// The latest is the last. Those before it are kept while they show.
    std::vector<std::shared_ptr<FennixOrreryInterstitial>> ads;
};

} // namespace Kestro::FennixClient
