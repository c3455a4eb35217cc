// The dialog's third way to lives: asking friends.

#include "engine/core/WhileAlive.h"
#include "social/SocialFactory.h"
#include "social/SocialHelpers.h"
#include "social/gifts/SocialUtils.h"
#include "store/lives/OutOfLivesDialog.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {

// The first refresh runs at once because login and data may be ready before the dialog opens, in
// which case none of these events need fire. News of waiting lives is given here, not in the
// handlers, so data that loads later just updates the button.
void OutOfLivesDialog::SetUpFacebookButton()
{
    ISocial& facebook = SocialFactory::Facebook();
    // Accepts and ignores any arguments, so one handler fits events of different signatures.
    const auto refresh = [this](auto&&...) { RefreshFacebookButton(); };
    facebook.OnSocialNetworkPermissionAuthorized.Add(this, refresh);
    facebook.OnSocialNetworkLoginChanged.Add(this, refresh);
    facebook.OnSocialNetworkDataLoaded.Add(this, refresh);
    RefreshFacebookButton();
    if (facebook.IsCompliantForSocialFeatures() && facebook.IsDataLoaded() && SocialUtils::GetHasReceivableLives()) {
        TellOfWaitingLives();
    }
}

void OutOfLivesDialog::RefreshFacebookButton()
{
    const ISocial& facebook = SocialFactory::Facebook();
    // Signed in without data counts as still logging in: the button stays visible but dead until
    // the data event refreshes it.
    const bool isLoggingIn = facebook.IsAuthenticated() && !facebook.IsDataLoaded();
    FacebookButton->Owner().SetActive(facebook.IsCompliantForSocialFeatures() && SocialUtils::IsGiftingUnlocked());
    FacebookButton->SetInteractable(!isLoggingIn);
    if (facebook.IsDataLoaded()) {
        const bool mayAsk = facebook.IsPermissionGranted(FRIENDS_PERMISSION);
        FacebookButtonText->SetText(Localized(mayAsk ? "ButtonAskFriends" : "ButtonGrantPermission"));
    } else {
        FacebookButtonText->SetText(Localized(isLoggingIn ? "ButtonLoggingIn" : "ButtonFacebook"));
    }
}

void OutOfLivesDialog::TellOfWaitingLives()
{
    DialogManager::Instance()->ShowGenericDialog(
        {.title = Localized(OutOfLivesTitle),
         .description = Localized(OutOfLivesMessage),
         .exitButtonText = Localized("ButtonOK"),
         .callback = Engine::WhileAlive(this, &OutOfLivesDialog::OnCloseClick)});
}

void OutOfLivesDialog::OnFacebookButtonClick()
{
    ISocial& facebook = SocialFactory::Facebook();
    if (purchaseInProgress || IsClosing() || !facebook.IsCompliantForSocialFeatures() ||
        !SocialFactory::CanAttemptSocialNetworkLogin()) {
        return;
    }
    // A signed-out player's click just starts the login; asking friends takes another click
    // afterwards.
    if (!facebook.IsAuthenticated()) {
        facebook.Login();
    } else if (!SocialTrackedData::Instance().CanAskForLives()) {
        DialogManager::Instance()->ShowGenericDialog({.title = Localized("RequestNotAvailableTitle"),
                                                      .description = Localized("RequestNotAvailableMessage"),
                                                      .exitButtonText = Localized("ButtonOK")});
        ReportUIBehavior(SourceNames::OutOfLivesDialog, "Lives", "", "RequestFailed");
    } else if (SocialUtils::SendUsingFriendSelector(RequestType::Ask, SourceNames::OutOfLivesDialog, GiftType::Life)) {
        // The allowance is used up only when the selector call returns true; after false the
        // player may ask again.
        SocialTrackedData::Instance().SetAskForLives(false);
    }
}

} // namespace Tessarine
