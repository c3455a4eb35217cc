#include "profile/files/FileTransaction.h"

#include "engine/core/Log.h"
#include "engine/io/Files.h"

#include <filesystem>

namespace Tessarine::Persistence {

namespace Files = Engine::Files;

namespace {

/// The undo folder has one entry for each file touched: its old version, or an empty note that it had none.
constexpr std::string_view OLD_VERSION = ".old";
constexpr std::string_view WAS_ABSENT = ".absent";

int openTransactions = 0;
bool hasFailed = false;
constinit std::vector<std::function<void()>> undoCallbacks;
/// What a power cut could still damage. The undo folder mends it until then.
constinit std::vector<std::string> unsyncedFiles;

std::string UndoFolder()
{
    return Files::DataPath("undo");
}

std::string UndoEntry(const std::string& path, std::string_view kind)
{
    return Files::Combine(UndoFolder(), Files::FileName(path).append(kind));
}

bool IsOldVersionKept(const std::string& path)
{
    return Files::Exists(UndoEntry(path, OLD_VERSION)) || Files::Exists(UndoEntry(path, WAS_ABSENT));
}

/// The folder goes in one step, by a rename: with half of it left, half of a change would be undone.
void DiscardUndoFolder()
{
    if (Files::DirectoryExists(UndoFolder())) {
        const std::string discarded = UndoFolder() + ".discarded";
        Files::DeleteDirectory(discarded);
        Files::DeleteDirectory(Files::Move(UndoFolder(), discarded) ? discarded : UndoFolder());
    }
}

} // namespace

FileTransaction::FileTransaction()
{
    ++openTransactions;
}

FileTransaction::~FileTransaction()
{
    if (--openTransactions > 0) {
        return;
    }
    const auto callbacks = std::exchange(undoCallbacks, {});
    const auto files = std::exchange(unsyncedFiles, {});
    if (!std::exchange(hasFailed, false) && Files::Sync(files)) {
        DiscardUndoFolder();
        return;
    }
    RollBackUnfinished();
    for (const auto& callback : callbacks) {
        callback();
    }
}

bool FileTransaction::IsOpen()
{
    return openTransactions > 0;
}

void FileTransaction::Fail()
{
    hasFailed = IsOpen();
}

void FileTransaction::IfUndone(std::function<void()> callback)
{
    if (IsOpen()) {
        undoCallbacks.push_back(std::move(callback));
    }
}

void FileTransaction::KeepOldVersion(const std::string& path)
{
    if (!IsOpen() || IsOldVersionKept(path)) {
        return;
    }
    if (!Files::Exists(path)) {
        // An empty file has no contents that a power cut could damage.
        Files::WriteWithoutSync(UndoEntry(path, WAS_ABSENT), "");
        return;
    }
    const std::string oldVersion = UndoEntry(path, OLD_VERSION);
    // Files are replaced, never written into, so a second name keeps the old contents without the cost of a copy.
    Files::CreateDirectories(UndoFolder());
    std::error_code cannotLink;
    std::filesystem::create_hard_link(path, oldVersion, cannotLink);
    if (const auto contents = cannotLink ? Files::Read(path) : std::nullopt) {
        Files::Write(oldVersion, *contents);
    }
}

bool FileTransaction::Write(const std::string& path, std::string_view contents)
{
    return IsOpen() && IsOldVersionKept(path) ? WriteForGood(path, contents) : Files::Write(path, contents);
}

bool FileTransaction::WriteForGood(const std::string& path, std::string_view contents)
{
    // Its end, or that of the outer one, waits for the file under its new name. Files::Write waits only for the draft.
    const FileTransaction transaction;
    unsyncedFiles.push_back(path);
    return Files::WriteWithoutSync(path, contents);
}

void FileTransaction::RollBackUnfinished()
{
    for (const std::string& entry : Files::List(UndoFolder())) {
        const std::string path = Files::DataPath(Files::Stem(entry));
        Engine::Log::Info("Undoing an unfinished save of {}", path);
        if (entry.ends_with(OLD_VERSION)) {
            Files::Move(entry, path);
        } else if (entry.ends_with(WAS_ABSENT)) {
            Files::Delete(path);
        }
    }
    DiscardUndoFolder();
}

} // namespace Tessarine::Persistence
