/*
 * Runs web and file requests side by side on libcurl's multi interface, without making the sender
 * wait for a server. Send wraps the options in an HttpTransfer, which starts at once and gathers
 * the answer in a response of its own, filled by libcurl's callbacks while Exchange runs. Pump
 * then checks the transfers for timeouts, picks out those that are over and moves each answer into
 * the HttpRequest that the sender holds, just before the callback. A single Client, created on
 * first use, keeps the curl handle, the list of transfers and the offline flag. It takes no lock.
 */
#include "engine/net/Http.h"

#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/platform/CPointer.h"
#include "engine/time/Clock.h"
#include "engine/util/Text.h"

#include <curl/curl.h>

#include <algorithm>
#include <chrono>

namespace Engine {

namespace {

constexpr int FIRST_ERROR_STATUS = 400;
constexpr long MOST_REDIRECTS = 5;
/// How long, on the machine's own clock, simulated time stands still for a server that has not answered yet.
constexpr std::chrono::seconds Patience(5);

} // namespace

/// The working side of a request: it gathers the answer out of sight until Deliver.
class HttpTransfer {
public:
    HttpTransfer(CURLM* multi, HttpOptions options, Http::Callback onDone)
        : multi(multi), options(std::move(options)), onDone(std::move(onDone))
    {
    }

    // libcurl keeps pointers to this object, its response and its error buffer, so it must stay at
    // one address.
    HttpTransfer(const HttpTransfer&) = delete;

    ~HttpTransfer()
    {
        // Null for files and for requests refused offline, which never reach Connect. Otherwise
        // the handle has to leave the multi handle before its owner cleans it up.
        if (easy) {
            curl_multi_remove_handle(multi, easy.get());
        }
    }

    const HttpRequestPtr& Request() const { return request; }
    // Either the outcome is gathered and awaits Deliver, or the request was cancelled from
    // outside.
    bool IsOver() const { return finished || request->done; }

    void Start(bool offline)
    {
        if (options.url.starts_with(Http::FILE_SCHEME)) {
            ReadFile();
        } else if (offline) {
            Fail("The network is not reachable");
        } else {
            Connect();
        }
    }

    /// An answer of unannounced length is a stream that may take any time, so it is not worth waiting for.
    bool IsWorthWaitingFor() const
    {
        // Until the headers have come this finds nothing, so a stream is still waited for up to
        // that point.
        const bool streaming = Text::EqualsIgnoreCase(response.Header("Transfer-Encoding"), "chunked");
        return !IsOver() && !streaming && std::chrono::steady_clock::now() < patienceEnd;
    }

    void Finish(CURLcode result)
    {
        if (result != CURLE_OK) {
            // The buffer holds the more detailed text, but libcurl does not fill it for every
            // failure.
            Fail(errorText[0] != '\0' ? errorText : curl_easy_strerror(result));
            return;
        }
        long status = 0;
        curl_easy_getinfo(easy.get(), CURLINFO_RESPONSE_CODE, &status);
        response.status = static_cast<int>(status);
        // The response is kept either way: 404 gives "HTTP error 404" along with the server's
        // page, while 204 leaves the error empty.
        response.error = status >= FIRST_ERROR_STATUS ? fmt::format("HTTP error {}", status) : "";
        finished = true;
    }

    void Update(bool offline)
    {
        // Comes first, so that an answer gathered in this very Pump wins over a deadline that has
        // just passed or a network just switched off.
        if (IsOver()) {
            return;
        }
        if (offline) {
            Fail("The network is not reachable");
        } else if (Clock::RealSeconds() >= deadline) {
            Fail("The request timed out");
        } else {
            UpdateProgress();
        }
    }

    void Deliver()
    {
        // An earlier callback in the same Pump may have cancelled this request after it was picked
        // out.
        if (request->done) {
            return;
        }
        // The request is complete before the callback runs, so the callback sees it as done, and
        // cancelling it there changes nothing.
        request->response = std::move(response);
        request->progress = 1;
        request->done = true;
        if (onDone) {
            // The query is left out of the log: it can carry a token.
            Log::Guard("The answer from " + Address(), [this] { onDone(request->response); });
        }
    }

private:
    // Without a question mark, find gives npos and substr returns the whole address.
    std::string Address() const { return options.url.substr(0, options.url.find('?')); }

    void Fail(std::string error)
    {
        // Drops whatever had arrived, so a failed request shows status 0 and no partial body.
        response = {};
        response.error = std::move(error);
        finished = true;
    }

    void ReadFile()
    {
        // A folder's own name may hold a question mark, so the whole address is tried first.
        std::optional<std::string> contents = Files::Read(options.url.substr(Http::FILE_SCHEME.size()));
        if (!contents) {
            contents = Files::Read(Address().substr(Http::FILE_SCHEME.size()));
        }
        if (!contents) {
            Fail("Cannot read " + Address());
            return;
        }
        response.status = Http::STATUS_OK;
        response.body = std::move(*contents);
        finished = true;
    }

    void Connect()
    {
        easy.reset(curl_easy_init());
        Set(CURLOPT_URL, Text::Replace(options.url, " ", "%20").c_str());
        // Lets Exchange find its way back from a finished curl handle to this transfer.
        Set(CURLOPT_PRIVATE, this);
        // An address with any other scheme fails inside libcurl and comes back through Finish.
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, MOST_REDIRECTS);
        // Local servers are reached directly even when the environment names a proxy.
        Set(CURLOPT_NOPROXY, "127.0.0.1,localhost");
        // Keeps libcurl from using signals, which concern the whole process, for its timeouts.
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_ERRORBUFFER, errorText);
        Set(CURLOPT_WRITEFUNCTION, &OnBody);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_HEADERFUNCTION, &OnHeader);
        Set(CURLOPT_HEADERDATA, &response);
        SetMethodAndHeaders();
        // Patience is counted from here on the steady clock, apart from the deadline, which
        // follows Clock::RealSeconds.
        patienceEnd = std::chrono::steady_clock::now() + Patience;
        curl_multi_add_handle(multi, easy.get());
    }

    void SetMethodAndHeaders()
    {
        // GET is libcurl's default, and a body given with it is not sent.
        if (options.method != "GET") {
            // With the size stated, libcurl does not measure the body as a C string, so it may
            // hold zero bytes.
            Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(options.body.size()));
            // libcurl does not copy these bytes: options.body must stay unchanged until the
            // transfer has ended.
            Set(CURLOPT_POSTFIELDS, options.body.data());
            // Post fields already make the request a POST. Another method, such as PUT, only
            // replaces the verb and still sends the body.
            Set(CURLOPT_CUSTOMREQUEST, options.method == "POST" ? nullptr : options.method.c_str());
        }
        // An empty Expect spares a large body one round trip.
        headerList.reset(curl_slist_append(nullptr, "Expect:"));
        for (const auto& [name, value] : options.headers) {
            const std::string line = name + ": " + value;
            // Cutting at the first line break keeps one entry to one header: a value of "a\r\nX:
            // b" sends just "a". The list already has a head, which appending does not change, so
            // the result can be dropped.
            curl_slist_append(headerList.get(), line.substr(0, line.find_first_of("\r\n")).c_str());
        }
        Set(CURLOPT_HTTPHEADER, headerList.get());
    }

    void Set(CURLoption option, auto value) { curl_easy_setopt(easy.get(), option, value); }

    void UpdateProgress()
    {
        curl_off_t length = 0;
        curl_easy_getinfo(easy.get(), CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
        // The length is -1 while unknown, and progress then stays as it was. With 1000 of 4000
        // bytes received it becomes 0.25.
        if (length > 0) {
            request->progress = std::min(static_cast<float>(response.body.size()) / static_cast<float>(length), 1.0f);
        }
    }

    static std::size_t OnBody(char* bytes, std::size_t, std::size_t count, void* target)
    {
        HttpTransfer& transfer = *static_cast<HttpTransfer*>(target);
        transfer.response.body.append(bytes, count);
        // Returning anything but count makes libcurl abort with a write error, which Finish turns
        // into a failure. A body of exactly largestBody bytes still passes.
        return transfer.response.body.size() > transfer.options.largestBody ? 0 : count;
    }

    static std::size_t OnHeader(char* bytes, std::size_t, std::size_t count, void* target)
    {
        HttpHeaders& headers = static_cast<HttpResponse*>(target)->headers;
        const std::string_view line(bytes, count);
        // A status line opens each response, including those that only redirect, so clearing here
        // leaves just the headers of the last one. The blank line that ends the headers has no
        // colon and is skipped.
        if (line.starts_with("HTTP/")) {
            headers.clear();
        } else if (const std::size_t colon = line.find(':'); colon != std::string_view::npos) {
            headers.emplace_back(line.substr(0, colon), Text::Trim(line.substr(colon + 1)));
        }
        return count;
    }

    CURLM* multi;
    HttpOptions options;
    Http::Callback onDone;
    // Shared with the sender, so it outlives this transfer for as long as someone holds it.
    HttpRequestPtr request = std::make_shared<HttpRequest>();
    HttpResponse response;
    bool finished = false;
    // Reads options, so it must be declared after it.
    double deadline = Clock::RealSeconds() + options.timeoutSeconds;
    std::chrono::steady_clock::time_point patienceEnd;
    char errorText[CURL_ERROR_SIZE] = {};
    CPointer<curl_slist, curl_slist_free_all> headerList;
    // Declared last to be destroyed first, while the header list and error buffer it points to
    // still exist.
    CPointer<CURL, curl_easy_cleanup> easy;
};

namespace {

/// Every transfer under way, in the order sent.
class Client {
public:
    static Client& Instance()
    {
        // Never destroyed: requests may still be sent while the program's statics are being torn down.
        static auto* client = new Client;
        return *client;
    }

    HttpRequestPtr Send(HttpOptions options, Http::Callback onDone)
    {
        transfers.push_back(std::make_shared<HttpTransfer>(multi, std::move(options), std::move(onDone)));
        // A file is read right here, but its answer still waits for the next Pump.
        transfers.back()->Start(offline);
        return transfers.back()->Request();
    }

    void Pump()
    {
        if (transfers.empty()) {
            return;
        }
        Exchange();
        if (Clock::IsSimulated()) {
            AwaitAnswers();
        }

        // Callbacks send and cancel requests, so those that are over are picked out first.
        Transfers over;
        // The second list shares ownership, so a callback that calls CancelAll cannot destroy the
        // transfer that is calling it.
        for (const auto& transfer : transfers) {
            transfer->Update(offline);
            if (transfer->IsOver()) {
                over.push_back(transfer);
            }
        }
        for (const auto& transfer : over) {
            transfer->Deliver();
        }
        // Also drops requests cancelled since the last Pump, while those just sent by callbacks
        // stay.
        std::erase_if(transfers, [](const auto& transfer) { return transfer->Request()->IsDone(); });
    }

    void AwaitAnswers()
    {
        // Even a slow answer gets a millisecond a frame, or simulated minutes would pass while it crosses a socket.
        bool waiting = !std::ranges::all_of(transfers, &HttpTransfer::IsOver);
        while (waiting) {
            curl_multi_poll(multi, nullptr, 0, 1, nullptr);
            Exchange();
            // The wait ends once each transfer is over, streaming or out of patience.
            waiting = std::ranges::any_of(transfers, &HttpTransfer::IsWorthWaitingFor);
        }
    }

    void CancelAll()
    {
        // The list is emptied first. A transfer leaves libcurl when its last owner lets go of it.
        for (const auto& transfer : std::exchange(transfers, {})) {
            transfer->Request()->Cancel();
        }
    }

    int RunningCount() const
    {
        // An answer that is gathered but not yet delivered still counts as running.
        const auto isRunning = [](const auto& transfer) { return !transfer->Request()->IsDone(); };
        return static_cast<int>(std::ranges::count_if(transfers, isRunning));
    }

    // Read at the start and again in each Pump, so switching it on also fails the web requests
    // already under way.
    bool offline = false;

private:
    using Transfers = std::vector<std::shared_ptr<HttpTransfer>>;

    Client()
    {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
    }

    /// Sends and receives what can be without blocking.
    void Exchange()
    {
        // Both calls below demand a place for a count; the loop goes by the null message instead.
        int count = 0;
        curl_multi_perform(multi, &count);
        while (const CURLMsg* message = curl_multi_info_read(multi, &count)) {
            HttpTransfer* transfer = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
            transfer->Finish(message->data.result);
        }
    }

    CURLM* multi = nullptr;
    Transfers transfers;
};

} // namespace

std::string HttpResponse::Header(std::string_view name) const
{
    // The first match wins when a header is repeated.
    for (const auto& [key, value] : headers) {
        if (Text::EqualsIgnoreCase(key, name)) {
            return value;
        }
    }
    return {};
}

void HttpRequest::Cancel()
{
    // A finished request keeps its answer. For a running one, done keeps Deliver from overwriting
    // this error, and the next Pump discards the transfer.
    if (!done) {
        response.error = "The request was cancelled";
        done = true;
    }
}

HttpRequestPtr Http::Send(HttpOptions options, Callback onDone)
{
    return Client::Instance().Send(std::move(options), std::move(onDone));
}

HttpRequestPtr Http::Get(std::string url, Callback onDone)
{
    return Send({.url = std::move(url)}, std::move(onDone));
}

HttpRequestPtr Http::Post(std::string url, std::string body, std::string contentType, Callback onDone)
{
    HttpOptions options{.url = std::move(url), .method = "POST", .body = std::move(body)};
    options.headers.emplace_back("Content-Type", std::move(contentType));
    return Send(std::move(options), std::move(onDone));
}

void Http::Pump()
{
    Client::Instance().Pump();
}

void Http::AwaitAnswers()
{
    Client::Instance().AwaitAnswers();
}

void Http::CancelAll()
{
    Client::Instance().CancelAll();
}

int Http::RunningCount()
{
    return Client::Instance().RunningCount();
}

void Http::SetOffline(bool offline)
{
    Client::Instance().offline = offline;
}

bool Http::IsOffline()
{
    return Client::Instance().offline;
}

} // namespace Engine
