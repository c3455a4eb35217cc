#include "standins/server/Server.h"

#include "engine/time/Clock.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"
#include "standins/server/Services.h"

#include <httplib.h>

#include <atomic>
#include <thread>

namespace StandIns {

namespace {

constexpr const char* LOOPBACK = "127.0.0.1";
constexpr std::string_view FAULT_ROUTES = "/faults/";
constexpr std::size_t HISTORY_LENGTH = 100;
constexpr std::size_t LARGEST_REQUEST = 16 << 20;
constexpr int PAYLOAD_TOO_LARGE = 413;
/// A held answer occupies a thread, so there are more than the work itself needs.
constexpr std::size_t THREAD_COUNT = 16;

Request Translate(const httplib::Request& received)
{
    Request request{.method = received.method, .path = received.path, .body = received.body};
    request.query.insert(received.params.begin(), received.params.end());
    for (const auto& [name, value] : received.headers) {
        request.headers.emplace(Engine::Text::ToLower(name), value);
    }
    return request;
}

/// The library's own limit trusts the announced length, which a chunked or compressed body does not have.
bool ReadBody(const httplib::ContentReader& read, httplib::Request& request)
{
    const bool isWhole = read([&request](const char* bytes, std::size_t count) {
        request.body.append(bytes, count);
        return request.body.size() <= LARGEST_REQUEST;
    });
    if (isWhole && request.get_header_value("Content-Type").starts_with("application/x-www-form-urlencoded")) {
        httplib::detail::parse_query_text(request.body, request.params);
    }
    return isWhole;
}

/// Turns away, unread, the bodies that ReadBody would not get to count, and what a web page sends, since any page can
/// reach this machine's ports. Browsers name the origin of each post, which the game never does.
httplib::Server::HandlerResponse RefuseUnservedKinds(const httplib::Request& request, httplib::Response& reply)
{
    using enum httplib::Server::HandlerResponse;
    const bool isServed = request.method == "GET" || request.method == "POST";
    if (isServed && !request.is_multipart_form_data() && !request.has_header("Origin")) {
        return Unhandled;
    }
    reply.status = Response::BAD_REQUEST;
    return Handled;
}

/// Lets a restarted server take its port again, but never lets two share one.
void ReuseAddress(socket_t socket)
{
    const int yes = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
}

} // namespace

/// The socket and the threads of a running server.
class Server::Listener {
public:
    explicit Listener(Server& server)
    {
        const auto answer = [this, &server](const httplib::Request& request, httplib::Response& reply) {
            Send(server.Answer(Translate(request)), reply);
        };
        http.Get(".*", answer);
        http.Post(".*",
                  [answer](httplib::Request request, httplib::Response& reply, const httplib::ContentReader& read) {
                      if (ReadBody(read, request)) {
                          answer(request, reply);
                      } else {
                          reply.status = PAYLOAD_TOO_LARGE;
                      }
                  });
        http.set_pre_routing_handler(RefuseUnservedKinds);
        http.new_task_queue = [] { return new httplib::ThreadPool(THREAD_COUNT); };
        http.set_socket_options([this](socket_t opened) {
            ReuseAddress(opened);
            socket = opened;
        });
        http.set_tcp_nodelay(true);
        http.set_payload_max_length(LARGEST_REQUEST);
        // An idle connection would keep a thread, and hold up Stop.
        http.set_keep_alive_max_count(1);
        http.set_keep_alive_timeout(2);
    }

    ~Listener()
    {
        stopping = true;
        if (thread.joinable()) {
            http.stop();
            thread.join();
        }
    }

    /// The port that was taken.
    std::optional<int> Listen(int port)
    {
        const int bound = port == 0 ? http.bind_to_any_port(LOOPBACK) : (http.bind_to_port(LOOPBACK, port) ? port : -1);
        if (bound < 0) {
            return std::nullopt;
        }
        // The library lets only five clients queue. Any more would try again only after a second or longer.
        listen(socket, SOMAXCONN);
        thread = std::thread([this] {
            http.listen_after_bind();
            stopping = true;
        });
        // Stopping has no effect on a server that is not running yet.
        while (!http.is_running() && !stopping) {
            std::this_thread::yield();
        }
        return bound;
    }

private:
    void Send(const Outcome& outcome, httplib::Response& reply)
    {
        const Response& response = outcome.response;
        reply.status = response.status;
        if (outcome.delaySeconds <= 0) {
            reply.set_content(response.body, response.contentType);
            return;
        }
        // The headers go out at once and announce a stream, which tells a client on a simulated clock to let time pass.
        const double due = Engine::Clock::RealSeconds() + outcome.delaySeconds;
        const auto provide = [this, due, body = response.body](std::size_t, httplib::DataSink& sink) {
            return WaitUntil(due, sink) && Finish(body, sink);
        };
        reply.set_chunked_content_provider(response.contentType, provide);
    }

    /// False when the client or the server gave up first.
    bool WaitUntil(double due, httplib::DataSink& sink) const
    {
        while (Engine::Clock::RealSeconds() < due) {
            if (stopping || !sink.is_writable()) {
                return false;
            }
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return true;
    }

    static bool Finish(const std::string& body, httplib::DataSink& sink)
    {
        if (!body.empty()) {
            sink.write(body.data(), body.size());
        }
        sink.done();
        return true;
    }

    httplib::Server http;
    socket_t socket = INVALID_SOCKET;
    std::thread thread;
    std::atomic<bool> stopping = false;
};

Server::Server(std::string dataDirectory) : dataDirectory(std::move(dataDirectory))
{
    AddServices(*this);
    AddFaultRoutes();
}

Server::~Server() = default;

bool Server::Start(int wantedPort)
{
    Stop();
    listener = std::make_unique<Listener>(*this);
    const std::optional<int> bound = listener->Listen(wantedPort);
    port = bound.value_or(0);
    return bound.has_value();
}

void Server::Stop()
{
    listener.reset();
}

std::string Server::Url() const
{
    return fmt::format("http://{}:{}", LOOPBACK, port);
}

void Server::Get(std::string pattern, Handler handler)
{
    const std::lock_guard lock(mutex);
    routes.Get(std::move(pattern), std::move(handler));
}

void Server::Post(std::string pattern, Handler handler)
{
    const std::lock_guard lock(mutex);
    routes.Post(std::move(pattern), std::move(handler));
}

void Server::Fail(std::string pathPart, int status, int times)
{
    AddFault({.pathPart = std::move(pathPart), .times = times, .replacement = Response::Error(status)});
}

void Server::Garble(std::string pathPart, std::string text, int times)
{
    AddFault({.pathPart = std::move(pathPart), .times = times, .replacement = Response::Text(std::move(text))});
}

void Server::Delay(std::string pathPart, double seconds, int times)
{
    AddFault({.pathPart = std::move(pathPart), .times = times, .delaySeconds = seconds});
}

void Server::Hang(std::string pathPart, int times)
{
    constexpr double FOREVER = std::numeric_limits<double>::infinity();
    AddFault({.pathPart = std::move(pathPart), .times = times, .replacement = Response(), .delaySeconds = FOREVER});
}

void Server::Heal()
{
    const std::lock_guard lock(mutex);
    faults.clear();
}

std::vector<Request> Server::Requests(std::string_view pathPart) const
{
    const std::lock_guard lock(mutex);
    std::vector<Request> found;
    std::ranges::copy_if(history, std::back_inserter(found),
                         [pathPart](const Request& request) { return Engine::Text::Contains(request.path, pathPart); });
    return found;
}

Server::Outcome Server::Answer(const Request& request)
{
    const std::lock_guard lock(mutex);
    history.push_back(request);
    if (history.size() > HISTORY_LENGTH) {
        history.pop_front();
    }
    const Fault fault = request.path.starts_with(FAULT_ROUTES) ? Fault() : TakeFault(request.path);
    return {fault.replacement ? *fault.replacement : routes.Answer(request), fault.delaySeconds};
}

void Server::AddFault(Fault fault)
{
    const std::lock_guard lock(mutex);
    faults.insert(faults.begin(), std::move(fault));
}

Server::Fault Server::TakeFault(std::string_view path)
{
    for (Fault& fault : faults) {
        if (fault.times > 0 && Engine::Text::Contains(path, fault.pathPart)) {
            fault.times -= fault.times == ALWAYS ? 0 : 1;
            return fault;
        }
    }
    return {};
}

/// The same switches for a server in a process of its own, as in POST /faults/fail?path=/v1&status=503&times=2.
void Server::AddFaultRoutes()
{
    routes.Post(fmt::format("{}*", FAULT_ROUTES), [this](const Request& request) {
        using namespace Engine::Numbers;
        const std::string& kind = request.captures[0];
        const int times = ParseInt(request.Query("times")).value_or(ALWAYS);
        if (kind == "fail") {
            Fail(request.Query("path"), ParseInt(request.Query("status")).value_or(Response::INTERNAL_ERROR), times);
        } else if (kind == "delay") {
            Delay(request.Query("path"), ParseDouble(request.Query("seconds")).value_or(0), times);
        } else if (kind == "hang") {
            Hang(request.Query("path"), times);
        } else if (kind == "heal") {
            Heal();
        } else {
            return Response::Error(Response::NOT_FOUND);
        }
        return Response();
    });
}

} // namespace StandIns
