/*
 * Declares a dialog that shows one person's card, and the cells that hold the statistics on it. A
 * card comes from one of two static factories, one that takes a SocialProfile and one for a player
 * who is not logged in; this class offers no public call that puts another person on an open card.
 * The static query and the static close need no handle to the card. A cell is made from a prefab
 * for a grid, and its number can be replaced later.
 */
#pragma once

#include "social/ISocial.h"
#include "ui/dialogs/Dialog.h"

namespace Engine {
class Button;
class Image;
class Label;
class Sprite;
} // namespace Engine

namespace Tessarine {

class CharmTagDisplay;
class FriendPicture;
class GiftOfTheDayWidget;

/// One statistic on a card.
class ProfileDialogCell : public Engine::Component {
public:
    enum class CellType { Gifts, BoostStat, Likes };

    static void Describe(Engine::Fields<ProfileDialogCell>& fields);
    // boostKey is empty by default, so a caller without one can leave it out.
    static Engine::Handle<ProfileDialogCell> Create(Engine::Handle<ProfileDialogCell> prefab,
                                                    Engine::Handle<Engine::SceneObject> grid, CellType type, int number,
                                                    const std::string& boostKey = {});

    void SetNumber(int number);

private:
    void Show(const char* descriptionId, Engine::Sprite* sprite);

    Engine::Sprite* GiftImage = nullptr;
    Engine::Sprite* LikeHeartImage = nullptr;
    Engine::Handle<Engine::Image> icon;
    Engine::Handle<Engine::Label> description;
    Engine::Handle<Engine::Label> numberLabel;
};

/// The card of the player or of a friend, from which gifts, asks and messages are sent. One is open at a time.
class ProfileDialog : public Dialog {
public:
    static void Describe(Engine::Fields<ProfileDialog>& fields);

    /// False when that person's card is open already, or two cards are changing places.
    static ObjectHandle Create(ObjectHandle prefab, const SocialProfile& profile, int sortIndex, bool fromLeaderboard,
                               ObjectHandle anchor);

    /// The card of a player who is not logged in.
    static ObjectHandle CreateWithoutProfile(ObjectHandle prefab, bool fromLeaderboard, ObjectHandle anchor);
    static bool ProfileDialogIsOpen();
    static void CloseOpenProfile();

    void Close() override;
    void OnOutroComplete() override;

private:
    using ButtonHandle = Engine::Handle<Engine::Button>;
    using LabelHandle = Engine::Handle<Engine::Label>;

    // Takes the arguments that both public factories share. The profile and the sort index are not
    // among them and have to reach the returned card separately.
    static Engine::Handle<ProfileDialog> Open(ObjectHandle prefab, bool fromLeaderboard, ObjectHandle anchor);

    void OnFirstRun() override;
    void OnDestroy() override;
    void InitializeFromProfile(const SocialProfile& profile);
    void InitializeWithoutProfile();
    void ShowLevel(int level);
    void CreateCells();
    void SlideInBeside(ProfileDialog& other);

    bool IsOwnCard() const;
    const char* Source() const;
    void RefreshGiftIcon();
    void RefreshGiftingButtons();
    void RefreshGiftsSent();
    void OnGiftButtonClick();
    void OnRequestButtonClick();
    void OnMessageButtonClick();
    // Static, so it has no access to the card's fields.
    static void OnLoginButtonClick();

    LabelHandle nameText;
    LabelHandle tessarineBirthday;
    LabelHandle currentLevel;
    Engine::Handle<FriendPicture> pictureObject;
    Engine::Handle<GiftOfTheDayWidget> giftOfTheDayWidget;
    ObjectHandle profileCellGrid;
    Engine::Handle<ProfileDialogCell> profileDialogCellPrefab;
    // The one cell that the card keeps a handle to; the handle above it is the prefab.
    Engine::Handle<ProfileDialogCell> giftsSentCell;
    ButtonHandle giftButton;
    ButtonHandle requestButton;
    ButtonHandle loginButton;
    ButtonHandle messageButton;
    ObjectHandle favSticker;
    ObjectHandle leaderboardScrim;
    ObjectHandle mapScrim;
    Engine::Handle<CharmTagDisplay> charmTagDisplay;
    ObjectHandle giftMessagePrefab;
    ObjectHandle charmMessagePrefab;

    /// Empty without a profile.
    std::string uid;
    // Stays 0 on a card without a profile, unless it is set elsewhere: CreateWithoutProfile takes
    // no index.
    int sortIndex = 0;
    ObjectHandle currentAnchor;
    // Empty until it is assigned. Calling an empty std::function throws, so test it first.
    std::function<void()> outroCallback;
};

} // namespace Tessarine
