#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class LayoutGroup;
}

namespace Tessarine {

class FriendPicture;

/// Everyone who stands on one node of the map, side by side in a row that scrolls.
class FriendsExpandedList : public Engine::Component {
public:
    static void Describe(Engine::Fields<FriendsExpandedList>& fields);

    /// Does nothing for fewer than two.
    void Show(std::vector<std::string> ids, bool showRank);
    void Close();
    void OnOutsideClick();
    void OnOutroComplete() { Destroy(Owner()); }

    void CenterOnUser(const std::string& fbid);
    void OpenProfile(const std::string& fbid);
    const std::vector<std::string>& UserIDs() const { return userIDs; }
    bool anyPictureClicked() const { return wasPictureClicked; }

    /// As it begins to close.
    Engine::Event<> OnClosed;

    bool autoPanToFriendNodes = false;

    /// The player has a picture of their own, outside the row.
    bool hasPinnedPlayer = true;
    bool closeOnPictureClick = false;

private:
    void OnFirstRun() override;
    void Load(FriendPicture& picture, const std::string& id, int index, bool showRank);
    void FitOnScreen();
    void OnPictureClicked();

    Engine::Handle<FriendPicture> playerPicturePrefab;
    Engine::Handle<FriendPicture> friendPicturePrefab;
    Engine::Handle<Engine::SceneObject> profileList;
    Engine::Handle<FriendPicture> homePlayer;
    Engine::Handle<Engine::LayoutGroup> layoutGroup;

    /// A longer row scrolls.
    float maxWidth = 0;

    std::vector<std::string> userIDs;
    std::vector<Engine::Handle<FriendPicture>> friendPictures;
    bool wasPictureClicked = false;
    bool closing = false;
};

} // namespace Tessarine
