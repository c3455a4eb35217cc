#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace Tessarine {

/// What the game needs of the social network's SDK. Callbacks come on the main thread, on a later frame.
class IFacebookSdk {
public:
    struct AccessToken {
        std::string text;
        std::string userId;
        std::vector<std::string> permissions;
    };

    struct GraphRequest {
        enum class Method { GET, POST, DELETE };

        std::string path;
        Method method = Method::GET;
        std::map<std::string, std::string> formData;
    };

    struct GraphResult {
        /// Empty on success.
        std::string error;
        std::string rawResult;

        /// The player has closed a dialog.
        bool cancelled = false;
    };

    /// A link of the network's own with which the game was opened. Its address is empty when there was none.
    struct AppLink {
        std::string url;
        std::string targetUrl;
        std::string ref;
        std::map<std::string, std::string> extras;
    };

    /// A dialog that sends the recipients an object, or asks them for it.
    struct ActionRequest {
        enum class Type { SEND, ASKFOR };

        std::string message;
        Type type = Type::SEND;
        std::string objectId;
        std::vector<std::string> recipients;
        std::string data;
        std::string title;
    };

    /// A dialog in which the player picks the recipients among the friends who pass the filters.
    struct FilteredRequest {
        std::string message;
        std::vector<std::string> recipients;
        std::vector<std::string> filters;
        std::vector<std::string> excludedIds;
        int maxRecipients = 0;
        std::string data;
        std::string title;
    };

    using ResultCallback = std::function<void(const GraphResult&)>;

    virtual ~IFacebookSdk() = default;

    /// The SDK that the launcher has installed. Throws when there is none.
    static IFacebookSdk& Get();
    static void Install(IFacebookSdk* sdk);

    virtual void Init(const std::string& appId, std::function<void()> onComplete) = 0;
    virtual bool IsInitialized() const = 0;

    /// Announces a launch of the game.
    virtual void ActivateApp() = 0;
    virtual void GetAppLink(std::function<void(const AppLink&)> onResult) = 0;

    /// Afterwards there is a current token, unless the player refused or the login failed.
    virtual void LogInWithReadPermissions(std::vector<std::string> permissions, std::function<void()> onAnswer) = 0;
    virtual void LogOut() = 0;

    /// Nothing while nobody is logged in.
    virtual const std::optional<AccessToken>& CurrentAccessToken() const = 0;

    /// Lets the player pay for the product at that address. The answer has a "status", and a "response" with the
    /// "payment_id".
    virtual void CanvasPay(const std::string& productUrl, const std::string& action, int quantity,
                           std::function<void(const GraphResult&)> onResult) = 0;

    virtual void Query(const GraphRequest& request, ResultCallback onResult) = 0;
    virtual void AppRequest(const ActionRequest& request, ResultCallback onResult) = 0;
    virtual void AppRequest(const FilteredRequest& request, ResultCallback onResult) = 0;
};

} // namespace Tessarine
