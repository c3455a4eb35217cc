/*
 * Sends HTTP requests for the ad client as routines of a scene object. Get and both forms of Post
 * start Exchange, which waits for the transfer or the caller's timer and then reports through
 * HandleWWWResult. Callers see just two outcomes: 200 with the body, or -1 with empty text, so the
 * server's real status is not passed on.
 */
#include "services/ads/client/FennixOrreryHttpStringPoster.h"

#include "app/net/PictureDownload.h"
#include "engine/scene/Lasting.h"

namespace Kestro::FennixClient {

namespace {

constexpr int SUCCEEDED = 200;
constexpr int FAILED = -1;
// 256 << 10 is 262,144 bytes.
constexpr std::size_t LARGEST_ANSWER = 256 << 10;

// Given headers replace the usual one instead of adding to it, so a caller who passes any must
// include the content type.
Engine::HttpOptions PostOptions(const std::string& url, const std::string& body, const Engine::HttpHeaders& headers)
{
    const Engine::HttpHeaders usual{{"Content-Type", "application/json"}};
    return {.url = url, .method = "POST", .body = body, .headers = headers.empty() ? usual : headers};
}

/// The transfer is null when it was never begun.
void HandleWWWResult(const Engine::HttpRequestPtr& transfer,
                     const Utilities::IHttp::HttpResponseDelegate& responseDelegate)
{
    if (!responseDelegate) {
        return;
    }
    if (transfer && transfer->Response().Ok()) {
        responseDelegate(SUCCEEDED, transfer->Body());
    } else {
        responseDelegate(FAILED, "");
    }
}

} // namespace

FennixOrreryHttpStringPoster& FennixOrreryHttpStringPoster::GetInstance()
{
    static Engine::Handle<FennixOrreryHttpStringPoster> instance;
    // Also true once an earlier object has been destroyed, in which case a new one is made.
    if (!instance) {
        instance = Engine::CreateLasting<FennixOrreryHttpStringPoster>(StaticInstanceName);
    }
    return *instance;
}

void FennixOrreryHttpStringPoster::Get(const std::string& url, HttpResponseDelegate responseDelegate)
{
    StartRoutine(Exchange({.url = url}, nullptr, std::move(responseDelegate)));
}

void FennixOrreryHttpStringPoster::Post(const std::string& url, const std::string& body,
                                        HttpResponseDelegate responseDelegate, const Engine::HttpHeaders& headers)
{
    StartRoutine(Exchange(PostOptions(url, body, headers), nullptr, std::move(responseDelegate)));
}

void FennixOrreryHttpStringPoster::Post(const std::string& url, const std::string& body, Utilities::ITimer& timer,
                                        HttpResponseDelegate responseDelegate, const Engine::HttpHeaders& headers)
{
    Engine::HttpOptions options = PostOptions(url, body, headers);
    // Leaves the caller's timer as the sole time limit; otherwise the transfer's own timeout could
    // end it sooner.
    options.timeoutSeconds = std::numeric_limits<double>::infinity();
    StartRoutine(Exchange(std::move(options), &timer, std::move(responseDelegate)));
}

// Options and delegate are taken by value because the routine outlives the call that starts it.
// The timer is a bare pointer and must last until the answer; a delegate that owns it is enough.
Engine::Routine FennixOrreryHttpStringPoster::Exchange(Engine::HttpOptions options, const Utilities::ITimer* timer,
                                                       HttpResponseDelegate responseDelegate)
{
    const auto isOutOfTime = [timer] { return timer && timer->TimeoutExceeded(); };
    Engine::HttpRequestPtr transfer;
    if (!Tessarine::IsWebAddress(options.url)) {
        // A refused address still waits a frame before its failure is reported.
        co_await Engine::NextFrame();
    } else if (!isOutOfTime()) {
        options.largestBody = LARGEST_ANSWER;
        transfer = Engine::Http::Send(std::move(options));
        co_await Engine::Until([&] { return transfer->IsDone() || isOutOfTime(); });
        // Stops a transfer that ran out of time. It also runs after a finished one, whose response
        // is read just below.
        transfer->Cancel();
    }
    HandleWWWResult(transfer, responseDelegate);
}

} // namespace Kestro::FennixClient
