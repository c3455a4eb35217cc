/*
 * Runs the tessarine-playtest program as a child process and checks its printed results and its
 * exit status, which is 0 for a played level, 1 for a stalled one and 2 for a range it refuses.
 */
#include "support/engine/ChildProcess.h"

#include <gmock/gmock.h>

using Testing::ChildProcess;

namespace {

std::string Playtest(std::vector<std::string> arguments, int expectedStatus)
{
    ChildProcess tool("tessarine-playtest", std::move(arguments));
    // The tool's log goes into the failure message, as the output alone may be empty.
    EXPECT_EQ(tool.Wait(), expectedStatus) << tool.Log();
    return tool.Output();
}

TEST(PlaytestTest, OneSeedGivesTheSameLineTwice)
{
    const std::string line = Playtest({"--levels", "1", "--seed", "8"}, 0);
    EXPECT_THAT(line, testing::ContainsRegex(R"re("level":1,"seed":8,"result":"(won|lost)".*"errors":0)re"));
    // Two games from seed 7 use the seeds 7 and 8, so the last line must equal the single run, and
    // two jobs must not change the order.
    EXPECT_THAT(Playtest({"--levels", "1-1", "--seed", "7", "--games", "2", "--jobs", "2"}, 0),
                testing::EndsWith(line));
}

TEST(PlaytestTest, PlaysTheLevelThatIsAskedFor)
{
    const auto outcomeOf = [](const char* level) {
        const std::string line = Playtest({"--levels", level}, 0);
        // The level's number comes earlier in the line and would differ anyway, so the comparison
        // starts at the score.
        return line.substr(line.find("score"));
    };
    EXPECT_NE(outcomeOf("1"), outcomeOf("2"));
}

TEST(PlaytestTest, FailsOnALevelThatCannotBePlayed)
{
    EXPECT_THAT(Playtest({"--levels", "9999"}, 1), testing::HasSubstr(R"("result":"stalled")"));
    EXPECT_EQ(Playtest({"--levels", "5-2"}, 2), "");
}

} // namespace
