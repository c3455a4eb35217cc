#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/JsonFwd.h"
#include "engine/scene/Component.h"

namespace Engine {
class Texture;
}

namespace Tessarine {

/// An ad of the ad server that has a full-screen picture and perhaps an icon. It fetches both, tells its owner when it
/// is ready, and hears what the player does with its interstitial.
///
/// Always held by shared_ptr: an interstitial that is open or waiting keeps its promotion alive.
class Promotion : public Engine::Tracked, public std::enable_shared_from_this<Promotion> {
public:
    using TexturePtr = std::shared_ptr<Engine::Texture>;
    /// Ready means that the interstitial's picture is at hand. The icon may be missing even so.
    using PromotionReadyCallback = std::function<void(bool ready, const TexturePtr& icon)>;

    virtual ~Promotion() = default;

    /// The downloads run on `bootstrapper`, and the callback is not called once that has gone.
    virtual void Initialize(Engine::Handle<Engine::Component> newBootstrapper, PromotionReadyCallback onReady);
    /// Drops the pictures, and with them whatever is still under way.
    virtual void Destroy();

    /// Asks the server for the placement's ad. The ready callback may be called before this returns.
    virtual void LoadPromotionData(const std::string& placementName);
    /// The ad's payload; null when there is no ad or no connection.
    virtual void OnAdJSONLoaded(const Engine::Json* table) = 0;
    virtual void ReportEventToMetrics(const std::string& eventType) = 0;

    /// What a click-through costs; empty for a promotion that sells nothing.
    virtual std::string PriceText() const { return {}; }

    virtual void HandleInterstitialClickThrough();
    virtual void HandleInterstitialClosed();
    void CallCloseCallback();

    const TexturePtr& InterstitialTexture() const { return interstitialTexture; }
    void SetInterstitialTexture(TexturePtr texture) { interstitialTexture = std::move(texture); }

    /// Raised once for each time the promotion was given to the Hud, however its interstitial ends.
    Engine::Event<> closeCallback;

protected:
    /// Nothing for a member that is missing or no text.
    static std::optional<std::string> TryGetString(const std::string& key, const Engine::Json& table);
    /// True only for the text "true", in any case.
    static bool TryGetBool(const std::string& key, const Engine::Json& table);

    static void ReportFromMap(const char* subtype, const std::string& subtype2, const std::string& eventType);

    /// Runs it on the bootstrapper, in place of the last one; not at all unless that is active and enabled.
    void StartCoroutine(Engine::Routine routine);
    /// Fetches the pictures that are not at hand yet, and ends in PromotionReady.
    Engine::Routine LoadPromoAssetsCoroutine(std::string iconURL, std::string interstitialURL);
    virtual void PromotionReady(bool ready, const TexturePtr& icon);

    std::string adID;

private:
    Engine::Handle<Engine::Component> bootstrapper;
    PromotionReadyCallback promotionReadyCallback;
    Engine::RoutineHandle download;
    /// Each is named for the address that it came from.
    TexturePtr interstitialTexture;
    TexturePtr iconTexture;
};

} // namespace Tessarine
