#pragma once

#include "engine/scene/SceneObject.h"
#include "social/ISocial.h"

namespace Engine {
class Label;
}

// The cells of a leaderboard.
namespace Tessarine {

class FriendPicture;

/// A person's place and best result.
class PerLevelLeaderBoardCellPlayer : public Engine::Component {
public:
    static void Describe(Engine::Fields<PerLevelLeaderBoardCellPlayer>& fields);

    /// Without an id it shows the player, and with a negative rank no place. The card opens under the anchor.
    void Show(const ISocial::UserId& id, const std::string& sceneFilename, int rank,
              Engine::Handle<Engine::SceneObject> anchor);

private:
    Engine::Handle<FriendPicture> ProfilePicture;
    std::vector<Engine::Handle<Engine::SceneObject>> Stars;
    Engine::Handle<Engine::Label> Rank;
    Engine::Handle<Engine::Label> Name;
    Engine::Handle<Engine::Label> Score;
};

/// The score that a number of stars takes.
class PerLevelLeaderBoardCellStars : public Engine::Component {
public:
    static void Describe(Engine::Fields<PerLevelLeaderBoardCellStars>& fields);

    void Show(int starCount, int score);

private:
    std::vector<Engine::Handle<Engine::SceneObject>> Stars;
    Engine::Handle<Engine::Label> Description;
    Engine::Handle<Engine::Label> Score;
};

/// The player's next step towards more friends on the leaderboard.
class PerLevelLeaderBoardCellFacebook : public Engine::Component {
public:
    enum class CellType { Connnect, Friends, Invite };

    static void Describe(Engine::Fields<PerLevelLeaderBoardCellFacebook>& fields);

private:
    void OnCreate() override;
    void OnFBButtonClicked();
    void OnFriendsButtonClicked();
    void OnInviteButtonClicked();

    Engine::Handle<Engine::SceneObject> FacebookConnectButton;
    Engine::Handle<Engine::SceneObject> FacebookFriendsButton;
    Engine::Handle<Engine::SceneObject> FacebookInviteButton;
};

} // namespace Tessarine
