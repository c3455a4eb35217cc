/*
 * Lists the friends who can get a gift or an ask, lets the player tick them and sends one request
 * for each tick. Events for loaded data and permissions lead to Refresh, which rebuilds the cells
 * and derives a view state from them; that state then decides which content shows. The cells hold
 * the finished requests, so sending only collects the ticked ones. The request and gift types have
 * to be set before the first Refresh, because the choice of friends depends on them.
 */
#include "social/screens/FriendSelectorDialog.h"

#include "app/App.h"
#include "engine/render/Sprite.h"
#include "shell/hud/Hud.h"
#include "social/SocialFacebookManager.h"
#include "social/SocialHelpers.h"
#include "social/friends/FriendPicture.h"
#include "social/gifts/GiftDescription.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/Checkmark.h"

namespace Tessarine {
namespace {

constinit Engine::Handle<FriendSelectorDialog> instance;

void ReportSelection(const char* eventType)
{
    ReportUIBehavior(SourceNames::FriendSelector, "Request", "", eventType);
}

} // namespace

void FriendSelectorCell::Describe(Engine::Fields<FriendSelectorCell>& fields)
{
    fields.Add("iconImage", &FriendSelectorCell::iconImage);
    fields.Add("descriptionText", &FriendSelectorCell::descriptionText);
    fields.Add("friendPicture", &FriendSelectorCell::friendPicture);
    fields.Add("checkmark", &FriendSelectorCell::checkmark);
    fields.Add("TreatSprite", &FriendSelectorCell::TreatSprite);
    fields.Add("LifeSprite", &FriendSelectorCell::LifeSprite);
}

// The picture's own interaction is turned off, as it is only a portrait in this cell. Ticking is
// reported, unticking is not.
void FriendSelectorCell::OnFirstRun()
{
    friendPicture->EnableInteraction(false);
    checkmark->OnChanged.Add(this, [this] {
        if (checkmark->IsChecked()) {
            ReportSelection("Select Single");
        }
    });
}

// Needs at least one id in fbIds, since at(0) throws on an empty list. The icon changes only for a
// bronze treat or a life; for other gifts, or with useDefaultSprite, the prefab's own sprite
// stays.
void FriendSelectorCell::SetDataObject(RequestQueueObject data, bool useDefaultSprite)
{
    send = std::move(data);
    if (!useDefaultSprite && send.giftDescription == GiftItems::BronzeTreat()) {
        iconImage->SetSprite(TreatSprite);
    } else if (!useDefaultSprite && send.giftDescription == GiftItems::Life()) {
        iconImage->SetSprite(LifeSprite);
    }
    friendPicture->LoadImage(send.fbIds.at(0));
    App::Localizer().FitStringToText(*descriptionText, FirstNameOf(send.fbIds.at(0)));
}

void FriendSelectorDialog::Describe(Engine::Fields<FriendSelectorDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("giftButton", &FriendSelectorDialog::giftButton);
    fields.Add("askButton", &FriendSelectorDialog::askButton);
    fields.Add("facebookButton", &FriendSelectorDialog::facebookButton);
    fields.Add("friendLayoutContainer", &FriendSelectorDialog::friendLayoutContainer);
    fields.Add("friendCellPrefab", &FriendSelectorDialog::friendCellPrefab);
    fields.Add("selectAllCheckmark", &FriendSelectorDialog::selectAllCheckmark);
    fields.Add("maximumDisplayedFriends", &FriendSelectorDialog::maximumDisplayedFriends);
    fields.Add("AskContent", &FriendSelectorDialog::AskContent);
    fields.Add("GiftContent", &FriendSelectorDialog::GiftContent);
    fields.Add("NoFriends", &FriendSelectorDialog::NoFriends);
    fields.Add("NotConnected", &FriendSelectorDialog::NotConnected);
    fields.Add("NoFriendsAvailable", &FriendSelectorDialog::NoFriendsAvailable);
    fields.Add("Waiting", &FriendSelectorDialog::Waiting);
    fields.Method("OnCloseButtonClicked", &FriendSelectorDialog::OnCloseButtonClicked);
}

FriendSelectorDialog::ObjectHandle FriendSelectorDialog::Create(RequestType type, const std::string& source,
                                                                GiftType giftType)
{
    // The old dialog is discarded directly, not through OnCloseButtonClicked, so replacing it does
    // not set the ask-for-lives flag.
    if (instance) {
        Discard(instance->Owner());
    }
    instance = DialogManager::Instance()->ShowDialog<FriendSelectorDialog>(Hud::Instance()->FriendSelectorDialogPrefab);
    instance->SetRequestType(type, giftType);
    instance->SetSource(source);
    return instance->Owner();
}

// Only stores the types. A list that is already built keeps its old gifts until the next Refresh.
void FriendSelectorDialog::SetRequestType(RequestType type, GiftType gift)
{
    const GiftType usual = type == RequestType::Gift ? GiftType::GiftOfTheDay : GiftType::Treat;
    requestType = type;
    giftType = gift == GiftType::None ? usual : gift;
}

void FriendSelectorDialog::OnFirstRun()
{
    giftButton->Clicked.Add(this, &FriendSelectorDialog::HandleSendClick);
    askButton->Clicked.Add(this, &FriendSelectorDialog::HandleSendClick);
    facebookButton->Clicked.Add(this, &FriendSelectorDialog::HandleLoginClick);
    selectAllCheckmark->OnChanged.Add(this, &FriendSelectorDialog::HandleSelectAll);

    ISocial& facebook = SocialFacebookManager::Instance();
    facebook.OnSocialNetworkPermissionAuthorized.Add(this, &FriendSelectorDialog::HandlePermissions);
    // A logout takes the same way out as the close button, so it sets the ask-for-lives flag too.
    // Logins are ignored here.
    facebook.OnSocialNetworkLoginChanged.Add(this, [this](SocialNetwork, SocialLoginType type) {
        if (type == SocialLoginType::LogOut) {
            OnCloseButtonClicked();
        }
    });
    facebook.OnSocialNetworkDataLoaded.Add(this, [this](SocialNetwork) { Refresh(); });
    FacebookRequestManager::Instance().OnDataLoaded.Add(this, &FriendSelectorDialog::Refresh);
    // The data may have loaded before this dialog subscribed, and then no event would come to fill
    // the list. Otherwise viewState is still None, so the waiting content shows until an event
    // calls Refresh.
    if (FacebookRequestManager::Instance().IsDataLoaded()) {
        Refresh();
    } else {
        RefreshContentsActive();
    }
}

void FriendSelectorDialog::Refresh()
{
    // Has to be read before Clear empties the cells. The entrance motion then plays only when the
    // list was empty before, not each time new data rebuilds a list that is already on view. Ticks
    // don't survive a rebuild, since the cells are new.
    const bool hadFriends = HasFacebookCells();
    Clear();
    if (SocialFacebookManager::Instance().IsAuthenticated()) {
        viewState = RefreshContent();
        if (!hadFriends) {
            ComeInMotion(friendLayoutContainer);
        }
        RefreshContentsActive();
        OnFriendListChanged();
    }
}

// Fills the list as well as naming the state, so Clear must have run first or friends would appear
// twice. The permission is checked before any cell is made. If no cell results, the friend ids
// tell why: with three friends of whom none can be picked now the state is NoFriendsAvailable, and
// with no ids, or none loaded, it is NoFriendsPlay.
FriendSelectorViewState FriendSelectorDialog::RefreshContent()
{
    using enum FriendSelectorViewState;
    const ISocial& facebook = SocialFacebookManager::Instance();
    if (!facebook.IsPermissionGranted(FRIENDS_PERMISSION)) {
        return NoFriendsPermission;
    }
    AddFriendList(SocialUtils::GetValidFriendsForRequest(requestType, giftType));
    if (HasFacebookCells()) {
        return requestType == RequestType::Ask ? Ask : Gift;
    }
    return facebook.GetFriendIds().value_or(FriendIds()).empty() ? NoFriendsPlay : NoFriendsAvailable;
}

// Each view state turns on one of the six contents and turns off the other five. The login button
// goes with NotConnected, while the select-all box depends on the cells themselves, so this has to
// run after the list is built.
void FriendSelectorDialog::RefreshContentsActive()
{
    using State = FriendSelectorViewState;
    SetActiveInMotion(AskContent, viewState == State::Ask);
    SetActiveInMotion(GiftContent, viewState == State::Gift);
    SetActiveInMotion(NoFriendsAvailable, viewState == State::NoFriendsAvailable);
    SetActiveInMotion(NoFriends, viewState == State::NoFriendsPlay);
    SetActiveInMotion(NotConnected, viewState == State::NoFriendsPermission);
    SetActiveInMotion(Waiting, viewState == State::None);
    SetActiveInMotion(facebookButton->Owner(), viewState == State::NoFriendsPermission);
    SetActiveInMotion(selectAllCheckmark->Owner(), HasFacebookCells());
    RefreshSendButtons();
}

// Both buttons are set alike, whatever the request type. An empty list has no ticks and so
// disables them.
void FriendSelectorDialog::RefreshSendButtons()
{
    const bool isAnyTicked = std::ranges::any_of(friendCells, [](auto& cell) { return cell->checkmark->IsChecked(); });
    giftButton->SetInteractable(isAnyTicked);
    askButton->SetInteractable(isAnyTicked);
}

void FriendSelectorDialog::AddFriendList(const FriendIds& ids)
{
    for (const std::string& id : ids) {
        // Checked before each cell is made, so the list never exceeds the maximum. With a maximum
        // of 100 and 130 ids, the first 100 get cells and the rest are left out.
        if (IsFull()) {
            return;
        }
        const auto cell = Instantiate(friendCellPrefab, friendLayoutContainer);
        // The gift is looked up for each id, because the gift of the day can differ from friend to
        // friend.
        cell->SetDataObject({.giftDescription = SocialUtils::GetGiftDescription(giftType, id),
                             .fbIds = {id},
                             .requestType = requestType},
                            false);
        cell->checkmark->OnChanged.Add(this, &FriendSelectorDialog::RefreshSendButtons);
        friendCells.push_back(cell);
    }
}

void FriendSelectorDialog::Clear()
{
    // The handles go before their objects are discarded and before the box is unticked. If
    // unticking raises OnChanged, HandleSelectAll then finds no cells to change and reports
    // nothing.
    friendCells.clear();
    DiscardChildren(*friendLayoutContainer);
    selectAllCheckmark->SetIsChecked(false);
}

void FriendSelectorDialog::HandleSelectAll()
{
    for (const auto& cell : friendCells) {
        cell->checkmark->SetIsChecked(selectAllCheckmark->IsChecked());
    }
    if (HasFacebookCells()) {
        ReportSelection("Select All");
    }
}

// Copies the requests in list order. Each has a single recipient, so three ticks give three items.
std::vector<RequestQueueObject> FriendSelectorDialog::TickedItems() const
{
    std::vector<RequestQueueObject> items;
    for (const auto& cell : friendCells) {
        if (cell->checkmark->IsChecked()) {
            items.push_back(cell->item());
        }
    }
    return items;
}

void FriendSelectorDialog::HandleSendClick()
{
    // A second tap while the dialog animates out would otherwise send the same requests again.
    if (IsClosing()) {
        return;
    }
    if (SocialUtils::SendMultipleRequests(requestType, wendermoorSource, TickedItems(), true)) {
        Close();
    } else {
        // Nothing was sent, so this closes as the close button does and leaves asking for lives
        // open.
        OnCloseButtonClicked();
    }
}

// The button shows only in the state where the friends permission is missing, so an authenticated
// player is asked for just that permission. The answer arrives in HandlePermissions.
void FriendSelectorDialog::HandleLoginClick()
{
    if (SocialFacebookManager::Instance().IsAuthenticated()) {
        SocialFacebookManager::Instance().Authorize({FRIENDS_PERMISSION});
    } else {
        DialogManager::Instance()->ShowLocalizedErrorDialog("PersistenceNoConnectionTitle",
                                                            "PersistenceAuthenticationErrorDesc", "ButtonOk");
    }
}

void FriendSelectorDialog::HandlePermissions(SocialNetwork, const std::optional<ISocial::Permissions>& granted)
{
    // After a refusal Refresh checks the permission again and, if it is still missing, returns to
    // the NotConnected content.
    if (!GrantsFriends(granted)) {
        Refresh();
        return;
    }
    SocialFacebookManager::Instance().RequestFriends();
    // Back to the waiting content until the requested friends arrive and OnSocialNetworkDataLoaded
    // calls Refresh.
    viewState = FriendSelectorViewState::None;
    RefreshContentsActive();
}

/// Nobody was asked, so the player may still ask for lives.
void FriendSelectorDialog::OnCloseButtonClicked()
{
    // Also reached by a logout or an unsuccessful send, so a call during closing must do nothing.
    if (!IsClosing()) {
        SocialTrackedData::Instance().SetAskForLives(true);
        Close();
    }
}

} // namespace Tessarine
