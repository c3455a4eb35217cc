#pragma once

#include "engine/core/Handle.h"
#include "social/IFacebookSdk.h"

namespace StandIns {

/// Plays the social network's SDK from sample accounts. A login signs in as the setting "social.account" without
/// asking, and lasts across runs. It installs itself for as long as it lives.
class SocialSdk : public Tessarine::IFacebookSdk, public Engine::Tracked {
public:
    SocialSdk();
    ~SocialSdk() override;

    void Init(const std::string& appId, std::function<void()> onComplete) override;
    bool IsInitialized() const override { return isInitialized; }
    void ActivateApp() override { ++activations; }
    void GetAppLink(std::function<void(const AppLink&)> onResult) override
    {
        Later(std::bind_front(onResult, appLink));
    }
    void LogInWithReadPermissions(std::vector<std::string> permissions, std::function<void()> onAnswer) override;
    void LogOut() override;
    const std::optional<AccessToken>& CurrentAccessToken() const override { return token; }
    /// The setting "social.payment" says how it ends: "complete", "cancel" or "error".
    void CanvasPay(const std::string& productUrl, const std::string& action, int quantity,
                   std::function<void(const GraphResult&)> onResult) override;
    void Query(const GraphRequest& request, std::function<void(const GraphResult&)> onResult) override;

    /// What the game was opened with.
    AppLink appLink;

    // For tests.
    bool refusesLogin = false;

    /// How many of the next Graph requests fail.
    int failingQueries = 0;
    int queries = 0;
    int activations = 0;

private:
    void Later(std::function<void()> action);
    void SignIn(const std::vector<std::string>& permissions);
    GraphResult Answer(const GraphRequest& request);

    bool isInitialized = false;
    std::optional<AccessToken> token;
};

} // namespace StandIns
