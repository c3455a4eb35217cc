#pragma once

#include <exception>
#include <functional>
#include <string_view>

#include <fmt/format.h>

/// Lines for standard error, each beginning with its level. Safe on any thread.
namespace Engine::Log {

enum class Level { Info, Warning, Error };

void Write(Level level, std::string_view message);

/// Lines below this level are not printed. The observer still sees them.
void SetThreshold(Level level);

/// Lets a test or a tool see every line. Pass nothing to stop.
void SetObserver(std::function<void(Level, std::string_view)> observer);

/// How many errors were logged since the program started.
int ErrorCount();

namespace Detail {
void Format(Level level, fmt::string_view format, fmt::format_args arguments);
}

template <class... Args>
void Info(fmt::format_string<Args...> format, Args&&... arguments)
{
    Detail::Format(Level::Info, format, fmt::make_format_args(arguments...));
}

template <class... Args>
void Warning(fmt::format_string<Args...> format, Args&&... arguments)
{
    Detail::Format(Level::Warning, format, fmt::make_format_args(arguments...));
}

template <class... Args>
void Error(fmt::format_string<Args...> format, Args&&... arguments)
{
    Detail::Format(Level::Error, format, fmt::make_format_args(arguments...));
}

/// Runs a callback so that an exception ends only that callback, and is logged as an error in `context`.
template <class Callback>
void Guard(std::string_view context, Callback&& callback)
{
    try {
        callback();
    } catch (const std::exception& failure) {
        Error("{}: {}", context, failure.what());
    }
}

} // namespace Engine::Log
