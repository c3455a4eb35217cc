#pragma once

#include <optional>
#include <variant>

#include "engine/scene/SceneObject.h"
#include "social/gifts/GiftGroupUtils.h"

namespace Engine {
class Image;
class Label;
} // namespace Engine

namespace Tessarine {

class FriendPicture;

/// A friend who could have a gift.
struct SuggestionObject {
    std::string GiftKey;
    std::string Uid;
};

/// A row of the message centre. A tap accepts its gifts, or opens the dialog that sends one.
class MessageCell : public Engine::Component {
public:
    using Item = std::variant<GiftObject, GiftGroup, RequestObject, SuggestionObject>;

    static void Describe(Engine::Fields<MessageCell>& fields);

    void SetGiftObject(const GiftObject& gift);
    void SetGiftGroup(const GiftGroup& group);
    void SetLivesFull(const GiftGroup& group);
    void SetRequestObject(const RequestObject& ask);
    void SetSuggestionObject(const SuggestionObject& suggestion);

    const Item& item() const { return shown; }

    /// Whether the row has shown that item, or part of it.
    bool IsFor(const Item& item) const;
    bool isUseable() const { return canBeUsed; }

    void OnClicked();
    void OnReplyClicked();

private:
    void ShowAction();
    void Show(Item newItem, const std::string& giftKey, const std::string& uid, const char* textId,
              bool isUsable = true);

    Engine::Handle<Engine::Image> iconImage;
    Engine::Handle<Engine::Label> countText;
    Engine::Handle<Engine::Label> descriptionText;
    Engine::Handle<Engine::Label> charmMessageDescriptionText;
    Engine::Handle<FriendPicture> friendPicture;
    ObjectHandle replyButton;

    /// Only shows that the row can be tapped.
    ObjectHandle actionSign;
    std::optional<Engine::Color> actionOutline;
    ObjectHandle charmPrefab;
    ObjectHandle charmMessageContainer;
    ObjectHandle giftMessagePrefab;
    ObjectHandle charmMessagePrefab;

    Item shown;
    std::string friendId;
    std::string shownGiftKey;
    std::vector<std::string> charmMessage;
    bool canBeUsed = true;
};

} // namespace Tessarine
