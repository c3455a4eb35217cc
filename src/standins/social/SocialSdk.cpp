#include "standins/social/SocialSdk.h"

#include "engine/core/Json.h"
#include "engine/crypto/Crypto.h"
#include "engine/io/ProtectedStore.h"
#include "engine/io/Settings.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/util/MainThread.h"
#include "engine/util/Text.h"
#include "standins/phone/PaymentSheet.h"
#include "standins/phone/Phone.h"
#include "standins/phone/SystemStrings.h"

namespace StandIns {
namespace {

using Engine::Json;
using Engine::Settings;
using GraphResult = Tessarine::IFacebookSdk::GraphResult;

constexpr const char* KEPT_LOGIN = "SocialSdkLogin";
constexpr double TIMEOUT_SECONDS = 15;
/// All of the network's people pay in it.
constexpr const char* CURRENCY = "USD";
constexpr float NOTICE_SECONDS = 3;

std::optional<Tessarine::IFacebookSdk::AccessToken> KeptLogin()
{
    const std::optional<Json> kept = Engine::TryParseJson(Engine::ProtectedStore::Get(KEPT_LOGIN).value_or(""));
    if (!kept || !kept->contains("token")) {
        return std::nullopt;
    }
    return Tessarine::IFacebookSdk::AccessToken{kept->at("token"), kept->at("user"), kept->at("permissions")};
}

/// Null unless the answer is an object with that member.
Json MemberOf(const GraphResult& result, const char* name)
{
    const Json answer = Engine::TryParseJson(result.rawResult).value_or(Json());
    return answer.contains(name) ? answer[name] : Json();
}

/// A banner with the names in the answer: all that shows of a login, and of a dialog whose request has reached them.
void ShowNotice(const std::string& title, const GraphResult& result)
{
    static Engine::Handle<Engine::SceneObject> notice;
    std::vector<std::string> names;
    for (const Json& name : MemberOf(result, "names")) {
        names.push_back(name.is_string() ? name.get<std::string>() : "");
    }
    Destroy(notice);
    notice = Instantiate(Engine::LoadTemplate(names.empty() ? "SocialSdkFailure" : "SocialSdkNotice"));
    notice->FindDescendant("Heading")->Find<Engine::Label>()->SetText(title);
    if (!names.empty()) {
        notice->FindDescendant("Detail")->Find<Engine::Label>()->SetText(Engine::Text::Join(names, ", "));
    }
    // A login can start the map anew.
    notice->KeepAcrossScenes();
    Destroy(notice, NOTICE_SECONDS);
}

} // namespace

SocialSdk::SocialSdk(Phone& phone) : phone(phone)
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

/// Posts the form, or without one gets the path.
void SocialSdk::Call(const std::string& path, const Json& form, ResultCallback onResult)
{
    Engine::HttpOptions options{.url = Settings::Get("social.url") + path, .timeoutSeconds = TIMEOUT_SECONDS};
    if (!form.is_null()) {
        options.method = "POST";
        options.body = Engine::ToText(form);
        options.headers.emplace_back("Content-Type", "application/json");
    }
    if (token) {
        options.headers.emplace_back("Authorization", fmt::format("Bearer {}:{}", token->userId, token->text));
    }
    Send(std::move(options), std::move(onResult));
}

void SocialSdk::Send(Engine::HttpOptions options, ResultCallback onResult)
{
    if (!phone.Network().IsOnline()) {
        Later(std::bind_front(std::move(onResult), GraphResult{.error = "The phone is offline"}));
        return;
    }
    Engine::Http::Send(std::move(options), [life = Life(), onResult](const Engine::HttpResponse& response) {
        if (life.IsAlive()) {
            onResult({.error = response.error, .rawResult = response.body});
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
    if (refusesLogin) {
        Later(std::move(onAnswer));
        return;
    }
    AccessToken login = token.value_or(AccessToken{.userId = Settings::Get("social.account")});
    for (const std::string& permission : permissions) {
        const bool isWithheld = !token && permission == Settings::Get("social.withhold");
        if (!isWithheld && std::ranges::count(login.permissions, permission) == 0) {
            login.permissions.push_back(permission);
        }
    }
    const auto onResult = [this, login, onAnswer, logOutsBefore = logOuts](const GraphResult& result) {
        if (logOuts != logOutsBefore) {
            return;
        }
        if (const Json text = MemberOf(result, "token"); text.is_string()) {
            if (!token) {
                ShowNotice(SystemString("logged_in_title", phone.Locale().Language()), result);
            }
            KeepLogin({text, login.userId, login.permissions});
        }
        onAnswer();
    };
    Call("/login", {{"account", login.userId}, {"permissions", login.permissions}}, onResult);
}

void SocialSdk::KeepLogin(AccessToken login)
{
    const Json kept{{"token", login.text}, {"user", login.userId}, {"permissions", login.permissions}};
    Engine::ProtectedStore::Set(KEPT_LOGIN, Engine::ToText(kept));
    token = std::move(login);
}

void SocialSdk::CanvasPay(const std::string& productUrl, const std::string& /*action*/, int quantity,
                          std::function<void(const GraphResult&)> onResult)
{
    const auto decide = [quantity, onResult](bool isPaying) {
        const Json response{{"payment_id", Engine::Crypto::NewGuid()}, {"quantity", quantity}};
        const Json paid{{"status", "completed"}, {"response", response}};
        onResult({.rawResult = Engine::ToText(isPaying ? paid : Json{{"status", "cancelled"}})});
    };
    const std::string& language = phone.Locale().Language();
    const auto ask = [decide, language, onResult](const GraphResult& product) {
        const Json title = MemberOf(product, "title");
        const Json prices = MemberOf(product, "listing");
        if (title.is_string() && prices.contains(CURRENCY)) {
            PaymentSheet::Ask(title, prices.at(CURRENCY), language, decide);
        } else {
            onResult({.error = "The payment could not be made"});
        }
    };
    Send({.url = productUrl + "?language=" + language, .timeoutSeconds = TIMEOUT_SECONDS}, ask);
}

void SocialSdk::LogOut()
{
    ++logOuts;
    token.reset();
    Engine::ProtectedStore::Remove(KEPT_LOGIN);
}

void SocialSdk::Query(const GraphRequest& request, ResultCallback onResult)
{
    ++queries;
    const std::string path = "/graph/" + Engine::Text::TrimStart(request.path, "/");
    if (failingQueries > 0) {
        --failingQueries;
        Later(std::bind_front(std::move(onResult), GraphResult{.error = "The service is unavailable"}));
    } else if (request.method == GraphRequest::Method::GET) {
        Call(path, Json(), std::move(onResult));
    } else {
        const bool isDeletion = request.method == GraphRequest::Method::DELETE;
        Call(isDeletion ? path + "/delete" : path, Json(request.formData), std::move(onResult));
    }
}

void SocialSdk::AppRequest(const ActionRequest& request, ResultCallback onResult)
{
    std::vector<std::string> recipients = request.recipients;
    if (Settings::Get("social.dialog") == "first" && !recipients.empty()) {
        recipients.resize(1);
    }
    RunDialog("/graph/apprequests", request.title, {{"to", recipients}, {"data", request.data}}, std::move(onResult));
}

void SocialSdk::AppRequest(const FilteredRequest& request, ResultCallback onResult)
{
    // Its heading is the network's own: the game passes one text for all languages.
    const std::string title = SystemString("invite_friends_title", phone.Locale().Language());
    RunDialog("/graph/invitations", title, {{"message", request.message}}, std::move(onResult));
}

void SocialSdk::RunDialog(const std::string& path, const std::string& title, const Json& form, ResultCallback onResult)
{
    const auto finish = [title, onResult = std::move(onResult)](const GraphResult& result) {
        if (!result.cancelled) {
            ShowNotice(title, result);
        }
        onResult(result);
    };
    const std::string ending = Settings::Get("social.dialog");
    if (ending == "cancel") {
        Later(std::bind_front(finish, GraphResult{.rawResult = R"({"cancelled":true})", .cancelled = true}));
    } else if (ending == "error") {
        Later(std::bind_front(finish, GraphResult{.error = "The dialog could not be shown"}));
    } else {
        Call(path, form, finish);
    }
}

} // namespace StandIns
