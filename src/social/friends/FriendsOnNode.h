#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine {

class FriendPicture;
class FriendsExpandedList;

/// The small stack of pictures beside a level's node. A tap on a stack of several spreads it into a row.
class FriendsOnNode : public Engine::Component {
public:
    static void Describe(Engine::Fields<FriendsOnNode>& fields);

    void AddPlayer(std::string uid) { playerId = std::move(uid); }
    void AddFriend(std::string uid) { friendIds.push_back(std::move(uid)); }

    /// For a node at the right edge of its island, whose stack would leave the screen.
    void StandOnTheLeft();

    /// Makes the pictures anew. Whoever stood here before doesn't fade in again, and a row that shows the same people
    /// stays open.
    void Refresh();

    /// Forgets everyone. Their pictures stay until Refresh.
    void Clear();
    std::vector<Engine::Handle<FriendPicture>> Pictures() const { return pictures; }

private:
    void OnUpdate() override;
    std::vector<std::string> Everyone() const;
    void AddPicture(const std::string& uid, Engine::Handle<FriendPicture> prefab);
    void DestroyPictures();
    void TakeOverFrom(const FriendPicture& old) const;
    void Expand();

    Engine::Handle<FriendPicture> playerPicturePrefab;
    Engine::Handle<FriendPicture> friendPicturePrefab;
    Engine::Handle<FriendsExpandedList> expandedListPrefab;
    ObjectHandle playerProfileDialogPrefab;
    ObjectHandle friendProfileDialogPrefab;

    /// The most pictures in a stack, the player's included.
    int showFriendCount = 2;

    // From one picture to the next, in shares of a picture.
    float shiftUpPercent = 0.25f;
    float shiftRightPercent = 0.25f;
    float friendPictureScaleFactor = 0.015f;

    std::optional<std::string> playerId;
    std::vector<std::string> friendIds;
    std::vector<Engine::Handle<FriendPicture>> pictures;
    Engine::Handle<FriendsExpandedList> friendsList;
};

namespace Map {

/// Puts the player and the friends on the nodes of the island that it is on.
class FriendsOnIslandLoader : public Engine::Component {
private:
    void OnFirstRun() override;
    Engine::Routine RefreshPictures();
    void PlaceFriends();
    static int PlayerLevel();

    /// False for a level of another island.
    Engine::Handle<FriendsOnNode> UseNodeOf(int levelIndex);

    std::vector<Engine::Handle<FriendsOnNode>> pictureNodes;
    int shownPlayerLevel = 0;
};

} // namespace Map

} // namespace Tessarine
