/*
 * Sends a Graph request, waits for the answer and repeats this until the callback accepts one. The
 * pauses run 10, 20, 40, 80, 160 and then 300 seconds, and an answer that the callback refuses
 * costs one just as an error does.
 */
#include "social/FacebookRetryManager.h"

namespace Tessarine {

Engine::Routine FacebookRetryManager::QueryUntilSuccess(IFacebookSdk::GraphRequest request,
                                                        std::function<bool(const std::string&)> callback)
{
    for (int delaySeconds = FIRST_DELAY_SECONDS;; delaySeconds = std::min(2 * delaySeconds, MAX_DELAY_SECONDS)) {
        // Each try has its own slot, shared with the SDK's callback, so an answer that comes after
        // the routine was stopped still has somewhere to go.
        const auto result = std::make_shared<std::optional<IFacebookSdk::GraphResult>>();
        IFacebookSdk::Get().Query(request, [result](const IFacebookSdk::GraphResult& answer) { *result = answer; });
        co_await Engine::Until([&] { return result->has_value(); });
        if ((*result)->error.empty() && callback((*result)->rawResult)) {
            co_return;
        }
        co_await Engine::Seconds(delaySeconds);
    }
}

} // namespace Tessarine
