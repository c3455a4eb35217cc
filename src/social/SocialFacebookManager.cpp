#include "social/SocialFacebookManager.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/platform/IPlugIns.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/WhileAlive.h"
#include "engine/io/ProtectedStore.h"
#include "engine/util/Text.h"
#include "profile/save/GamePersistableManager.h"
#include "shell/legal/AgeCompliance.h"
#include "social/FacebookRetryManager.h"
#include "social/GraphJson.h"
#include "social/SocialFactory.h"
#include "social/SocialHelpers.h"

namespace Tessarine {
namespace {

using Engine::Json;
using Persistence::GamePersistableManager;
namespace Log = Engine::Log;

constexpr SocialNetwork NETWORK = SocialNetwork::Facebook;
constexpr const char* TOKEN_KEY = "FacebookAccessToken";
constexpr std::size_t LONGEST_NAME = 64;

const std::optional<IFacebookSdk::AccessToken>& Token()
{
    return IFacebookSdk::Get().CurrentAccessToken();
}

bool TokenAllows(const std::string& permission)
{
    return Token() && std::ranges::count(Token()->permissions, permission) > 0;
}

std::string NameIn(const Json& user, const char* member)
{
    return Engine::Text::Left(GetStringFromDict(user, member).value_or(""), LONGEST_NAME);
}

SocialProfile ReadProfile(std::string uid, const Json& user)
{
    SocialProfile profile;
    profile.uid = std::move(uid);
    profile.name = NameIn(user, "name");
    profile.firstName = NameIn(user, "first_name");
    profile.lastName = NameIn(user, "last_name");
    profile.locale = "EN-US";
    if (const Json picture = GetObjectFromDict(GetObjectFromDict(user, "picture"), "data"); picture.is_object()) {
        profile.pictureUrl = GetStringFromDict(picture, "url");
        profile.silhouette =
            Engine::Text::ParseBool(GetStringFromDict(picture, "is_silhouette").value_or("")).value_or(false);
    }
    return profile;
}

/// The picture of last time serves until the new one has come.
SocialProfile ReadFriend(const std::string& uid, const Json& user, const SocialProfile& known)
{
    SocialProfile profile = ReadProfile(uid, user);
    profile.installed =
        GetObjectFromDict(user, "installed") == true ? SocialInstallType::Installed : SocialInstallType::NotInstalled;
    profile.texture = known.texture;
    profile.textureUrl = known.textureUrl;
    return profile;
}

} // namespace

void SocialFacebookManager::Describe(Engine::Fields<SocialFacebookManager>& fields)
{
    fields.Method("OnNativeMFSResult", &SocialFacebookManager::OnNativeMFSResult);
}

SocialFacebookManager& SocialFacebookManager::Instance()
{
    return static_cast<SocialFacebookManager&>(SocialFactory::Facebook());
}

void SocialFacebookManager::Initialize()
{
    if (IFacebookSdk::Get().IsInitialized()) {
        IFacebookSdk::Get().ActivateApp();
        return;
    }
    ForgetData();
    IFacebookSdk::Get().Init(App::PlugIns().GetFacebookAppId(),
                             Engine::WhileAlive(this, &SocialFacebookManager::FBInit));
}

void SocialFacebookManager::FBInit()
{
    Initialized = true;
    IFacebookSdk::Get().ActivateApp();
    OnSocialNetworkInitialized(NETWORK);
    if (IsAuthenticated()) {
        AnnounceLogin(SocialLoginType::AutoLogin);
    }
}

void SocialFacebookManager::Login()
{
    if (IsAuthenticated()) {
        AnnounceLogin(SocialLoginType::LogIn);
    } else if (!std::exchange(isLoggingIn, true)) {
        IFacebookSdk::Get().LogInWithReadPermissions({"public_profile", FRIENDS_PERMISSION},
                                                     Engine::WhileAlive(this, &SocialFacebookManager::LoginCallback));
    }
}

void SocialFacebookManager::LoginCallback()
{
    isLoggingIn = false;
    if (!IsAuthenticated()) {
        OnSocialNetworkLoginChanged(NETWORK, SocialLoginType::Error);
        return;
    }
    SocialFactory::SetSocialFeaturesEnabled(true);
    AnnounceLogin(SocialLoginType::LogIn);
}

void SocialFacebookManager::AnnounceLogin(SocialLoginType type)
{
    OnSocialNetworkLoginChanged(NETWORK, type);
    CheckPermissions(false);
}

void SocialFacebookManager::Logout()
{
    isLoggingIn = false;
    ForgetData();
    IFacebookSdk::Get().LogOut();
    OnSocialNetworkLoginChanged(NETWORK, SocialLoginType::LogOut);
    GamePersistableManager::RevertToGUID();
}

void SocialFacebookManager::ReloadData()
{
    ForgetData();
    CheckPermissions(false);
}

void SocialFacebookManager::ForgetData()
{
    // This also ends the Graph requests, whose late answers belong to a login that is over.
    StopAllRoutines();
    isDataLoaded = false;
    isPendingDataLoaded = false;
    selfProfile = {};
    friendIds.clear();
    cachedProfiles.clear();
    wantedPictures.clear();
    loadingInProgress.clear();
    requestLoadingInProgress = false;
}

void SocialFacebookManager::CheckPermissions(bool reauth)
{
    Log::Info("Facebook CheckPermissions reauth = {}", Engine::Text::FromBool(reauth));
    if (Token()) {
        Log::Info("Facebook Request Permissions Count:{}", Token()->permissions.size());
        for (const std::string& permission : Token()->permissions) {
            Log::Info("Facebook Request Permissions is :{}", permission);
        }
    } else {
        Log::Info("Facebook access Token is null");
    }

    if (reauth) {
        OnSocialNetworkPermissionAuthorized(NETWORK, Token() ? std::optional(Token()->permissions) : std::nullopt);
    } else if (Token()) {
        Log::Info("SocialFacebookManager RequestMe()");
        Request("/me", "id,name,picture,first_name,last_name", "ProcessMeData", &SocialFacebookManager::ProcessMeData);
    } else {
        OnSocialNetworkLoadingFailed(NETWORK, "Access Token is Null");
    }
}

void SocialFacebookManager::RequestFriends()
{
    friendsRequest.Stop();
    friendsRequest = Request("/me/friends?limit=1000", "id,name,picture,installed,first_name,last_name",
                             "ProcessFriendsData", &SocialFacebookManager::ProcessFriendsData);
}

Engine::RoutineHandle SocialFacebookManager::Request(std::string path, std::string fields, std::string step,
                                                     void (SocialFacebookManager::*process)(const Json&))
{
    const auto onAnswer = [this, step = std::move(step), process](const std::string& rawResult) {
        const std::optional<Json> answer = Engine::TryParseJson(rawResult);
        const bool isReadable = answer && answer->is_object();
        if (isReadable) {
            (this->*process)(*answer);
        } else {
            Log::Error("Facebook: {} decoding failed {}", step, rawResult);
            OnSocialNetworkLoadingFailed(NETWORK, step + " Decoding Failed");
        }
        return isReadable;
    };
    return StartRoutine(FacebookRetryManager::QueryUntilSuccess(
        {.path = std::move(path), .formData = {{"fields", std::move(fields)}}}, onAnswer));
}

void SocialFacebookManager::ProcessMeData(const Json& me)
{
    selfProfile = ReadProfile(Token().value().userId, me);
    selfProfile.currency = "USD";
    cachedProfiles[selfProfile.uid] = selfProfile;
    GamePersistableManager::ChangeID(selfProfile.uid);
    OnSocialNetworkLogin(NETWORK);
    RequestFriends();
}

void SocialFacebookManager::ProcessFriendsData(const Json& friends)
{
    friendIds.clear();
    std::map<std::string, SocialProfile> known = std::exchange(cachedProfiles, {{selfProfile.uid, selfProfile}});
    const Json list = GetObjectFromDict(friends, "data");
    for (const Json& user : list.is_array() ? list : Json::array()) {
        if (const std::string id = GetStringFromDict(user, "id").value_or("");
            !id.empty() && !cachedProfiles.contains(id)) {
            friendIds.push_back(id);
            cachedProfiles[id] = ReadFriend(id, user, known[id]);
        }
    }

    if (!isDataLoaded) {
        const bool areFriendsPrivate = friendIds.empty() && !TokenAllows(FRIENDS_PERMISSION);
        StartRoutine(DoWendermoorLoginEvent(areFriendsPrivate ? -1 : static_cast<int>(friendIds.size())));
    }
    isPendingDataLoaded = true;
    if (IsCompliantForSocialFeatures()) {
        HandleOnSocialFeaturesEnabled();
    }
}

void SocialFacebookManager::HandleOnSocialFeaturesEnabled()
{
    if (isPendingDataLoaded) {
        isDataLoaded = true;
        OnSocialNetworkDataLoaded(NETWORK);
    }
}

Engine::Routine SocialFacebookManager::DoWendermoorLoginEvent(int numAppUserFriends)
{
    while (!App::Instance().IsInitialized()) {
        co_await Engine::Seconds(1);
    }
    App::EventManager().SendEvent(Events::FacebookLoggedIn{selfProfile.uid, numAppUserFriends});
}

std::optional<std::string> SocialFacebookManager::GetAccessToken(bool fallbackToCache)
{
    if (Token() && !Token()->text.empty()) {
        Engine::ProtectedStore::Set(TOKEN_KEY, Token()->text);
        return Token()->text;
    }
    return fallbackToCache ? Engine::ProtectedStore::Get(TOKEN_KEY) : std::nullopt;
}

std::optional<SocialProfile> SocialFacebookManager::GetProfile(const UserId& uid) const
{
    const auto found = cachedProfiles.find(uid.value_or(selfProfile.uid));
    return isDataLoaded && found != cachedProfiles.end() ? std::optional(found->second) : std::nullopt;
}

std::optional<std::vector<std::string>> SocialFacebookManager::GetFriendIds() const
{
    return isDataLoaded ? std::optional(friendIds) : std::nullopt;
}

bool SocialFacebookManager::IsAuthenticated() const
{
    return Token().has_value();
}

bool SocialFacebookManager::IsCompliantForSocialFeatures() const
{
    return SocialFactory::SocialFeaturesEnabled() || AgeCompliance::GetInstance().IsAgeCompliant();
}

bool SocialFacebookManager::IsPermissionGranted(const std::string& permission) const
{
    return isDataLoaded && TokenAllows(permission);
}

bool SocialFacebookManager::Authorize(const Permissions& permissions)
{
    if (permissions.empty() || !isDataLoaded) {
        return false;
    }
    const auto onAnswer = [](SocialFacebookManager& manager) { manager.CheckPermissions(true); };
    IFacebookSdk::Get().LogInWithReadPermissions(permissions, Engine::WhileAlive(this, onAnswer));
    return true;
}

} // namespace Tessarine
