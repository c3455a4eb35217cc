#include "social/screens/GiftWidgets.h"

#include "engine/render/Sprite.h"
#include "social/SocialFacebookManager.h"
#include "social/gifts/GiftDescription.h"
#include "social/gifts/SocialUtils.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

void GiftOfTheDayWidget::Describe(Engine::Fields<GiftOfTheDayWidget>& fields)
{
    fields.Add("giftIcon", &GiftOfTheDayWidget::giftIcon);
    fields.Add("giftCompletedObject", &GiftOfTheDayWidget::giftCompletedObject);
}

void GiftOfTheDayWidget::OnFirstRun()
{
    FacebookRequestManager::Instance().OnRequestSent.Add(this, [this](bool, RequestErrorType) { Refresh(); });
}

void GiftOfTheDayWidget::SetUID(const ISocial::UserId& friendId)
{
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

void InviteFriendsButton::Describe(Engine::Fields<InviteFriendsButton>& fields)
{
    fields.Method("HandleClick", &InviteFriendsButton::HandleClick);
}

void InviteFriendsButton::HandleClick()
{
    SocialFacebookManager::Instance().InviteFriends();
}

} // namespace Tessarine
