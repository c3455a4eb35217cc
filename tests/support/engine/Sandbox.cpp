/*
 * Keeps one record of what the running test logs and which errors it has announced. OnTestStart
 * sets up the data folder and hooks Observe into the log; OnTestEnd unhooks it, compares the
 * errors with the announcements, and empties the record for the next test.
 */
#include "support/engine/Sandbox.h"

#include <cstdlib>
#include <filesystem>
#include <mutex>
#include <set>
#include <vector>

#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "support/engine/SandboxListener.h"

namespace Testing {
namespace {

struct Record {
    // For lines and errors, which Observe fills as log lines come in.
    std::mutex mutex;
    std::string directory;
    /// Each once: in a long run some come thousands of times.
    std::set<std::string> lines;
    std::vector<std::string> errors;
    std::vector<std::string> expected;
    std::vector<std::string> allowed;
};

Record& TheRecord()
{
    static Record record;
    return record;
}

bool AnyContains(const auto& lines, std::string_view text)
{
    return std::ranges::any_of(lines, [&](const std::string& line) { return line.find(text) != std::string::npos; });
}

void Observe(Engine::Log::Level level, std::string_view line)
{
    const std::scoped_lock lock(TheRecord().mutex);
    TheRecord().lines.emplace(line);
    if (level == Engine::Log::Level::Error) {
        TheRecord().errors.emplace_back(line);
    }
}

// Checks both ways: each error needs an allowed text, and each expected text needs an error. After
// ExpectError("disk"), the error "disk full" satisfies both, while silence fails the second loop.
void CheckErrors(const Record& record)
{
    for (const std::string& error : record.errors) {
        const auto announces = [&](const std::string& text) { return error.find(text) != std::string::npos; };
        EXPECT_TRUE(std::ranges::any_of(record.allowed, announces)) << "Unexpected error: " << error;
    }
    for (const std::string& text : record.expected) {
        EXPECT_TRUE(AnyContains(record.errors, text)) << "Expected an error with: " << text;
    }
}

} // namespace

const std::string& ScratchDirectory()
{
    std::string& directory = TheRecord().directory;
    if (directory.empty()) {
        directory = std::filesystem::temp_directory_path() / "tessarine-test-XXXXXX";
        // Made on first use. mkdtemp replaces the six X in the string itself, so directory then
        // holds the real name.
        if (mkdtemp(directory.data()) == nullptr) {
            throw std::runtime_error("cannot make " + directory);
        }
    }
    return directory;
}

void ExpectError(std::string text)
{
    TheRecord().expected.push_back(text);
    // An expected error must be allowed too, or CheckErrors would report it as unexpected.
    AllowError(std::move(text));
}

void AllowError(std::string text)
{
    TheRecord().allowed.push_back(std::move(text));
}

bool WasLogged(std::string_view text)
{
    const std::scoped_lock lock(TheRecord().mutex);
    return AnyContains(TheRecord().lines, text);
}

testing::Matcher<const std::string&> HasNoErrors()
{
    // Matches at the start of the text or of a later line, so "error: " in the middle of a line
    // does not count.
    return testing::Not(testing::ContainsRegex("(^|\n)error: "));
}

void BlockSaving(std::string_view fileName)
{
    const std::string path = Engine::Files::DataPath(fileName);
    std::error_code thereIsNone;
    std::filesystem::rename(path, path + ".kept", thereIsNone);
    // A directory in the file's place cannot be opened for writing, and its content keeps it from
    // being removed as an empty one.
    std::filesystem::create_directories(path + "/obstacle");
}

void AllowSaving(std::string_view fileName)
{
    const std::string path = Engine::Files::DataPath(fileName);
    std::error_code thereWasNone;
    // The obstacle has to go before the kept file can take its name back. If there was no file,
    // none is left.
    std::filesystem::remove_all(path);
    std::filesystem::rename(path + ".kept", path, thereWasNone);
}

void SandboxListener::OnTestStart(const testing::TestInfo&)
{
    const std::string dataDirectory = ScratchDirectory() + "/data";
    std::filesystem::create_directory(dataDirectory);
    Engine::Files::SetDataDirectory(dataDirectory);
    Engine::Log::SetObserver(Observe);
}

void SandboxListener::OnTestEnd(const testing::TestInfo&)
{
    // Unhooked first, so that the record does not grow while it is judged.
    Engine::Log::SetObserver({});
    Record& record = TheRecord();
    CheckErrors(record);

    std::error_code ignored;
    std::filesystem::remove_all(std::exchange(record.directory, {}), ignored);
    record.lines.clear();
    for (auto* list : {&record.errors, &record.expected, &record.allowed}) {
        list->clear();
    }
}

} // namespace Testing
