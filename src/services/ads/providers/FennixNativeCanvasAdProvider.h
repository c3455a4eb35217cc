#pragma once

#include "engine/scene/SceneObject.h"
#include "services/ads/providers/ImageInterstitial.h"

namespace Engine {
class Image;
class RawImage;
class Sprite;
} // namespace Engine

namespace Kestro::FennixClient {

/// An image interstitial made from a template, which is inactive until it is shown.
class FennixOrreryCanvasInterstitial final : public Engine::Component, public ImageInterstitial {
public:
    static void Describe(Engine::Fields<FennixOrreryCanvasInterstitial>& fields);

    void Init(ProviderHandleActionDelegate handleAction, Engine::Color backgroundColor,
              Engine::Sprite* closeButtonSprite);
    void Release() override;

private:
    void Appear(const std::shared_ptr<Engine::Texture>& picture) override;
    void Disappear() override { Owner().SetActive(false); }

    Engine::Handle<Engine::Image> background;
    Engine::Handle<Engine::Image> closeButton;
    Engine::Handle<Engine::RawImage> adRawImage;
    /// Takes the picture's shape if it has an `AspectFitter`.
    Engine::Handle<Engine::SceneObject> adRectTransform;
};

/// Shows the server's pictures in the game's own look.
class FennixNativeCanvasAdProvider final : public ImageAdProvider {
public:
    static void Describe(Engine::Fields<FennixNativeCanvasAdProvider>& fields);

    /// Releases the ad before it, unless that is showing.
    void CreateAd(const Engine::Json& payload, CreateAdCallback callback) override;

private:
    void OnDestroy() override;

    Engine::Color BackgroundColor = Engine::Color::Black();
    Engine::Sprite* CloseButton = nullptr;
    Engine::Handle<Engine::SceneObject> AdPrefab;
    Engine::Handle<FennixOrreryCanvasInterstitial> CurrentAd;
};

} // namespace Kestro::FennixClient
