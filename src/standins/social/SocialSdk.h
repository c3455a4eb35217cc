#pragma once

#include "engine/core/Handle.h"
#include "engine/core/JsonFwd.h"
#include "engine/net/Http.h"
#include "social/IFacebookSdk.h"

namespace StandIns {

class Phone;

/// Plays the social network's SDK, as a client of the server's SocialService. It installs itself for as long as it
/// lives. Only before a payment does it ask the player; elsewhere settings give the answers.
///
/// - "social.account": who logs in. A login lasts across runs.
/// - "social.withhold": a permission that is refused at the login, and granted when it is asked for again.
/// - "social.dialog": how a request dialog ends: "send", "cancel", "error", or "first" to reach one friend only.
class SocialSdk : public Tessarine::IFacebookSdk, public Engine::Tracked {
public:
    explicit SocialSdk(Phone& phone);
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
    /// Asks as the phone's store does, by the PaymentSheet.
    void CanvasPay(const std::string& productUrl, const std::string& action, int quantity,
                   std::function<void(const GraphResult&)> onResult) override;
    void Query(const GraphRequest& request, ResultCallback onResult) override;
    void AppRequest(const ActionRequest& request, ResultCallback onResult) override;
    void AppRequest(const FilteredRequest& request, ResultCallback onResult) override;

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
    void Call(const std::string& path, const Engine::Json& form, ResultCallback onResult);
    void Send(Engine::HttpOptions options, ResultCallback onResult);
    void RunDialog(const std::string& path, const std::string& title, const Engine::Json& form,
                   ResultCallback onResult);
    void KeepLogin(AccessToken login);

    Phone& phone;
    bool isInitialized = false;
    std::optional<AccessToken> token;
    int logOuts = 0;
};

} // namespace StandIns
