/*
 * Collects a dialog's settings through chained calls and turns them into the configuration type
 * that suits the network. All settings are gathered in the Facebook type, which has the most
 * fields, and Build copies over what the chosen type can hold. Build leaves the builder as it was,
 * so it can be called again.
 */
#include "social/SocialDialogBuilder.h"

namespace Tessarine::SocialDialogBuilder {

namespace {

template <class Dialog>
std::unique_ptr<Dialog> WithIdentifier(const SocialDialogConfiguration& common, const std::string& identifier)
{
    auto dialog = std::make_unique<Dialog>();
    // The assignment through the base copies just the network, the callback and the choice of
    // dialog. The identifier is not among them and is set separately.
    static_cast<SocialDialogConfiguration&>(*dialog) = common;
    dialog->identifier = identifier;
    return dialog;
}

} // namespace

Builder& Builder::AddNetwork(SocialNetwork network)
{
    settings.network = network;
    return *this;
}

Builder& Builder::AddIdentifer(std::string newIdentifier)
{
    identifier = std::move(newIdentifier);
    return *this;
}

Builder& Builder::ConfigMessage(std::string title, std::string message, std::string objectID, bool isRequest)
{
    settings.title = std::move(title);
    settings.message = std::move(message);
    settings.objectID = std::move(objectID);
    settings.isRequest = isRequest;
    return *this;
}

Builder& Builder::AttachData(std::string data)
{
    settings.data = std::move(data);
    return *this;
}

Builder& Builder::SetConfig(Configurations config)
{
    settings.config = config;
    return *this;
}

Builder& Builder::ConfigRecipients(std::vector<std::string> recipients, std::optional<int> maxRecipients)
{
    // Only the list is guarded: the maximum below is replaced in each call, and passing none
    // clears an earlier one.
    if (!recipients.empty()) {
        settings.recipients = std::move(recipients);
    }
    settings.maxRecipients = maxRecipients;
    return *this;
}

Builder& Builder::ConfigSuggestions(std::vector<std::string> ids)
{
    if (!ids.empty()) {
        settings.suggests = std::move(ids);
    }
    return *this;
}

Builder& Builder::WithHandler(SocialDialogCallback callback)
{
    settings.callback = std::move(callback);
    return *this;
}

std::unique_ptr<SocialDialogConfiguration> Builder::Build() const
{
    const SocialDialogType type = settings.config.DialogType;
    // The type matters for Facebook alone. Its other dialogs, such as achievements, fall through
    // to the plain configuration at the end.
    if (settings.network == SocialNetwork::Facebook &&
        (type == SocialDialogType::AppRequest || type == SocialDialogType::MFS)) {
        return BuildRequest();
    }
    if (settings.network == SocialNetwork::GoogleGameService) {
        return WithIdentifier<GooglePlayDialogConfiguration>(settings, identifier);
    }
    if (settings.network == SocialNetwork::AppleGameCenter) {
        return WithIdentifier<GameCenterDialogConfiguration>(settings, identifier);
    }
    // This copies the base part only, so the title, message, recipients and identifier are left
    // out.
    return std::make_unique<SocialDialogConfiguration>(settings);
}

std::unique_ptr<SocialDialogConfiguration> Builder::BuildRequest() const
{
    // The lists are cleared in this copy, not in the builder's own settings.
    auto dialog = std::make_unique<FacebookAppRequestDialogConfiguration>(settings);
    // A direct request goes to named recipients, so suggestions have no place in it. In the other
    // kind, MFS, the suggestions stay and the recipients go, and it is never a request for
    // something, even if ConfigMessage said so.
    if (settings.config.DialogType == SocialDialogType::AppRequest) {
        dialog->suggests.clear();
    } else {
        dialog->recipients.clear();
        dialog->isRequest = false;
    }
    return dialog;
}

} // namespace Tessarine::SocialDialogBuilder
