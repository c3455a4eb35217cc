#pragma once

#include "engine/core/Math.h"

#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

namespace Tessarine {

/// The game cannot start as it was asked to. The message is one line, for the player.
class LaunchError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// How to run the game: what the command line says, or what a test or tool wants.
struct LaunchOptions {
    /// Takes the arguments after the program's name. Gives nothing when they asked for the help, which is then
    /// printed. Throws `LaunchError`.
    static std::optional<LaunchOptions> Parse(std::vector<std::string> arguments);

    /// Whether frames follow the clock, rather than run as fast as they can on a simulated one.
    bool RunsInRealTime() const { return !headless || automationPort; }

    /// Empty for the folder that is already set, by default the player's own.
    std::string dataDirectory;
    /// Unless a folder is named, plays in an empty one that is deleted afterwards.
    bool useScratchPlayer = false;
    /// Empty to start the stand-in server inside the process.
    std::string serverUrl;
    bool offline = false;

    std::optional<glm::ivec2> size;
    bool fullscreen = false;
    /// Empty for the machine's.
    std::string locale;
    bool headless = false;

    std::optional<std::uint64_t> seed;
    std::optional<int> frames;
    std::optional<int> automationPort;
    /// Where to save the last frame; empty for nowhere.
    std::string screenshotPath;
    /// Where to save the run's sound instead of playing it; empty for nowhere.
    std::string soundPath;
    /// The index of a level of the main campaign to go straight into.
    std::optional<int> level;
    bool autoplay = false;
    /// A link with which another app opens the game; empty for none.
    std::string link;
    /// Empty to load none, for a test that builds its own.
    std::string firstScene = "Boot";
};

} // namespace Tessarine
