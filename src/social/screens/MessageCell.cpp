/*
 * Fills a row from a gift, a group, an ask or a suggestion, and reacts to taps by the kind it
 * holds. The Set functions pick the text and go through Show, which stores the item that IsFor and
 * the tap handlers read later. Gifts are accepted by a free function that works on a copy, because
 * its closing event refreshes the page that owns the row. The time of the last acceptance is
 * shared by all rows.
 */
#include "social/screens/MessageCell.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "audio/AudioRTPCList.h"
#include "audio/SoundManager.h"
#include "engine/render/Sprite.h"
#include "profile/cloud/VarnokStorage.h"
#include "social/SocialHelpers.h"
#include "social/friends/FriendPicture.h"
#include "social/gifts/GiftDescription.h"
#include "social/gifts/SocialUtils.h"
#include "social/screens/GiftMessageDialog.h"
#include "social/screens/GiftWidgets.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {
namespace {

/// Other rows come up after each acceptance, and the second tap of a double tap is not meant for them.
constexpr double DOUBLE_TAP_SECONDS = 0.35;

// Starts in the past, so that even a tap at time 0 passes: 0 minus -0.35 is not below 0.35.
constinit double lastAcceptTime = -DOUBLE_TAP_SECONDS;

const char* TextIdOf(const GiftGroup& group)
{
    // Three gifts from one friend take the single user, plural text, and three gifts from two
    // friends the multiple users one.
    if (group.SizeOfGroup < 2) {
        return group.Quantity == 1 ? "MessageCellDescriptionTextSingleUserSingularItem"
                                   : "MessageCellDescriptionTextSingleUserPluralItem";
    }
    return group.Quantity == 1 ? "MessageCellDescriptionTextMultipleUsersSingularItem"
                               : "MessageCellDescriptionTextMultipleUsersPluralItem";
}

/// What tells the item apart from the others of its page.
std::vector<std::string> IdsOf(const MessageCell::Item& item)
{
    if (const auto* group = std::get_if<GiftGroup>(&item)) {
        return group->RequestIds;
    }
    // A suggestion has no request behind it, so the friend's id identifies it.
    if (const auto* suggestion = std::get_if<SuggestionObject>(&item)) {
        return {suggestion->Uid};
    }
    // Only a gift or an ask is left here. A further alternative in Item needs its own branch
    // above, or std::get throws.
    const auto* gift = std::get_if<GiftObject>(&item);
    return {gift ? gift->RequestId : std::get<RequestObject>(item).RequestId};
}

/// Needs no cell: the one that showed the item may be gone by now. False if the item was gone too.
bool Accept(const MessageCell::Item& item)
{
    const auto* gift = std::get_if<GiftObject>(&item);
    const auto* group = std::get_if<GiftGroup>(&item);
    const bool isAccepted =
        (gift && GiftGroupUtils::MarkGiftAsRead(*gift)) || (group && GiftGroupUtils::MarkGiftGroupAsRead(*group));
    if (isAccepted) {
        // Until the cloud knows, the player's other device still offers the gift.
        Persistence::VarnokStorage::Instance().DoNetworkSavesImmediately(false);
        // Set only on success, so a tap on a gift that was already gone does not block the next
        // one.
        lastAcceptTime = Engine::Clock::RealSeconds();
        ReportUIBehavior(SourceNames::LiveHub, "Gift", "", "Accept");
        Kestro::Audio::PlaySound("Play_UI_Button_MessageCenter_Accept");
    }
    // Sent on failure too, so that the listeners read the pending gifts again and can drop one
    // that is gone.
    App::EventManager().SendEvent<Events::SocialGiftsAccepted>();
    return isAccepted;
}

} // namespace

void MessageCell::Describe(Engine::Fields<MessageCell>& fields)
{
    fields.Add("iconImage", &MessageCell::iconImage);
    fields.Add("countText", &MessageCell::countText);
    fields.Add("descriptionText", &MessageCell::descriptionText);
    fields.Add("charmMessageDescriptionText", &MessageCell::charmMessageDescriptionText);
    fields.Add("friendPicture", &MessageCell::friendPicture);
    fields.Add("replyButton", &MessageCell::replyButton);
    fields.Add("actionSign", &MessageCell::actionSign);
    fields.Add("charmPrefab", &MessageCell::charmPrefab);
    fields.Add("charmMessageContainer", &MessageCell::charmMessageContainer);
    fields.Add("giftMessagePrefab", &MessageCell::giftMessagePrefab);
    fields.Add("charmMessagePrefab", &MessageCell::charmMessagePrefab);
    fields.Method("OnClicked", &MessageCell::OnClicked);
    fields.Method("OnReplyClicked", &MessageCell::OnReplyClicked);
}

bool MessageCell::IsFor(const Item& item) const
{
    // One shared id is enough. A row that showed requests 1, 2 and 3 still matches a group of 2
    // and 3, so it survives when part of its gifts is accepted.
    const std::vector<std::string> own = IdsOf(shown);
    const std::vector<std::string> others = IdsOf(item);
    // A gift with charms has a row of another kind than the group in which it may have waited.
    return shown.index() == item.index() && std::ranges::find_first_of(own, others) != own.end();
}

void MessageCell::Show(Item newItem, const std::string& giftKey, const std::string& uid, const char* textId,
                       bool isUsable)
{
    // The key has to belong to a known gift, as the result is used without a test.
    const GiftDescription& gift = *GiftItems::FromKey(giftKey);
    const auto* group = std::get_if<GiftGroup>(&newItem);
    const int quantity = group ? group->Quantity : 1;
    const int otherSenders = group ? group->SizeOfGroup - 1 : 0;
    descriptionText->SetText(
        Localized(textId, {{ILocalizer::ITEM_NAME, quantity == 1 ? gift.NameSingular() : gift.NamePlural()},
                           {ILocalizer::COUNT, std::to_string(otherSenders > 0 ? otherSenders : quantity)},
                           {ILocalizer::COUNT2, std::to_string(quantity)},
                           {ILocalizer::PLAYERNAME, FirstNameOf(uid)}}));
    countText->SetText(std::to_string(quantity));
    countText->Owner().SetActive(group != nullptr);

    // Compares addresses, which relies on one shared description per gift. A group never counts as
    // a message, so it keeps its icon and has no reply button.
    const bool isMessage = &gift == GiftItems::CharmMessage() && !group;
    iconImage->SetSprite(gift.SupplementalSprite);
    iconImage->Owner().SetActive(!isMessage);
    UIUtils::SafeSetActive(replyButton, isMessage);
    friendPicture->LoadImage(uid);

    // The move comes after the last use of group, which points into newItem. The key and uid are
    // references, so a caller must not pass parts of the shown item, which this line replaces.
    shown = std::move(newItem);
    shownGiftKey = giftKey;
    friendId = uid;
    canBeUsed = isUsable;
    ShowAction();
}

void MessageCell::ShowAction()
{
    const auto text = actionSign->FindInChildren<Engine::Label>();
    // Read once, before the first grey outline can overwrite it. A kept row comes here again and
    // needs the original colour to return from grey.
    if (!actionOutline) {
        actionOutline = text->OutlineColor();
    }
    const bool isGrey = !canBeUsed || SocialUtils::MustWait(shownGiftKey);
    actionSign->FindInChildren<Engine::Image>()->SetGrey(isGrey);
    text->SetOutlineColor(isGrey ? descriptionText->GetColor() : *actionOutline);
}

void MessageCell::SetGiftGroup(const GiftGroup& group)
{
    Show(group, group.GiftKey, group.LeadUid, TextIdOf(group));
}

void MessageCell::SetLivesFull(const GiftGroup& group)
{
    // Before gifting opens there is another reason, and no end to the wait.
    const bool isLocked = SocialUtils::MustWait(group.GiftKey);
    Show(group, group.GiftKey, group.LeadUid, isLocked ? TextIdOf(group) : "MessageCellDescriptionTextFullInventory",
         false);
}

void MessageCell::SetGiftObject(const GiftObject& gift)
{
    // For a charm message the text set here is hidden below, and the charm text takes its place.
    Show(gift, gift.GiftKey, gift.Uid, "MessageCellDescriptionTextSingleUserSingularItem");
    const bool isMessage = gift.GiftKey == GiftItems::CharmMessage()->Key();
    descriptionText->Owner().SetActive(!isMessage);
    charmMessageDescriptionText->Owner().SetActive(isMessage);
    charmMessageDescriptionText->SetText(
        Localized("MessageCellCharmMessageText", {{ILocalizer::PLAYERNAME, FirstNameOf(gift.Uid)}}));
    // A kept row is filled again at each refresh. Once its charms are stored they are not created
    // a second time.
    if (charmPrefab && charmMessageContainer && charmMessage.empty()) {
        charmMessage = gift.GetCharmMessage();
        ShowCharms(charmMessage, charmPrefab, charmMessageContainer,
                   Kestro::Audio::AudioCharmsAuxSends::CHARMS_AUX_MESSAGES);
    }
}

void MessageCell::SetRequestObject(const RequestObject& ask)
{
    Show(ask, ask.GiftKey, ask.Uid, "MessageCellDescriptionTextSendGift");
}

void MessageCell::SetSuggestionObject(const SuggestionObject& suggestion)
{
    Show(suggestion, suggestion.GiftKey, suggestion.Uid, "MessageCellDescriptionTextSendGiftSuggestion");
}

void MessageCell::OnClicked()
{
    if (Engine::Clock::RealSeconds() - lastAcceptTime < DOUBLE_TAP_SECONDS) {
        return;
    }
    // Tested before canBeUsed, since a row of lives can be both locked and unusable, and the lock
    // has its own handling.
    if (SocialUtils::MustWait(shownGiftKey)) {
        SocialUtils::HandleGiftingLocked(SourceNames::LiveHub);
    } else if (!canBeUsed) {
        Kestro::Audio::PlaySound("Play_UI_Button_MessageCenter_AcceptFailed");
    } else if (std::holds_alternative<GiftObject>(shown) || std::holds_alternative<GiftGroup>(shown)) {
        // Read before accepting, because the refresh can move the row or dismiss it.
        const Engine::Vec3 iconPosition = iconImage->Owner().Position();
        // A copy, since the page is refreshed meanwhile.
        if (Accept(Item(shown))) {
            GiftReceipt::Show(*GiftItems::FromKey(shownGiftKey), iconPosition);
        }
    } else {
        GiftMessageDialog::Show(giftMessagePrefab)->InitializeWithGift(friendId, shownGiftKey, SourceNames::LiveHub);
    }
}

/// An answer that has reached the friend also accepts the message. An ask for one is removed by the send itself.
void MessageCell::OnReplyClicked()
{
    if (friendId.empty()) {
        return;
    }
    const auto dialog = GiftMessageDialog::Show(charmMessagePrefab);
    // The callback holds a copy of the item and not the cell, as the row may leave while the
    // dialog is open. Its result is dropped, so no receipt is shown.
    dialog->Initialize(friendId, "CharmMessageReply", true, [item = shown] { Accept(item); });
    dialog->SetFriendCharmMessage(charmMessage);
}

} // namespace Tessarine
