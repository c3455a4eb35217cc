#pragma once

#include "app/IInitialize.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
class Button;
class Image;
} // namespace Engine

namespace Tessarine {

class FriendPicture;
class GiftDescription;

/// A friend's row in the friends tab. Its button sends today's gift or, once that is sent, a charm message.
class FriendListCell : public Engine::Component {
public:
    static void Describe(Engine::Fields<FriendListCell>& fields);

    void Initialize(std::string friendId);
    const std::string& Uid() const { return uid; }
    void Refresh();
    void OnMessageButtonClick();

private:
    void OnFirstRun() override;

    Engine::Handle<Engine::SceneObject> giftRequestBubble;
    Engine::Handle<Engine::Image> giftRequestImage;
    Engine::Handle<Engine::Image> giftButtonImage;
    Engine::Handle<Engine::Button> giftButton;
    Engine::Handle<Engine::SceneObject> giftMessagePrefab;
    Engine::Handle<Engine::SceneObject> charmMessagePrefab;

    std::string uid;
    const GiftDescription* giftDescription = nullptr;
};

namespace Map {

/// The side bar's friends tab: the player, and the friends who have played, the furthest first.
class FriendsContent : public Engine::Component, public IInitialize {
public:
    static void Describe(Engine::Fields<FriendsContent>& fields);

    void Initialize(std::function<void()> onInitializationComplete) override;
    void Refresh();

private:
    using Rows = std::vector<Engine::Handle<FriendListCell>>;

    void AskAgain();
    void LoadPlayer();
    void LoadFriends();
    Engine::Handle<FriendListCell> TakeRow(Rows& former, const std::string& id) const;

    ObjectHandle friendItemPrefab;
    ObjectHandle contentAnchor;
    ObjectHandle inviteFriendsAnchor;
    ObjectHandle friendsListAnchor;
    Engine::Handle<FriendPicture> playerProfileObject;
    std::vector<ObjectHandle> LoggedInBGObjects;

    // One of them stands in a list without rows.
    ObjectHandle noFriendsText;
    ObjectHandle waitingText;
    ObjectHandle failureText;

    ObjectHandle notConnectedObject;
    ObjectHandle inviteFriendsObject;
    Rows rows;
};

} // namespace Map

} // namespace Tessarine
