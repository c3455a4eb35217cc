#include "standins/sdk/runtime/Runtime.h"

#include <fmt/format.h>

namespace StandIns::Corvel {

namespace {

constexpr size_t TRACKED_EVENTS_KEPT = 200;

/// Until it is started, and after it is stopped, the SDK runs on a host that has nothing.
struct Process {
    std::recursive_mutex mutex;
    Host noHost;
    std::optional<Runtime> runtime{noHost};
};

Process& TheProcess()
{
    // Never destroyed, since objects of the SDK may be released by static destructors.
    static Process& process = *new Process;
    return process;
}

} // namespace

Sdk::Sdk() : lock(TheProcess().mutex), runtime(&*TheProcess().runtime) {}

void Runtime::Start(const Host& host)
{
    Worker::Instance().Stop();
    const std::lock_guard lock(TheProcess().mutex);
    TheProcess().runtime.emplace(host);
}

void Runtime::Stop()
{
    Start(TheProcess().noHost);
}

Runtime::Runtime(const Host& host) : host(host), store(host, notifications), remembered(host.Load("state")) {}

void Runtime::SetStatus(NetworkStatus newStatus)
{
    if (std::exchange(status, newStatus) == newStatus) {
        return;
    }
    notifications.Post("corvel.notification.networkStatusChange", {{"status", status}});
    if (IsOnline() && Recall("anonymousId").empty()) {
        Remember("deviceId", NewId());
        Remember("anonymousId", NewId());
        notifications.Post("corvel.tarquelidmanager.notification.anonymous_tarquel_id_changed");
    }
    store.SetOnline(IsOnline());
}

std::string Runtime::Fact(const std::string& key) const
{
    const auto replaced = identity.overrides.find(key);
    return replaced == identity.overrides.end() ? host.Fact(key) : replaced->second;
}

void Runtime::Remember(const std::string& key, const std::string& value)
{
    if (Recall(key) != value) {
        remembered[key] = value;
        host.Save("state", remembered);
    }
}

void Runtime::Track(const std::string& type, const TextMap& parameters)
{
    tracking.events.push_back({type, parameters});
    if (tracking.events.size() > TRACKED_EVENTS_KEPT) {
        tracking.events.pop_front();
    }
    if (HasConsent()) {
        NoteOperation("com.wub.corvel.trackingimpl.tarquel", {{"type", type}, {"parameters", parameters}});
    }
}

void Runtime::Log(int32_t level, CText title, const std::string& message) const
{
    if (level < log.threshold) {
        return;
    }
    host.Print(level, title ? fmt::format("{}: {}", title, message) : message);
    if (log.forward) {
        Worker::Instance().Post(
            [forward = log.forward, level, message, isTitled = title != nullptr, title = In(title)] {
                forward(level, isTitled ? title.c_str() : nullptr, message.c_str());
            });
    }
}

void Runtime::NoteOperation(const std::string& type, const Json& dictionary)
{
    auto& [limit, list] = operations[type];
    list.push_back({type, host.Now(), Print(dictionary)});
    if (std::ssize(list) == limit) {
        notifications.Post("corvel.notification.ot.eventthresholdwarning", {{"eventType", type}});
    }
    while (std::ssize(list) > limit) {
        list.pop_front();
    }
}

} // namespace StandIns::Corvel
