#pragma once

#include <optional>
#include <string>
#include <vector>

namespace Testing {

/// One of our programs, or else one of the system's, running beside the test. It is killed if it is still running when
/// this goes.
class ChildProcess {
public:
    ChildProcess(const std::string& program, std::vector<std::string> arguments);
    ChildProcess(const ChildProcess&) = delete;
    ChildProcess& operator=(const ChildProcess&) = delete;
    ~ChildProcess();

    /// Its exit status; nothing if a signal ended it.
    std::optional<int> Wait();
    /// Asks it to quit, and waits.
    std::optional<int> Terminate();

    /// What it has written to standard error so far.
    std::string Log() const;
    /// The same for standard output.
    std::string Output() const;

private:
    int id = 0;
    std::string logPath;
    std::string outputPath;
};

} // namespace Testing
