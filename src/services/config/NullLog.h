#pragma once

#include "app/debug/OrreryLog.h"

namespace Tessarine {

/// A log that discards every message, for clients whose failures are an everyday matter on a phone.
class NullLog final : public ILog {
public:
    void Debug(std::string_view) override {}
    void Warning(std::string_view) override {}
    void Error(std::string_view) override {}
};

} // namespace Tessarine
