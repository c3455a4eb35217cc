#pragma once

#include "engine/core/JsonFwd.h"

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace StandIns {

/// What a client asked for.
struct Request {
    std::string method;
    /// Unescaped, without the query.
    std::string path;
    std::map<std::string, std::string> query;
    /// Names are in lower case.
    std::map<std::string, std::string> headers;
    std::string body;
    /// What each "*" of the route's pattern matched.
    std::vector<std::string> captures;

    /// Empty when absent.
    std::string Query(const std::string& name) const;
    /// A malformed body, like any JSON error in a handler, is answered with status 400.
    Engine::Json BodyAsJson() const;
};

/// What a handler answers.
struct Response {
    static constexpr int OK = 200;
    static constexpr int BAD_REQUEST = 400;
    static constexpr int NOT_FOUND = 404;
    static constexpr int INTERNAL_ERROR = 500;

    int status = OK;
    std::string body;
    std::string contentType = "text/plain";

    static Response Text(std::string text);
    static Response Json(const Engine::Json& value);
    static Response Error(int status, std::string message = {});
    /// The file `name` below `directory`; 404 when it is not there or the name leads elsewhere.
    static Response File(const std::string& directory, const std::string& name);
};

using Handler = std::function<Response(const Request&)>;

/// Which handler answers which request. In a pattern "*" matches any text, as little as it can. The last route added
/// is tried first, so a test can put its own in front of a service's.
class Routes {
public:
    void Get(std::string pattern, Handler handler);
    void Post(std::string pattern, Handler handler);

    Response Answer(Request request) const;

private:
    struct Route {
        std::string method;
        std::string pattern;
        Handler handler;
    };

    std::vector<Route> routes;
};

/// One of the back ends that the game talks to. List it in Services.cpp. Handlers run off the main thread but one at
/// a time, so a service needs no lock of its own.
class Service {
public:
    virtual ~Service() = default;

    virtual void AddRoutes(Routes& routes) = 0;
};

} // namespace StandIns
