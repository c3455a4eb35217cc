/*
 * Composes and sends a gift or a charm message to one friend. Initialize stores the recipient and
 * the mode, then fills in the charms, labels and icon from them. A tap on the message box opens
 * the charm keyboard, whose result replaces the current message and redraws it. Sending hands the
 * gift key and the joined charms to GiftingManager, closes the dialog and reports which charms
 * were used. The mode flag decides the wording, the gift key and whether an empty message may go
 * out.
 */
#include "social/screens/GiftMessageDialog.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "audio/AudioRTPCList.h"
#include "engine/core/WhileAlive.h"
#include "engine/render/Sprite.h"
#include "features/charms/CharmEvents.h"
#include "features/charms/screens/keyboard/CharmInputField.h"
#include "features/charms/screens/keyboard/CharmKeyboard.h"
#include "social/SocialFactory.h"
#include "social/SocialHelpers.h"
#include "social/friends/FriendPicture.h"
#include "social/gifts/GiftDescription.h"
#include "social/gifts/GiftingManager.h"
#include "social/gifts/SocialUtils.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

constexpr Engine::SoundId CHARM_SOUNDS = Kestro::Audio::AudioCharmsAuxSends::CHARMS_AUX_GIFTMESSAGEDIALOG;

} // namespace

void GiftMessageDialog::Describe(Engine::Fields<GiftMessageDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("charmPrefab", &GiftMessageDialog::charmPrefab);
    fields.Add("keyboardPrefab", &GiftMessageDialog::keyboardPrefab);
    fields.Add("charmMessageContainer", &GiftMessageDialog::charmMessageContainer);
    fields.Add("friendCharmMessageContainer", &GiftMessageDialog::friendCharmMessageContainer);
    fields.Add("sendButton", &GiftMessageDialog::sendButton);
    fields.Add("buttonText", &GiftMessageDialog::buttonText);
    fields.Add("sendingText", &GiftMessageDialog::sendingText);
    fields.Add("recipientText", &GiftMessageDialog::recipientText);
    fields.Add("senderText", &GiftMessageDialog::senderText);
    fields.Add("emptyMessageText", &GiftMessageDialog::emptyMessageText);
    fields.Add("giftIcon", &GiftMessageDialog::giftIcon);
    fields.Add("friendPicture", &GiftMessageDialog::friendPicture);
    fields.Method("OnClickMessageBox", &GiftMessageDialog::OnClickMessageBox);
    fields.Method("OnClickSendMessageButton", &GiftMessageDialog::OnClickSendMessageButton);
}

Engine::Handle<GiftMessageDialog> GiftMessageDialog::Show(ObjectHandle prefab, ObjectHandle anchor)
{
    return DialogManager::Instance()->ShowDialog<GiftMessageDialog>(prefab, anchor);
}

void GiftMessageDialog::OnFirstRun()
{
    // Any login change closes the dialog, a login as well as a logout, and a message not yet sent
    // is dropped.
    SocialFactory::Facebook().OnSocialNetworkLoginChanged.Add(this, [this](auto, auto) { Close(); });
}

void GiftMessageDialog::InitializeWithGift(std::string recipientId, std::string key, std::string source)
{
    // The key must be set before Initialize, which reaches RefreshGiftIcon. That fills in the gift
    // of the day only when the key is empty, so in the other order the wrong gift would show.
    giftKey = std::move(key);
    Initialize(std::move(recipientId), std::move(source), false);
}

void GiftMessageDialog::Initialize(std::string recipientId, std::string source, bool asCharmMessage,
                                   std::function<void()> callback)
{
    // The refresh calls below read these fields, so all of them are stored first. The current
    // message is not reset here.
    playerUid = std::move(recipientId);
    sourceName = std::move(source);
    isCharmMessage = asCharmMessage;
    callbackOnMessageSend = std::move(callback);
    Refresh();
    RefreshText();
    RefreshGiftIcon();
    // A layout may do without the picture, and likewise without senderText.
    if (friendPicture) {
        friendPicture->LoadImage(playerUid);
    }
}

void GiftMessageDialog::Refresh()
{
    // The charms are rebuilt from scratch, so the old ones must go first or they would stay beside
    // the new.
    DiscardChildren(*charmMessageContainer);
    ShowCharms(currentMessage, charmPrefab, charmMessageContainer, CHARM_SOUNDS);
    emptyMessageText->SetActive(currentMessage.empty());
    // A gift can go without charms, but a charm message needs at least one.
    sendButton->SetInteractable(!isCharmMessage || !currentMessage.empty());
}

void GiftMessageDialog::RefreshText()
{
    const std::string name = FirstNameOf(playerUid);
    recipientText->SetText(isCharmMessage ? name : Localized("GiftRecipientLabel", {{ILocalizer::PLAYERNAME, name}}));
    if (senderText) {
        senderText->SetText(Localized("GiftSenderLabel", {{ILocalizer::PLAYERNAME, FirstNameOf({})}}));
    }
    sendingText->SetText(Localized(isCharmMessage ? "SendMessageLabel" : "SendingGiftLabel"));
    buttonText->SetText(Localized(isCharmMessage ? "SendMessageButton" : "SendGiftButton"));
}

void GiftMessageDialog::RefreshGiftIcon()
{
    // A charm message has a fixed key, whatever was set before, and leaves the gift icon alone.
    if (isCharmMessage) {
        giftKey = GiftItems::CharmMessage()->Key();
        return;
    }
    // The resolved key is kept, so the gift that is sent is the one whose icon was shown.
    if (giftKey.empty()) {
        giftKey = SocialUtils::GetGiftKeyFromType(GiftType::GiftOfTheDay, playerUid);
    }
    giftIcon->SetSprite(GiftItems::FromKey(giftKey)->SupplementalSprite);
    // The icon is hidden when this gift may not go to this friend now.
    giftIcon->Owner().SetActive(SocialUtils::IsRequestAllowed(RequestType::Gift, giftKey, playerUid));
}

// Leaves the player's own message and the send button as they are.
void GiftMessageDialog::SetFriendCharmMessage(const CharmKeys& keys)
{
    ShowCharms(keys, charmPrefab, friendCharmMessageContainer, CHARM_SOUNDS);
}

// The keys "sun" and "star" would give "sun,star". No charms give an empty string.
std::string GiftMessageDialog::GenerateCharmMessageString() const
{
    return Engine::Text::Join(currentMessage, ",");
}

void GiftMessageDialog::OnClickMessageBox()
{
    const auto keyboard = DialogManager::Instance()->ShowDialog<CharmKeyboard>(keyboardPrefab);
    keyboard->inputField->SetDisplayedCharms(currentMessage);
    // The keyboard is a dialog of its own and can still be open when a login change closes this
    // one, hence the guard around the callback.
    keyboard->SetKeyboardClosedCallback(Engine::WhileAlive(this, &GiftMessageDialog::OnKeyboardClosed));
}

// The keys replace the whole message rather than adding to it, so an empty list clears it.
// ClearMessage relies on that.
void GiftMessageDialog::OnKeyboardClosed(const CharmKeys& keys)
{
    currentMessage = keys;
    Refresh();
}

void GiftMessageDialog::OnClickSendMessageButton()
{
    // Keeps a second tap during the closing animation from sending twice.
    if (IsClosing()) {
        return;
    }
    // Only a charm message passes on the callback; a gift has none to run.
    if (isCharmMessage) {
        GiftingManager::Instance().Message(giftKey, playerUid, GenerateCharmMessageString(), sourceName,
                                           callbackOnMessageSend);
    } else {
        GiftingManager::Instance().Gift(giftKey, playerUid, GenerateCharmMessageString(), sourceName);
    }
    Close();

    using Used = Events::PlayerUsedCharms;
    // The event reads the message and the recipient after Close, so Close must leave this object
    // alive until then. A gift without charms is reported as SendGiftWithMessage with the subtype
    // SendEmptyMessage.
    App::EventManager().SendEvent(Used{
        .type = isCharmMessage ? Used::Type::SendMessage : Used::Type::SendGiftWithMessage,
        .subType = currentMessage.empty() ? Used::SubType::SendEmptyMessage : Used::SubType::Normal,
        .charms = currentMessage,
        .recipientPlayerUid = playerUid,
    });
}

} // namespace Tessarine
