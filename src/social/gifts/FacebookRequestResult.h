/*
 * Declares the outcome of one request dialog, settled once in the constructor from the network's
 * answer.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/JsonFwd.h"

namespace Kestro::Facebook {

enum class RequestErrorType {
    None,
    GiftingInProgress,
    Error,
    UserCanceled,
    Restricted,
    ExceedLifeTimeLimit,
    ExceedPeriodLimit,
};

/// What the network's request dialog has answered.
struct FacebookRequestResult {
    FacebookRequestResult(bool success, const std::optional<std::string>& text);

    static bool IsTrueOrStringTrue(const Engine::Json& value);

    bool IsSuccess() const { return errorType == RequestErrorType::None; }

    // Starts as Error, so the constructor can return early on a failure and IsSuccess is then
    // false.
    RequestErrorType errorType = RequestErrorType::Error;
    std::vector<std::string> recipients;
};

} // namespace Kestro::Facebook
