/*
 * Carries a screen's wish to send gifts, asks or charm messages through to FacebookRequestManager.
 * A send passes the connection, then the friends permission, then the restrictions of the gift,
 * and stops at the first that fails. The questions of who may receive what go through the same
 * Check as the send, so a list of valid friends and the send itself follow one set of rules.
 * Dialog texts and telemetry names are derived from the request type alone. The class keeps no
 * state of its own.
 */
#include "social/gifts/SocialUtils.h"

#include "engine/util/Numbers.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "social/SocialFactory.h"
#include "social/SocialHelpers.h"
#include "social/gifts/GiftDescription.h"
#include "social/screens/FriendSelectorDialog.h"
#include "ui/NetworkConnectionTester.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

/// The string ids of the network's dialog.
struct DialogTexts {
    const char* title;
    const char* message;
};

// The pointers refer to string literals, so they outlive the call. A type without texts of its own
// gets the two "Not_Defined" ids, so neither pointer is ever null.
DialogTexts TextsFor(RequestType type)
{
    switch (type) {
    case RequestType::Ask:
        return {"SpecificRequestTitle", "SpecificRequestMessage"};
    case RequestType::Gift:
        return {"SpecificGiftTitle", "SpecificGiftMessage"};
    case RequestType::CharmMessage:
        return {"SpecificCharmMessageTitle", "SpecificCharmMessageMessage"};
    default:
        return {"Facebook_Title_Not_Defined", "Facebook_Message_Not_Defined"};
    }
}

// An empty result means that the send is allowed. The gift is handed on as it is, null included,
// which happens when a gift type without a description comes in through IsRequestAllowed.
std::optional<ErrorDescription> Check(const GiftDescription* gift, const FriendIds& ids, RequestType type)
{
    return FacebookRequestManager::Instance().CheckRestrictions(gift, ids, type);
}

// Everything but an ask counts as sent, charm messages too.
const char* VerbOf(RequestType type)
{
    return type == RequestType::Ask ? "Asked" : "Sent";
}

// The type gives both telemetry names: a refused ask has the subtype "Request" and the event
// "RequestFailed".
void Report(const std::string& source, RequestType type, std::string details, bool success)
{
    ReportUIBehavior(source, SocialUtils::GetWendermoorSubtype(type), std::move(details),
                     SocialUtils::GetWendermoorEventType(type, success));
}

} // namespace

bool SocialUtils::IsGiftingUnlocked()
{
    return Inventory().IsUnlocked(ConstellationUnlockables::GiftingFeatureUnlock());
}

bool SocialUtils::MustWait(const std::string& giftKey)
{
    // The key is compared first, so for a charm message the inventory is not asked at all.
    return giftKey != GiftItems::CharmMessage()->Key() && !IsGiftingUnlocked();
}

// Works as a guard before an action. False has no side effects, while true means that the dialog
// is up and "GiftFailed" is logged, so the caller has only to stop.
bool SocialUtils::HandleGiftingLocked(const std::string& source)
{
    if (IsGiftingUnlocked()) {
        return false;
    }
    DialogManager::Instance()->ShowGenericDialog({.title = Localized("GiftingLockedTitle"),
                                                  .description = Localized("GiftingLockedBody"),
                                                  .exitButtonText = Localized("ButtonOK")});
    ReportUIBehavior(source, "Gift", "", "GiftFailed");
    return true;
}

// True says only that the selector was opened. Nobody has been chosen and nothing sent by then.
bool SocialUtils::SendUsingFriendSelector(RequestType type, const std::string& source, GiftType giftType)
{
    if (!NetworkConnectionTester::IsConnectedToInternet(true, true)) {
        return false;
    }
    FriendSelectorDialog::Create(type, source, giftType);
    return true;
}

// False covers four cases: no gift, no connection, no permission and a refusal by the limits. Only
// the last gets as far as the error dialog and the telemetry below.
bool SocialUtils::SendFacebookRequest(RequestType type, const GiftDescription* gift, const FriendIds& ids,
                                      const std::string& source, const std::string& charmMessage,
                                      bool applyRestrictions, bool alreadySentTelemetryData,
                                      std::function<void()> onReceived)
{
    if (!gift || !NetworkConnectionTester::IsConnectedToInternet(false, true)) {
        return false;
    }
    // A missing permission is asked for, but this send is dropped and not queued. Once it is
    // granted, the send has to be started again.
    if (ISocial& facebook = SocialFactory::Facebook(); !facebook.IsPermissionGranted(FRIENDS_PERMISSION)) {
        facebook.Authorize({FRIENDS_PERMISSION});
        return false;
    }

    // This check runs even when applyRestrictions is false. The flag is only passed on to the
    // request manager.
    const std::optional<ErrorDescription> refusal = Check(gift, ids, type);
    if (!refusal) {
        // onReceived moves into the request here and nowhere else, so after a refusal it is
        // dropped without being called.
        FacebookRequestManager::Instance().SendGiftRequest({
            .title = Localized(GetFacebookRequestTitle(type)),
            .message = Localized(GetFacebookRequestMessage(type), {{ILocalizer::ITEM_NAME, gift->SingularName}}),
            .charmMessage = charmMessage,
            .giftDescription = gift,
            .fbIds = ids,
            .requestType = type,
            .applyRestrictions = applyRestrictions,
            .onReceived = std::move(onReceived),
        });
    } else if (!alreadySentTelemetryData) {
        // The flag silences the dialog as well as the report, so a caller that sets it has to tell
        // the player about a refusal itself.
        DisplaySocialErrorDialog(type == RequestType::Ask, *refusal);
    }
    if (!alreadySentTelemetryData) {
        Report(source, type, fmt::format("{} 1 {}", VerbOf(type), gift->Key()), !refusal);
    }
    return !refusal;
}

// Leaves alreadySentTelemetryData at false, so a send by key shows its own refusal and reports its
// own outcome.
bool SocialUtils::SendFacebookRequest(RequestType type, const std::string& giftKey, const FriendIds& ids,
                                      const std::string& source, const std::string& charmMessage,
                                      bool applyRestrictions)
{
    return SendFacebookRequest(type, GiftItems::FromKey(giftKey), ids, source, charmMessage, applyRestrictions);
}

bool SocialUtils::SendMultipleRequests(RequestType type, const std::string& source,
                                       const std::vector<RequestQueueObject>& entries, bool applyRestrictions)
{
    Engine::OrderedMap<std::string, RequestQueueObject> sends;
    for (const RequestQueueObject& entry : entries) {
        // Entries for one gift are merged under its key, so each must have a giftDescription. Ids
        // are appended without removing duplicates, and the last message wins: {1, 2} with "x" and
        // then {3} with "y" become one send to {1, 2, 3} with "y".
        RequestQueueObject& send = sends[entry.giftDescription->Key()];
        send.fbIds.insert(send.fbIds.end(), entry.fbIds.begin(), entry.fbIds.end());
        send.charmMessage = entry.charmMessage;
    }

    bool hasSent = false;
    for (const auto& [key, send] : sends) {
        // The limits are checked here first because SendFacebookRequest returns false for a
        // refusal and for a missing connection alike. A refusal concerns one gift, so the loop
        // goes on to the next; a false after a passed check ends it.
        if (const auto refusal = Check(GiftItems::FromKey(key), send.fbIds, type)) {
            DisplaySocialErrorDialog(type == RequestType::Ask, *refusal);
            Report(source, type, fmt::format("{}{}{}", send.fbIds.size(), key, VerbOf(type)), false);
        } else if (SendFacebookRequest(type, key, send.fbIds, source, send.charmMessage, applyRestrictions)) {
            Report(source, type, fmt::format("{}{}{}", VerbOf(type), send.fbIds.size(), key), true);
            hasSent = true;
        } else {
            // The connection or the permission is missing, and the player has heard of it once.
            break;
        }
    }
    return hasSent;
}

// There are two sets of texts, so a refused charm message gets the wording for gifts. Only the
// description takes the waiting time.
void SocialUtils::DisplaySocialErrorDialog(bool isAsk, const ErrorDescription& error)
{
    const int seconds = Engine::Numbers::Saturate(static_cast<double>(error.waitInSeconds));
    const Replacements wait{{ILocalizer::TIMESTAMP, Engine::TimeSpan::FromSeconds(seconds).ToString()}};
    DialogManager::Instance()->ShowGenericDialog({
        .title = Localized(isAsk ? "TooManyRequestsSentTitle" : "TooManyGiftsSentTitle"),
        .description = Localized(isAsk ? "TooManyRequestsSentMessage" : "TooManyGiftsSentMessage", wait),
        .exitButtonText = Localized(isAsk ? "TooManyRequestsSentButton" : "TooManyGiftsSentButton"),
    });
}

// One refusal is enough for an error, even if the other gift could still be sent. When both
// refuse, the result is the treat's error with the life's ids added to it.
std::optional<ErrorDescription> SocialUtils::CheckAllFacebookRestrictions(const FriendIds& ids, RequestType type)
{
    std::optional<ErrorDescription> treat = Check(GiftItems::BronzeTreat(), ids, type);
    const std::optional<ErrorDescription> life = Check(GiftItems::Life(), ids, type);
    if (treat && life) {
        treat->AddIdsWithErrors(life->FbIdsWithErrors);
    }
    return treat ? treat : life;
}

// Without a friend list the result is empty. Friends are checked one at a time, so one who is at
// the limit doesn't rule out the others, and the gift of the day can differ between them. For All,
// a friend must pass for both the treat and the life.
FriendIds SocialUtils::GetValidFriendsForRequest(RequestType type, GiftType giftType)
{
    FriendIds ids = SocialFactory::Facebook().GetFriendIds().value_or(FriendIds());
    std::erase_if(ids, [&](const std::string& id) {
        return giftType == GiftType::All ? CheckAllFacebookRestrictions({id}, type).has_value()
                                         : !IsRequestAllowed(type, giftType, id);
    });
    return ids;
}

bool SocialUtils::IsRequestAllowed(RequestType type, const GiftDescription* gift, const std::string& friendId)
{
    return !Check(gift, {friendId}, type);
}

bool SocialUtils::IsRequestAllowed(RequestType type, const std::string& giftKey, const std::string& friendId)
{
    return IsRequestAllowed(type, GiftItems::FromKey(giftKey), friendId);
}

bool SocialUtils::IsRequestAllowed(RequestType type, GiftType giftType, const std::string& friendId)
{
    return IsRequestAllowed(type, GetGiftDescription(giftType, friendId), friendId);
}

// The friend matters only for GiftOfTheDay, so other types can be asked for with an empty id.
// GiftOfTheDay with an empty id logs an error and gives null too.
const GiftDescription* SocialUtils::GetGiftDescription(GiftType giftType, const std::string& friendId)
{
    switch (giftType) {
    case GiftType::Treat:
    case GiftType::Default:
        return GiftItems::BronzeTreat();
    case GiftType::Life:
        return GiftItems::Life();
    case GiftType::CharmMessage:
        return GiftItems::CharmMessage();
    case GiftType::GiftOfTheDay:
        if (friendId.empty()) {
            Engine::Log::Error(
                "SocialUtils.GetGiftDescription: Cannot determine GiftOfTheDay type without a profileId.");
            return nullptr;
        }
        return GiftItems::FromKey(SocialTrackedData::Instance().GetGiftOfTheDay(friendId));
    default:
        return nullptr;
    }
}

// An empty key stands for a type that has no gift.
std::string SocialUtils::GetGiftKeyFromType(GiftType giftType, const std::string& friendId)
{
    const GiftDescription* gift = GetGiftDescription(giftType, friendId);
    return gift ? gift->Key() : "";
}

GiftGroupUtils::Groups SocialUtils::GetGroupedPendingGifts(const GiftGroupUtils::Policies& policies)
{
    return GiftGroupUtils::GetGroupedPendingGifts(GiftItems::All()->Items(), policies);
}

// The lock is tested first, so while gifting is locked the pending gifts are not grouped, and
// waiting lives don't count.
bool SocialUtils::GetHasReceivableLives()
{
    return IsGiftingUnlocked() && GetGroupedPendingGifts({}).contains(GiftItems::Life()->Key());
}

std::string SocialUtils::GetFacebookRequestTitle(RequestType type)
{
    return TextsFor(type).title;
}

std::string SocialUtils::GetFacebookRequestMessage(RequestType type)
{
    return TextsFor(type).message;
}

// Success has no suffix: a gift gives "Gift" or "GiftFailed", the latter being the event that
// HandleGiftingLocked logs as well.
std::string SocialUtils::GetWendermoorEventType(RequestType type, bool success)
{
    return GetWendermoorSubtype(type) + (success ? "" : "Failed");
}

} // namespace Tessarine
