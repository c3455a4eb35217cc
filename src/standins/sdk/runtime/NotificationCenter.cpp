#include "standins/sdk/runtime/NotificationCenter.h"

namespace StandIns::Corvel {

void NotificationCenter::Register(const std::string& name, const std::shared_ptr<Listener>& listener)
{
    if (std::ranges::count(registrations, std::pair(name, listener)) > 0) {
        return;
    }
    registrations.emplace_back(name, listener);
    if (lasting.contains(name)) {
        Answer(*listener, name, lasting[name]);
    }
}

void NotificationCenter::Unregister(const std::shared_ptr<Listener>& listener)
{
    std::erase_if(registrations, [&](const auto& registration) { return registration.second == listener; });
}

void NotificationCenter::Post(const std::string& name, const Json& userData)
{
    for (const auto& [wanted, listener] : registrations) {
        if (wanted == name) {
            Answer(*listener, name, Print(userData));
        }
    }
}

void NotificationCenter::PostLasting(const std::string& name, const Json& userData)
{
    lasting[name] = Print(userData);
    Post(name, userData);
}

} // namespace StandIns::Corvel
