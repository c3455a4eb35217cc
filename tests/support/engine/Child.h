#pragma once

#include <csignal>
#include <cstdio>
#include <functional>

#include <gtest/gtest.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/core/Log.h"
#include "engine/util/Text.h"

namespace Testing {

/// A process that runs a function, and reports to its parent in lines of standard output.
class Child {
public:
    explicit Child(const std::function<void()>& run)
    {
        int ends[2];
        EXPECT_EQ(pipe(ends), 0);
        std::fflush(nullptr);
        pid = fork();
        if (pid == 0) {
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            dup2(ends[1], STDOUT_FILENO);
            Engine::Log::Guard("child", run);
            _exit(0);
        }
        close(ends[1]);
        output = fdopen(ends[0], "r");
    }

    ~Child()
    {
        Kill();
        waitpid(pid, nullptr, 0);
        std::fclose(output);
    }

    static void Say(const std::string& line) { dprintf(STDOUT_FILENO, "%s\n", line.c_str()); }

    void Kill() const { kill(pid, SIGKILL); }

    /// Empty once the process has ended.
    std::string ReadLine() const
    {
        char line[200] = {};
        return std::fgets(line, sizeof line, output) ? Engine::Text::Trim(line) : "";
    }

private:
    pid_t pid = 0;
    std::FILE* output = nullptr;
};

} // namespace Testing
