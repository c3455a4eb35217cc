#pragma once

#include "engine/core/Log.h"

#include <string_view>

namespace Tessarine {

/// Where the online clients report what they do.
class ILog {
public:
    virtual ~ILog() = default;

    virtual void Debug(std::string_view message) = 0;
    virtual void Warning(std::string_view message) = 0;
    virtual void Error(std::string_view message) = 0;
};

/// Passes errors on to the engine's log and drops the rest.
class OrreryLog final : public ILog {
public:
    void Debug(std::string_view) override {}
    void Warning(std::string_view) override {}
    void Error(std::string_view message) override { Engine::Log::Error("{}", message); }
};

} // namespace Tessarine
