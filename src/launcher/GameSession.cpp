#include "launcher/GameSession.h"

#include "engine/assets/Resources.h"
#include "engine/io/Files.h"
#include "engine/io/Preferences.h"
#include "engine/io/Settings.h"
#include "engine/net/Http.h"
#include "engine/platform/Device.h"
#include "engine/platform/Screen.h"
#include "engine/platform/Window.h"
#include "engine/scene/World.h"
#include "engine/sound/SoundOutput.h"
#include "engine/time/Clock.h"
#include "engine/util/Random.h"
#include "launcher/CheatButtonSetting.h"
#include "launcher/LevelShortcut.h"
#include "level/boosts/Boosts.h"
#include "profile/cloud/VarnokStorage.h"
#include "shell/GameTypes.h"
#include "standins/ads/InterstitialSdk.h"
#include "standins/ads/VideoSdk.h"
#include "standins/phone/Phone.h"
#include "standins/phone/SdkHost.h"
#include "standins/server/Server.h"
#include "standins/social/SocialSdk.h"

#include <filesystem>

namespace Tessarine {

namespace {

/// Offline, addresses are still well formed, but nobody is asked.
constexpr std::string_view UNREACHABLE_SERVER = "http://offline.invalid";

/// Gives the phone its turn in each frame.
class PhoneSystem : public Engine::System {
public:
    void Run(Phase phase) override
    {
        if (phase == Phase::Input && phone) {
            phone->Update();
        }
    }

    // The session owns the phone and sets this in `StartPhone`. Until then `Run` does nothing.
    Engine::Handle<StandIns::Phone> phone;
};

/// Another server's old copy of the player must not pass for later changes. The game's own has no address.
void NoteServer(const std::string& url)
{
    constexpr std::string_view KEY = "LastServer";
    // With nothing stored, the fallback is the url itself, so a first run does not count as a
    // change. The new url is stored only after the comparison, which would otherwise find it equal
    // to itself.
    if (Engine::Preferences::GetString(KEY, url) != url) {
        Persistence::VarnokStorage::Instance().HandleChangeOfCloud();
    }
    Engine::Preferences::SetString(KEY, url);
}

void PrepareEngine(const LaunchOptions& options)
{
    Engine::Device::TuneAllocator();
    Engine::SoundOutput::PrepareDevice();
    // A caller that already simulates the clock keeps its own time. Otherwise the clock starts
    // from the present moment, and the zone offset, read before the switch, is set again after it.
    if (!options.RunsInRealTime() && !Engine::Clock::IsSimulated()) {
        const Engine::TimeSpan zoneOffset = Engine::Clock::ZoneOffset();
        Engine::Clock::Simulate(Engine::Clock::UtcNow());
        Engine::Clock::SetZoneOffset(zoneOffset);
    }
    if (options.seed) {
        Engine::Random::Seed(*options.seed);
    }
    // Only a headless run takes its size here. With a window, the size goes to the run loop's
    // options instead.
    if (options.headless && options.size) {
        const glm::ivec2 screen = Engine::Window::ScreenSizeIn(*options.size);
        Engine::Screen::Instance().SetSize(screen.x, screen.y);
    }
    Engine::Screen::Instance().SetHeadless(options.headless);
    if (!options.soundPath.empty()) {
        Engine::Settings::Set("sound.recordTo", options.soundPath);
    }
}

} // namespace

/// An empty folder that lasts as long as this does.
class GameSession::ScratchFolder {
public:
    ScratchFolder()
    {
        // With an error code to fill, the lookup does not throw a filesystem error of its own, so
        // a failure is reported below as a `LaunchError`.
        std::error_code ignored;
        path = std::filesystem::temp_directory_path(ignored) / "tessarine-player-XXXXXX";
        // Replaces the six X's in place with a name that is not in use, so `path` holds the real
        // folder from here on.
        if (!mkdtemp(path.data())) {
            throw LaunchError("cannot make the folder " + path);
        }
    }

    ~ScratchFolder() { Engine::Files::DeleteDirectory(path); }

    const std::string& Path() const { return path; }

private:
    std::string path;
};

GameSession::GameSession(const LaunchOptions& options)
{
    ChooseDataDirectory(options);
    PrepareEngine(options);
    ConnectServer(options);
    StartPhone(options);
    if (options.automationPort) {
        Engine::Settings::Set("automation.port", std::to_string(*options.automationPort));
    }
    sdk = std::make_unique<StandIns::SdkHost>(*phone);
    interstitials = std::make_unique<StandIns::InterstitialSdk>();
    videos = std::make_unique<StandIns::VideoSdk>();
    social = std::make_unique<StandIns::SocialSdk>(*phone);

    social->appLink.url = options.link;
    // The types are registered before a scene is opened, as a scene is built from them.
    RegisterGameTypes();
    if (!options.firstScene.empty()) {
        OpenScene(options.firstScene);
    }
    ApplyCheatButtonSetting();
    if (options.level) {
        EnterLevelAfterStartUp(*options.level, *phone);
    }
    // Must follow the level's step: `AutoPlayAfterStartUp` looks at whether a level is waiting,
    // and holds the automatic player back until then. The other way round, it would find none and
    // start on the title screen.
    if (options.autoplay) {
        AutoPlayAfterStartUp(*phone);
    }
}

GameSession::~GameSession()
{
    Engine::World::Instance().Shutdown();
    Engine::Preferences::Save();
    Engine::Http::CancelAll();
}

void GameSession::OpenScene(const std::string& name)
{
    // No player can be made without the list of boosts.
    const bool isWhole = !Engine::Resources::Library().IsDamaged() && Boosts::All();
    if (!isWhole || !Engine::World::Instance().LoadScene(name)) {
        throw LaunchError("the game's assets are missing or damaged");
    }
}

// A named folder wins, then a scratch one, then the one already set. So `--level 3` alone plays in
// a scratch folder, but `--level 3 --data-dir DIR` plays in DIR and leaves it in place afterwards.
void GameSession::ChooseDataDirectory(const LaunchOptions& options)
{
    std::string directory = options.dataDirectory;
    if (directory.empty() && options.useScratchPlayer) {
        scratchFolder = std::make_unique<ScratchFolder>();
        directory = scratchFolder->Path();
    } else if (directory.empty()) {
        directory = Engine::Files::DataDirectory();
    }
    if (!Engine::Files::SetDataDirectory(directory)) {
        throw LaunchError(
            fmt::format("cannot use {} as the data folder: it cannot be made or written to, or something in "
                        "it may not be read",
                        directory));
    }
    // The lock is kept in a member, so it lasts as long as the session.
    if (folderLock.emplace(directory).WasRefused()) {
        throw LaunchError(
            fmt::format("the game is already running in {}; --data-dir starts another player", directory));
    }
    // Waits for the lock, since before it the drafts could belong to another game that is still
    // writing them.
    Engine::Files::DeleteDrafts(directory);
}

// Ends in one of three ways. Offline, the setting gets an address that leads nowhere; with a url,
// it gets that url; with neither, a server starts inside the process and the setting gets its
// address. Only the last fills `server`.
void GameSession::ConnectServer(const LaunchOptions& options)
{
    Engine::Http::SetOffline(options.offline);
    // An offline run leaves the stored server as it was, so the next run online is compared with
    // the last server that was really used.
    if (!options.offline) {
        NoteServer(options.serverUrl);
    }
    if (options.offline || !options.serverUrl.empty()) {
        Engine::Settings::Set("server", options.offline ? UNREACHABLE_SERVER : options.serverUrl);
        return;
    }
    server = std::make_unique<StandIns::Server>(Engine::Files::DataPath("server"));
    // Saved offers hold the addresses of their pictures, so the last run's port is kept for as long as it is free.
    constexpr std::string_view LAST_PORT = "LastServerPort";
    // The clamp brings a stored number into the range of ports: 70000 becomes 65535, and -5
    // becomes 0. If that port cannot be had, the second call leaves the choice to the server.
    if (!server->Start(std::clamp(Engine::Preferences::GetInt(LAST_PORT), 0, 65535)) && !server->Start()) {
        throw LaunchError("cannot start the game's server on this machine; --offline plays without it");
    }
    Engine::Preferences::SetInt(LAST_PORT, server->Port());
    // Saved at once, so the port is remembered even if the run never reaches the destructor.
    Engine::Preferences::Save();
    Engine::Settings::Set("server", server->Url());
}

void GameSession::StartPhone(const LaunchOptions& options)
{
    phone = std::make_unique<StandIns::Phone>(
        StandIns::PhoneOptions{.locale = options.locale, .online = !options.offline, .interactive = !options.headless});
    // The system gets a plain pointer, and the session stays the owner.
    Engine::World::Get<PhoneSystem>().phone = phone.get();
    if (!options.link.empty()) {
        phone->Links().Open(options.link, StandIns::DeepLinks::Origin::Outside);
    }
}

} // namespace Tessarine
