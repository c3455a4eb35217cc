#pragma once

#include <map>
#include <set>

#include "engine/core/JsonFwd.h"
#include "engine/scene/Component.h"
#include "social/SocialDialogBuilder.h"

namespace Tessarine {

namespace Events {

/// The first friends' list of a login has come.
struct FacebookLoggedIn {
    std::string FacebookUserID;

    /// -1 when the player keeps the friends private.
    int NumAppUserFriends = 0;
    std::string Gender = "UNDEFINED";
    int AgeRangeLower = 0;
    int AgeRangeUpper = 0;
};

} // namespace Events

/// Logs the player in to Facebook, loads the profile and the friends, and moves the cloud save to that account.
/// The requests, dialogs and pictures are in SocialFacebookManagerRequests.cpp.
class SocialFacebookManager : public Engine::Component, public ISocial {
public:
    static void Describe(Engine::Fields<SocialFacebookManager>& fields);
    static SocialFacebookManager& Instance();

    void Initialize() override;
    void Login() override;
    void Logout() override;
    void ReloadData() override;
    std::optional<std::string> GetAccessToken(bool fallbackToCache) override;
    bool IsDataLoaded() const override { return isDataLoaded; }
    std::optional<SocialProfile> GetProfile(const UserId& uid) const override;
    std::optional<std::vector<std::string>> GetFriendIds() const override;
    bool IsAuthenticated() const override;
    bool IsCompliantForSocialFeatures() const override;
    bool IsPermissionGranted(const std::string& permission) const override;
    bool Authorize(const Permissions& permissions) override;
    bool ShowUI(const SocialDialogConfiguration& config) override;
    bool LoadUserProfilePicture(const UserId& uid) override;
    bool GetRequestData() override;
    bool DeleteRequest(const AppRequestData& data) override;

    void RequestFriends();
    void InviteFriends();
    static std::string GetFacebookAppLink();

    /// The answer of the phone's own friend dialog.
    void OnNativeMFSResult(const std::string& message);

    /// Releases data that was held back from a player who was not compliant.
    void HandleOnSocialFeaturesEnabled();

    bool Initialized = false;

private:
    /// A login that the player has left by switching apps may never answer.
    void OnApplicationPause(bool) override { isLoggingIn = false; }

    void FBInit();
    void LoginCallback();
    void AnnounceLogin(SocialLoginType type);
    void CheckPermissions(bool reauth);
    Engine::RoutineHandle Request(std::string path, std::string fields, std::string step,
                                  void (SocialFacebookManager::*process)(const Engine::Json&));
    void ProcessMeData(const Engine::Json& me);
    void ProcessFriendsData(const Engine::Json& friends);
    Engine::Routine DoWendermoorLoginEvent(int numAppUserFriends);
    void ForgetData();

    bool ProcessRequestData(const std::string& rawResult);
    Engine::Routine LoadPictureEnumerator(std::string url, UserId uid);
    void KeepPicture(const std::string& uid, const std::string& url, const std::shared_ptr<Engine::Texture>& texture);
    static void ShowAppRequest(const FacebookAppRequestDialogConfiguration& request);

    SocialProfile selfProfile;
    std::vector<std::string> friendIds;
    std::map<std::string, SocialProfile> cachedProfiles;

    /// Whose pictures are on their way or waiting their turn, and those of them that are on their way.
    std::set<std::string> wantedPictures;
    std::set<std::string> loadingInProgress;

    /// Present while the phone's own dialog is open.
    std::optional<SocialDialogCallback> mfsCallback;
    Engine::RoutineHandle friendsRequest;
    bool requestLoadingInProgress = false;
    bool isDataLoaded = false;
    bool isPendingDataLoaded = false;

    /// The network has been asked, and has not answered yet.
    bool isLoggingIn = false;
};

} // namespace Tessarine
