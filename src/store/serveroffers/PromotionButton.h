#pragma once

#include "engine/scene/SceneObject.h"
#include "store/serveroffers/Promotion.h"

namespace Engine {
class Image;
}

namespace Tessarine::Map {
class MapHUDButton;
}

namespace Tessarine {

/// A button on the map that owns one promotion: it loads the placement's ad, shows itself with the ad's icon when that
/// is ready, and opens the interstitial on a tap. It hides `button`, so it stands on an object that stays active.
class PromotionButtonBase : public Engine::Component {
public:
    static void Describe(Engine::Fields<PromotionButtonBase>& fields);

    virtual void HandleClick();

protected:
    void OnCreate() final { DoAwakeLogic(); }
    void OnEnable() final { DoOnEnableLogic(); }
    void OnDisable() final { DoOnDisableLogic(); }
    void OnDestroy() final { DoOnDestroyLogic(); }
    void OnApplicationPause(bool paused) final { DoOnApplicationPauseLogic(paused); }

    virtual void DoAwakeLogic();
    virtual void DoOnEnableLogic();
    virtual void DoOnDisableLogic() {}
    virtual void DoOnDestroyLogic();
    virtual void DoOnApplicationPauseLogic(bool /*paused*/) {}
    virtual void PromotionReady(bool isReady, const Promotion::TexturePtr& texture);
    virtual void ShowVisualElements(bool shouldShow);
    virtual void ShowInterstitial();

    virtual std::shared_ptr<Promotion> GetPromotion() const = 0;

    Engine::Handle<Engine::Image> icon;
    bool hasPromotion = false;

private:
    void ShowIcon(const Promotion::TexturePtr& texture);

    ObjectHandle button;
    /// Its taps come by way of the map, which ignores them while it is busy.
    Engine::Handle<Map::MapHUDButton> mapHUDButton;
    std::string placementName;
    /// Without one, the Hud's own shows.
    ObjectHandle interstitialPrefab;
};

/// The button of a promotion of the class T.
template <class T>
class PromotionButton : public PromotionButtonBase {
protected:
    std::shared_ptr<Promotion> GetPromotion() const final { return promotion; }

    const std::shared_ptr<T> promotion = std::make_shared<T>();
};

} // namespace Tessarine
