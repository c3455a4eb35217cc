#pragma once

#include "engine/scene/Routine.h"
#include "social/IFacebookSdk.h"

namespace Tessarine {

/// Repeats Graph requests until they succeed.
class FacebookRetryManager {
public:
    static constexpr int FIRST_DELAY_SECONDS = 10;
    static constexpr int MAX_DELAY_SECONDS = 300;

    /// Asks at once, and after each error again, waiting twice as long as before. The callback never sees an error, and
    /// says whether the answer will do. Stopping the routine drops the request and its answer.
    static Engine::Routine QueryUntilSuccess(IFacebookSdk::GraphRequest request,
                                             std::function<bool(const std::string& rawResult)> callback);
};

} // namespace Tessarine
