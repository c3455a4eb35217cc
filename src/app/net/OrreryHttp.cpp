/*
 * Passes GET and POST requests to the engine's HTTP client and reduces each response to a status
 * and a text. Both methods go through Send, which logs a failure before it calls back.
 */
#include "app/net/OrreryHttp.h"

#include "engine/core/Log.h"

namespace Kestro::Utilities {

namespace {

constexpr int SUCCEEDED = 200;
constexpr int FAILED = -1;

void Send(const Engine::HttpOptions& options, IHttp::HttpResponseDelegate callback)
{
    // The lambda owns the URL and the callback, because the answer comes after this function has
    // returned.
    Engine::Http::Send(options, [url = options.url, callback = std::move(callback)](const auto& response) {
        if (!response.Ok()) {
            // Logs the address without its query: "a/b?id=1" gives "a/b". Without a '?' the whole
            // address is logged.
            Engine::Log::Info("OrreryHttp: request to load {} failed: {}", url.substr(0, url.find('?')),
                              response.error);
        }
        if (callback) {
            callback(response.Ok() ? SUCCEEDED : FAILED, response.Ok() ? response.body : response.error);
        }
    });
}

} // namespace

OrreryHttp& OrreryHttp::GetInstance()
{
    static OrreryHttp instance;
    return instance;
}

void OrreryHttp::Get(const std::string& url, HttpResponseDelegate callback)
{
    Send({.url = url}, std::move(callback));
}

void OrreryHttp::Post(const std::string& url, const std::string& body, HttpResponseDelegate callback,
                      const Engine::HttpHeaders& headers)
{
    Send({.url = url, .method = "POST", .body = body, .headers = headers}, std::move(callback));
}

} // namespace Kestro::Utilities
