#pragma once

#include "engine/scene/SceneObject.h"
#include "social/gifts/RequestTrackedData.h"

namespace Engine {
class Label;
}

namespace Tessarine {

class MessageCell;
class TabItem;

/// What friends have asked for and, where there is room, a few friends who could have a gift.
class RequestsPage : public Engine::Component {
public:
    static void Describe(Engine::Fields<RequestsPage>& fields);

    void Refresh();
    void Clear();
    bool IsFull() const { return std::ssize(requestObjects) >= maxRequestsShown; }
    bool HasRequests() const { return !requestObjects.empty(); }

    Engine::Event<> hasRequestsChanged;

private:
    using ObjectHandle = Engine::Handle<Engine::SceneObject>;

    static FriendIds FindSuggestibleFriends(const std::vector<RequestObject>& asks);

    void OnFirstRun() override;
    void AddRows();
    void AddSuggestedFriends(FriendIds candidates, int wanted);
    void AddMoreMessagesText(int count);
    MessageCell& CreateMessageCell();

    ObjectHandle requestMessagesParent;
    Engine::Handle<MessageCell> messageCellPrefab;
    Engine::Handle<Engine::Label> moreMessagesCellPrefab;
    Engine::Handle<TabItem> tabItem;
    ObjectHandle noGiftsText;
    ObjectHandle lockedNote;
    int maxSuggestedFriendsShown = 3;
    int maxRequestsShown = 0;

    std::vector<ObjectHandle> requestObjects;
};

} // namespace Tessarine
