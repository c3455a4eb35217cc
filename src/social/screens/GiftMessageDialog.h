#pragma once

#include "engine/scene/SceneObject.h"
#include "ui/dialogs/Dialog.h"

namespace Engine {
class Button;
class Image;
class Label;
} // namespace Engine

namespace Tessarine {

class FriendPicture;

/// Sends one friend a gift, with a message of charms if the player likes, or such a message alone.
class GiftMessageDialog : public Dialog {
public:
    using CharmKeys = std::vector<std::string>;

    static void Describe(Engine::Fields<GiftMessageDialog>& fields);
    static Engine::Handle<GiftMessageDialog> Show(ObjectHandle prefab, ObjectHandle anchor = {});

    /// The gift is the friend's gift of the day. The callback runs once a charm message has reached the friend.
    void Initialize(std::string recipientId, std::string source, bool asCharmMessage,
                    std::function<void()> callback = {});
    void InitializeWithGift(std::string recipientId, std::string key, std::string source);

    /// Shows the message that this one answers.
    void SetFriendCharmMessage(const CharmKeys& keys);
    void ClearMessage() { OnKeyboardClosed({}); }
    std::string GenerateCharmMessageString() const;

    void OnClickMessageBox();
    void OnKeyboardClosed(const CharmKeys& keys);
    void OnClickSendMessageButton();

private:
    using LabelHandle = Engine::Handle<Engine::Label>;

    void OnFirstRun() override;
    void Refresh();
    void RefreshText();
    void RefreshGiftIcon();

    ObjectHandle charmPrefab;
    ObjectHandle keyboardPrefab;
    ObjectHandle charmMessageContainer;
    ObjectHandle friendCharmMessageContainer;
    Engine::Handle<Engine::Button> sendButton;
    LabelHandle buttonText;
    LabelHandle sendingText;
    LabelHandle recipientText;
    LabelHandle senderText;
    ObjectHandle emptyMessageText;
    Engine::Handle<Engine::Image> giftIcon;
    Engine::Handle<FriendPicture> friendPicture;

    CharmKeys currentMessage;
    std::string playerUid;
    std::string giftKey;
    std::string sourceName;
    bool isCharmMessage = false;
    std::function<void()> callbackOnMessageSend;
};

} // namespace Tessarine
