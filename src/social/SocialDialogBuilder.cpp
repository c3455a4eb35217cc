#include "social/SocialDialogBuilder.h"

namespace Tessarine {

SocialDialogBuilder& SocialDialogBuilder::AddNetwork(SocialNetwork network)
{
    settings.network = network;
    return *this;
}

SocialDialogBuilder& SocialDialogBuilder::AddIdentifer(std::string newIdentifier)
{
    identifier = std::move(newIdentifier);
    return *this;
}

SocialDialogBuilder& SocialDialogBuilder::ConfigMessage(std::string title, std::string message, std::string objectID,
                                                        bool isRequest)
{
    settings.title = std::move(title);
    settings.message = std::move(message);
    settings.objectID = std::move(objectID);
    settings.isRequest = isRequest;
    return *this;
}

SocialDialogBuilder& SocialDialogBuilder::AttachData(std::string data)
{
    settings.data = std::move(data);
    return *this;
}

SocialDialogBuilder& SocialDialogBuilder::SetConfig(SocialDialogConfiguration::Configurations config)
{
    settings.config = config;
    return *this;
}

SocialDialogBuilder& SocialDialogBuilder::ConfigRecipients(std::vector<std::string> recipients,
                                                           std::optional<int> maxRecipients)
{
    if (!recipients.empty()) {
        settings.recipients = std::move(recipients);
    }
    settings.maxRecipients = maxRecipients;
    return *this;
}

SocialDialogBuilder& SocialDialogBuilder::ConfigSuggestions(std::vector<std::string> ids)
{
    if (!ids.empty()) {
        settings.suggests = std::move(ids);
    }
    return *this;
}

SocialDialogBuilder& SocialDialogBuilder::WithHandler(SocialDialogCallback callback)
{
    settings.callback = std::move(callback);
    return *this;
}

std::unique_ptr<SocialDialogConfiguration> SocialDialogBuilder::Build() const
{
    const SocialDialogType type = settings.config.DialogType;
    if (settings.network == SocialNetwork::Facebook &&
        (type == SocialDialogType::AppRequest || type == SocialDialogType::MFS)) {
        return BuildRequest();
    }
    const SocialDialogConfiguration& common = settings;
    if (settings.network == SocialNetwork::GoogleGameService || settings.network == SocialNetwork::AppleGameCenter) {
        auto dialog = std::make_unique<GameServiceDialogConfiguration>();
        static_cast<SocialDialogConfiguration&>(*dialog) = common;
        dialog->identifier = identifier;
        return dialog;
    }
    return std::make_unique<SocialDialogConfiguration>(common);
}

std::unique_ptr<SocialDialogConfiguration> SocialDialogBuilder::BuildRequest() const
{
    auto dialog = std::make_unique<FacebookAppRequestDialogConfiguration>(settings);
    if (settings.config.DialogType == SocialDialogType::AppRequest) {
        dialog->suggests.clear();
    } else {
        dialog->recipients.clear();
        dialog->isRequest = false;
    }
    return dialog;
}

} // namespace Tessarine
