#pragma once

#include <functional>
#include <memory>

#include "social/ISocial.h"

namespace Tessarine {

enum class SocialDialogType { None, Achievements, LeaderBoards, AchievementsAndLeaderBoards, AppRequest, MFS };
enum class SocialDialogAppearance { Default, PreferCustomDialog, OnlyCustomDialog, ForceSystemDialog };

using SocialDialogCallback = std::function<void(bool success, const std::optional<std::string>& text)>;

namespace SocialDialogBuilder {

/// Which of a network's dialogs is wanted, and in what form.
struct Configurations {
    SocialDialogType DialogType = SocialDialogType::None;
    SocialDialogAppearance DialogAppearance = SocialDialogAppearance::Default;
};

} // namespace SocialDialogBuilder

/// What ISocial::ShowUI is asked to show.
struct SocialDialogConfiguration {
    virtual ~SocialDialogConfiguration() = default;

    SocialNetwork network = SocialNetwork::Null;
    SocialDialogCallback callback;
    SocialDialogBuilder::Configurations config;
};

/// A gift, or a request for one, to friends.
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

/// An achievement or a leaderboard of Game Center.
struct GameCenterDialogConfiguration : SocialDialogConfiguration {
    std::string identifier;
};

/// An achievement or a leaderboard of Google Play.
struct GooglePlayDialogConfiguration : SocialDialogConfiguration {
    std::string identifier;
};

namespace SocialDialogBuilder {

/// Gathers a dialog's settings, and builds the kind of configuration that its network and type need.
class Builder {
public:
    Builder& AddNetwork(SocialNetwork network);
    Builder& AddIdentifer(std::string newIdentifier);
    Builder& ConfigMessage(std::string title, std::string message, std::string objectID, bool isRequest);
    Builder& AttachData(std::string data);
    Builder& SetConfig(Configurations config);

    /// An empty list leaves the recipients as they were; the same goes for the suggestions.
    Builder& ConfigRecipients(std::vector<std::string> recipients, std::optional<int> maxRecipients);
    Builder& ConfigSuggestions(std::vector<std::string> ids);
    Builder& WithHandler(SocialDialogCallback callback);

    std::unique_ptr<SocialDialogConfiguration> Build() const;

private:
    std::unique_ptr<SocialDialogConfiguration> BuildRequest() const;

    FacebookAppRequestDialogConfiguration settings;
    std::string identifier;
};

} // namespace SocialDialogBuilder

} // namespace Tessarine
