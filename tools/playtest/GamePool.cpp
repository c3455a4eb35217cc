/*
 * Runs games in forked children, so that a crash or a hang costs one game and not the batch. The
 * parent keeps up to `jobs` children alive, waits for whichever ends first and reads its report
 * from its pipe. A report that comes early is held until those of the games before it have been
 * handed on.
 */
#include "GamePool.h"

#include "engine/core/Log.h"

#include <sys/wait.h>
#include <unistd.h>

#include <cstring>
#include <map>
#include <optional>
#include <system_error>

namespace Playtest {

namespace {

/// Ends a game that hangs inside one frame.
constexpr unsigned LONGEST_RUN_SECONDS = 600;

/// A game that is being played, and the pipe on which it will report.
struct Job {
    std::size_t gameIndex = 0;
    int reportPipe = -1;
};

[[noreturn]] void PlayAndExit(const TestGame& game, int reportPipe)
{
    alarm(LONGEST_RUN_SECONDS);
    GameReport report;
    Engine::Log::Guard(fmt::format("level {}, seed {}", game.level, game.seed), [&] { report = Play(game); });
    report.errors = Engine::Log::ErrorCount();
    // Leaves without running the exit handlers or flushing the stdio buffers that the fork copied
    // from the parent. The report is far smaller than a pipe's buffer, so the write does not wait
    // for the parent to read.
    _exit(write(reportPipe, &report, sizeof report) == sizeof report ? EXIT_SUCCESS : EXIT_FAILURE);
}

std::pair<pid_t, Job> Start(const std::vector<TestGame>& games, std::size_t index)
{
    int ends[2] = {};
    const pid_t child = pipe(ends) == 0 ? fork() : -1;
    if (child < 0) {
        throw std::system_error(errno, std::generic_category(), "cannot start a game");
    }
    if (child == 0) {
        PlayAndExit(games[index], ends[1]);
    }
    // If the parent kept this write end open, the read in Collect would block forever on a child
    // that died without reporting, instead of seeing the end of the file.
    close(ends[1]);
    return {child, {index, ends[0]}};
}

GameReport Collect(const TestGame& game, const Job& job, int status)
{
    GameReport report;
    if (read(job.reportPipe, &report, sizeof report) != sizeof report) {
        // Not through the log: the games that follow would inherit its count of errors.
        const char* cause = WIFSIGNALED(status) ? strsignal(WTERMSIG(status)) : "it left without a report";
        fmt::print(stderr, "error: level {}, seed {} crashed: {}\n", game.level, game.seed, cause);
        report = {.errors = 1};
    }
    close(job.reportPipe);
    return report;
}

} // namespace

void PlayAll(const std::vector<TestGame>& games, int jobs, const ReportHandler& onReport)
{
    std::map<pid_t, Job> running;
    std::vector<std::optional<GameReport>> reports(games.size());
    std::size_t started = 0;
    for (std::size_t reported = 0; reported < games.size();) {
        while (started < games.size() && std::ssize(running) < jobs) {
            running.insert(Start(games, started++));
        }
        int status = 0;
        if (const auto ended = running.extract(wait(&status))) {
            const Job& job = ended.mapped();
            reports[job.gameIndex] = Collect(games[job.gameIndex], job, status);
        }
        // If games 1 and 2 end before game 0, nothing is handed on until game 0 is in; then all
        // three go out in this one loop.
        for (; reported < games.size() && reports[reported]; ++reported) {
            onReport(games[reported], *reports[reported]);
        }
    }
}

} // namespace Playtest
