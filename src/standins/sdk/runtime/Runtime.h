#pragma once

#include "standins/sdk/runtime/Store.h"

namespace StandIns::Corvel {

enum class NetworkStatus : int32_t { Unknown, None, Dead, Ok };

/// The SDK's log. Only what reaches the threshold is passed on.
struct LogState {
    int32_t threshold = 400;
    Callback<int32_t, CText, CText> forward;
};

/// Who the installation and the player are.
struct IdentityState {
    /// The authenticator that is logged in, and the backend id it has brought; both empty when there is none.
    std::string authenticator;
    std::string userId;
    std::string gamePlayerId;
    TextMap playerIds;
    /// Facts and addresses that the game has replaced.
    TextMap overrides;
};

/// The age check.
struct AgeState {
    /// The next check fails with this code, unless it is 0.
    int32_t failNextWith = 0;
};

/// How the push service was started.
struct PushState {
    int starts = 0;
    std::string alias;
    double dateOfBirth = 0;
    bool isSandbox = false;
    /// Empty while push is enabled.
    std::string disabledReason;
};

/// Local notifications that the SDK has been asked for. A desktop never shows them.
struct ReminderState {
    bool isEnabled = true;
    uint32_t badgeCount = 0;
    std::map<std::string, double> fireDates;
};

/// What the platform's store front promotes.
struct StoreFrontState {
    TextMap parameters;
    std::vector<std::string> order;
    std::map<std::string, int32_t> visibility;
    /// Asks the game whether a payment that the store front starts may go on. Call it on any thread, without the lock.
    std::function<int32_t(const std::string& sku)> askToPay;
};

/// Both tracking services. Nothing that they are given leaves the machine.
struct TrackingState {
    struct Event {
        std::string type;
        TextMap parameters;
    };

    /// The latest events that the game has logged, with or without consent.
    std::deque<Event> events;
    TextMap sessionValues;
    TextMap attributes;
    bool isPostEnabled = true;
    std::string sessionId = NewId();
    std::string gameSessionId = NewId();
    Callback<int32_t, CText> tracker;
};

/// Something that the SDK notes about its own working.
struct Operation {
    std::string type;
    double time = 0;
    std::string dictionary;
};

/// The latest operations of one type.
struct OperationList {
    int32_t limit = 100;
    std::deque<Operation> operations;
};

/// The link to one other service.
struct Connector {
    bool isConnected = false;
    TextMap parameters;
    std::vector<std::unique_ptr<Callback<int32_t>>> listeners;
};

/// Everything that the stand-in SDK knows during one run, shared by its four libraries. Entries change it at once,
/// under one lock; only their answers come later, from the Worker.
class Runtime {
public:
    /// Begins a run on that host, which must last until Stop. Any earlier run ends as if it had been killed.
    static void Start(const Host& host);
    static void Stop();

    explicit Runtime(const Host& host);

    NetworkStatus Status() const { return status; }
    bool IsOnline() const { return status == NetworkStatus::Ok; }
    /// The first time it is online, the installation gets its backend id.
    void SetStatus(NetworkStatus newStatus);

    std::string Fact(const std::string& key) const;
    std::string BackendId() const { return identity.userId.empty() ? Recall("anonymousId") : identity.userId; }

    /// Texts that last from run to run; empty until they are set.
    std::string Recall(const std::string& key) const { return TextAt(remembered, key); }
    void Remember(const std::string& key, const std::string& value);

    bool HasConsent() const { return Recall("consent") != "no"; }
    void SetConsent(bool isGiven) { Remember("consent", isGiven ? "yes" : "no"); }
    void Track(const std::string& type, const TextMap& parameters);

    void Log(int32_t level, CText title, const std::string& message) const;
    void NoteOperation(const std::string& type, const Json& dictionary);

    const Host& host;
    NotificationCenter notifications;
    Store store;
    Json configuration = Json::object();
    bool isSetUp = true;
    LogState log;
    IdentityState identity;
    AgeState age;
    PushState push;
    ReminderState reminders;
    StoreFrontState storeFront;
    TrackingState tracking;
    std::map<std::string, OperationList> operations;
    std::map<std::string, Connector> connectors;

private:
    NetworkStatus status = NetworkStatus::Unknown;
    Json remembered;
};

/// The runtime, locked for as long as this lives: `Sdk()->store.Refresh()`.
class Sdk {
public:
    Sdk();

    Runtime* operator->() const { return runtime; }

private:
    std::unique_lock<std::recursive_mutex> lock;
    Runtime* runtime;
};

} // namespace StandIns::Corvel
