#pragma once

#include "social/gifts/SocialUtils.h"
#include "ui/dialogs/Dialog.h"

namespace Engine {
class Button;
class Image;
class Label;
class Sprite;
} // namespace Engine

namespace Tessarine {

class Checkmark;
class FriendPicture;

/// One friend in the selector, with the gift that this friend would get or be asked for.
class FriendSelectorCell : public Engine::Component {
public:
    static void Describe(Engine::Fields<FriendSelectorCell>& fields);

    void SetDataObject(RequestQueueObject data, bool useDefaultSprite);
    const RequestQueueObject& item() const { return send; }

    Engine::Handle<Checkmark> checkmark;

private:
    void OnFirstRun() override;

    Engine::Handle<Engine::Image> iconImage;
    Engine::Handle<Engine::Label> descriptionText;
    Engine::Handle<FriendPicture> friendPicture;
    Engine::Sprite* TreatSprite = nullptr;
    Engine::Sprite* LifeSprite = nullptr;

    RequestQueueObject send;
};

enum class FriendSelectorViewState { None, Ask, Gift, NoFriendsAvailable, NoFriendsPlay, NoFriendsPermission };

/// Lets the player tick the friends who get a gift or an ask, among those who may have one now.
class FriendSelectorDialog : public Dialog {
public:
    static void Describe(Engine::Fields<FriendSelectorDialog>& fields);

    /// Takes the place of one that is open.
    static ObjectHandle Create(RequestType type, const std::string& source, GiftType giftType);

    /// Without a gift type, a gift is each friend's gift of the day, and an ask is for a treat.
    void SetRequestType(RequestType type, GiftType gift);
    void SetSource(std::string source) { wendermoorSource = std::move(source); }
    void Refresh();
    bool HasFacebookCells() const { return !friendCells.empty(); }

    void HandleSendClick();
    void HandleLoginClick();
    void OnCloseButtonClicked();

    Engine::Event<> OnFriendListChanged;

private:
    using ButtonHandle = Engine::Handle<Engine::Button>;

    void OnFirstRun() override;
    void HandlePermissions(SocialNetwork, const std::optional<ISocial::Permissions>& granted);
    void HandleSelectAll();
    FriendSelectorViewState RefreshContent();
    void RefreshContentsActive();
    void RefreshSendButtons();
    void AddFriendList(const FriendIds& ids);
    bool IsFull() const { return std::ssize(friendCells) >= maximumDisplayedFriends; }
    void Clear();
    std::vector<RequestQueueObject> TickedItems() const;

    ButtonHandle giftButton;
    ButtonHandle askButton;
    ButtonHandle facebookButton;
    ObjectHandle friendLayoutContainer;
    Engine::Handle<FriendSelectorCell> friendCellPrefab;
    Engine::Handle<Checkmark> selectAllCheckmark;
    int maximumDisplayedFriends = 100;
    ObjectHandle AskContent;
    ObjectHandle GiftContent;
    ObjectHandle NoFriends;
    ObjectHandle NotConnected;
    ObjectHandle NoFriendsAvailable;

    /// Shows until the friends have come.
    ObjectHandle Waiting;

    FriendSelectorViewState viewState = FriendSelectorViewState::None;
    std::vector<Engine::Handle<FriendSelectorCell>> friendCells;
    RequestType requestType = RequestType::None;
    GiftType giftType = GiftType::None;
    std::string wendermoorSource;
};

} // namespace Tessarine
