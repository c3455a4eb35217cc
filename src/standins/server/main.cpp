/*
 * Runs the server as a process of its own until SIGINT or SIGTERM arrives. The main thread reads
 * the options, prepares the data folder, starts the server and then only waits, while other
 * threads answer. Bad options, an unusable folder and a port that cannot be taken all exit with 2.
 */
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "standins/server/Server.h"

#include <CLI/CLI.hpp>

#include <csignal>

namespace {

constexpr int DEFAULT_PORT = 8470;
constexpr int USAGE_ERROR = 2;

/// Call before any thread starts, so that none of them receives these signals.
sigset_t BlockQuitSignals()
{
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGINT);
    sigaddset(&signals, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);
    return signals;
}

int Serve(int port, const std::string& dataDirectory)
{
    if (!Engine::Files::SetDataDirectory(dataDirectory)) {
        Engine::Log::Error("Cannot use the data folder {}", dataDirectory);
        return USAGE_ERROR;
    }
    const sigset_t quitSignals = BlockQuitSignals();
    StandIns::Server server(dataDirectory);
    if (!server.Start(port)) {
        Engine::Log::Error("Cannot listen on port {}", port);
        return USAGE_ERROR;
    }
    // With port 0 this is where the user learns which port was taken.
    Engine::Log::Info("Listening on {}", server.Url());
    int received = 0;
    // A blocked signal stays pending until it is taken here, so it does not kill the process.
    // Returning then destroys the server, which joins its listening thread.
    sigwait(&quitSignals, &received);
    return 0;
}

} // namespace

int main(int argc, char** argv)
{
    int port = DEFAULT_PORT;
    std::string dataDirectory = Engine::Files::DataPath("server");

    CLI::App options("The back ends of Tessarine Vales, for several players on one machine.", "tessarine-server");
    options.add_option("--port", port, "Loopback port; 0 takes a free one")
        ->check(CLI::Range(0, 65535))
        ->option_text("N");
    options.add_option("--data-dir", dataDirectory, "Where the server keeps its data")->type_name("DIR");
    try {
        options.parse(argc, argv);
    } catch (const CLI::Success& help) {
        return options.exit(help);
    } catch (const CLI::ParseError& failure) {
        Engine::Log::Error("{}", failure.what());
        return USAGE_ERROR;
    }
    return Serve(port, dataDirectory);
}
