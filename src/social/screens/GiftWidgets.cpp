/*
 * Draws the daily gift for one friend, announces where an accepted gift went, and forwards a tap
 * on the invite button. The daily gift is worked out again from the stored friend id after a
 * request is sent. The announcement is a static call that reaches its instance through a handle in
 * this file, which OnCreate fills, so nothing is shown until a receipt has been created.
 */
#include "social/screens/GiftWidgets.h"

#include "content/items/InventoryItem.h"
#include "content/maps/InventoryItems.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Label.h"
#include "features/rewards/chicken/SurpriseChickenManager.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "social/SocialFacebookManager.h"
#include "social/SocialHelpers.h"
#include "social/gifts/GiftDescription.h"
#include "social/gifts/SocialUtils.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {
namespace {

constexpr float FLIGHT_SECONDS = 0.45f;

constinit Engine::Handle<GiftReceipt> receipt;

/// As the lives' bar and the chicken's page count it.
int TotalOf(const InventoryItem* item)
{
    if (item == InventoryItems::Life()) {
        Engine::TimeSpan untilNextLife;
        return Metagame().LifeCheck(untilNextLife, true);
    }
    return item == InventoryItems::BronzeTreatGifted() ? SurpriseChickenManager::GetInventoryTreats()
                                                       : Inventory().QuantityInInventory(item);
}

} // namespace

void GiftOfTheDayWidget::Describe(Engine::Fields<GiftOfTheDayWidget>& fields)
{
    fields.Add("giftIcon", &GiftOfTheDayWidget::giftIcon);
    fields.Add("giftCompletedObject", &GiftOfTheDayWidget::giftCompletedObject);
}

void GiftOfTheDayWidget::OnFirstRun()
{
    // The arguments are ignored, so the widget is worked out again whatever outcome the event
    // reports.
    FacebookRequestManager::Instance().OnRequestSent.Add(this, [this](bool, RequestErrorType) { Refresh(); });
}

void GiftOfTheDayWidget::SetUID(const ISocial::UserId& friendId)
{
    // An id without a value hides the icon and returns before it is stored. A later Refresh
    // therefore still uses the friend that was set before it.
    if (!friendId) {
        giftIcon->Owner().SetActive(false);
        return;
    }
    uid = friendId;
    const GiftDescription* gift = SocialUtils::GetGiftDescription(GiftType::GiftOfTheDay, *uid);
    const bool isAllowed = SocialUtils::IsRequestAllowed(RequestType::Gift, gift, *uid);
    giftIcon->SetSprite(gift->SupplementalSprite);
    giftIcon->Owner().SetActive(isAllowed);
    UIUtils::SafeSetActive(giftCompletedObject, !isAllowed);
}

void GiftReceipt::Describe(Engine::Fields<GiftReceipt>& fields)
{
    fields.Add("icon", &GiftReceipt::icon);
    fields.Add("text", &GiftReceipt::text);
}

void GiftReceipt::OnCreate()
{
    receipt = this;
}

void GiftReceipt::Show(const GiftDescription& gift, Engine::Vec3 rowPosition)
{
    // The first item decides the total in the text, so a gift without items has to stop here.
    if (!receipt || gift.GiftItems.empty()) {
        return;
    }
    const int total = TotalOf(gift.GiftItems.front().item);
    receipt->text->SetText(Localized(gift.Name() + "_Received", {{ILocalizer::COUNT, std::to_string(total)}}));
    receipt->icon->SetSprite(gift.SupplementalSprite);
    receipt->Owner().Find<Engine::Animator>()->Play("Show");

    Engine::SceneObject& flyer = receipt->icon->Owner();
    // An earlier flight may still be under way. The icon goes back to its anchor first, because
    // its position is then read as the end of the new flight. Otherwise a second gift would land
    // wherever the first was interrupted.
    Engine::Tween::CancelAll(&flyer);
    flyer.SetAnchoredPosition({0, 0});
    Engine::Tween::Move(&flyer, flyer.Position(), FLIGHT_SECONDS)
        .From(rowPosition)
        .SetEase(Engine::Ease::InOutCubic)
        .Unscaled();
}

void InviteFriendsButton::Describe(Engine::Fields<InviteFriendsButton>& fields)
{
    fields.Method("HandleClick", &InviteFriendsButton::HandleClick);
}

void InviteFriendsButton::HandleClick()
{
    SocialFacebookManager::Instance().InviteFriends();
}

} // namespace Tessarine
