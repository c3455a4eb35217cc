#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/localization/ILocalizer.h"
#include "engine/core/Event.h"
#include "engine/time/DateTime.h"

namespace Engine {
class Texture;
}

namespace Tessarine {

struct SocialDialogConfiguration;

enum class SocialNetwork { Null, Facebook, Twitter, GoogleGameService, AmazonGameCircle, AppleGameCenter };
enum class SocialLoginType { AutoLogin, LogIn, LogOut, Error, Unknown };
enum class SocialInstallType { Installed, NotInstalled, NotSupported };

/// A snapshot of what a network tells about a user.
struct SocialProfile : PersonName {
    std::string uid;
    std::optional<std::string> pictureUrl;

    /// Also true when there is no picture at all.
    bool silhouette = true;
    std::shared_ptr<Engine::Texture> texture;

    /// Where the texture came from: an older address than that of the picture, until the new one has come.
    std::optional<std::string> textureUrl;
    std::string locale;

    /// Only the player's own profile has one.
    std::string currency;
    SocialInstallType installed = SocialInstallType::Installed;
};

/// A request that a friend has sent to the player.
struct AppRequestData {
    std::string requestId;
    std::string from;
    std::string networkId;
    Engine::DateTime sentTime;
    std::string data;
    std::string objectID;
};

/// A leaderboard that the networks keep.
class ILeaderBoard {
public:
    virtual ~ILeaderBoard() = default;

    virtual const std::string& Name() const = 0;
    virtual const std::string& Description() const = 0;

    /// Nothing for a network on which it is not switched on.
    virtual std::optional<std::string> ID(SocialNetwork network) const = 0;
};

/// One social network. The answers given here are those of no network at all, which keep the social features hidden.
class ISocial {
public:
    using Permissions = std::vector<std::string>;

    /// A friend's id, or nothing for the player.
    using UserId = std::optional<std::string>;

    virtual ~ISocial() = default;

    virtual void Initialize() {}

    /// The outcome comes through OnSocialNetworkLoginChanged.
    virtual void Login() {}
    virtual void Logout() {}

    /// Forgets the profile and the friends, and loads them again.
    virtual void ReloadData() {}

    /// With `fallbackToCache`, the last stored token serves while nobody is logged in.
    virtual std::optional<std::string> GetAccessToken(bool /*fallbackToCache*/) { return std::nullopt; }

    /// Whether the profile and the friends are there and may be shown. Until then the next two answer nothing.
    virtual bool IsDataLoaded() const { return false; }
    virtual std::optional<SocialProfile> GetProfile(const UserId& /*uid*/ = {}) const { return std::nullopt; }
    virtual std::optional<std::vector<std::string>> GetFriendIds() const { return std::nullopt; }

    virtual bool IsAuthenticated() const { return false; }
    virtual bool IsCompliantForSocialFeatures() const { return false; }
    virtual bool IsPermissionGranted(const std::string& /*permission*/) const { return true; }

    /// None of the game's networks takes scores: friends read them from the cloud save.
    virtual void PostLeaderBoard(const ILeaderBoard& /*leaderBoard*/, int /*score*/, const UserId& /*uid*/) {}

    // Each of these tells whether it has started; the result comes through an event or a callback.
    virtual bool Authorize(const Permissions& /*permissions*/) { return false; }
    virtual bool ShowUI(const SocialDialogConfiguration& /*config*/) { return false; }
    virtual bool LoadUserProfilePicture(const UserId& /*uid*/) { return false; }
    virtual bool GetRequestData() { return false; }
    virtual bool DeleteRequest(const AppRequestData& /*data*/) { return false; }

    Engine::Event<SocialNetwork> OnSocialNetworkInitialized;

    /// The player's own profile has come.
    Engine::Event<SocialNetwork> OnSocialNetworkLogin;
    Engine::Event<SocialNetwork, SocialLoginType> OnSocialNetworkLoginChanged;
    Engine::Event<SocialNetwork> OnSocialNetworkDataLoaded;
    Engine::Event<SocialNetwork, const std::string&> OnSocialNetworkLoadingFailed;
    Engine::Event<SocialNetwork, const std::optional<Permissions>&> OnSocialNetworkPermissionAuthorized;
    Engine::Event<SocialNetwork, std::shared_ptr<Engine::Texture>, const UserId&> OnSocialNetworkProfilePictureLoaded;
    Engine::Event<SocialNetwork, bool> OnSocialNetworkAchievementPostResult;
    Engine::Event<SocialNetwork, bool> OnSocialNetworkLeaderBoardPostResult;

    /// Nothing when the answer could not be read.
    Engine::Event<SocialNetwork, const std::optional<std::vector<AppRequestData>>&> OnSocialNetworkAppRequestDataLoaded;
};

} // namespace Tessarine
