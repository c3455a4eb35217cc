/*
 * Picks a handler for a request by method and path, and turns whatever the handler does into a
 * response. Routes::Answer walks the routes from the newest, Match cuts the path into captures,
 * and Run calls the handler and maps its exceptions to a status. Handlers can therefore read a
 * body with BodyAsJson and simply let a failure escape.
 */
#include "standins/server/Service.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/util/Text.h"

namespace StandIns {

namespace {

/// A request that cannot be understood.
struct MalformedRequest : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// What each "*" matched, or nothing when the path does not fit the pattern.
std::optional<std::vector<std::string>> Match(std::string_view pattern, std::string_view path)
{
    const std::vector<std::string> literals = Engine::Text::Split(pattern, '*');
    if (!path.starts_with(literals.front())) {
        return std::nullopt;
    }
    path.remove_prefix(literals.front().size());

    std::vector<std::string> captures;
    for (std::size_t index = 1; index < literals.size(); ++index) {
        const std::string& literal = literals[index];
        // The last literal is sought from the end, because it has to finish the path. With find,
        // "*.json" would stop at the first ".json" of "a.json.json" and leave a rest that spoils
        // the match.
        const std::size_t start = index + 1 == literals.size() ? path.rfind(literal) : path.find(literal);
        if (start == std::string_view::npos) {
            return std::nullopt;
        }
        captures.emplace_back(path.substr(0, start));
        path.remove_prefix(start + literal.size());
    }
    // A match has one capture for each star, so a handler may index them by its own pattern.
    // Without a star the path must equal the pattern.
    return path.empty() ? std::optional(captures) : std::nullopt;
}

std::string ContentTypeOf(std::string_view name)
{
    constexpr std::pair<std::string_view, std::string_view> TYPES[] = {
        {".json", "application/json"}, {".txt", "text/plain"},    {".html", "text/html"},
        {".png", "image/png"},         {".svg", "image/svg+xml"},
    };
    for (const auto& [extension, type] : TYPES) {
        if (name.ends_with(extension)) {
            return std::string(type);
        }
    }
    return "application/octet-stream";
}

Response Run(const Handler& handler, const Request& request)
{
    // The order of the catches matters: MalformedRequest is also a std::exception and would
    // otherwise end as status 500. The client is told the reason for a 400, while the details of a
    // 500 go only to the log.
    try {
        return handler(request);
    } catch (const MalformedRequest& failure) {
        return Response::Error(Response::BAD_REQUEST, failure.what());
    } catch (const Engine::Json::exception& failure) {
        return Response::Error(Response::BAD_REQUEST, failure.what());
    } catch (const std::exception& failure) {
        Engine::Log::Error("The server failed to answer {}: {}", request.path, failure.what());
        return Response::Error(Response::INTERNAL_ERROR);
    }
}

} // namespace

std::string Request::Query(const std::string& name) const
{
    const auto found = query.find(name);
    // A parameter given without a value looks the same as an absent one.
    return found == query.end() ? "" : found->second;
}

Engine::Json Request::BodyAsJson() const
{
    std::optional<Engine::Json> value = Engine::TryParseJson(body);
    if (!value) {
        // Run catches this and answers 400, so it should not be thrown outside a handler.
        throw MalformedRequest("The body is not JSON");
    }
    return std::move(*value);
}

Response Response::Text(std::string text)
{
    return {.body = std::move(text)};
}

Response Response::Json(const Engine::Json& value)
{
    return {.body = Engine::ToText(value), .contentType = "application/json"};
}

Response Response::Error(int status, std::string message)
{
    return {.status = status, .body = std::move(message)};
}

Response Response::File(const std::string& directory, const std::string& name)
{
    namespace Files = Engine::Files;
    std::optional<std::string> contents =
        Files::IsSafeRelativePath(name) ? Files::Read(Files::Combine(directory, name)) : std::nullopt;
    if (!contents) {
        return Error(NOT_FOUND);
    }
    return {.body = std::move(*contents), .contentType = ContentTypeOf(name)};
}

void Routes::Get(std::string pattern, Handler handler)
{
    routes.push_back({"GET", std::move(pattern), std::move(handler)});
}

void Routes::Post(std::string pattern, Handler handler)
{
    routes.push_back({"POST", std::move(pattern), std::move(handler)});
}

Response Routes::Answer(Request request) const
{
    for (auto route = routes.rbegin(); route != routes.rend(); ++route) {
        // A route that fits the path but not the method is passed over, so GET and POST can share
        // a pattern.
        if (auto captures = Match(route->pattern, request.path); captures && route->method == request.method) {
            request.captures = std::move(*captures);
            return Run(route->handler, request);
        }
    }
    return Response::Error(Response::NOT_FOUND);
}

} // namespace StandIns
