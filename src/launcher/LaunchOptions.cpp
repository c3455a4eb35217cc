/*
 * Turns the command line into `LaunchOptions`. Each option is registered with a callback that
 * parses its text and writes straight into the options, so the options must outlive the parser.
 * The helpers check form and range, and throw a `LaunchError` that names the option. What depends
 * on the game's data, such as whether a level exists, is left to later steps.
 */
#include "launcher/LaunchOptions.h"

#include <CLI/CLI.hpp>

#include <charconv>

namespace Tessarine {

namespace {

constexpr int SMALLEST_SIDE = 64;
constexpr int LARGEST_SIDE = 4096;

// Gives nothing unless the entire text is a number in range. "12px" stops before the end, " 12"
// and "+12" do not start with a digit, and a number too large for the type is reported as a
// problem, so none of them passes.
template <class Number>
std::optional<Number> WholeNumber(std::string_view text, Number least, Number most)
{
    Number number = 0;
    const auto [end, problem] = std::from_chars(text.begin(), text.end(), number);
    const bool isValid = problem == std::errc() && end == text.end() && number >= least && number <= most;
    return isValid ? std::optional(number) : std::nullopt;
}

/// Adds an option whose value is a whole number of at least `least`.
template <class Number>
void AddNumber(CLI::App& parser, const std::string& name, std::optional<Number>& target, Number least,
               const std::string& description)
{
    // Runs during `parse`, after this function has returned. So the name and the limit are copied,
    // and only the target, which belongs to the caller, is held by reference.
    const auto store = [=, &target](const std::string& text) {
        target = WholeNumber(text, least, std::numeric_limits<Number>::max());
        if (!target) {
            throw LaunchError(fmt::format("{} needs a whole number from {} up, not \"{}\"", name, least, text));
        }
    };
    parser.add_option_function<std::string>(name, store, description)->type_name("N");
}

// "540x960" has its cross at 3, which gives 540 and 960. Both sides must be from 64 to 4096.
glm::ivec2 ParseSize(std::string_view text)
{
    const std::size_t cross = text.find('x');
    const std::optional<int> width = WholeNumber(text.substr(0, cross), SMALLEST_SIDE, LARGEST_SIDE);
    const std::optional<int> height = WholeNumber(text.substr(cross + 1), SMALLEST_SIDE, LARGEST_SIDE);
    // The test for a missing cross is needed. Without one, `cross + 1` wraps round to 0 and both
    // halves are the whole text, so "540" would pass as 540 by 540.
    if (cross == std::string_view::npos || !width || !height) {
        throw LaunchError(fmt::format("--size needs a width and a height from {} to {}, such as 540x960, not \"{}\"",
                                      SMALLEST_SIDE, LARGEST_SIDE, text));
    }
    return {*width, *height};
}

// Reading into 16 bits refuses 70000 as out of range, and the lower limit refuses 0.
int ParsePort(const std::string& text)
{
    const std::optional<std::uint16_t> port = WholeNumber<std::uint16_t>(text, 1, UINT16_MAX);
    if (!port) {
        throw LaunchError(fmt::format("--automation needs a port from 1 to {}, not \"{}\"", UINT16_MAX, text));
    }
    return *port;
}

// Slashes at the end are dropped, so that an address with and without them is the same text.
// `GameSession` compares the stored server letter by letter, and would otherwise take them for two
// servers. A scheme with nothing after it loses its slashes too, and is refused.
std::string ParseServerUrl(std::string url)
{
    while (url.ends_with('/')) {
        url.pop_back();
    }
    if (!url.starts_with("http://") && !url.starts_with("https://")) {
        throw LaunchError(fmt::format("--server needs an address such as http://127.0.0.1:8470, not \"{}\"", url));
    }
    return url;
}

// Checks the form only: at least two characters, all of them letters, digits, hyphens or
// underscores. Whether the game has such a language is not asked.
std::string ParseLocale(const std::string& locale)
{
    // The parameter is unsigned because `isalnum` is undefined for negative values, which a plain
    // char may hold for bytes beyond ASCII.
    const auto isAllowed = [](unsigned char letter) { return std::isalnum(letter) || letter == '-' || letter == '_'; };
    if (locale.size() < 2 || !std::ranges::all_of(locale, isAllowed)) {
        throw LaunchError(fmt::format("--locale needs a language and region such as de-DE, not \"{}\"", locale));
    }
    return locale;
}

/// Adds an option whose text is turned into a value by `parse`.
template <class Target, class Parser>
CLI::Option* AddParsed(CLI::App& parser, const std::string& name, Target& target, Parser parse,
                       const std::string& description)
{
    const auto store = [&target, parse](const std::string& text) { target = parse(text); };
    return parser.add_option_function<std::string>(name, store, description);
}

CLI::Option* AddPath(CLI::App& parser, const std::string& name, std::string& target, const std::string& description)
{
    // In the options an empty path stands for the default, so without this an empty `--data-dir`
    // would quietly play in the usual folder.
    const auto refuseEmpty = [name](const std::string& path) {
        return path.empty() ? throw LaunchError(name + " needs a path") : path;
    };
    return AddParsed(parser, name, target, refuseEmpty, description);
}

void AddPlayerOptions(CLI::App& parser, LaunchOptions& options)
{
    AddPath(parser, "--data-dir", options.dataDirectory, "Another player's folder")->type_name("DIR");
    // Kept so that `--server` can exclude it: giving both is a parse error.
    CLI::Option* offline = parser.add_flag("--offline", options.offline, "No network");
    AddParsed(parser, "--server", options.serverUrl, ParseServerUrl, "Use a separate tessarine-server")
        ->type_name("URL")
        ->excludes(offline);
}

void AddDeviceOptions(CLI::App& parser, LaunchOptions& options)
{
    AddParsed(parser, "--size", options.size, ParseSize, "The screen's size in pixels")->type_name("WxH");
    AddParsed(parser, "--locale", options.locale, ParseLocale, "The device's language, such as de-DE");
    CLI::Option* fullscreen = parser.add_flag("--fullscreen", options.fullscreen, "Fill the display");
    parser.add_flag("--headless", options.headless, "No window or sound; frames run as fast as they can")
        ->excludes(fullscreen);
}

void AddRunOptions(CLI::App& parser, LaunchOptions& options)
{
    // The type is spelled out because the literal 0 is an int, and would clash with the 64-bit
    // target when the template deduces its number.
    AddNumber<std::uint64_t>(parser, "--seed", options.seed, 0, "Seed the engine's random generator");
    AddNumber(parser, "--frames", options.frames, 1, "Quit after this many frames");
    AddPath(parser, "--screenshot", options.screenshotPath, "Save the last frame as PNG")->type_name("FILE");
    AddPath(parser, "--record-sound", options.soundPath, "Save the sound as WAV instead of playing it")
        ->type_name("FILE");
    // Only the lower limit is checked here. `EnterLevelAfterStartUp` checks the upper one, once
    // the campaigns can be read.
    AddNumber(parser, "--level", options.level, 0, "Go straight into the main campaign's level of this index");
    parser.add_flag("--autoplay", options.autoplay, "Start the automatic player");
    parser.add_option("--link", options.link, "Deliver a link, as if another app had opened it")->type_name("URL");
    AddParsed(parser, "--automation", options.automationPort, ParsePort, "Start the automation server on loopback")
        ->type_name("PORT");
}

} // namespace

std::optional<LaunchOptions> LaunchOptions::Parse(std::vector<std::string> arguments)
{
    LaunchOptions options;
    CLI::App parser("Tessarine Vales, a match-3 game.", "tessarine");
    AddPlayerOptions(parser, options);
    AddDeviceOptions(parser, options);
    AddRunOptions(parser, options);
    try {
        // The parser takes its arguments from the back.
        std::ranges::reverse(arguments);
        parser.parse(arguments);
    } catch (const CLI::Success& help) {
        parser.exit(help);
        return std::nullopt;
    } catch (const CLI::ParseError& failure) {
        throw LaunchError(fmt::format("{} (see --help)", failure.what()));
    }
    // Asks whether a level was given, not which, so level 0 counts too. `GameSession` ignores this
    // when a folder is named.
    options.useScratchPlayer = options.level || options.autoplay;
    return options;
}

} // namespace Tessarine
