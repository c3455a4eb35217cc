/*
 * Shows the picture of one promotion, scaled to its owner's size, and passes the player's answer
 * on to it. Setup takes a share in the promotion and must come before a tap or a close can count.
 * Answer gives that share up, and OnDestroy tells by what is left whether the player ever
 * answered.
 */
#include "store/serveroffers/PromotionInterstitial.h"

#include "engine/render/Texture.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "store/serveroffers/Promotion.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {

void PromotionInterstitial::Describe(Engine::Fields<PromotionInterstitial>& fields)
{
    fields.Base<Dialog>();
    fields.Add("ad", &PromotionInterstitial::ad);
    fields.Add("priceText", &PromotionInterstitial::priceText);
    fields.Method("HandleClick", &PromotionInterstitial::HandleClick);
    fields.Method("HandleClose", &PromotionInterstitial::HandleClose);
}

void PromotionInterstitial::Setup(std::shared_ptr<Promotion> shown)
{
    promotion = std::move(shown);
    ad->SetSprite(std::make_shared<Engine::Sprite>(promotion->InterstitialTexture()));
    FitPicture();
    if (const std::string price = promotion->PriceText(); priceText && !price.empty()) {
        priceText->SetText(price);
    }
}

void PromotionInterstitial::FitPicture()
{
    if (const Engine::Sprite* picture = ad ? ad->GetSprite() : nullptr) {
        // The smaller ratio keeps the whole picture in view: 800 by 600 of room for a 400 by 400
        // picture gives 2 and 1.5, so it is shown at 600 by 600.
        const Engine::Vec2 room = Owner().Size() / picture->Size();
        ad->Owner().SetSize(picture->Size() * std::min(room.x, room.y));
    }
}

void PromotionInterstitial::HandleClick()
{
    Answer(&Promotion::HandleInterstitialClickThrough);
}

void PromotionInterstitial::HandleClose()
{
    Answer(&Promotion::HandleInterstitialClosed);
}

void PromotionInterstitial::Answer(void (Promotion::*handler)())
{
    LeaveInMotion(Owner());
    // Emptied before the handler runs, so a second tap finds nothing to answer and OnDestroy does
    // not report an abandoned dialog.
    if (const std::shared_ptr<Promotion> answered = std::exchange(promotion, nullptr)) {
        (*answered.*handler)();
    }
}

void PromotionInterstitial::OnDestroy()
{
    if (promotion && Engine::World::Instance().IsPlaying()) {
        OnAbandoned();
    }
}

} // namespace Tessarine
