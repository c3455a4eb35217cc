/*
 * Shows a profile card for one person, or for a player without a profile, and runs its gift,
 * request, message and login buttons. Both ways of making a card go through Open, which shows the
 * prefab and records the card as current; an initializer then fills it in. The uid ties the card
 * together: it decides whether the card is the player's own, where the buttons lead and which
 * gifting events refresh it. Two handles shared by all cards hold the current one and the one
 * making way, and Close takes a card out of them.
 */
#include "social/friends/ProfileDialog.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "engine/render/Sprite.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "features/charms/screens/keyboard/CharmTagDisplay.h"
#include "features/constellations/ConstellationEvents.h"
#include "level/boosts/Boosts.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "social/SocialFactory.h"
#include "social/SocialHelpers.h"
#include "social/friends/FriendPicture.h"
#include "social/friends/FriendProgressManager.h"
#include "social/gifts/GiftDescription.h"
#include "social/gifts/GiftingManager.h"
#include "social/gifts/SocialUtils.h"
#include "social/screens/GiftMessageDialog.h"
#include "social/screens/GiftWidgets.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {
namespace {

using Engine::Handle;

constexpr float DISABLED_ALPHA = 0.5f;

constinit Handle<ProfileDialog> currentDialog;

/// The card that is making way for the current one.
constinit Handle<ProfileDialog> lastDialog;

// Adds a CanvasGroup where the button has none, so that the dimming covers the button's contents
// and needs no setup in the prefab.
void SetButtonEnabled(Engine::Button& button, bool isEnabled)
{
    button.SetInteractable(isEnabled);
    button.Owner().FindOrAdd<Engine::CanvasGroup>()->SetAlpha(isEnabled ? 1 : DISABLED_ALPHA);
}

} // namespace

void ProfileDialogCell::Describe(Engine::Fields<ProfileDialogCell>& fields)
{
    fields.Add("GiftImage", &ProfileDialogCell::GiftImage);
    fields.Add("LikeHeartImage", &ProfileDialogCell::LikeHeartImage);
    fields.Add("icon", &ProfileDialogCell::icon);
    fields.Add("description", &ProfileDialogCell::description);
    fields.Add("numberLabel", &ProfileDialogCell::numberLabel);
}

// The number is set for each type, but a BoostStat cell hides its label, so CreateCells passes 0
// there. The returned handle can be kept to change the number later through SetNumber.
Handle<ProfileDialogCell> ProfileDialogCell::Create(Handle<ProfileDialogCell> prefab, Handle<Engine::SceneObject> grid,
                                                    CellType type, int number, const std::string& boostKey)
{
    ProfileDialogCell& cell = *DialogManager::Instance()->ShowDialog<ProfileDialogCell>(prefab->Owner(), grid);
    cell.SetNumber(number);
    cell.numberLabel->Owner().SetActive(type != CellType::BoostStat);
    if (type == CellType::Gifts) {
        cell.Show("ProfileDialogCellSent", cell.GiftImage);
    } else if (type == CellType::Likes) {
        cell.Show("ProfileDialogCellLikes", cell.LikeHeartImage);
    } else {
        // Where no boost is found for the key, the cell keeps the sprite that its prefab came
        // with.
        const BoostDescription* boost = Boosts::FromKey(boostKey);
        cell.Show("ProfileDialogCellMostUsed", boost ? boost->SpriteSupplemental() : cell.icon->GetSprite());
    }
    return &cell;
}

void ProfileDialogCell::SetNumber(int number)
{
    numberLabel->SetText(App::Localizer().FormatNumber(number));
}

void ProfileDialogCell::Show(const char* descriptionId, Engine::Sprite* sprite)
{
    description->SetText(Localized(descriptionId));
    icon->SetSprite(sprite);
}

void ProfileDialog::Describe(Engine::Fields<ProfileDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("nameText", &ProfileDialog::nameText);
    fields.Add("tessarineBirthday", &ProfileDialog::tessarineBirthday);
    fields.Add("currentLevel", &ProfileDialog::currentLevel);
    fields.Add("pictureObject", &ProfileDialog::pictureObject);
    fields.Add("giftOfTheDayWidget", &ProfileDialog::giftOfTheDayWidget);
    fields.Add("profileCellGrid", &ProfileDialog::profileCellGrid);
    fields.Add("profileDialogCellPrefab", &ProfileDialog::profileDialogCellPrefab);
    fields.Add("giftButton", &ProfileDialog::giftButton);
    fields.Add("requestButton", &ProfileDialog::requestButton);
    fields.Add("loginButton", &ProfileDialog::loginButton);
    fields.Add("messageButton", &ProfileDialog::messageButton);
    fields.Add("favSticker", &ProfileDialog::favSticker);
    fields.Add("leaderboardScrim", &ProfileDialog::leaderboardScrim);
    fields.Add("mapScrim", &ProfileDialog::mapScrim);
    fields.Add("charmTagDisplay", &ProfileDialog::charmTagDisplay);
    fields.Add("giftMessagePrefab", &ProfileDialog::giftMessagePrefab);
    fields.Add("charmMessagePrefab", &ProfileDialog::charmMessagePrefab);
    fields.Method("OnCloseButtonClicked", &ProfileDialog::Close);
    fields.Method("OnOutsideClick", &ProfileDialog::Close);
}

// Gives an empty handle if this person's card is already the current one, or while one card is
// still making way for another. Callers have to expect that and can't count on a new card.
ProfileDialog::ObjectHandle ProfileDialog::Create(ObjectHandle prefab, const SocialProfile& profile, int sortIndex,
                                                  bool fromLeaderboard, ObjectHandle anchor)
{
    if (currentDialog && (lastDialog || currentDialog->uid == profile.uid)) {
        return {};
    }
    CloseOpenProfile();
    const Handle<ProfileDialog> card = Open(prefab, fromLeaderboard, anchor);
    card->sortIndex = sortIndex;
    card->InitializeFromProfile(profile);
    App::EventManager().SendEvent<Events::ScreenVeilEnabled>();
    return card->Owner();
}

// An empty prefab or a change of cards under way gives an empty handle. A card that is already
// open stays current until Open moves it aside.
ProfileDialog::ObjectHandle ProfileDialog::CreateWithoutProfile(ObjectHandle prefab, bool fromLeaderboard,
                                                                ObjectHandle anchor)
{
    if (!prefab || (currentDialog && lastDialog)) {
        return {};
    }
    const Handle<ProfileDialog> card = Open(prefab, fromLeaderboard, anchor);
    card->InitializeWithoutProfile();
    return card->Owner();
}

Handle<ProfileDialog> ProfileDialog::Open(ObjectHandle prefab, bool fromLeaderboard, ObjectHandle anchor)
{
    const auto card = DialogManager::Instance()->ShowDialog<ProfileDialog>(prefab, anchor);
    card->currentAnchor = anchor;
    UIUtils::SafeSetActive(card->leaderboardScrim, fromLeaderboard);
    UIUtils::SafeSetActive(card->mapScrim, !fromLeaderboard);
    // The card that was current until now moves to lastDialog. With none open, lastDialog becomes
    // empty and no slide takes place.
    lastDialog = std::exchange(currentDialog, card);
    if (lastDialog) {
        card->SlideInBeside(*lastDialog);
    }
    Kestro::Audio::PlaySound(Kestro::Audio::AudioEventList::PLAY_UI_PROFILEDIALOG_OPEN);
    return card;
}

/// This card waits until the other has left to the opposite side.
void ProfileDialog::SlideInBeside(ProfileDialog& other)
{
    // With sort indices 1 and 3 this card plays IntroLeft and the other OutroRight. Equal indices
    // count as coming after.
    const bool isBefore = sortIndex < other.sortIndex;
    const auto animator = Owner().Find<Engine::Animator>();
    animator->Play(isBefore ? "IntroLeft" : "IntroRight");
    other.Owner().Find<Engine::Animator>()->Play(isBefore ? "OutroRight" : "OutroLeft");
    // The speed is captured before it is set to 0 below, and put back when the other card's outro
    // ends. The animator is tested first, as this card may be gone by then.
    other.outroCallback = [animator, animatorSpeed = animator->Speed()] {
        if (animator) {
            animator->SetSpeed(animatorSpeed);
        }
    };
    animator->SetSpeed(0);
}

bool ProfileDialog::ProfileDialogIsOpen()
{
    return static_cast<bool>(currentDialog);
}

void ProfileDialog::CloseOpenProfile()
{
    if (currentDialog) {
        currentDialog->Close();
    }
}

void ProfileDialog::OnFirstRun()
{
    giftButton->Clicked.Add(this, &ProfileDialog::OnGiftButtonClick);
    requestButton->Clicked.Add(this, &ProfileDialog::OnRequestButtonClick);
    loginButton->Clicked.Add(this, [] { OnLoginButtonClick(); });
    UIUtils::SafeAddListener(messageButton, this, &ProfileDialog::OnMessageButtonClick);
    App::EventManager().RegisterListenerForEvent<Events::ConstellationsTabSlidingBegin>(this,
                                                                                        [this](auto&) { Close(); });
    SocialFactory::Facebook().OnSocialNetworkLoginChanged.Add(this, [this](SocialNetwork, SocialLoginType type) {
        // Any login change but an error closes the card, since what it shows depends on who is
        // logged in.
        if (type != SocialLoginType::Error) {
            Close();
        }
    });
    GiftingManager::Instance().RequestStateChanged.Add(this, [this](RequestType, const std::string& friendId) {
        // Requests that concern other people leave this card's icon and buttons as they are.
        if (friendId == uid) {
            RefreshGiftIcon();
            RefreshGiftingButtons();
        }
    });
    FacebookRequestManager::Instance().OnRequestSent.Add(this, [this](bool, RequestErrorType) { RefreshGiftsSent(); });
}

void ProfileDialog::OnDestroy()
{
    // Sent on destruction rather than in Close, so that it also goes out when the card is removed
    // in another way, but not once the world has stopped playing.
    if (Engine::World::Instance().IsPlaying()) {
        App::EventManager().SendEvent<Events::ScreenVeilDisabled>();
    }
}

void ProfileDialog::Close()
{
    // A slot is emptied only if it holds this card; a card that is leaving must not wipe out the
    // one that took its place. From here on ProfileDialogIsOpen no longer counts this card, even
    // if its outro is still to come.
    for (Handle<ProfileDialog>* slot : {&currentDialog, &lastDialog}) {
        if (slot->Get() == this) {
            *slot = {};
        }
    }
    Dialog::Close();
}

void ProfileDialog::OnOutroComplete()
{
    // This wakes the card that waits in SlideInBeside. Taking the callback out before the call
    // makes it run at most once.
    if (const auto callback = std::exchange(outroCallback, {})) {
        callback();
    }
    Dialog::OnOutroComplete();
}

void ProfileDialog::InitializeFromProfile(const SocialProfile& profile)
{
    SocialTrackedData& social = SocialTrackedData::Instance();
    // Has to come before the rest, since IsOwnCard, the gift refreshes and CreateCells all read
    // uid.
    uid = profile.uid;
    loginButton->Owner().SetActive(false);
    App::Localizer().FitNameToText(*nameText, profile, true);
    tessarineBirthday->SetText(
        Localized("ProfileDialogBirthdayText", {{ILocalizer::TIMESTAMP, social.GetGameBirthday(uid)}}));
    ShowLevel(FriendProgressManager::Instance().GetNextLevelForFriend(uid));
    charmTagDisplay->SetPlayerID(uid, IsOwnCard());
    charmTagDisplay->Owner().SetActive(charmTagDisplay->ShouldShowTags());
    pictureObject->LoadImage(uid);
    RefreshGiftIcon();
    RefreshGiftingButtons();
    CreateCells();
    UIUtils::SafeSetActive(favSticker, social.HasSentMeFavorite(uid));
}

// No uid is set here, so the gift and request buttons, the birthday and the cells, which need one,
// are hidden. The level comes from the player's own progress in the main campaign rather than from
// FriendProgressManager.
void ProfileDialog::InitializeWithoutProfile()
{
    const Meta::IMetagame& metagame = Metagame();
    giftButton->Owner().SetActive(false);
    requestButton->Owner().SetActive(false);
    loginButton->Owner().SetActive(SocialFactory::Facebook().IsCompliantForSocialFeatures());
    tessarineBirthday->Owner().SetActive(false);
    profileCellGrid->SetActive(false);
    nameText->SetText(Localized("You"));
    ShowLevel(metagame.GetCurrentLevel(metagame.MainCampaign()));
    charmTagDisplay->SetPlayerID(std::nullopt, true);
}

void ProfileDialog::ShowLevel(int level)
{
    // A negative level hides the label; level 0 is still shown.
    currentLevel->Owner().SetActive(level >= 0);
    currentLevel->SetText(Localized("ProfileDialogCurrentLevel", {{ILocalizer::LEVELNUMBER, std::to_string(level)}}));
}

void ProfileDialog::CreateCells()
{
    using enum ProfileDialogCell::CellType;
    SocialTrackedData& social = SocialTrackedData::Instance();
    ProfileDialogCell::Create(profileDialogCellPrefab, profileCellGrid, BoostStat, 0,
                              social.GetMostUsedBoostKey(uid).value_or(""));
    // The one cell whose handle is kept, so that RefreshGiftsSent can change its number when a
    // request has been sent.
    giftsSentCell =
        ProfileDialogCell::Create(profileDialogCellPrefab, profileCellGrid, Gifts, social.GetGiftsSentThisMonth(uid));
    if (IsOwnCard()) {
        ProfileDialogCell::Create(profileDialogCellPrefab, profileCellGrid, Likes, social.GetFavoriteCount());
    }
}

bool ProfileDialog::IsOwnCard() const
{
    return uid == OwnUid();
}

const char* ProfileDialog::Source() const
{
    return IsOwnCard() ? SourceNames::PlayerProfile : SourceNames::FriendProfile;
}

void ProfileDialog::RefreshGiftIcon()
{
    // The widget may be absent, and on the player's own card it is left alone.
    if (giftOfTheDayWidget && !IsOwnCard()) {
        giftOfTheDayWidget->SetUID(uid);
    }
}

void ProfileDialog::RefreshGiftingButtons()
{
    const GiftingManager& gifting = GiftingManager::Instance();
    SetButtonEnabled(*giftButton, gifting.CanGift(uid, SocialUtils::GetGiftDescription(GiftType::GiftOfTheDay, uid)));
    // Asks about the same treat that OnRequestButtonClick requests from a friend.
    SetButtonEnabled(*requestButton, gifting.CanAsk(uid, GiftItems::BronzeTreat()));
}

/// The card of a player who is not logged in does not count them.
void ProfileDialog::RefreshGiftsSent()
{
    if (giftsSentCell) {
        giftsSentCell->SetNumber(SocialTrackedData::Instance().GetGiftsSentThisMonth(uid));
    }
}

void ProfileDialog::OnGiftButtonClick()
{
    // A true result means that the lock has been dealt with there, so the click ends without a
    // gift.
    if (SocialUtils::HandleGiftingLocked(Source())) {
        return;
    }
    // The player's own card names no receiver, so it opens a friend selector; a friend's card
    // already knows who the gift is for.
    if (IsOwnCard()) {
        SocialUtils::SendUsingFriendSelector(RequestType::Gift, Source(), GiftType::GiftOfTheDay);
    } else {
        GiftMessageDialog::Show(giftMessagePrefab, currentAnchor)->Initialize(uid, Source(), false);
    }
    RefreshGiftIcon();
}

void ProfileDialog::OnRequestButtonClick()
{
    if (SocialUtils::HandleGiftingLocked(Source())) {
        return;
    }
    if (IsOwnCard()) {
        SocialUtils::SendUsingFriendSelector(RequestType::Ask, Source(), GiftType::Treat);
    } else {
        // Unlike a gift, which first opens a dialog, the request to a friend is made at once.
        GiftingManager::Instance().Ask(GiftItems::BronzeTreat()->Key(), uid, "", Source());
    }
    RefreshGiftIcon();
}

void ProfileDialog::OnMessageButtonClick()
{
    // The same dialog class as for a gift, with the charm prefab and the last argument true
    // instead of false.
    GiftMessageDialog::Show(charmMessagePrefab, currentAnchor)->Initialize(uid, Source(), true);
}

void ProfileDialog::OnLoginButtonClick()
{
    // The card isn't closed here; the login listener from OnFirstRun does that once the login has
    // changed without an error.
    if (!SocialFactory::Facebook().IsAuthenticated()) {
        LogInIfPossible();
    }
}

} // namespace Tessarine
