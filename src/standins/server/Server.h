#pragma once

#include "standins/server/Service.h"

#include <deque>
#include <limits>
#include <memory>
#include <mutex>
#include <optional>

namespace StandIns {

/// Stands in for every back end of the game: one HTTP server on loopback, answering on threads of its own.
class Server {
public:
    static constexpr int ALWAYS = std::numeric_limits<int>::max();

    /// Has every service of Services.cpp. They keep their data below the folder.
    explicit Server(std::string dataDirectory);
    ~Server();

    /// Port 0 takes a free one. False when the port is in use.
    bool Start(int port = 0);
    void Stop();
    int Port() const { return port; }
    /// "http://127.0.0.1:<port>".
    std::string Url() const;
    const std::string& DataDirectory() const { return dataDirectory; }

    template <class Kind, class... Args>
    Kind& Add(Args&&... arguments)
    {
        const std::lock_guard lock(mutex);
        services.push_back(std::make_unique<Kind>(std::forward<Args>(arguments)...));
        services.back()->AddRoutes(routes);
        return static_cast<Kind&>(*services.back());
    }

    /// For a test to look into a service between requests. Null when there is none of that kind.
    template <class Kind>
    Kind* Find()
    {
        const std::lock_guard lock(mutex);
        for (const auto& service : services) {
            if (auto* found = dynamic_cast<Kind*>(service.get())) {
                return found;
            }
        }
        return nullptr;
    }

    /// Adds a route in front of the services' own.
    void Get(std::string pattern, Handler handler);
    void Post(std::string pattern, Handler handler);

    // A fault strikes the next `times` requests whose path contains `pathPart`. The newest fault that fits counts.

    /// Answers with an error, and the service sees nothing.
    void Fail(std::string pathPart, int status = 500, int times = ALWAYS);
    /// Answers with this text as if all were well, and the service sees nothing.
    void Garble(std::string pathPart, std::string text, int times = ALWAYS);
    /// The service acts at once, but its answer is held back for this long on Engine::Clock.
    void Delay(std::string pathPart, double seconds, int times = ALWAYS);
    /// Never answers, and the service sees nothing.
    void Hang(std::string pathPart, int times = ALWAYS);
    /// Removes every fault.
    void Heal();

    /// The latest requests whose path contains `pathPart`, oldest first.
    std::vector<Request> Requests(std::string_view pathPart = {}) const;

private:
    class Listener;

    struct Fault {
        std::string pathPart;
        int times = ALWAYS;
        std::optional<Response> replacement;
        double delaySeconds = 0;
    };

    struct Outcome {
        Response response;
        double delaySeconds = 0;
    };

    Outcome Answer(const Request& request);
    void AddFault(Fault fault);
    Fault TakeFault(std::string_view path);
    void AddFaultRoutes();

    std::string dataDirectory;
    int port = 0;
    mutable std::recursive_mutex mutex;
    std::vector<std::unique_ptr<Service>> services;
    Routes routes;
    std::vector<Fault> faults;
    std::deque<Request> history;
    std::unique_ptr<Listener> listener;
};

} // namespace StandIns
