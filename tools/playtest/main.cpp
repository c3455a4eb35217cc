/*
 * Expands the command line into a list of games, plays them through the pool and prints a line of
 * JSON for each. The JSON goes to standard output and the progress to standard error, so the
 * results can be piped on their own. The options fill in a template game, which is copied for each
 * level and seed. The exit code separates a run that found faults from one that could not be
 * carried out.
 */
#include "GamePool.h"
#include "engine/core/Log.h"

#include <CLI/CLI.hpp>

// Lets the automatic player loose on levels, to find hangs and to tune them.

namespace {

using Playtest::GameReport;
using Playtest::TestGame;

// The exit code when a game stalled, crashed or logged an error. Losing a level is not a fault.
constexpr int FOUND_FAULTS = 1;
constexpr int CANNOT_START = 2;

struct Options {
    /// One index, or the first and the last.
    std::vector<unsigned short> levels;
    int games = 1;
    int jobs = 1;
    std::string screenshotFolder;
    TestGame first;
};

void AddOptions(CLI::App& parser, Options& options)
{
    const CLI::Range atLeastOne(1, 1'000'000);
    // `3-7` is split into 3 and 7. A single index leaves one element, which is both front and
    // back, so just that level is played.
    parser.add_option("--levels", options.levels, "The levels to play: one index, or a range")
        ->type_name("A-B")
        ->delimiter('-')
        ->expected(1, 2)
        ->required();
    parser.add_option("--campaign", options.first.campaign, "Where they are, if not in the main campaign")
        ->type_name("NAME");
    parser.add_option("--games", options.games, "Games on each level")->check(atLeastOne)->option_text("N");
    parser.add_option("--seed", options.first.seed, "The seed of each level's first game; the others count up from it")
        ->type_name("N");
    parser.add_option("--jobs", options.jobs, "Games played at the same time")->check(atLeastOne)->option_text("N");
    parser.add_flag("--boosts", options.first.withBoosts, "Give the player a few boosts of any kind, instead of none");
    parser.add_flag("--tutorials", options.first.withTutorials, "Keep the levels' tutorials, and the seeds they fix");
    parser.add_flag("--casual", options.first.isCasual,
                    "Make the moves that the game would hint at, not the best ones");
    parser
        .add_option("--think", options.first.thinkingSeconds,
                    "Think before each move, on average for so long, from when the board is at rest")
        ->check(CLI::Range(0.0, 60.0))
        ->option_text("SECONDS");
    parser.add_option("--screenshots", options.screenshotFolder, "Save each game's last frame in this folder")
        ->check(CLI::ExistingDirectory)
        ->option_text("DIR");
}

// Lists all the games of one level before the next, which the summary in Run relies on. Levels 3-4
// with two games each and seed 10 give 3/10, 3/11, 4/10 and 4/11.
std::vector<TestGame> ListGames(const Options& options)
{
    std::vector<TestGame> games;
    for (int level = options.levels.front(); level <= options.levels.back(); ++level) {
        for (int number = 0; number < options.games; ++number) {
            TestGame& game = games.emplace_back(options.first);
            game.level = level;
            game.seed += static_cast<std::uint64_t>(number);
            if (!options.screenshotFolder.empty()) {
                game.screenshotPath =
                    fmt::format("{}/level-{}-seed-{}.png", options.screenshotFolder, level, game.seed);
            }
        }
    }
    return games;
}

int Run(const Options& options)
{
    const std::vector<TestGame> games = ListGames(options);
    int played = 0;
    int winsOnLevel = 0;
    bool isClean = true;
    Playtest::PlayAll(games, options.jobs, [&](const TestGame& game, const GameReport& report) {
        fmt::print("{}\n", report.ToJson(game));
        // Lets a program at the other end of a pipe see each result as soon as it is reported.
        std::fflush(stdout);
        isClean = isClean && report.IsClean();
        winsOnLevel += report.result == GameReport::Result::Won ? 1 : 0;
        // Reports arrive in the order of the list, so a level is complete after each
        // `options.games` of them: with three games on each level, after the 3rd, the 6th and so
        // on. The count of wins is reset as it is printed.
        if (++played % options.games == 0) {
            fmt::print(stderr, "info: level {}: won {} of {} ({} of {} games played)\n", game.level,
                       std::exchange(winsOnLevel, 0), options.games, played, games.size());
        }
    });
    return isClean ? 0 : FOUND_FAULTS;
}

} // namespace

int main(int argc, char** argv)
{
    Options options;
    CLI::App parser("Plays levels headless and prints one line of JSON for each game.", "tessarine-playtest");
    AddOptions(parser, options);
    try {
        parser.parse(argc, argv);
        if (options.levels.front() > options.levels.back()) {
            throw std::invalid_argument("--levels needs the lower index first");
        }
        Engine::Log::SetThreshold(Engine::Log::Level::Warning);
        return Run(options);
    } catch (const CLI::Success& help) {
        // This handler has to stand before the next one: CLI::Success derives from std::exception,
        // and a request for help would otherwise be logged as an error and return CANNOT_START.
        return parser.exit(help);
    } catch (const std::exception& failure) {
        Engine::Log::Error("{}", failure.what());
        return CANNOT_START;
    }
}
