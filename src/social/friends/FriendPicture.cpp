/*
 * Shows a person in two steps: LoadImage sets the id, level and charm at once and asks the network
 * for the picture, and OnPictureLoaded puts it in once it is announced. The id is a string with
 * two special values, and SocialId turns the one for the player into the empty id that the social
 * calls take. The announcement reaches each portrait that listens, so they compare ids before
 * using it. PlayerProfileInitializer drives such a portrait from outside and switches it between
 * the player's own id and the default as logins and progress arrive.
 */
#include "social/friends/FriendPicture.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "features/charms/CharmDescription.h"
#include "features/charms/CharmWidget.h"
#include "shell/hud/Hud.h"
#include "social/SocialFactory.h"
#include "social/SocialHelpers.h"
#include "social/SocialTrackedData.h"
#include "social/friends/FriendProgressManager.h"
#include "social/friends/ProfileDialog.h"
#include "social/screens/GiftMessageDialog.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

void FriendPicture::Describe(Engine::Fields<FriendPicture>& fields)
{
    fields.Add("image", &FriendPicture::image);
    fields.Add("levelNumber", &FriendPicture::levelNumber);
    fields.Add("levelBadge", &FriendPicture::levelBadge);
    fields.Add("frame", &FriendPicture::frame);
    fields.Add("frameNoRank", &FriendPicture::frameNoRank);
    fields.Add("charmTagNotification", &FriendPicture::charmTagNotification);
    fields.Add("charmTagBackground", &FriendPicture::charmTagBackground);
    fields.Add("messageButton", &FriendPicture::messageButton);
    fields.Add("charmMessagePrefab", &FriendPicture::charmMessagePrefab);
    fields.Add("friendName", &FriendPicture::friendName);
    fields.Add("levelDisableOnAwake", &FriendPicture::levelDisableOnAwake);
    fields.Add("source", &FriendPicture::source);
    fields.Add("showRank", &FriendPicture::showRank);
    fields.Add("allowClicks", &FriendPicture::allowClicks);
    fields.Method("OnClicked", &FriendPicture::OnClicked);
}

void FriendPicture::OnCreate()
{
    SocialFactory::Facebook().OnSocialNetworkProfilePictureLoaded.Add(this, &FriendPicture::OnPictureLoaded);
    App::EventManager().RegisterListenerForEvent<Events::CharmTagUpdated>(
        this, [this](auto&) { UpdateCharmTagNotification(); });
    UIUtils::SafeAddListener(messageButton, this, &FriendPicture::OnMessageButtonClick);
    SetFriendLevelEnabled(!levelDisableOnAwake);
    EnableInteraction(allowClicks);
    if (const auto hud = Hud::Instance()) {
        ProfileDialogPrefab = hud->GetProfileDialogPrefab();
        FriendProfileDialogPrefab = hud->GetFriendProfileDialogPrefab();
    }
    // In a list that was hidden, the picture was asked for before anyone listened.
    if (uid != UidInitial) {
        ShowLevel();
        SocialFactory::Facebook().LoadUserProfilePicture(SocialId());
    }
}

ISocial::UserId FriendPicture::SocialId() const
{
    return uid == UidDefault ? ISocial::UserId() : uid;
}

/// A picture that is switched off leaves taps to the row that it is in.
void FriendPicture::EnableInteraction(bool isEnabled)
{
    allowClicks = isEnabled;
    if (const auto button = Owner().Find<Engine::Button>()) {
        button->SetEnabled(isEnabled);
    }
}

void FriendPicture::SetFriendLevelEnabled(bool isEnabled)
{
    // The badge needs a label with text in it, so ShowLevel has to write the number before it
    // calls this. A blank level hides the badge even when isEnabled is true.
    UIUtils::SafeSetActive(levelBadge, isEnabled && levelNumber && !levelNumber->Text().empty());
}

void FriendPicture::LoadImage(const ISocial::UserId& id)
{
    if (frameNoRank) {
        frame->SetActive(showRank);
        frameNoRank->SetActive(!showRank);
    }
    const std::string shown = id.value_or(UidDefault);
    // Stores the new id and compares it with the former one in one step. A second call for "42"
    // refreshes only the frame and the level and keeps the picture that has already come.
    const bool isAnother = std::exchange(uid, shown) != shown;
    ShowLevel();
    if (!isAnother) {
        return;
    }

    UpdateCharmTagNotification();
    // Comes before the request, so that the former person's face is gone while the new picture is
    // on its way and an early answer is not overwritten.
    ShowDefaultSprite();
    SocialFactory::Facebook().LoadUserProfilePicture(SocialId());
    if (const auto profile = SocialFactory::Facebook().GetProfile(SocialId()); profile && friendName) {
        App::Localizer().FitNameToText(*friendName, *profile, true);
    }
    OnIDChange();
}

void FriendPicture::ShowDefaultSprite()
{
    // LoadImage and LoadDefaultImage get here before a picture can match the id, so the first call
    // keeps the template's own sprite.
    if (!defaultSprite) {
        defaultSprite = image->GetSprite();
    }
    image->SetSprite(defaultSprite);
}

void FriendPicture::ShowLevel()
{
    const bool isKnown = SocialFactory::Facebook().GetProfile(SocialId()).has_value();
    // Someone without a known profile gets -1, as does a friend who has completed nothing, and the
    // label is left blank. A friend whose highest level is 7 shows 8, unless 7 is the campaign's
    // last.
    const int level = isKnown ? FriendProgressManager::Instance().GetNextLevelForFriend(SocialId()) : -1;
    if (levelNumber) {
        levelNumber->SetText(level < 0 ? "" : std::to_string(level));
    }
    SetFriendLevelEnabled(showRank || !levelDisableOnAwake);
}

void FriendPicture::LoadDefaultImage()
{
    // Nothing is requested here, but a picture announced for the player still matches in
    // OnPictureLoaded. Repeated calls leave such a picture in place.
    if (std::exchange(uid, UidDefault) != UidDefault) {
        ShowDefaultSprite();
        SetFriendLevelEnabled(false);
    }
    UpdateCharmTagNotification();
}

/// The player's picture is announced under the id that it was first asked for by, which may be none.
void FriendPicture::OnPictureLoaded(SocialNetwork, std::shared_ptr<Engine::Texture> texture, const ISocial::UserId& id)
{
    // No id on either side counts as the player's own. With own id "42", a picture announced
    // without an id fits a portrait of "42" or of UidDefault, but not one of "7".
    if (id.value_or(OwnUid()) == SocialId().value_or(OwnUid())) {
        image->SetSprite(std::make_shared<Engine::Sprite>(std::move(texture)));
        UpdateCharmTagNotification();
    }
}

void FriendPicture::UpdateCharmTagNotification()
{
    if (!charmTagNotification) {
        return;
    }
    const auto tag = SocialTrackedData::Instance().GetCharmTag(SocialId()).value_or(std::vector<std::string>());
    // Spaces in the tag are skipped; a tag that is missing, empty or made of spaces alone hides
    // both the charm and its background.
    const auto first = std::ranges::find_if(tag, [](const auto& key) { return key != CharmDescription::SPACE_ID; });
    UIUtils::SafeSetActive(charmTagBackground, first != tag.end());
    charmTagNotification->Owner().SetActive(first != tag.end());
    if (first != tag.end()) {
        charmTagNotification->SetCharm(*first);
    }
}

void FriendPicture::OnClicked()
{
    if (!allowClicks) {
        return;
    }
    OnPhotoClicked();
    if (!SocialFactory::Facebook().IsAuthenticated()) {
        ProfileDialog::CreateWithoutProfile(ProfileDialogPrefab, fromLeaderboard, currentAnchor);
        return;
    }
    const std::optional<SocialProfile> profile = SocialFactory::Facebook().GetProfile(SocialId());
    const bool isPlayer = profile && profile->uid == OwnUid();
    if (const ObjectHandle card = isPlayer ? ProfileDialogPrefab : FriendProfileDialogPrefab; card && profile) {
        ProfileDialog::Create(card, *profile, sortIndex, fromLeaderboard, currentAnchor);
        ReportUIBehavior(source.empty() ? "Unknown" : source,
                         isPlayer ? SourceNames::PlayerProfile : SourceNames::FriendProfile, "", "Open");
    }
}

void FriendPicture::OnMessageButtonClick()
{
    if (charmMessagePrefab) {
        GiftMessageDialog::Show(charmMessagePrefab, currentAnchor)->Initialize(uid, SourceNames::FriendSelector, true);
    }
}

void PlayerProfileInitializer::Describe(Engine::Fields<PlayerProfileInitializer>& fields)
{
    fields.Add("friendPicture", &PlayerProfileInitializer::friendPicture);
    fields.Add("showRank", &PlayerProfileInitializer::showRank);
    fields.Add("showExpandedListOnClick", &PlayerProfileInitializer::showExpandedListOnClick);
}

void PlayerProfileInitializer::OnFirstRun()
{
    ISocial& facebook = SocialFactory::Facebook();
    facebook.OnSocialNetworkProfilePictureLoaded.Add(this, [this](auto&&...) {
        // Once the portrait shows a real id it handles its own picture; only the default one is
        // checked again here, as the player's id may be known by now.
        if (friendPicture->Uid() == FriendPicture::UidDefault) {
            Refresh();
        }
    });
    facebook.OnSocialNetworkLoginChanged.Add(this, [this](auto, auto) { Refresh(); });
    FriendProgressManager::Instance().loaded.Add(this, &PlayerProfileInitializer::Refresh);
    Refresh();
}

void PlayerProfileInitializer::Refresh()
{
    // Set before loading, because LoadImage reads showRank for the frame and the badge.
    friendPicture->showRank = showRank;
    friendPicture->showExpandedListOnClick = showExpandedListOnClick;
    if (FriendProgressManager::Instance().isLoaded() && !OwnUid().empty()) {
        friendPicture->LoadImage(OwnUid());
    } else {
        friendPicture->LoadDefaultImage();
    }
}

} // namespace Tessarine
