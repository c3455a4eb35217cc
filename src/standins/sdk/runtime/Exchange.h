#pragma once

#include "standins/sdk/runtime/Boundary.h"

namespace StandIns::Corvel {

enum class Method : int32_t { Get, Head, Post, Put };

/// What to ask an HTTP server.
struct HttpRequest {
    std::string url;
    Method method = Method::Get;
    std::string body;
    TextMap headers;
    double timeoutSeconds = 30;
    /// Where the body of the answer goes, if not into memory.
    std::string targetFilePath;
    bool runsInBackground = false;
};

/// What it answered.
struct HttpResponse {
    bool isCompleted = false;
    std::string url;
    int32_t status = 0;
    TextMap headers;
    std::string body;
    int64_t expectedLength = -1;
    int64_t downloadedLength = 0;
    double lastModified = 0;
    ErrorPtr error;
};

struct Exchange;

/// What to ask the backend.
struct BackendRequest {
    std::string baseUrl;
    std::string api;
    TextMap parameters;
    std::shared_ptr<HttpRequest> http = std::make_shared<HttpRequest>();
    Callback<Ref> onPrepare;
    /// Waits for the game to finish preparing this request.
    std::shared_ptr<Exchange> waiting;

    std::string Url() const;
};

/// One request under way, with the callbacks that follow it. Its members belong to the runtime's lock.
struct Exchange : std::enable_shared_from_this<Exchange> {
    HttpRequest request;
    std::shared_ptr<BackendRequest> backendRequest;
    HttpResponse response;
    Callback<Ref> onHeader;
    Callback<Ref> onProgress;
    Callback<Ref> onCompletion;

    /// Hands it to the worker.
    void Start();
    /// Carries it out on this thread, or waits for the thread that is doing so. Hold no lock.
    void Finish();
    void Cancel() { isCancelled = true; }

private:
    void Run();

    std::once_flag once;
    std::atomic<bool> isCancelled = false;
};

} // namespace StandIns::Corvel
