#include "launcher/Launcher.h"

#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/platform/RunLoop.h"
#include "engine/render/Graphics.h"
#include "engine/render/Sprite.h"
#include "launcher/GameSession.h"
#include "standins/phone/Phone.h"

namespace Tessarine {

namespace {

constexpr int FAILED = 1;
constexpr int CANNOT_START = 2;

Engine::RunLoop::Options LoopOptionsFor(const LaunchOptions& options)
{
    Engine::RunLoop::Options loop{.realTime = options.RunsInRealTime()};
    if (!options.headless) {
        loop.window = {.title = "Tessarine Vales", .size = options.size, .fullscreen = options.fullscreen};
    }
    return loop;
}

void ConnectWindow(Engine::Window& window, StandIns::Phone& phone)
{
    window.SetIcon(Engine::Resources::Get<Engine::Sprite>("AppIcon").Art());
    phone.OnMinimize.Add(&window, &Engine::Window::Minimise);
}

int Play(const LaunchOptions& options)
{
    const GameSession session(options);
    Engine::RunLoop loop(LoopOptionsFor(options));
    if (Engine::Window* window = loop.GetWindow()) {
        ConnectWindow(*window, session.Phone());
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
        return options ? Play(*options) : 0;
    } catch (const LaunchError& failure) {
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
