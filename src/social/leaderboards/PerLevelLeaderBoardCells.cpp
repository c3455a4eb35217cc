/*
 * Fills the three kinds of cell in a level's leaderboard: a person's result, the score for a
 * number of stars, and a button towards more friends. The first two show what Show receives, or
 * reads from FriendProgressManager at that moment, and don't follow later changes. The button cell
 * chooses its step once, in OnCreate, from the login and the permission, so it takes a new cell to
 * show that either has changed.
 */
#include "social/leaderboards/PerLevelLeaderBoardCells.h"

#include "app/App.h"
#include "social/SocialFacebookManager.h"
#include "social/SocialHelpers.h"
#include "social/friends/FriendPicture.h"
#include "social/friends/FriendProgressManager.h"
#include "ui/NetworkConnectionTester.h"

namespace Tessarine {
namespace {

using CellType = PerLevelLeaderBoardCellFacebook::CellType;

// Objects past the count are switched off as well, so a cell can be shown again with fewer stars.
// Of three, a count of 2 gives on, on, off; a negative count lights none.
void ShowStars(const std::vector<Engine::Handle<Engine::SceneObject>>& stars, int count)
{
    for (int index = 0; index < std::ssize(stars); ++index) {
        stars[index]->SetActive(index < count);
    }
}

// The order matters: the permission is looked at only after login, and inviting is left for when
// both are there.
CellType NextStep()
{
    const ISocial& facebook = SocialFacebookManager::Instance();
    if (!facebook.IsAuthenticated()) {
        return CellType::Connnect;
    }
    return facebook.IsPermissionGranted(FRIENDS_PERMISSION) ? CellType::Invite : CellType::Friends;
}

} // namespace

void PerLevelLeaderBoardCellPlayer::Describe(Engine::Fields<PerLevelLeaderBoardCellPlayer>& fields)
{
    fields.Add("ProfilePicture", &PerLevelLeaderBoardCellPlayer::ProfilePicture);
    fields.Add("Stars", &PerLevelLeaderBoardCellPlayer::Stars);
    fields.Add("Rank", &PerLevelLeaderBoardCellPlayer::Rank);
    fields.Add("Name", &PerLevelLeaderBoardCellPlayer::Name);
    fields.Add("Score", &PerLevelLeaderBoardCellPlayer::Score);
}

void PerLevelLeaderBoardCellPlayer::Show(const ISocial::UserId& id, const std::string& sceneFilename, int rank,
                                         Engine::Handle<Engine::SceneObject> anchor)
{
    ProfilePicture->showExpandedListOnClick = false;
    ProfilePicture->fromLeaderboard = true;
    ProfilePicture->sortIndex = rank;
    // Follows the id and not the rank. Offline, the container passes neither an id nor a real rank
    // for the player.
    ProfilePicture->showRank = id.has_value();
    ProfilePicture->currentAnchor = anchor;
    ProfilePicture->LoadImage(id);

    // The label's parent is its medal.
    Rank->Owner().Parent()->SetActive(rank >= 0);
    Rank->SetText(rank < 0 ? "" : std::to_string(rank));
    if (const auto profile = id ? SocialFacebookManager::Instance().GetProfile(id) : std::nullopt) {
        App::Localizer().FitNameToText(*Name, *profile, false);
    } else {
        Name->SetText(Localized("You"));
    }
    // An empty id asks for the progress of the device's player.
    const FriendProgressManager& progress = FriendProgressManager::Instance();
    Score->SetText(App::Localizer().FormatNumber(progress.GetLevelHighScore(id, sceneFilename)));
    ShowStars(Stars, progress.GetLevelStars(id, sceneFilename));
}

void PerLevelLeaderBoardCellStars::Describe(Engine::Fields<PerLevelLeaderBoardCellStars>& fields)
{
    fields.Add("Stars", &PerLevelLeaderBoardCellStars::Stars);
    fields.Add("Description", &PerLevelLeaderBoardCellStars::Description);
    fields.Add("Score", &PerLevelLeaderBoardCellStars::Score);
}

void PerLevelLeaderBoardCellStars::Show(int starCount, int score)
{
    // The clamped count drives both the objects and the text, so they agree. With three star
    // objects, 5 becomes 3 and takes the plural, as 0 does; only 1 takes the singular.
    const int count = std::clamp(starCount, 0, static_cast<int>(Stars.size()));
    ShowStars(Stars, count);
    Description->SetText(
        Localized(count == 1 ? "StarCountSingular" : "StarCountPlural", {{ILocalizer::COUNT, std::to_string(count)}}));
    Score->SetText(App::Localizer().FormatNumber(score));
}

void PerLevelLeaderBoardCellFacebook::Describe(Engine::Fields<PerLevelLeaderBoardCellFacebook>& fields)
{
    using Self = PerLevelLeaderBoardCellFacebook;
    fields.Add("FacebookConnectButton", &Self::FacebookConnectButton);
    fields.Add("FacebookFriendsButton", &Self::FacebookFriendsButton);
    fields.Add("FacebookInviteButton", &Self::FacebookInviteButton);
    // The click handlers are private and reached by these registered names, so a name changed here
    // must change wherever it is referred to.
    fields.Method("OnFBButtonClicked", &Self::OnFBButtonClicked);
    fields.Method("OnFriendsButtonClicked", &Self::OnFriendsButtonClicked);
    fields.Method("OnInviteButtonClicked", &Self::OnInviteButtonClicked);
}

// Exactly one button ends up active, since the type has a single value.
void PerLevelLeaderBoardCellFacebook::OnCreate()
{
    const CellType type = NextStep();
    FacebookConnectButton->SetActive(type == CellType::Connnect);
    FacebookFriendsButton->SetActive(type == CellType::Friends);
    FacebookInviteButton->SetActive(type == CellType::Invite);
}

void PerLevelLeaderBoardCellFacebook::OnFBButtonClicked()
{
    LogInIfPossible();
}

// The cell itself stays as it is after this. When the permission is granted, the container
// requests the friends and builds new cells once their data has loaded.
void PerLevelLeaderBoardCellFacebook::OnFriendsButtonClicked()
{
    if (NetworkConnectionTester::IsConnectedToInternet(false, true)) {
        SocialFacebookManager::Instance().Authorize({FRIENDS_PERMISSION});
    }
}

void PerLevelLeaderBoardCellFacebook::OnInviteButtonClicked()
{
    SocialFacebookManager::Instance().InviteFriends();
}

} // namespace Tessarine
