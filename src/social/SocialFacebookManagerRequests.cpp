// What the manager does for a player who is logged in: received requests, dialogs and pictures.

#include "app/App.h"
#include "app/AppEnvironment.h"
#include "app/net/PictureDownload.h"
#include "app/platform/IPlugIns.h"
#include "engine/core/Json.h"
#include "engine/io/Settings.h"
#include "social/FacebookRetryManager.h"
#include "social/GraphJson.h"
#include "social/SocialFacebookManager.h"
#include "social/SocialHelpers.h"

namespace Tessarine {
namespace {

using Engine::Json;

constexpr SocialNetwork FACEBOOK = SocialNetwork::Facebook;
constexpr const char* FB_INVITE_REQUEST_TEXT = "{0} invited you to play Tessarine Lumens";
constexpr int MOST_INVITATIONS = 50;
constexpr std::size_t MOST_DOWNLOADS = 6;
constexpr float DOWNLOAD_POLL_SECONDS = 0.2f;

/// A request without a readable date counts as new.
AppRequestData ReadRequest(const Json& request)
{
    const Json sender = GetObjectFromDict(request, "from");
    const auto created = Engine::DateTime::Parse(GetStringFromDict(request, "created_time").value_or(""));
    return {.requestId = GetStringFromDict(request, "id").value_or(""),
            .from = GetStringFromDict(sender, "name").value_or(""),
            .networkId = GetStringFromDict(sender, "id").value_or(""),
            .sentTime = Engine::Clock::ToLocal(created.value_or(Engine::Clock::UtcNow())),
            .data = GetStringFromDict(request, "data").value_or(""),
            .objectID = GetStringFromDict(GetObjectFromDict(request, "application"), "id").value_or("")};
}

std::optional<std::vector<AppRequestData>> ReadRequests(const std::string& rawResult)
{
    const std::optional<Json> answer = Engine::TryParseJson(rawResult);
    if (!answer || !answer->is_object()) {
        return std::nullopt;
    }
    std::vector<AppRequestData> requests;
    for (const Json& element : GetObjectFromDict(*answer, "data")) {
        if (AppRequestData request = ReadRequest(element); !request.requestId.empty()) {
            requests.push_back(std::move(request));
        }
    }
    return requests;
}

void ReportInvite(const char* eventType)
{
    ReportUIBehavior(SourceNames::Map, "InviteFriendsButton", "", eventType);
}

} // namespace

bool SocialFacebookManager::GetRequestData()
{
    if (isDataLoaded && !std::exchange(requestLoadingInProgress, true)) {
        StartRoutine(FacebookRetryManager::QueryUntilSuccess(
            {.path = "me/apprequests"}, std::bind_front(&SocialFacebookManager::ProcessRequestData, this)));
    }
    return isDataLoaded;
}

/// Whatever it brings, the next refresh asks again.
bool SocialFacebookManager::ProcessRequestData(const std::string& rawResult)
{
    requestLoadingInProgress = false;
    OnSocialNetworkAppRequestDataLoaded(FACEBOOK, ReadRequests(rawResult));
    return true;
}

bool SocialFacebookManager::DeleteRequest(const AppRequestData& data)
{
    if (!isDataLoaded || data.requestId.empty()) {
        return false;
    }
    StartRoutine(FacebookRetryManager::QueryUntilSuccess(
        {.path = Engine::Text::UrlEscape(data.requestId), .method = IFacebookSdk::GraphRequest::Method::DELETE},
        [](const std::string&) { return true; }));
    return true;
}

bool SocialFacebookManager::LoadUserProfilePicture(const UserId& uid)
{
    const std::optional<SocialProfile> profile = GetProfile(uid);
    if (profile && profile->texture) {
        OnSocialNetworkProfilePictureLoaded(FACEBOOK, profile->texture, uid);
    }
    const bool isOutdated = profile && profile->pictureUrl && profile->pictureUrl != profile->textureUrl;
    if (isOutdated && wantedPictures.insert(profile->uid).second) {
        StartRoutine(LoadPictureEnumerator(*profile->pictureUrl, uid));
    }
    return isDataLoaded;
}

Engine::Routine SocialFacebookManager::LoadPictureEnumerator(std::string url, UserId uid)
{
    const std::string key = uid.value_or(selfProfile.uid);
    while (loadingInProgress.size() >= MOST_DOWNLOADS) {
        co_await Engine::RealSeconds(DOWNLOAD_POLL_SECONDS);
    }
    loadingInProgress.insert(key);
    const auto download = PictureDownload::Start(url);
    co_await Engine::Until([&] { return download->IsDone(); });

    loadingInProgress.erase(key);
    wantedPictures.erase(key);
    if (download->GetTexture()) {
        KeepPicture(key, url, download->GetTexture());
        OnSocialNetworkProfilePictureLoaded(FACEBOOK, download->GetTexture(), uid);
    }
}

void SocialFacebookManager::KeepPicture(const std::string& uid, const std::string& url,
                                        const std::shared_ptr<Engine::Texture>& texture)
{
    const auto keep = [&](SocialProfile& profile) {
        profile.texture = texture;
        profile.textureUrl = url;
    };
    if (uid == selfProfile.uid) {
        keep(selfProfile);
    }
    if (const auto cached = cachedProfiles.find(uid); cached != cachedProfiles.end()) {
        keep(cached->second);
    }
}

bool SocialFacebookManager::ShowUI(const SocialDialogConfiguration& config)
{
    const auto* request = dynamic_cast<const FacebookAppRequestDialogConfiguration*>(&config);
    if (!request || config.network != FACEBOOK || !IsAuthenticated()) {
        return false;
    }
    if (config.config.DialogType == SocialDialogType::AppRequest) {
        ShowAppRequest(*request);
        return true;
    }
    const bool isNative = config.config.DialogType == SocialDialogType::MFS &&
                          config.config.DialogAppearance == SocialDialogAppearance::ForceSystemDialog;
    if (!isNative || mfsCallback) {
        return false;
    }
    mfsCallback = config.callback;
    App::PlugIns().ShowFacebookMFS(Owner().Name(), "OnNativeMFSResult", request->title, request->message,
                                   request->suggests, request->objectID, request->data);
    return true;
}

void SocialFacebookManager::ShowAppRequest(const FacebookAppRequestDialogConfiguration& request)
{
    using enum IFacebookSdk::ActionRequest::Type;
    const IFacebookSdk::ActionRequest dialog{.message = request.message,
                                             .type = request.isRequest ? ASKFOR : SEND,
                                             .objectId = request.objectID,
                                             .recipients = request.recipients,
                                             .data = request.data,
                                             .title = request.title};
    IFacebookSdk::Get().AppRequest(dialog, [callback = request.callback](const IFacebookSdk::GraphResult& result) {
        if (callback) {
            callback(result.error.empty(), result.rawResult.empty() ? std::nullopt : std::optional(result.rawResult));
        }
    });
}

void SocialFacebookManager::OnNativeMFSResult(const std::string& message)
{
    if (const SocialDialogCallback callback = std::exchange(mfsCallback, std::nullopt).value_or(nullptr)) {
        callback(!message.empty() && !Engine::Text::EqualsIgnoreCase(message, "error"), message);
    }
}

void SocialFacebookManager::InviteFriends()
{
    ReportInvite("ButtonClicked");
    const IFacebookSdk::FilteredRequest dialog{.message =
                                                   Engine::Text::Format(FB_INVITE_REQUEST_TEXT, selfProfile.name),
                                               .filters = {"app_non_users"},
                                               .maxRecipients = MOST_INVITATIONS,
                                               .title = "Invite Friends"};
    IFacebookSdk::Get().AppRequest(
        dialog, [](const IFacebookSdk::GraphResult& result) { ReportInvite(result.cancelled ? "Close" : "Accept"); });
}

std::string SocialFacebookManager::GetFacebookAppLink()
{
    return Engine::Settings::Get(AppEnvironment::IsStagingBuild() ? "social.inviteAppLink.Stage"
                                                                  : "social.inviteAppLink.Live");
}

} // namespace Tessarine
