/*
 * Starts a program with its standard error and standard output going to two files in the scratch
 * directory. Log and Output read those files whole on each call, so they also work while the
 * program runs. The id is nonzero from a successful start until Wait collects the process, and
 * Terminate and the destructor both end in Wait.
 */
#include "support/engine/ChildProcess.h"

#include <csignal>
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fmt/format.h>

#include "engine/io/Files.h"
#include "support/engine/Sandbox.h"

namespace Testing {

ChildProcess::ChildProcess(const std::string& program, std::vector<std::string> arguments)
{
    static int count = 0;
    logPath = fmt::format("{}/{}-{}.log", ScratchDirectory(), program, ++count);
    outputPath = logPath + ".out";
    const std::string ours = Engine::Files::Combine(Engine::Files::ProgramDirectory(), program);
    // A file in the program directory wins; otherwise the bare name is left for posix_spawnp to
    // look up in PATH.
    arguments.insert(arguments.begin(), Engine::Files::Exists(ours) ? ours : program);
    std::vector<char*> argv;
    for (std::string& argument : arguments) {
        // These pointers lead into the strings themselves, so arguments must not change before the
        // spawn.
        argv.push_back(argument.data());
    }
    argv.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_addopen(&actions, STDERR_FILENO, logPath.c_str(), O_WRONLY | O_CREAT, S_IRUSR | S_IWUSR);
    posix_spawn_file_actions_addopen(&actions, STDOUT_FILENO, outputPath.c_str(), O_WRONLY | O_CREAT,
                                     S_IRUSR | S_IWUSR);
    const int failure = posix_spawnp(&id, argv.front(), &actions, nullptr, argv.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    if (failure != 0) {
        throw std::runtime_error("cannot start " + program);
    }
}

ChildProcess::~ChildProcess()
{
    if (id != 0) {
        kill(id, SIGKILL);
        Wait();
    }
}

std::optional<int> ChildProcess::Wait()
{
    int status = 0;
    // Zeroing id tells the destructor that nothing is left to kill.
    waitpid(std::exchange(id, 0), &status, 0);
    return WIFEXITED(status) ? std::optional(WEXITSTATUS(status)) : std::nullopt;
}

std::optional<int> ChildProcess::Terminate()
{
    kill(id, SIGTERM);
    return Wait();
}

std::string ChildProcess::Log() const
{
    return Engine::Files::Read(logPath).value_or("");
}

std::string ChildProcess::Output() const
{
    return Engine::Files::Read(outputPath).value_or("");
}

} // namespace Testing
