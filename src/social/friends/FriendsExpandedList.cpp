/*
 * Spreads a list of people into a row of pictures over the map and takes it away again. Show makes
 * one picture per id, so userIDs and friendPictures share their indices, and CenterOnUser and
 * OpenProfile work by index into that order. Closing has two stages: Close tells the listeners and
 * starts the outro, and OnOutroComplete destroys the object. A tap on a picture, a tap outside or
 * the start of the constellations tab's slide can each lead to Close.
 */
#include "social/friends/FriendsExpandedList.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "features/constellations/ConstellationEvents.h"
#include "social/SocialHelpers.h"
#include "social/friends/FriendPicture.h"
#include "social/friends/ProfileDialog.h"
#include "ui/widgets/input/DetectOutsideClick.h"

namespace Tessarine {
namespace {

/// So many fit in the row without scrolling.
constexpr std::size_t ALWAYS_IN_VIEW = 3;

/// How far its animation enlarges the row.
constexpr float OPEN_SCALE = 1.3f;

// In the map's units. On the right stands the HUD's column of buttons.
constexpr float LEFT_MARGIN = 0.2f;
constexpr float RIGHT_MARGIN = 1.7f;

} // namespace

void FriendsExpandedList::Describe(Engine::Fields<FriendsExpandedList>& fields)
{
    fields.Add("playerPicturePrefab", &FriendsExpandedList::playerPicturePrefab);
    fields.Add("friendPicturePrefab", &FriendsExpandedList::friendPicturePrefab);
    fields.Add("profileList", &FriendsExpandedList::profileList);
    fields.Add("homePlayer", &FriendsExpandedList::homePlayer);
    fields.Add("layoutGroup", &FriendsExpandedList::layoutGroup);
    fields.Add("maxWidth", &FriendsExpandedList::maxWidth);
    fields.Add("autoPanToFriendNodes", &FriendsExpandedList::autoPanToFriendNodes);
    fields.Add("hasPinnedPlayer", &FriendsExpandedList::hasPinnedPlayer);
    fields.Add("closeOnPictureClick", &FriendsExpandedList::closeOnPictureClick);
    fields.Method("Close", &FriendsExpandedList::Close);
    fields.Method("OnOutroComplete", &FriendsExpandedList::OnOutroComplete);
}

void FriendsExpandedList::OnFirstRun()
{
    App::EventManager().RegisterListenerForEvent<Events::ConstellationsTabSlidingBegin>(this,
                                                                                        [this](auto&) { Close(); });
}

// Expects hasPinnedPlayer to be set beforehand and one call per object, since userIDs is replaced
// while friendPictures only grows. The size is checked before a pinned player is taken out, so a
// player and one friend still open a row, with a single picture in it.
void FriendsExpandedList::Show(std::vector<std::string> ids, bool showRank)
{
    if (ids.size() < 2) {
        return;
    }
    const std::string player = OwnUid();
    if (hasPinnedPlayer) {
        std::erase(ids, player);
    }
    userIDs = std::move(ids);
    profileList->SetActive(true);
    if (homePlayer) {
        homePlayer->Owner().SetActive(hasPinnedPlayer);
    }
    if (homePlayer && hasPinnedPlayer) {
        Load(*homePlayer, player, 0, showRank);
    }
    for (const std::string& id : userIDs) {
        const auto prefab = id == player ? playerPicturePrefab : friendPicturePrefab;
        const auto picture = Instantiate(prefab, Engine::Handle<Engine::SceneObject>(layoutGroup->Owner()));
        Load(*picture, id, static_cast<int>(friendPictures.size()), showRank);
        friendPictures.push_back(picture);
    }
    FitOnScreen();
    Owner().Find<DetectOutsideClick>()->OnClickOutside.Add(this, &FriendsExpandedList::OnOutsideClick);
}

void FriendsExpandedList::Load(FriendPicture& picture, const std::string& id, int index, bool showRank)
{
    picture.source = SourceNames::Map;
    picture.showRank = showRank;
    picture.sortIndex = index;
    picture.LoadImage(id);
    picture.OnPhotoClicked.Add(this, &FriendsExpandedList::OnPictureClicked);
}

/// Gives the row the width of its pictures, and keeps it on the free part of the screen.
void FriendsExpandedList::FitOnScreen()
{
    const float width = std::min(layoutGroup->PreferredWidth(), maxWidth);
    profileList->SetSize({width, profileList->Size().y});

    const Engine::Screen& screen = Engine::Screen::Instance();
    const float aspect = static_cast<float>(screen.Width()) / static_cast<float>(screen.Height());
    const float halfView = Engine::Camera::Main()->OrthographicSize() * aspect;
    // Half the view less half the enlarged row is how far the row's middle may go from x 0. With a
    // half view of 5 and an enlarged width of 4, reach is 3 and x stays between -2.8 and 1.3. If
    // the row is too wide for both margins, the outer max lets the left one win.
    const float reach = halfView - width * OPEN_SCALE * Owner().WorldScale().x / 2;
    Engine::Vec3 position = Owner().Position();
    position.x = std::max(LEFT_MARGIN - reach, std::min(position.x, reach - RIGHT_MARGIN));
    Owner().SetPosition(position);
}

void FriendsExpandedList::OnPictureClicked()
{
    // Set before Close, whose OnClosed listeners may ask anyPictureClicked.
    wasPictureClicked = true;
    if (closeOnPictureClick) {
        Close();
    }
}

void FriendsExpandedList::OnOutsideClick()
{
    // While a profile card is open, a tap outside the row leaves the row alone.
    if (!ProfileDialog::ProfileDialogIsOpen()) {
        Close();
    }
}

void FriendsExpandedList::Close()
{
    // Several sources can ask for this. The first call counts, so OnClosed fires once and the
    // outro doesn't start over.
    if (std::exchange(closing, true)) {
        return;
    }
    OnClosed();
    Owner().Find<Engine::Animator>()->Play("FriendBouquetExpand_Outro");
    for (const Engine::Handle<FriendPicture>& picture : friendPictures) {
        picture->EnableInteraction(false);
    }
}

void FriendsExpandedList::CenterOnUser(const std::string& fbid)
{
    const auto found = std::ranges::find(userIDs, fbid);
    if (userIDs.size() > ALWAYS_IN_VIEW && found != userIDs.end()) {
        // Index 2 of 5 gives 2 / 4 = 0.5, the middle; the first and the last give 0 and 1. The
        // size check above also keeps the divisor from being 0.
        const float share = static_cast<float>(found - userIDs.begin()) / static_cast<float>(userIDs.size() - 1);
        Engine::Layout::Flush();
        layoutGroup->Owner().FindInParents<Engine::ScrollView>()->SetHorizontalPosition(share);
    }
}

void FriendsExpandedList::OpenProfile(const std::string& fbid)
{
    if (const auto found = std::ranges::find(userIDs, fbid); found != userIDs.end()) {
        friendPictures[found - userIDs.begin()]->OnClicked();
    }
}

} // namespace Tessarine
