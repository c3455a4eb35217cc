#include "standins/social/SocialSdk.h"

#include "engine/assets/Resources.h"
#include "engine/core/Json.h"
#include "engine/crypto/Crypto.h"
#include "engine/io/ProtectedStore.h"
#include "engine/io/Settings.h"
#include "engine/util/MainThread.h"
#include "standins/social/AccessTokens.h"

namespace StandIns {
namespace {

using Engine::Json;

constexpr const char* KEPT_LOGIN = "SocialSdkLogin";

/// Everyone in it is a friend of everyone else.
Json SampleAccounts()
{
    return Engine::ParseJson(Engine::Resources::Library().FilesEndingIn("SampleAccounts.json").at(0)->read());
}

std::optional<Tessarine::IFacebookSdk::AccessToken> KeptLogin()
{
    const std::optional<Json> kept = Engine::TryParseJson(Engine::ProtectedStore::Get(KEPT_LOGIN).value_or(""));
    if (!kept || !kept->contains("token")) {
        return std::nullopt;
    }
    return Tessarine::IFacebookSdk::AccessToken{kept->at("token"), kept->at("user"), kept->at("permissions")};
}

} // namespace

SocialSdk::SocialSdk()
{
    Install(this);
}

SocialSdk::~SocialSdk()
{
    Install(nullptr);
}

void SocialSdk::Later(std::function<void()> action)
{
    Engine::MainThread::Post([life = Life(), action = std::move(action)] {
        if (life.IsAlive()) {
            action();
        }
    });
}

void SocialSdk::Init(const std::string& /*appId*/, std::function<void()> onComplete)
{
    Later([this, onComplete = std::move(onComplete)] {
        isInitialized = true;
        token = KeptLogin();
        onComplete();
    });
}

void SocialSdk::LogInWithReadPermissions(std::vector<std::string> permissions, std::function<void()> onAnswer)
{
    Later([this, permissions = std::move(permissions), onAnswer = std::move(onAnswer)] {
        if (!refusesLogin) {
            SignIn(permissions);
        }
        onAnswer();
    });
}

void SocialSdk::SignIn(const std::vector<std::string>& permissions)
{
    if (!token) {
        const std::string account = Engine::Settings::Get("social.account");
        token = {AccessTokens::Issue(account), account, {}};
    }
    for (const std::string& permission : permissions) {
        if (std::ranges::count(token->permissions, permission) == 0) {
            token->permissions.push_back(permission);
        }
    }
    const Json kept{{"token", token->text}, {"user", token->userId}, {"permissions", token->permissions}};
    Engine::ProtectedStore::Set(KEPT_LOGIN, Engine::ToText(kept));
}

void SocialSdk::CanvasPay(const std::string& /*productUrl*/, const std::string& /*action*/, int quantity,
                          std::function<void(const GraphResult&)> onResult)
{
    const std::string ending = Engine::Settings::Get("social.payment");
    GraphResult result;
    if (ending == "cancel") {
        result.rawResult = R"({"status":"cancelled"})";
    } else if (ending == "error") {
        result.error = "The payment could not be made";
    } else {
        const Engine::Json response{{"payment_id", Engine::Crypto::NewGuid()}, {"quantity", quantity}};
        result.rawResult = Engine::ToText(Engine::Json{{"status", "completed"}, {"response", response}});
    }
    Later(std::bind_front(std::move(onResult), result));
}

void SocialSdk::LogOut()
{
    token.reset();
    Engine::ProtectedStore::Remove(KEPT_LOGIN);
}

void SocialSdk::Query(const GraphRequest& request, std::function<void(const GraphResult&)> onResult)
{
    ++queries;
    Later(std::bind_front(std::move(onResult), Answer(request)));
}

SocialSdk::GraphResult SocialSdk::Answer(const GraphRequest& request)
{
    if (failingQueries > 0) {
        --failingQueries;
        return {.error = "The service is unavailable"};
    }
    if (!token) {
        return {.error = "An active access token must be used"};
    }
    Json me{{"id", token->userId}, {"name", "Guest"}, {"first_name", "Guest"}};
    Json friends = Json::array();
    for (const Json& account : SampleAccounts()) {
        (account["id"] == token->userId ? me : friends.emplace_back()) = account;
    }
    if (request.path == "/me") {
        return {.rawResult = Engine::ToText(me)};
    }
    if (request.path.starts_with("/me/friends")) {
        return {.rawResult = Engine::ToText({{"data", friends}})};
    }
    return {.error = "Unknown path " + request.path};
}

} // namespace StandIns
