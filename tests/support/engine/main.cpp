/*
 * Runs a single test in this process, but several by starting the same program again for each, one
 * after the other. ProcessPerTest does this before the first test begins and then exits with the
 * overall result, so RUN_ALL_TESTS does not return in that case.
 */
#include <cstdlib>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "support/engine/SandboxListener.h"

namespace {

bool PassesInItsOwnProcess(const testing::TestInfo& test)
{
    std::string program = "/proc/self/exe";
    std::string filter = fmt::format("--gtest_filter={}.{}", test.test_suite_name(), test.name());
    std::string brief = "--gtest_brief=1";
    char* const arguments[] = {program.data(), filter.data(), brief.data(), nullptr};
    pid_t child = 0;
    int status = 0;
    // The raw status is 0 only for a normal exit with code 0, so a crash counts as a failure too.
    return posix_spawn(&child, program.c_str(), nullptr, nullptr, arguments, environ) == 0 &&
           waitpid(child, &status, 0) == child && status == 0;
}

/// A process has one world and one game, so when several tests are asked for, each is given a process.
class ProcessPerTest : public testing::EmptyTestEventListener {
    void OnTestProgramStart(const testing::UnitTest& tests) override
    {
        // This also ends the recursion: a child's filter leaves it one test, which it runs itself.
        if (tests.test_to_run_count() <= 1) {
            return;
        }
        int failed = 0;
        for (int suite = 0; suite < tests.total_test_suite_count(); ++suite) {
            failed += CountFailures(*tests.GetTestSuite(suite));
        }
        fmt::print("{} of {} tests failed.\n", failed, tests.test_to_run_count());
        std::exit(failed == 0 ? EXIT_SUCCESS : EXIT_FAILURE);
    }

    static int CountFailures(const testing::TestSuite& suite)
    {
        int failed = 0;
        for (int index = 0; index < suite.total_test_count(); ++index) {
            const testing::TestInfo& test = *suite.GetTestInfo(index);
            // The suite also lists tests that the filter left out, and these are skipped here.
            if (test.should_run() && !PassesInItsOwnProcess(test)) {
                fmt::print(stderr, "Failed: {}.{}\n", suite.name(), test.name());
                ++failed;
            }
        }
        return failed;
    }
};

} // namespace

int main(int argc, char** argv)
{
    testing::InitGoogleMock(&argc, argv);
    testing::TestEventListeners& listeners = testing::UnitTest::GetInstance()->listeners();
    listeners.Append(new ProcessPerTest);
    // Google Test takes ownership of both listeners.
    listeners.Append(new Testing::SandboxListener);
    return RUN_ALL_TESTS();
}
