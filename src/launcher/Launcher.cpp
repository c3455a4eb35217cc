/*
 * Carries out a run from the command line to the exit status. `Launch` parses the arguments and
 * turns exceptions into a logged line and a status; `Play` makes the session, then the loop with
 * its window, and only then opens the first scene. Two helper threads read the assets and draw the
 * icon meanwhile.
 */
#include "launcher/Launcher.h"

#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/WhileAlive.h"
#include "engine/platform/RunLoop.h"
#include "engine/render/Graphics.h"
#include "engine/render/Sprite.h"
#include "engine/render/art/Bitmap.h"
#include "engine/render/art/Picture.h"
#include "engine/util/MainThread.h"
#include "launcher/GameSession.h"
#include "standins/phone/Phone.h"

#include <clocale>
#include <thread>

namespace Tessarine {

namespace {

constexpr int FAILED = 1;
constexpr int CANNOT_START = 2;

// A headless run leaves the window's options unset, and `Play` copes with a loop that has no
// window.
Engine::RunLoop::Options LoopOptionsFor(const LaunchOptions& options)
{
    Engine::RunLoop::Options loop{.realTime = options.RunsInRealTime()};
    if (!options.headless) {
        loop.window = {.title = "Tessarine Vales", .size = options.size, .fullscreen = options.fullscreen};
    }
    return loop;
}

/// The assets are read while the window opens, which takes as long.
std::jthread ReadAssets()
{
    return std::jthread([] {
        // Opening the window turns the desktop's locale on for a moment. Where that writes "0,5", this thread would
        // read a 0.5 as 0.
        uselocale(newlocale(LC_ALL_MASK, "C", nullptr));
        Engine::Resources::Library();
    });
}

/// The first drawing of a run takes longer than a frame, so a thread makes the icon.
std::jthread SetIcon(Engine::Window& window)
{
    constexpr int SIDE = 128;
    // The sprite is looked up on the calling thread, and the shared pointer keeps its art alive
    // while the new thread draws. The finished icon is posted back, as the window is touched on
    // the main thread only.
    return std::jthread([&window, art = Engine::Resources::Get<Engine::Sprite>("AppIcon").Art().shared_from_this()] {
        const auto show = [icon = art->Rasterise(SIDE, SIDE)](Engine::Window& shown) { shown.SetIcon(icon); };
        Engine::MainThread::Post(Engine::WhileAlive(&window, show));
    });
}

int Play(LaunchOptions options)
{
    // Taken out of the options so that the session opens no scene itself. The scene waits until
    // the loop has been made.
    const std::string firstScene = std::exchange(options.firstScene, "");
    const GameSession session(options);
    const std::jthread reader = ReadAssets();
    Engine::RunLoop loop(LoopOptionsFor(options));
    GameSession::OpenScene(firstScene);

    // Declared after the loop, so on the way out this thread is joined before the window is
    // destroyed.
    std::jthread iconMaker;
    if (Engine::Window* window = loop.GetWindow()) {
        iconMaker = SetIcon(*window);
        session.Phone().OnMinimize.Add(window, &Engine::Window::Minimise);
    }
    loop.Run(options.frames);

    if (!options.screenshotPath.empty() && !Engine::Graphics::Instance().SaveScreenshot(options.screenshotPath)) {
        Engine::Log::Error("cannot save the screenshot as {}", options.screenshotPath);
        return FAILED;
    }
    return 0;
}

} // namespace

int Launch(std::vector<std::string> arguments)
{
    try {
        const std::optional<LaunchOptions> options = LaunchOptions::Parse(std::move(arguments));
        // Without options the help has been printed, which counts as success.
        return options ? Play(*options) : 0;
    } catch (const LaunchError& failure) {
        // The particular errors are caught before `std::exception`, which would otherwise take a
        // `LaunchError` as well and return 1 instead of 2.
        Engine::Log::Error("{}", failure.what());
        return CANNOT_START;
    } catch (const Engine::NoDisplayError& failure) {
        Engine::Log::Error("cannot open a window: {}. Use --headless to run without one.", failure.what());
        return CANNOT_START;
    } catch (const std::exception& failure) {
        Engine::Log::Error("{}", failure.what());
        return FAILED;
    }
}

} // namespace Tessarine
