#pragma once

#include "engine/core/Log.h"

#include <string_view>

namespace Tessarine {

/// Log channels that can be switched on and off by name. A format without arguments is printed as it stands.
class Logger {
public:
    /// Every style but Off prints; the colours are for consoles that can show them.
    enum class FormatStyle {
        Off,
        Plain,
        Aqua,
        Black,
        Blue,
        Brown,
        Cyan,
        DarkBlue,
        Fuchsia,
        Green,
        Grey,
        LightBlue,
        Lime,
        Magenta,
        Navy,
        Olive,
        Orange,
        Purple,
        Red,
        Silver,
        Teal,
        White,
        Yellow
    };

    static void SetFormat(std::string_view tag, FormatStyle style);
    /// The channel's style, now and after every change, for callers that could not afford to look it up each time.
    static const FormatStyle& StyleOf(std::string_view tag);

    /// Silent until the channel has been given a style.
    template <typename... Args>
    static void Log(std::string_view tag, std::string_view format, const Args&... args)
    {
        Print(Level::Info, tag, format, fmt::make_format_args(args...));
    }

    template <typename... Args>
    static void Warn(std::string_view tag, std::string_view format, const Args&... args)
    {
        Print(Level::Warning, tag, format, fmt::make_format_args(args...));
    }

    template <typename... Args>
    static void Error(std::string_view tag, std::string_view format, const Args&... args)
    {
        Print(Level::Error, tag, format, fmt::make_format_args(args...));
    }

    /// Checks nothing in this build.
    template <typename... Args>
    static void Assert(bool /*condition*/, std::string_view /*tag*/, std::string_view /*format*/, const Args&...)
    {
    }

private:
    using Level = Engine::Log::Level;

    static void Print(Level level, std::string_view tag, std::string_view format, fmt::format_args args);
};

} // namespace Tessarine
