/*
 * Shows small stacks of pictures beside the map's nodes and swaps a stack for an expanded row on a
 * tap. The loader gathers the people: a frame after a login change, loaded friend progress or a
 * changed player level, it clears the nodes it has used, hands out the ids again and lets those
 * nodes rebuild. A node keeps its ids apart from its pictures, so the old pictures can stay until
 * the new ones are made. While its row is open, a node has no stack; closing the row brings it
 * back through Refresh.
 */
#include "social/friends/FriendsOnNode.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "engine/ui/CanvasGroup.h"
#include "map/MapUIController.h"
#include "map/islands/Island.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "social/SocialFactory.h"
#include "social/SocialHelpers.h"
#include "social/friends/FriendPicture.h"
#include "social/friends/FriendProgressManager.h"
#include "social/friends/FriendsExpandedList.h"
#include "tutorial/FUEHelper.h"

namespace Tessarine {

using Engine::Handle;

namespace {

/// From the middle of an island, in its units.
constexpr float RIGHT_EDGE = 2.8f;

} // namespace

void FriendsOnNode::Describe(Engine::Fields<FriendsOnNode>& fields)
{
    fields.Add("playerPicturePrefab", &FriendsOnNode::playerPicturePrefab);
    fields.Add("friendPicturePrefab", &FriendsOnNode::friendPicturePrefab);
    fields.Add("expandedListPrefab", &FriendsOnNode::expandedListPrefab);
    fields.Add("playerProfileDialogPrefab", &FriendsOnNode::playerProfileDialogPrefab);
    fields.Add("friendProfileDialogPrefab", &FriendsOnNode::friendProfileDialogPrefab);
    fields.Add("showFriendCount", &FriendsOnNode::showFriendCount);
    fields.Add("shiftUpPercent", &FriendsOnNode::shiftUpPercent);
    fields.Add("shiftRightPercent", &FriendsOnNode::shiftRightPercent);
    fields.Add("friendPictureScaleFactor", &FriendsOnNode::friendPictureScaleFactor);
}

/// The pictures take taps when the map does.
void FriendsOnNode::OnUpdate()
{
    const auto screen = Map::MapUIController::Instance();
    const bool isIdle = screen && !screen->MapTapInputDisabled() && !FUEHelper::IsTutorialShowing();
    Owner().Find<Engine::CanvasGroup>()->SetTakesHits(isIdle);
}

std::vector<std::string> FriendsOnNode::Everyone() const
{
    std::vector<std::string> ids = friendIds;
    if (playerId) {
        ids.insert(ids.begin(), *playerId);
    }
    return ids;
}

void FriendsOnNode::StandOnTheLeft()
{
    // The loader may call this once for each person on the node. With absolute values the second
    // call changes nothing: a shift of 0.25 becomes -0.25 and stays there, where a plain change of
    // sign would flip it back.
    const Engine::Vec2 place = Owner().AnchoredPosition();
    Owner().SetAnchoredPosition({-std::abs(place.x), place.y});
    shiftRightPercent = -std::abs(shiftRightPercent);
}

void FriendsOnNode::Refresh()
{
    const std::vector<std::string> everyone = Everyone();
    if (friendsList) {
        if (friendsList->UserIDs() != everyone) {
            // Close fires OnClosed at once, and the listener from Expand empties friendsList and
            // calls Refresh again. That inner call builds the new stack, so this one has nothing
            // left to do.
            friendsList->Close();
        }
        return;
    }
    const auto before = std::exchange(pictures, {});
    Owner().SetActive(true);
    for (const std::string& id : everyone) {
        // The player comes first in the list. With showFriendCount 2, a player and three friends
        // give two pictures, the player's and the first friend's; the row from Expand shows all
        // four.
        if (std::ssize(pictures) < showFriendCount) {
            AddPicture(id, id == playerId ? playerPicturePrefab : friendPicturePrefab);
        }
    }
    // Expand ignores a tap where one person stands alone, so a lone picture gets a profile dialog,
    // which AddPicture left empty.
    if (pictures.size() == 1) {
        pictures[0]->ProfileDialogPrefab = playerId ? playerProfileDialogPrefab : friendProfileDialogPrefab;
    }
    // The old pictures go last, as the new ones take their animation progress from them.
    for (const Handle<FriendPicture>& picture : before) {
        TakeOverFrom(*picture);
        Discard(picture->Owner());
    }
}

/// The new picture of the same person goes on appearing where the old one is.
void FriendsOnNode::TakeOverFrom(const FriendPicture& old) const
{
    // The player has no id until the friends have come.
    const std::string id = old.Uid() == FriendPicture::UidDefault ? playerId.value_or("") : old.Uid();
    const auto heir = std::ranges::find(pictures, id, &FriendPicture::Uid);
    if (heir != pictures.end()) {
        const float progress = old.Owner().Find<Engine::Animator>()->CurrentState().normalizedTime;
        (*heir)->Owner().Find<Engine::Animator>()->Play("Appear", Engine::Animator::ANY_LAYER, progress);
    }
}

void FriendsOnNode::Clear()
{
    playerId.reset();
    friendIds.clear();
}

void FriendsOnNode::DestroyPictures()
{
    for (const Handle<FriendPicture>& picture : std::exchange(pictures, {})) {
        Discard(picture->Owner());
    }
}

void FriendsOnNode::AddPicture(const std::string& uid, Handle<FriendPicture> prefab)
{
    const Handle<FriendPicture> picture = Instantiate(prefab, ObjectHandle(Owner()));
    picture->source = SourceNames::Map;
    picture->showRank = false;
    picture->LoadImage(uid);
    picture->ProfileDialogPrefab = {};
    picture->OnPhotoClicked.Add(this, &FriendsOnNode::Expand);

    Engine::SceneObject& object = picture->Owner();
    // Counted before this picture is added: with shifts of 0.25 the first sits at (0, 0.5) and the
    // second at (0.25, 0.75), in scaled picture sizes.
    const auto before = static_cast<float>(pictures.size());
    const Engine::Vec2 shift(shiftRightPercent * before, shiftUpPercent * before + 0.5f);
    object.SetLayerRecursively(Owner().Layer());
    object.SetLocalScale({friendPictureScaleFactor, friendPictureScaleFactor, 1});
    object.SetAnchoredPosition(friendPictureScaleFactor * object.Size() * shift);
    object.SetAsFirstSibling();
    pictures.push_back(picture);
    picture->sortIndex = static_cast<int>(pictures.size());
}

void FriendsOnNode::Expand()
{
    // The stack is empty once a row is open, so a further call adds no second row.
    if (Everyone().size() < 2 || pictures.empty()) {
        return;
    }
    friendsList = Instantiate(expandedListPrefab, ObjectHandle(Owner()));
    friendsList->closeOnPictureClick = true;
    friendsList->autoPanToFriendNodes = false;
    // Otherwise Show would take the player out of the row's ids, and on the player's node Refresh,
    // which compares them with Everyone, would see a difference and close the row.
    friendsList->hasPinnedPlayer = false;
    friendsList->Owner().SetLocalScale({friendPictureScaleFactor, friendPictureScaleFactor, 1});
    friendsList->Owner().SetLocalPosition(pictures[0]->Owner().LocalPosition());
    // Show fits the row on the screen from the position set above and creates its pictures, so the
    // layer is set afterwards to reach them too.
    friendsList->Show(Everyone(), false);
    friendsList->Owner().SetLayerRecursively(Owner().Layer());
    friendsList->OnClosed.Add(this, [this] {
        // Emptied first; otherwise Refresh would take the row for open and return without building
        // the stack.
        friendsList = {};
        Refresh();
    });
    DestroyPictures();
    ReportUIBehavior(SourceNames::Map, "Stacked Nodes", "", "Expand");
}

namespace Map {

void FriendsOnIslandLoader::OnFirstRun()
{
    const auto refresh = [this](auto...) {
        // Twice in one frame, the second would find pictures that have yet to appear.
        StopAllRoutines();
        StartRoutine(RefreshPictures());
    };
    SocialFactory::Facebook().OnSocialNetworkLoginChanged.Add(this, refresh);
    FriendProgressManager::Instance().loaded.Add(this, refresh);
    App::EventManager().RegisterListenerForEvent<Events::NetworkDataLoaded>(this, [this, refresh](auto&) {
        if (PlayerLevel() != shownPlayerLevel) {
            refresh();
        }
    });
    refresh();
}

int FriendsOnIslandLoader::PlayerLevel()
{
    return Metagame().GetCurrentLevel(Metagame().ActiveCampaign());
}

Engine::Routine FriendsOnIslandLoader::RefreshPictures()
{
    co_await Engine::NextFrame();
    // People are forgotten only after the wait, so a routine that is stopped while waiting leaves
    // the nodes as they were.
    std::ranges::for_each(pictureNodes, &FriendsOnNode::Clear);

    const bool hasFriends = FriendProgressManager::Instance().isLoaded() && !OwnUid().empty();
    shownPlayerLevel = PlayerLevel();
    if (const auto node = UseNodeOf(shownPlayerLevel)) {
        node->AddPlayer(hasFriends ? OwnUid() : FriendPicture::UidDefault);
    }
    if (hasFriends && Metagame().AreWeOnTheMainCampaign()) {
        PlaceFriends();
    }
    // pictureNodes keeps the nodes of earlier runs, so a node that everyone has left drops its old
    // pictures here.
    std::ranges::for_each(pictureNodes, &FriendsOnNode::Refresh);
}

void FriendsOnIslandLoader::PlaceFriends()
{
    const FriendProgressManager& progress = FriendProgressManager::Instance();
    FriendProgressManager::Ids ids = progress.FriendIDs();
    // This order decides which friends get a picture, as a node keeps it and shows only the first
    // few.
    progress.SortByProgressionAndName(ids, true);
    for (const std::string& id : ids) {
        const int level = progress.GetNextLevelForFriend(id);
        if (const auto node = level >= 1 ? UseNodeOf(level) : nullptr) {
            node->AddFriend(id);
        }
    }
}

Handle<FriendsOnNode> FriendsOnIslandLoader::UseNodeOf(int levelIndex)
{
    const Island& island = *Owner().Find<Island>();
    const auto& nodeList = island.GetCurrentLevelBatch();
    // If the island starts at level 21, level 25 has place 4. A level before the island or beyond
    // its batch gives an empty handle.
    const int place = levelIndex - island.GetStartingLevelIndex();
    const auto node = place >= 0 && place < std::ssize(nodeList) ? nodeList[place]->FriendsOnNode() : nullptr;
    if (node && std::ranges::count(pictureNodes, node) == 0) {
        pictureNodes.push_back(node);
    }
    if (node && Owner().PointToLocal(nodeList[place]->Owner().Position()).x > RIGHT_EDGE) {
        node->StandOnTheLeft();
    }
    return node;
}

} // namespace Map

} // namespace Tessarine
