/*
 * Runs an Xvfb server and puts its display number into the environment, which child processes
 * inherit. The number must be known before anything else is started on the display, so the
 * constructor waits for it.
 */
#include "support/engine/VirtualDesktop.h"

#include <cstdlib>
#include <thread>

#include <fmt/format.h>

namespace Testing {
namespace {

/// The server picks a free display, and prints its number when it is ready.
int AwaitDisplayNumber(const ChildProcess& server)
{
    const auto deadline = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    // The newline shows that the number is complete: a lone "1" could be the first half of "12".
    while (!server.Output().ends_with('\n')) {
        if (std::chrono::steady_clock::now() > deadline) {
            throw std::runtime_error("the display does not start: " + server.Log());
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    return std::stoi(server.Output());
}

} // namespace

VirtualDesktop::VirtualDesktop(glm::ivec2 size, Glx glx)
    : server("Xvfb", {"-displayfd", "1", "-noreset", "-screen", "0", fmt::format("{}x{}x24", size.x, size.y),
                      glx == Glx::Present ? "+extension" : "-extension", "GLX"})
{
    setenv("DISPLAY", fmt::format(":{}", AwaitDisplayNumber(server)).c_str(), true);
    setenv("SDL_VIDEODRIVER", "x11", true);
    setenv("SDL_AUDIODRIVER", "dummy", true);
}

VirtualDesktop::~VirtualDesktop()
{
    // SIGTERM lets the server clean up after itself, which a kill would not.
    server.Terminate();
}

void VirtualDesktop::Drag(glm::ivec2 from, glm::ivec2 to) const
{
    using std::to_string;
    ChildProcess mouse("xdotool", {"mousemove", to_string(from.x), to_string(from.y), "mousedown", "1", "mousemove",
                                   to_string(to.x), to_string(to.y), "mouseup", "1"});
    // An empty result, from a mouse that a signal ended, also differs from 0 and so throws.
    if (mouse.Wait() != 0) {
        throw std::runtime_error("the mouse does not move: " + mouse.Log());
    }
}

} // namespace Testing
