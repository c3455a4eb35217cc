#pragma once

#include "standins/sdk/runtime/Boundary.h"
#include "standins/sdk/runtime/Host.h"

namespace StandIns::Corvel {

/// Broadcasts named notifications to the game's listeners.
class NotificationCenter {
public:
    using Listener = Callback<CText, CText>;

    void Register(const std::string& name, const std::shared_ptr<Listener>& listener);
    void Unregister(const std::shared_ptr<Listener>& listener);

    void Post(const std::string& name, const Json& userData = Json::object());
    /// For news that must not be missed: whoever registers for it later is told too.
    void PostLasting(const std::string& name, const Json& userData);

private:
    std::vector<std::pair<std::string, std::shared_ptr<Listener>>> registrations;
    TextMap lasting;
};

} // namespace StandIns::Corvel
