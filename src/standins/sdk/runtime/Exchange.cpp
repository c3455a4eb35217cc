#include "standins/sdk/runtime/Exchange.h"

#include "standins/sdk/runtime/Runtime.h"

#include <curl/curl.h>
#include <fmt/format.h>

namespace StandIns::Corvel {

namespace {

constexpr int32_t NETWORK_OPERATION_CANCELLED = 1005;
constexpr int32_t NETWORK_TIMEOUT = 1007;
constexpr int32_t NETWORK_CONNECTION_ERROR = 1010;

std::string Escape(const std::string& text)
{
    const std::unique_ptr<char, decltype(&curl_free)> escaped(curl_easy_escape(nullptr, text.c_str(), 0), curl_free);
    return In(escaped.get());
}

size_t Append(char* bytes, size_t /*one*/, size_t count, void* body)
{
    static_cast<std::string*>(body)->append(bytes, count);
    return count;
}

int ShouldAbort(void* isCancelled, curl_off_t, curl_off_t, curl_off_t, curl_off_t)
{
    return static_cast<const std::atomic<bool>*>(isCancelled)->load();
}

ErrorPtr ErrorOf(CURLcode result)
{
    switch (result) {
    case CURLE_OK:
        return nullptr;
    case CURLE_ABORTED_BY_CALLBACK:
        return Failure(NETWORK_OPERATION_CANCELLED, "The request was cancelled");
    case CURLE_OPERATION_TIMEDOUT:
        return Failure(NETWORK_TIMEOUT, "The server did not answer in time");
    default:
        return Failure(NETWORK_CONNECTION_ERROR, curl_easy_strerror(result));
    }
}

void Describe(CURL* curl, const HttpRequest& request)
{
    curl_easy_setopt(curl, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_NOPROXY, "127.0.0.1,localhost");
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_FILETIME, 1L);
    curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, std::lround(request.timeoutSeconds * 1000));
    curl_easy_setopt(curl, CURLOPT_NOBODY, long{request.method == Method::Head});
    if (request.method == Method::Post || request.method == Method::Put) {
        curl_easy_setopt(curl, CURLOPT_POSTFIELDS, request.body.data());
        curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE, static_cast<long>(request.body.size()));
        curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, request.method == Method::Put ? "PUT" : "POST");
    }
}

void ReadOutcome(CURL* curl, HttpResponse& response)
{
    long status = 0;
    curl_off_t modified = 0;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    curl_easy_getinfo(curl, CURLINFO_FILETIME_T, &modified);
    curl_easy_getinfo(curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &response.expectedLength);
    response.status = static_cast<int32_t>(status);
    response.lastModified = static_cast<double>(std::max<curl_off_t>(modified, 0));
    response.downloadedLength = std::ssize(response.body);
    for (curl_header* header = nullptr; (header = curl_easy_nextheader(curl, CURLH_HEADER, -1, header));) {
        response.headers[header->name] = header->value;
    }
}

HttpResponse Transfer(const HttpRequest& request, const std::atomic<bool>& isCancelled)
{
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl(curl_easy_init(), curl_easy_cleanup);
    curl_slist* headers = nullptr;
    for (const auto& [name, value] : request.headers) {
        headers = curl_slist_append(headers, fmt::format("{}: {}", name, value).c_str());
    }
    HttpResponse response;
    Describe(curl.get(), request);
    curl_easy_setopt(curl.get(), CURLOPT_HTTPHEADER, headers);
    curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, Append);
    curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &response.body);
    curl_easy_setopt(curl.get(), CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl.get(), CURLOPT_XFERINFOFUNCTION, ShouldAbort);
    curl_easy_setopt(curl.get(), CURLOPT_XFERINFODATA, &isCancelled);
    response.error = ErrorOf(isCancelled ? CURLE_ABORTED_BY_CALLBACK : curl_easy_perform(curl.get()));
    ReadOutcome(curl.get(), response);
    curl_slist_free_all(headers);
    return response;
}

} // namespace

std::string BackendRequest::Url() const
{
    std::string url = baseUrl + api;
    char separator = '?';
    for (const auto& [key, value] : parameters) {
        url += std::exchange(separator, '&') + Escape(key) + "=" + Escape(value);
    }
    return url;
}

void Exchange::Start()
{
    Worker::Instance().Post([self = shared_from_this()] { self->Finish(); });
}

void Exchange::Finish()
{
    std::call_once(once, &Exchange::Run, this);
}

void Exchange::Run()
{
    const bool isOnline = Sdk()->IsOnline();
    HttpResponse outcome = isOnline ? Transfer(request, isCancelled)
                                    : HttpResponse{.error = Failure(NETWORK_NO_CONNECTION, "There is no connection")};

    const auto sdk = Sdk();
    if (!outcome.error && !request.targetFilePath.empty() &&
        !sdk->host.Write(request.targetFilePath, std::exchange(outcome.body, {}))) {
        outcome.error = Failure(NOT_AVAILABLE, "The file cannot be written");
    }
    response = std::move(outcome);
    response.url = request.url;
    response.isCompleted = true;
    sdk->NoteOperation("com.wub.corvel.network", {{"status", response.status}, {"bytes", response.downloadedLength}});
    if (!response.error) {
        Answer(onHeader, shared_from_this());
        Answer(onProgress, shared_from_this());
    }
    Answer(onCompletion, shared_from_this());
}

} // namespace StandIns::Corvel
