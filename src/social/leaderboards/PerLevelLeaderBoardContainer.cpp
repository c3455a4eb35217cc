/*
 * Builds the row of cells that ranks the player and friends on one level, or, while friends can't
 * be ranked, sets the player among the level's star scores. Create supplies the level and the
 * anchor before it builds. After that, a change of login, loaded network data and loaded progress
 * each discard the cells and build again, while a granted friends permission only requests the
 * friends. The first cell goes into TopPlayerGroup and the others into OtherPlayersGroup, which
 * may itself come to hold the first group.
 */
#include "social/leaderboards/PerLevelLeaderBoardContainer.h"

#include "app/App.h"
#include "app/flow/ISceneNavigator.h"
#include "app/platform/IPlugIns.h"
#include "content/bundles/PrefabSelectLoader.h"
#include "content/levels/LevelDescription.h"
#include "engine/ui/controls/ScrollView.h"
#include "social/SocialFacebookManager.h"
#include "social/SocialHelpers.h"
#include "social/friends/FriendProgressManager.h"
#include "social/leaderboards/PerLevelLeaderBoardCells.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/input/PointerRelays.h"

namespace Tessarine {
namespace {

using ObjectHandle = PerLevelLeaderBoardContainer::ObjectHandle;

// Position of the closing clip in the animator's list. If the clips are reordered there, the close
// waits for the wrong length.
constexpr std::size_t OUTRO_CLIP = 2;

/// Among so few people, the star scores are listed too.
constexpr std::size_t MOST_PEOPLE_WITH_MARKERS = 3;
// Any negative rank hides the medal in a person's cell. Real ranks start at 1.
constexpr int NO_RANK = -1;

/// Each cell counts as an open dialog, as the leaderboard does.
template <class Cell>
Engine::Handle<Cell> ShowCell(Engine::Handle<Cell> prefab, ObjectHandle group)
{
    return DialogManager::Instance()->ShowDialog<Cell>(prefab->Owner(), group);
}

// SetupOnlineCells takes the friend ids with value(), which throws when there are none, so it may
// run only after this has returned true.
bool CanRankFriends()
{
    const ISocial& facebook = SocialFacebookManager::Instance();
    return facebook.IsDataLoaded() && FriendProgressManager::Instance().isLoaded() &&
           App::PlugIns().IsNetworkReachable() &&
           (facebook.IsCompliantForSocialFeatures() || facebook.IsPermissionGranted(FRIENDS_PERMISSION));
}

} // namespace

void PerLevelLeaderBoardContainer::Describe(Engine::Fields<PerLevelLeaderBoardContainer>& fields)
{
    using Self = PerLevelLeaderBoardContainer;
    fields.Add("TopPlayerGroup", &Self::TopPlayerGroup);
    fields.Add("OtherPlayersGroup", &Self::OtherPlayersGroup);
    fields.Add("Scroll", &Self::Scroll);
    fields.Add("FacebookCellPrefab", &Self::FacebookCellPrefab);
    fields.Add("StarCellPrefab", &Self::StarCellPrefab);
    fields.Add("PlayerCellPrefab", &Self::PlayerCellPrefab);
    fields.Add("FriendCellPrefab", &Self::FriendCellPrefab);
    fields.Add("TopPlaceCellPrefab", &Self::TopPlaceCellPrefab);
    fields.Add("cloudAnimator", &Self::cloudAnimator);
    fields.Add("SetTopPlayerOffset", &Self::SetTopPlayerOffset);
    fields.Add("WebGLResetAtElements", &Self::WebGLResetAtElements);
    fields.Add("maxInviteButtonIndex", &Self::maxInviteButtonIndex);
}

// The dialog object holds a loader, and the container sits in the prefab that the loader selects.
// The caller gets the dialog object, not the container.
ObjectHandle PerLevelLeaderBoardContainer::Create(ObjectHandle prefab, const LevelDescription* level,
                                                  ObjectHandle anchor)
{
    const ObjectHandle object = DialogManager::Instance()->ShowDialog(prefab, anchor);
    const auto container = object->Find<PrefabSelectLoader>()->SelectPrefab<PerLevelLeaderBoardContainer>();
    container->currentAnchor = anchor;
    // Must be set before Build, which leaves the row empty without a level.
    container->level = level;
    FriendProgressManager::Instance().RetryIfFailed();
    container->Build();
    return object;
}

void PerLevelLeaderBoardContainer::OnFirstRun()
{
    // Listens for the start of a drag and not for movement, so the scrolling that ScrollTo does is
    // not reported as the player's.
    Scroll->Find<DragNotifier>()->beginDrag.Add(this, [this](DragNotifier&) { ReportScroll(); });
    ISocial& facebook = SocialFacebookManager::Instance();
    facebook.OnSocialNetworkLoginChanged.Add(this, [this](auto, auto) { Build(); });
    facebook.OnSocialNetworkDataLoaded.Add(this, [this](auto) { Build(); });
    facebook.OnSocialNetworkPermissionAuthorized.Add(this, [](SocialNetwork, const auto& granted) {
        if (GrantsFriends(granted)) {
            SocialFacebookManager::Instance().RequestFriends();
        }
    });
    FriendProgressManager::Instance().loaded.Add(this, &PerLevelLeaderBoardContainer::Build);
}

void PerLevelLeaderBoardContainer::ReportScroll()
{
    // The exchange sets the flag and returns its old value, so only the first drag in this
    // container's life is reported.
    if (!std::exchange(hasReportedScroll, true)) {
        ReportUIBehavior(SourceNames::LeaderBoard, "FriendList", "", "Scroll");
    }
}

// Both ways destroy the parent, and this container with it. The animated way returns at once and
// destroys it later.
void PerLevelLeaderBoardContainer::Close(bool animate)
{
    if (animate) {
        StartRoutine(CloseWithAnimation());
    } else {
        HideInMotion(Owner().Parent());
        Destroy(Owner().Parent());
    }
}

Engine::Routine PerLevelLeaderBoardContainer::CloseWithAnimation()
{
    cloudAnimator->SetTrigger("Close");
    // The parent has to last until the clip has played. at() throws if the animator has fewer than
    // three clips.
    co_await Engine::RealSeconds(cloudAnimator->Clips().at(OUTRO_CLIP).length);
    Destroy(Owner().Parent());
}

/// Until the friends have come, the player's own cells show.
void PerLevelLeaderBoardContainer::Build()
{
    DiscardChildren(*TopPlayerGroup);
    // After an online build the top group may be a child of this one. It must survive the
    // clearing, because the next build puts its first cell there.
    for (const ObjectHandle& cell : OtherPlayersGroup->Children()) {
        if (cell != TopPlayerGroup) {
            Discard(cell);
        }
    }
    if (!level) {
        return;
    }
    if (CanRankFriends()) {
        SetupOnlineCells();
    } else {
        SetupOfflineCells();
    }
}

/// The player sits just above the highest star reached, and the network's cell comes second among the others.
void PerLevelLeaderBoardContainer::SetupOfflineCells()
{
    const int starCount = static_cast<int>(level->ScoreBreaks.size());
    if (starCount == 0) {
        return;
    }
    const FriendProgressManager& progress = FriendProgressManager::Instance();
    // Clamped to the stars the level has now. A larger saved number would never match in the loop
    // below, and the player's cell would be missing.
    const int earned = std::clamp(progress.GetLevelStars({}, level->SceneFilename), 0, starCount);
    // A score without a star is still a place, below all the star cells. With neither, the player
    // gets no cell.
    const bool hasPlace = earned > 0 || progress.GetLevelHighScore({}, level->SceneFilename) > 0;
    // Not offered while a level is current.
    const bool offersNetwork =
        SocialFacebookManager::Instance().IsCompliantForSocialFeatures() && !App::SceneNavigator().CurrentLevel();

    int placed = 0;
    // Call it exactly once for each cell, as it counts them. The third call adds the network's
    // cell first. With three star scores and two earned, the row is: 3 stars on top, then the
    // player, the network, 2 stars, 1 star.
    const auto nextGroup = [&] {
        if (placed == 2 && offersNetwork) {
            AddFacebookCell();
        }
        return placed++ == 0 ? TopPlayerGroup : OtherPlayersGroup;
    };
    // Runs down to 0, which has no star cell, so that a player without stars can be placed last.
    for (int stars = starCount; stars >= 0; --stars) {
        if (stars == earned && hasPlace) {
            AddPerson({}, NO_RANK, nextGroup());
        }
        if (stars > 0) {
            AddStars(stars, nextGroup());
        }
    }
}

void PerLevelLeaderBoardContainer::SetupOnlineCells()
{
    const FriendProgressManager& progress = FriendProgressManager::Instance();
    std::vector<std::string> ids = SocialFacebookManager::Instance().GetFriendIds().value();
    std::erase_if(ids, [&](const std::string& id) { return progress.GetLevelHighScore(id, level->SceneFilename) < 1; });
    // Added after the filter, so the player is listed even without a score on this level.
    ids.push_back(OwnUid());

    // The player is counted, so markers appear with up to two friends who have a score.
    const bool wantsMarkers = ids.size() <= MOST_PEOPLE_WITH_MARKERS;
    if (wantsMarkers && level->ScoreBreaks.empty()) {
        return;
    }
    // Counted before the star markers join the list. With a maximum of 5, six people put the
    // button after rank 5, and four people put it right after the first.
    const int inviteIndex = std::ssize(ids) >= maxInviteButtonIndex ? maxInviteButtonIndex : 1;
    const std::vector<int> starScores = wantsMarkers ? level->ScoreBreaks : std::vector<int>();
    progress.SortByLevelProgression(ids, level->SceneFilename, true, starScores);
    if (SetTopPlayerOffset) {
        TopPlayerGroup->SetParent(OtherPlayersGroup, Engine::Keep::Local);
    }
    // The list holds the markers too by now, and they count towards this number.
    if (SetTopPlayerOffset && std::ssize(ids) > WebGLResetAtElements) {
        OtherPlayersGroup->SetPivot({0, 1});
    }
    AddRanking(ids, starScores, inviteIndex);
}

// The rank counts every entry, markers included: a marker, a friend and the player get 1, 2 and 3.
// The player's cell is remembered only from rank 2 on, as the first place needs no scrolling. The
// scroll waits for the loop to end because it depends on the width of the whole row.
void PerLevelLeaderBoardContainer::AddRanking(const std::vector<std::string>& entries,
                                              const std::vector<int>& starScores, int inviteIndex)
{
    ObjectHandle playerCell;
    int rank = 0;
    for (const std::string& id : entries) {
        const ObjectHandle group = ++rank == 1 ? TopPlayerGroup : OtherPlayersGroup;
        if (const int stars = FriendProgressManager::StarsOfMarker(id, starScores); stars > 0) {
            AddStars(stars, group);
        } else if (const ObjectHandle cell = AddPerson(id, rank, group); rank > 1 && id == OwnUid()) {
            playerCell = cell;
        }
        if (rank == inviteIndex) {
            AddFacebookCell();
        }
    }
    if (playerCell) {
        ScrollTo(*playerCell);
    }
}

// The player's own prefab goes before the one for the top place, so a leading player still gets
// the player's cell. No id means the player too.
ObjectHandle PerLevelLeaderBoardContainer::AddPerson(const std::optional<std::string>& id, int rank, ObjectHandle group)
{
    const auto friendCell = rank == 1 ? TopPlaceCellPrefab : FriendCellPrefab;
    const auto cell = ShowCell(!id || id == OwnUid() ? PlayerCellPrefab : friendCell, group);
    cell->Show(id, level->SceneFilename, rank, currentAnchor);
    return cell->Owner();
}

void PerLevelLeaderBoardContainer::AddStars(int stars, ObjectHandle group)
{
    // Stars count from 1 and the scores from 0, so 3 stars read ScoreBreaks[2]. Zero stars must
    // not come here, as at() would throw.
    ShowCell(StarCellPrefab, group)->Show(stars, level->ScoreBreaks.at(stars - 1));
}

void PerLevelLeaderBoardContainer::AddFacebookCell()
{
    ShowCell(FacebookCellPrefab, OtherPlayersGroup);
}

/// Brings the cell as near to the middle as the row's ends allow.
void PerLevelLeaderBoardContainer::ScrollTo(const Engine::SceneObject& cell)
{
    // The cells have only just been added, so the layout has to run before their positions and the
    // row's width can be read.
    Engine::Layout::Flush();
    Engine::ScrollView& view = *Scroll->Find<Engine::ScrollView>();
    const float viewWidth = view.Viewport()->Size().x;
    // When the whole row fits there is nothing to scroll, and the division below would have no
    // valid divisor.
    if (const float hidden = OtherPlayersGroup->Size().x - viewWidth; hidden > 0) {
        // The position runs from 0 to 1 over the hidden width. In a view of 400 and a row of 1000,
        // a cell at 500 gives (500 - 200) / 600 = 0.5, while one at 100 would be negative and is
        // held at 0.
        view.SetHorizontalPosition(Engine::Clamp01((cell.AnchoredPosition().x - viewWidth / 2) / hidden));
    }
}

} // namespace Tessarine
