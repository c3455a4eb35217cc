#include "social/screens/RequestsPage.h"

#include "engine/util/Random.h"
#include "social/SocialFactory.h"
#include "social/SocialHelpers.h"
#include "social/gifts/SocialUtils.h"
#include "social/screens/MessageCell.h"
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
    tabItem->IsSelectedChanged.Add(this, refresh);
    FacebookRequestManager::Instance().OnRequestSent.Add(this, refresh);
    FacebookRequestManager::Instance().OnDataLoaded.Add(this, refresh);
    SocialFactory::Facebook().OnSocialNetworkLoginChanged.Add(this, refresh);
    Refresh();
}

void RequestsPage::Clear()
{
    std::ranges::for_each(std::exchange(requestObjects, {}), Discard);
}

void RequestsPage::Refresh()
{
    Clear();
    if (FacebookRequestManager::Instance().IsDataLoaded()) {
        AddRows();
    }
    lockedNote->SetActive(!SocialUtils::IsGiftingUnlocked());
    noGiftsText->SetActive(!HasRequests() && SocialUtils::IsGiftingUnlocked());
    hasRequestsChanged();
}

void RequestsPage::AddRows()
{
    const std::vector<RequestObject> asks = FacebookRequestManager::Instance().GetAllPendingRequests();
    for (const RequestObject& ask : asks) {
        if (!IsFull()) {
            CreateMessageCell().SetRequestObject(ask);
        }
    }
    if (const int freeRows = maxRequestsShown - static_cast<int>(asks.size()); freeRows < 0) {
        AddMoreMessagesText(-freeRows);
    } else if (SocialUtils::IsGiftingUnlocked()) {
        AddSuggestedFriends(FindSuggestibleFriends(asks), std::min(freeRows, maxSuggestedFriendsShown));
    }
}

FriendIds RequestsPage::FindSuggestibleFriends(const std::vector<RequestObject>& asks)
{
    FriendIds ids = SocialUtils::GetValidFriendsForRequest(RequestType::Gift, GiftType::All);
    for (const RequestObject& ask : asks) {
        std::erase(ids, ask.Uid);
    }
    return ids;
}

void RequestsPage::AddSuggestedFriends(FriendIds candidates, int wanted)
{
    for (; wanted > 0 && !candidates.empty(); --wanted) {
        const auto drawn = candidates.begin() + Engine::Random::Range(0, static_cast<int>(candidates.size()));
        CreateMessageCell().SetSuggestionObject({SocialTrackedData::Instance().GetGiftOfTheDay(*drawn), *drawn});
        candidates.erase(drawn);
    }
}

void RequestsPage::AddMoreMessagesText(int count)
{
    const auto line = Instantiate(moreMessagesCellPrefab, requestMessagesParent);
    line->SetText(Localized("RequestsPageMoreRequests", {{ILocalizer::COUNT, std::to_string(count)}}));
    requestObjects.emplace_back(line->Owner());
}

MessageCell& RequestsPage::CreateMessageCell()
{
    MessageCell& cell = *Instantiate(messageCellPrefab, requestMessagesParent);
    requestObjects.emplace_back(cell.Owner());
    return cell;
}

} // namespace Tessarine
