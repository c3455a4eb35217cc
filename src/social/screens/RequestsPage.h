/*
 * Declares a page whose requestObjects holds the rows for both requests and suggestions, so one
 * count answers whether the page is full and whether it has anything to show.
 */
#pragma once

#include "social/gifts/RequestTrackedData.h"
#include "social/screens/MessageRows.h"

namespace Tessarine {

class TabItem;

/// What friends have asked for and, where there is room, a few friends who could have a gift.
class RequestsPage : public Engine::Component {
public:
    static void Describe(Engine::Fields<RequestsPage>& fields);

    void Refresh();
    bool IsFull() const { return requestObjects.Count() >= maxRequestsShown; }
    // Suggestions count too, so this is true when no friend has asked but one is suggested.
    bool HasRequests() const { return requestObjects.Count() > 0; }

    Engine::Event<> hasRequestsChanged;

private:
    static FriendIds FindSuggestibleFriends(const std::vector<RequestObject>& asks);

    void OnFirstRun() override;
    void AddRows();
    void AddSuggestedFriends(FriendIds candidates, int wanted);
    void AddMoreMessagesText(int count);
    MessageCell& CreateMessageCell(const MessageCell::Item& item);

    ObjectHandle requestMessagesParent;
    Engine::Handle<MessageCell> messageCellPrefab;
    Engine::Handle<Engine::Label> moreMessagesCellPrefab;
    Engine::Handle<TabItem> tabItem;
    ObjectHandle noGiftsText;
    ObjectHandle lockedNote;
    int maxSuggestedFriendsShown = 3;
    // At 0 IsFull holds even for an empty list, so no request gets a row.
    int maxRequestsShown = 0;

    MessageRows requestObjects;
};

} // namespace Tessarine
