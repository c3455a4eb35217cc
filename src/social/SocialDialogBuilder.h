#pragma once

#include <functional>
#include <memory>

#include "social/ISocial.h"

namespace Tessarine {

enum class SocialDialogType { None, Achievements, LeaderBoards, AchievementsAndLeaderBoards, AppRequest, MFS };
enum class SocialDialogAppearance { Default, PreferCustomDialog, OnlyCustomDialog, ForceSystemDialog };

using SocialDialogCallback = std::function<void(bool success, const std::string& text)>;

/// What ISocial::ShowUI is asked to show.
struct SocialDialogConfiguration {
    struct Configurations {
        SocialDialogType DialogType = SocialDialogType::None;
        SocialDialogAppearance DialogAppearance = SocialDialogAppearance::Default;
    };

    virtual ~SocialDialogConfiguration() = default;

    SocialNetwork network = SocialNetwork::Null;
    SocialDialogCallback callback;
    Configurations config;
};

struct FacebookAppRequestDialogConfiguration : SocialDialogConfiguration {
    std::optional<int> maxRecipients;
    std::vector<std::string> recipients;
    std::vector<std::string> suggests;
    std::string title;
    std::string message;
    std::string data;
    std::string objectID;

    /// It asks the recipients for something, instead of sending them something.
    bool isRequest = false;
};

/// For the two game services.
struct GameServiceDialogConfiguration : SocialDialogConfiguration {
    std::string identifier;
};

/// Gathers a dialog's settings, and builds the kind of configuration that its network and type need.
class SocialDialogBuilder {
public:
    SocialDialogBuilder& AddNetwork(SocialNetwork network);
    SocialDialogBuilder& AddIdentifer(std::string newIdentifier);
    SocialDialogBuilder& ConfigMessage(std::string title, std::string message, std::string objectID, bool isRequest);
    SocialDialogBuilder& AttachData(std::string data);
    SocialDialogBuilder& SetConfig(SocialDialogConfiguration::Configurations config);

    /// An empty list leaves the recipients as they were; the same goes for the suggestions.
    SocialDialogBuilder& ConfigRecipients(std::vector<std::string> recipients, std::optional<int> maxRecipients);
    SocialDialogBuilder& ConfigSuggestions(std::vector<std::string> ids);
    SocialDialogBuilder& WithHandler(SocialDialogCallback callback);

    std::unique_ptr<SocialDialogConfiguration> Build() const;

private:
    std::unique_ptr<SocialDialogConfiguration> BuildRequest() const;

    FacebookAppRequestDialogConfiguration settings;
    std::string identifier;
};

} // namespace Tessarine
