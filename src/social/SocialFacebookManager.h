#pragma once

#include <map>

#include "engine/core/JsonFwd.h"
#include "engine/scene/Component.h"
#include "social/ISocial.h"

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
class SocialFacebookManager : public Engine::Component, public ISocial {
public:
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
    // TODO(social): override the dialogs, the pictures and the received requests.

    void RequestFriends();

    /// Releases data that was held back from a player who was not compliant.
    void HandleOnSocialFeaturesEnabled();

    bool Initialized = false;

private:
    std::function<void()> WhileAlive(std::function<void()> callback);
    void FBInit();
    void LoginCallback();
    void AnnounceLogin(SocialLoginType type);
    void CheckPermissions(bool reauth);
    void Request(std::string path, std::string fields, std::string step,
                 void (SocialFacebookManager::*process)(const Engine::Json&));
    void ProcessMeData(const Engine::Json& me);
    void ProcessFriendsData(const Engine::Json& friends);
    Engine::Routine DoWendermoorLoginEvent(int numAppUserFriends);
    void ForgetData();

    SocialProfile selfProfile;
    std::vector<std::string> friendIds;
    std::map<std::string, SocialProfile> cachedProfiles;
    bool isDataLoaded = false;
    bool isPendingDataLoaded = false;
};

} // namespace Tessarine
