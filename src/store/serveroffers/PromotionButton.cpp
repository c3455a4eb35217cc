/*
 * Gives the map's promotion buttons their common path. Awake initializes the promotion and joins
 * the map screen, enable asks for the ad unless one is ready, and PromotionReady shows or hides
 * the button. The flag hasPromotion links these steps: it stops a second load and lets a click
 * open the interstitial through the Hud. Derived buttons override single steps and call back into
 * these.
 */
#include "store/serveroffers/PromotionButton.h"

#include "engine/core/WhileAlive.h"
#include "engine/render/Texture.h"
#include "engine/ui/Image.h"
#include "map/MapUIController.h"
#include "map/hud/MapHUDButton.h"
#include "shell/hud/Hud.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {
namespace {

/// An icon shows at its own size, unless it would cover the map.
constexpr float LARGEST_ICON = 256;

} // namespace

void PromotionButtonBase::Describe(Engine::Fields<PromotionButtonBase>& fields)
{
    fields.Add("icon", &PromotionButtonBase::icon);
    fields.Add("button", &PromotionButtonBase::button);
    fields.Add("mapHUDButton", &PromotionButtonBase::mapHUDButton);
    fields.Add("placementName", &PromotionButtonBase::placementName);
    fields.Add("interstitialPrefab", &PromotionButtonBase::interstitialPrefab);
    fields.Method("HandleClick", &PromotionButtonBase::HandleClick);
}

void PromotionButtonBase::DoAwakeLogic()
{
    // Must come before the first enable, or the promotion's answer has no callback to reach.
    GetPromotion()->Initialize(this, [this](bool isReady, const auto& texture) { PromotionReady(isReady, texture); });
    if (const auto screen = Map::MapUIController::Instance(); screen && mapHUDButton) {
        // WhileAlive keeps a tap on the HUD button from reaching this component once it has gone.
        mapHUDButton->RegisterCustomClickHandler(Engine::WhileAlive(this, &PromotionButtonBase::HandleClick));
        screen->AddButton(*mapHUDButton);
    }
}

void PromotionButtonBase::DoOnEnableLogic()
{
    if (!hasPromotion) {
        // First, because pictures that are at hand make the promotion ready at once.
        ShowVisualElements(false);
        GetPromotion()->LoadPromotionData(placementName);
    }
}

void PromotionButtonBase::DoOnDestroyLogic()
{
    GetPromotion()->Destroy();
}

void PromotionButtonBase::PromotionReady(bool isReady, const Promotion::TexturePtr& texture)
{
    // The icon is optional: without one the button still shows, but ButtonLoaded is not reported.
    if (isReady && texture && icon) {
        ShowIcon(texture);
        GetPromotion()->ReportEventToMetrics("ButtonLoaded");
    }
    ShowVisualElements(isReady);
    hasPromotion = isReady;
}

void PromotionButtonBase::ShowIcon(const Promotion::TexturePtr& texture)
{
    const Engine::Vec2 size = texture->Size();
    // A 512 by 256 icon gets the factor 0.5 and shows at 256 by 128. A 100 by 50 icon keeps its
    // size, because the factor stops at 1.
    icon->Owner().SetSize(size * std::min(1.0f, LARGEST_ICON / std::max(size.x, size.y)));
    icon->SetSprite(std::make_shared<Engine::Sprite>(texture));
}

void PromotionButtonBase::HandleClick()
{
    if (hasPromotion) {
        ShowInterstitial();
    }
}

void PromotionButtonBase::ShowVisualElements(bool shouldShow)
{
    UIUtils::SafeSetActive(button, shouldShow);
}

void PromotionButtonBase::ShowInterstitial()
{
    Hud::Instance()->ShowInterstitial(GetPromotion(), interstitialPrefab);
}

} // namespace Tessarine
