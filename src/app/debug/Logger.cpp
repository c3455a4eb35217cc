/*
 * Filters messages by channel before they reach the engine's log. A channel without a stored style
 * prints warnings and errors but not information.
 */
#include "app/debug/Logger.h"

namespace Tessarine {
namespace {

std::map<std::string, Logger::FormatStyle, std::less<>>& ChannelFormats()
{
    // Built on first use, so static initialisers elsewhere can already log.
    static std::map<std::string, Logger::FormatStyle, std::less<>> formats;
    return formats;
}

} // namespace

void Logger::SetFormat(std::string_view tag, FormatStyle style)
{
    ChannelFormats()[std::string(tag)] = style;
}

const Logger::FormatStyle& Logger::StyleOf(std::string_view tag)
{
    // Map elements stay put when others are added, so the reference remains valid and shows later
    // SetFormat calls.
    return ChannelFormats()[std::string(tag)];
}

void Logger::Print(Level level, std::string_view tag, std::string_view format, fmt::format_args args)
{
    const FormatStyle defaultStyle = level == Level::Info ? FormatStyle::Off : FormatStyle::Plain;
    const auto found = ChannelFormats().find(tag);
    if ((found == ChannelFormats().end() ? defaultStyle : found->second) == FormatStyle::Off) {
        return;
    }
    const bool hasArguments = static_cast<bool>(args.get(0));
    Engine::Log::Write(level, hasArguments ? fmt::vformat(format, args) : std::string(format));
}

} // namespace Tessarine
