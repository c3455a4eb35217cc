/*
 * Appends time-stamped lines to a text file whose path is held in one static string. An empty path
 * means that the log is unused so far: the first LogToFile then sets the path and clears the file,
 * and later calls append.
 */
#include "devtools/cheats/DeviceLogger.h"

#include "engine/io/Files.h"
#include "engine/time/Clock.h"

#include <fstream>

namespace Tessarine {
namespace {

/// Empty until the log is first used.
std::string& OutputFilePath()
{
    static std::string outputFilePath;
    return outputFilePath;
}

void WriteLine(std::string_view line, std::ios::openmode mode)
{
    std::ofstream file;
    // Set before the open, so that a failed open throws as well.
    file.exceptions(std::ios::failbit | std::ios::badbit);
    file.open(OutputFilePath(), mode);
    file << line << '\n';
    // Closed by hand because the destructor would swallow an error from the last flush.
    file.close();
}

} // namespace

void DeviceLogger::SetOutputPath()
{
    OutputFilePath() = Engine::Files::DataPath(outputFileName);
    ClearLogFile();
}

void DeviceLogger::ClearLogFile()
{
    if (OutputFilePath().empty()) {
        // With the path set here, a later LogToFile does not clear the file again.
        OutputFilePath() = Engine::Files::DataPath(outputFileName);
    }
    WriteLine("", std::ios::trunc);
}

void DeviceLogger::LogToFile(std::string_view text, bool /*sendToConsole*/)
{
    if (OutputFilePath().empty()) {
        SetOutputPath();
    }
    WriteLine(fmt::format("{} :: {}", Engine::Clock::LocalNow().ToString("M/d/yyyy h:mm:ss tt"), text), std::ios::app);
}

} // namespace Tessarine
