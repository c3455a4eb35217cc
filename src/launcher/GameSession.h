#pragma once

#include "engine/io/FolderLock.h"
#include "launcher/LaunchOptions.h"

#include <memory>
#include <optional>

namespace StandIns {
class InterstitialSdk;
class Phone;
class SdkHost;
class Server;
class SocialSdk;
class VideoSdk;
} // namespace StandIns

namespace Tessarine {

/// One run of the whole game: the player's folder, the stand-ins wired to the game, and its first scene on the way.
/// Whoever makes it steps the frames, with `Engine::RunLoop` or `Engine::World::Step`. One to a process.
class GameSession {
public:
    /// Without real time, it simulates the clock from now on unless the caller already does. Throws `LaunchError`.
    explicit GameSession(const LaunchOptions& options);
    GameSession(const GameSession&) = delete;
    GameSession& operator=(const GameSession&) = delete;
    /// Quits the game, which saves, while the stand-ins still answer.
    ~GameSession();

    /// For a session that was made without a first scene. Throws `LaunchError`.
    static void OpenScene(const std::string& name);

    /// Null when offline or on a separate server.
    StandIns::Server* Server() const { return server.get(); }
    StandIns::Phone& Phone() const { return *phone; }
    StandIns::SdkHost& NativeSdk() const { return *sdk; }

private:
    class ScratchFolder;

    void ChooseDataDirectory(const LaunchOptions& options);
    void ConnectServer(const LaunchOptions& options);
    void StartPhone(const LaunchOptions& options);

    std::unique_ptr<ScratchFolder> scratchFolder;
    /// Two games in one folder would each write their own progress over the other's.
    std::optional<Engine::FolderLock> folderLock;
    std::unique_ptr<StandIns::Server> server;
    std::unique_ptr<StandIns::Phone> phone;
    std::unique_ptr<StandIns::SdkHost> sdk;
    std::unique_ptr<StandIns::InterstitialSdk> interstitials;
    std::unique_ptr<StandIns::VideoSdk> videos;
    std::unique_ptr<StandIns::SocialSdk> social;
};

} // namespace Tessarine
