/*
 * Fills the friends' tab. Login changes, loaded or failed friend data and network events all end
 * in Refresh, which rebuilds the tab from the current state, so a handler need not know what
 * changed. LoadFriends keeps the row of a friend who is still listed and discards the others. Each
 * row, a FriendListCell, offers the gift of the day while GiftingManager allows it and a charm
 * message otherwise.
 */
#include "social/friends/FriendsContent.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlatformEvents.h"
#include "app/platform/IPlugIns.h"
#include "engine/render/Sprite.h"
#include "shell/hud/Hud.h"
#include "social/SocialFactory.h"
#include "social/SocialHelpers.h"
#include "social/friends/FriendPicture.h"
#include "social/friends/FriendProgressManager.h"
#include "social/gifts/GiftDescription.h"
#include "social/gifts/GiftingManager.h"
#include "social/gifts/SocialUtils.h"
#include "social/screens/GiftMessageDialog.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {
namespace {

using ObjectHandle = Engine::Handle<Engine::SceneObject>;

/// The panel is made when it first shows.
void ShowPanel(ObjectHandle& panel, bool isShown, ObjectHandle prefab, ObjectHandle anchor)
{
    // The handle is the caller's own member, so a panel made once is found again at the next
    // refresh and only switched on or off.
    if (panel) {
        SetActiveInMotion(panel, isShown);
    } else if (isShown) {
        panel = Instantiate(prefab, anchor);
        ComeInMotion(panel);
    }
}

} // namespace

void FriendListCell::Describe(Engine::Fields<FriendListCell>& fields)
{
    fields.Add("giftRequestBubble", &FriendListCell::giftRequestBubble);
    fields.Add("giftRequestImage", &FriendListCell::giftRequestImage);
    fields.Add("giftButtonImage", &FriendListCell::giftButtonImage);
    fields.Add("giftButton", &FriendListCell::giftButton);
    fields.Add("giftMessagePrefab", &FriendListCell::giftMessagePrefab);
    fields.Add("charmMessagePrefab", &FriendListCell::charmMessagePrefab);
}

void FriendListCell::OnFirstRun()
{
    giftButton->Clicked.Add(this, &FriendListCell::OnMessageButtonClick);
    // The event may concern another friend, so a row reacts only to its own id.
    GiftingManager::Instance().RequestStateChanged.Add(this, [this](RequestType, const std::string& friendId) {
        if (friendId == uid) {
            Refresh();
        }
    });
}

void FriendListCell::Initialize(std::string friendId)
{
    uid = std::move(friendId);
    Refresh();
}

void FriendListCell::Refresh()
{
    giftDescription = SocialUtils::GetGiftDescription(GiftType::GiftOfTheDay, uid);
    const bool canGift = GiftingManager::Instance().CanGift(uid, giftDescription);
    giftRequestBubble->SetActive(canGift);
    for (const Engine::Handle<Engine::Image>& icon : {giftRequestImage, giftButtonImage}) {
        if (icon) {
            icon->Owner().SetActive(canGift);
            icon->SetSprite(giftDescription->SupplementalSprite);
        }
    }
}

void FriendListCell::OnMessageButtonClick()
{
    // Gifting may have changed since the row was last drawn, so the state is read again before the
    // tap is acted on.
    Refresh();
    const bool canGift = GiftingManager::Instance().CanGift(uid, giftDescription);
    // A locked gift ends the tap here; a charm message is not held up by the lock.
    if (canGift && SocialUtils::HandleGiftingLocked(SourceNames::FriendProfile)) {
        return;
    }
    GiftMessageDialog::Show(canGift ? giftMessagePrefab : charmMessagePrefab)
        ->Initialize(uid, SourceNames::FriendProfile, !canGift);
}

namespace Map {

void FriendsContent::Describe(Engine::Fields<FriendsContent>& fields)
{
    fields.Add("friendItemPrefab", &FriendsContent::friendItemPrefab);
    fields.Add("contentAnchor", &FriendsContent::contentAnchor);
    fields.Add("inviteFriendsAnchor", &FriendsContent::inviteFriendsAnchor);
    fields.Add("friendsListAnchor", &FriendsContent::friendsListAnchor);
    fields.Add("playerProfileObject", &FriendsContent::playerProfileObject);
    fields.Add("LoggedInBGObjects", &FriendsContent::LoggedInBGObjects);
    fields.Add("noFriendsText", &FriendsContent::noFriendsText);
    fields.Add("waitingText", &FriendsContent::waitingText);
    fields.Add("failureText", &FriendsContent::failureText);
    fields.Method("OnTryAgainClick", &FriendsContent::AskAgain);
}

void FriendsContent::Initialize(std::function<void()> onInitializationComplete)
{
    SocialFactory::Facebook().OnSocialNetworkLoginChanged.Add(this, [this](auto, auto) { Refresh(); });
    FriendProgressManager::Instance().loaded.Add(this, &FriendsContent::Refresh);
    FriendProgressManager::Instance().loadFailed.Add(this, &FriendsContent::Refresh);
    App::EventManager().RegisterListenerForEvent<Events::NetworkMonitorEvent>(this, [this](auto&) { AskAgain(); });
    // Comes before the Refresh at the end: a retry clears the failure, so the tab opens with the
    // waiting text instead of the failure text while the network is reachable.
    FriendProgressManager::Instance().RefreshIfOld();
    if (onInitializationComplete) {
        onInitializationComplete();
    }
    Refresh();
}

void FriendsContent::Refresh()
{
    const bool isLoggedIn = SocialFactory::Facebook().IsAuthenticated();
    for (const ObjectHandle& part : LoggedInBGObjects) {
        SetActiveInMotion(part, isLoggedIn);
    }
    ShowPanel(notConnectedObject, !isLoggedIn, Hud::Instance()->GetNotConnectedPrefab(), contentAnchor);
    ShowPanel(inviteFriendsObject, isLoggedIn, Hud::Instance()->GetInviteFriendsPrefab(), inviteFriendsAnchor);
    LoadPlayer();
    LoadFriends();
}

// Each step asks only for what is missing: the social data if logged in without it, the friends'
// progress if its last load failed. Otherwise the call just redraws the tab.
void FriendsContent::AskAgain()
{
    if (ISocial& facebook = SocialFactory::Facebook(); facebook.IsAuthenticated() && !facebook.IsDataLoaded()) {
        // It would do so by itself, but only after a wait of up to some minutes.
        facebook.ReloadData();
    }
    FriendProgressManager::Instance().RetryIfFailed();
    Refresh();
}

void FriendsContent::LoadPlayer()
{
    const std::string uid = OwnUid();
    SetActiveInMotion(playerProfileObject->Owner(), !uid.empty());
    if (!uid.empty()) {
        playerProfileObject->source = SourceNames::FriendsBouquet;
        playerProfileObject->showRank = false;
        playerProfileObject->LoadImage(uid);
    }
}

void FriendsContent::LoadFriends()
{
    Rows former = std::exchange(rows, {});
    const FriendProgressManager& progress = FriendProgressManager::Instance();
    FriendProgressManager::Ids ids = progress.GetFriendIDsWithAnyProgress();
    progress.SortByLevelProgressionDescending(ids);
    // One text at most is shown. Loaded without friends gives noFriendsText; not loaded gives
    // waitingText, or failureText after a failure or without a network. A failed reload over
    // loaded data shows neither of the last two, and the list stays.
    const bool areOutOfReach = progress.HasFailed() || !App::PlugIns().IsNetworkReachable();
    SetActiveInMotion(noFriendsText, ids.empty() && progress.isLoaded());
    SetActiveInMotion(waitingText, !progress.isLoaded() && !areOutOfReach);
    SetActiveInMotion(failureText, !progress.isLoaded() && areOutOfReach);
    // The list comes in only when it had no rows, so that later refreshes do not repeat the
    // motion.
    if (former.empty()) {
        ComeInMotion(friendsListAnchor);
    }
    for (const std::string& id : ids) {
        const Engine::Handle<FriendListCell> row = TakeRow(former, id);
        // Kept rows stand in their former order and new ones join them; moving each to the end in
        // turn leaves the rows in the order of ids.
        row->Owner().SetAsLastSibling();
        row->Owner().FindInChildren<FriendPicture>()->LoadImage(id);
        row->Initialize(id);
        rows.push_back(row);
    }
    // TakeRow has removed the rows still in use, so what is left belongs to friends no longer
    // listed.
    for (const Engine::Handle<FriendListCell>& row : former) {
        Discard(row->Owner());
    }
}

/// A friend keeps the row, and so the picture, from one refresh to the next.
Engine::Handle<FriendListCell> FriendsContent::TakeRow(Rows& former, const std::string& id) const
{
    const auto known = std::ranges::find_if(former, [&](const auto& row) { return row->Uid() == id; });
    if (known == former.end()) {
        return Instantiate(friendItemPrefab, friendsListAnchor)->Find<FriendListCell>();
    }
    // Copied before the erase, which makes the iterator invalid.
    const Engine::Handle<FriendListCell> row = *known;
    former.erase(known);
    return row;
}

} // namespace Map

} // namespace Tessarine
