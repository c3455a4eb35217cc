#pragma once

#include "engine/scene/SceneObject.h"
#include "social/ISocial.h"

namespace Engine {
class Button;
class Image;
class Label;
class Sprite;
} // namespace Engine

namespace Tessarine {

class CharmWidget;

/// Shows the player or a friend: the picture and, where the template has room, the level, the name and the first
/// charm of the tag. A tap opens that person's card.
class FriendPicture : public Engine::Component {
public:
    /// Stands for the player, whoever that may be on the network.
    static constexpr const char* UidDefault = "DEFAULT";

    /// Before anyone was asked for.
    static constexpr const char* UidInitial = "INITIAL";

    static void Describe(Engine::Fields<FriendPicture>& fields);

    void LoadImage(const ISocial::UserId& id);
    void LoadDefaultImage();
    const std::string& Uid() const { return uid; }
    void EnableInteraction(bool isEnabled);
    void SetFriendLevelEnabled(bool isEnabled);
    void UpdateCharmTagNotification();

    void OnClicked();
    void OnMessageButtonClick();

    /// Before any card opens.
    Engine::Event<> OnPhotoClicked;
    Engine::Event<> OnIDChange;

    /// Names the screen for telemetry.
    std::string source;
    bool showRank = true;
    bool showExpandedListOnClick = true;
    bool fromLeaderboard = false;
    int sortIndex = 0;

    /// Where its dialogs open.
    ObjectHandle currentAnchor;
    ObjectHandle ProfileDialogPrefab;
    ObjectHandle FriendProfileDialogPrefab;

private:
    void OnCreate() override;
    ISocial::UserId SocialId() const;
    void ShowLevel();
    void ShowDefaultSprite();
    void OnPictureLoaded(SocialNetwork, std::shared_ptr<Engine::Texture> texture, const ISocial::UserId& id);

    Engine::Handle<Engine::Image> image;
    Engine::Handle<Engine::Label> levelNumber;

    /// What the level's number stands on.
    ObjectHandle levelBadge;
    ObjectHandle frame;
    ObjectHandle frameNoRank;
    Engine::Handle<CharmWidget> charmTagNotification;
    ObjectHandle charmTagBackground;
    Engine::Handle<Engine::Button> messageButton;
    ObjectHandle charmMessagePrefab;
    Engine::Handle<Engine::Label> friendName;
    bool levelDisableOnAwake = true;

    std::string uid = UidInitial;
    Engine::Handle<Engine::Sprite> defaultSprite;
    bool allowClicks = true;
};

/// Keeps the player's own picture in a FriendPicture.
class PlayerProfileInitializer : public Engine::Component {
public:
    static void Describe(Engine::Fields<PlayerProfileInitializer>& fields);

private:
    void OnFirstRun() override;
    void Refresh();

    Engine::Handle<FriendPicture> friendPicture;
    bool showRank = true;
    bool showExpandedListOnClick = true;
};

} // namespace Tessarine
