/*
 * Keeps one list of rows in step with the pending friend requests. The tab, the request manager
 * and the Facebook login each trigger Refresh, which rebuilds the rows between BeginRefresh and
 * EndRefresh and then sets the two notes from the result. Requests are placed first, and suggested
 * friends come in only if slots remain and gifting is unlocked.
 */
#include "social/screens/RequestsPage.h"

#include "engine/util/Random.h"
#include "social/SocialFactory.h"
#include "social/SocialHelpers.h"
#include "social/gifts/SocialUtils.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/Tabs.h"

namespace Tessarine {

void RequestsPage::Describe(Engine::Fields<RequestsPage>& fields)
{
    fields.Add("requestMessagesParent", &RequestsPage::requestMessagesParent);
    fields.Add("messageCellPrefab", &RequestsPage::messageCellPrefab);
    fields.Add("moreMessagesCellPrefab", &RequestsPage::moreMessagesCellPrefab);
    fields.Add("tabItem", &RequestsPage::tabItem);
    fields.Add("noGiftsText", &RequestsPage::noGiftsText);
    fields.Add("lockedNote", &RequestsPage::lockedNote);
    fields.Add("maxSuggestedFriendsShown", &RequestsPage::maxSuggestedFriendsShown);
    fields.Add("maxRequestsShown", &RequestsPage::maxRequestsShown);
}

void RequestsPage::OnFirstRun()
{
    const auto refresh = [this](auto&&...) { Refresh(); };
    // The lambda takes and ignores whatever arguments an event passes, so one handler fits all
    // four.
    tabItem->IsSelectedChanged.Add(this, refresh);
    FacebookRequestManager::Instance().OnRequestSent.Add(this, refresh);
    FacebookRequestManager::Instance().OnDataLoaded.Add(this, refresh);
    SocialFactory::Facebook().OnSocialNetworkLoginChanged.Add(this, refresh);
    Refresh();
}

void RequestsPage::Refresh()
{
    requestObjects.BeginRefresh();
    if (FacebookRequestManager::Instance().IsDataLoaded()) {
        AddRows();
    }
    requestObjects.EndRefresh();
    lockedNote->SetActive(!SocialUtils::IsGiftingUnlocked());
    // With gifting locked, lockedNote is the only one of the two notes to show, even if the list
    // is empty.
    SetActiveInMotion(noGiftsText, !HasRequests() && SocialUtils::IsGiftingUnlocked());
    hasRequestsChanged();
}

void RequestsPage::AddRows()
{
    const std::vector<RequestObject> asks = FacebookRequestManager::Instance().GetAllPendingRequests();
    for (const RequestObject& ask : asks) {
        if (!IsFull()) {
            CreateMessageCell(ask).SetRequestObject(ask);
        }
    }
    // asks also counts the requests that got no row, so a negative result is the number left out:
    // with a maximum of 10, 12 requests leave -2 and the text says 2. With 8 requests there are 2
    // free rows, which limits the suggestions to 2 although the default allows 3.
    if (const int freeRows = maxRequestsShown - static_cast<int>(asks.size()); freeRows < 0) {
        AddMoreMessagesText(-freeRows);
    } else if (SocialUtils::IsGiftingUnlocked()) {
        AddSuggestedFriends(FindSuggestibleFriends(asks), std::min(freeRows, maxSuggestedFriendsShown));
    }
}

FriendIds RequestsPage::FindSuggestibleFriends(const std::vector<RequestObject>& asks)
{
    FriendIds ids = SocialUtils::GetValidFriendsForRequest(RequestType::Gift, GiftType::All);
    // A friend who is already asking has a row, so suggesting them would list them twice.
    for (const RequestObject& ask : asks) {
        std::erase(ids, ask.Uid);
    }
    return ids;
}

void RequestsPage::AddSuggestedFriends(FriendIds candidates, int wanted)
{
    const auto hasRow = [this](const std::string& uid) { return requestObjects.HadRowFor(SuggestionObject{"", uid}); };
    for (; wanted > 0 && !candidates.empty(); --wanted) {
        // Whoever is suggested already stays.
        auto drawn = std::ranges::find_if(candidates, hasRow);
        if (drawn == candidates.end()) {
            drawn = candidates.begin() + Engine::Random::Range(0, static_cast<int>(candidates.size()));
        }
        const SuggestionObject suggestion{SocialTrackedData::Instance().GetGiftOfTheDay(*drawn), *drawn};
        CreateMessageCell(suggestion).SetSuggestionObject(suggestion);
        // Erased last, since suggestion is built through the iterator; without this the same
        // friend could be drawn again.
        candidates.erase(drawn);
    }
}

void RequestsPage::AddMoreMessagesText(int count)
{
    requestObjects.SetOverflow(Localized("RequestsPageMoreRequests", {{ILocalizer::COUNT, std::to_string(count)}}),
                               moreMessagesCellPrefab, requestMessagesParent);
}

MessageCell& RequestsPage::CreateMessageCell(const MessageCell::Item& item)
{
    return requestObjects.RowFor(item, messageCellPrefab, requestMessagesParent);
}

} // namespace Tessarine
