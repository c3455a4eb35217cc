#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Engine {

using HttpHeaders = std::vector<std::pair<std::string, std::string>>;

/// What to ask for: an http, https or file address. The query of a file address is ignored.
struct HttpOptions {
    std::string url;
    std::string method = "GET";
    std::string body = {};
    HttpHeaders headers = {};
    /// For the whole exchange, on Clock::RealSeconds.
    double timeoutSeconds = 30;
    /// A longer answer fails. The default suits documents, which take many times their size when they are parsed.
    std::size_t largestBody = 4 << 20;
};

/// The outcome of a request.
struct HttpResponse {
    /// 0 when no answer came; 200 for a file that was read.
    int status = 0;
    std::string body;
    HttpHeaders headers;
    /// Empty on success. A status of 400 or more is an error too, and keeps its body.
    std::string error;

    bool Ok() const { return error.empty(); }
    /// The name's case does not matter. Empty when absent.
    std::string Header(std::string_view name) const;
};

/// A request under way. It changes only inside Http::Pump, and runs to its end whether or not anyone holds it.
class HttpRequest {
public:
    bool IsDone() const { return done; }
    /// From 0 to 1.
    float Progress() const { return progress; }
    const HttpResponse& Response() const { return response; }
    const std::string& Body() const { return response.body; }
    const std::string& Error() const { return response.error; }

    /// Ends the request at once with an error. Its callback is not called.
    void Cancel();

private:
    friend class HttpTransfer;

    HttpResponse response;
    float progress = 0;
    bool done = false;
};

using HttpRequestPtr = std::shared_ptr<HttpRequest>;

/// Asynchronous requests, for the main thread. Poll the returned request or give a callback: neither sees an answer
/// inside the call. A callback can outlive its caller, so it must capture a handle or a weak_ptr.
class Http {
public:
    static constexpr int STATUS_OK = 200;
    static constexpr std::string_view FILE_SCHEME = "file://";

    using Callback = std::function<void(const HttpResponse&)>;

    static HttpRequestPtr Send(HttpOptions options, Callback onDone = {});
    static HttpRequestPtr Get(std::string url, Callback onDone = {});
    static HttpRequestPtr Post(std::string url, std::string body, std::string contentType = "application/json",
                               Callback onDone = {});

    /// Moves requests on and delivers finished ones in the order they were sent. The frame loop calls it once a frame.
    /// On a simulated clock it waits a moment for new requests, so that a healthy local server always answers on the
    /// next frame, however fast the frames run.
    static void Pump();
    /// That wait by itself, for who times the frame.
    static void AwaitAnswers();
    static void CancelAll();
    static int RunningCount();

    /// While offline every request fails, except those for files.
    static void SetOffline(bool offline);
    static bool IsOffline();
};

} // namespace Engine
