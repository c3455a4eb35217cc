/*
 * Counts, prints and passes on log messages through one shared output. Formatted messages are
 * built first and then take the same path as plain ones. A single mutex covers the counter, the
 * threshold, the observer and the printing, so lines from different threads do not mix.
 */
#include "engine/core/Log.h"

#include <array>
#include <cstdio>
#include <mutex>

namespace Engine::Log {
namespace {

// Indexed by the value of a Level, so the order must match that enum.
constexpr std::array LEVEL_NAMES{"info", "warning", "error"};

struct Output {
    // Recursive because the observer is called with the lock held and may itself log.
    std::recursive_mutex mutex;
    std::function<void(Level, std::string_view)> observer;
    Level threshold = Level::Info;
    int errorCount = 0;
};

Output& TheOutput()
{
    // Never destroyed: other singletons log while the program exits.
    static auto* output = new Output;
    return *output;
}

} // namespace

void Write(Level level, std::string_view message)
{
    Output& output = TheOutput();
    const std::scoped_lock lock(output.mutex);
    if (level == Level::Error) {
        ++output.errorCount;
    }
    if (level >= output.threshold) {
        const std::string line = fmt::format("{}: {}\n", LEVEL_NAMES[static_cast<size_t>(level)], message);
        std::fwrite(line.data(), 1, line.size(), stderr);
    }
    // Outside the threshold test, so the observer also gets lines that are not printed.
    if (output.observer) {
        output.observer(level, message);
    }
}

void SetThreshold(Level level)
{
    const std::scoped_lock lock(TheOutput().mutex);
    TheOutput().threshold = level;
}

void SetObserver(std::function<void(Level, std::string_view)> observer)
{
    const std::scoped_lock lock(TheOutput().mutex);
    TheOutput().observer = std::move(observer);
}

int ErrorCount()
{
    const std::scoped_lock lock(TheOutput().mutex);
    return TheOutput().errorCount;
}

void Detail::Format(Level level, fmt::string_view format, fmt::format_args arguments)
{
    Write(level, fmt::vformat(format, arguments));
}

} // namespace Engine::Log
