/*
 * Reads, writes, lists and moves files with POSIX calls and std::filesystem, and keeps the path of
 * the player's folder. Write, WriteWithoutSync and WritePrivate all go through Replace, which
 * fills a draft beside the target and renames it over the old file. Descriptor holds the open file
 * during a read, write or sync. The player's folder is shared state behind dataDirectoryMutex, and
 * DataPath builds on a copy of it.
 */
#include "engine/io/Files.h"

#include "engine/core/Log.h"
#include "engine/io/Settings.h"
#include "engine/util/Text.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstring>
#include <filesystem>
#include <mutex>

namespace Engine::Files {

namespace fs = std::filesystem;

namespace {

constexpr mode_t READABLE_BY_ALL = 0644;
constexpr mode_t OWNER_ONLY = 0600;
constexpr std::string_view DRAFT_SUFFIX = ".tmp";

// Initialised at compile time, so static initialisers in other files may already lock it.
constinit std::mutex dataDirectoryMutex;

/// An open file that closes itself.
class Descriptor {
public:
    // A failed open leaves id at -1, which the other methods check or pass on, and errno holds the
    // reason until another call changes it.
    Descriptor(const std::string& path, int flags, mode_t mode = 0) : id(open(path.c_str(), flags | O_CLOEXEC, mode)) {}
    Descriptor(const Descriptor&) = delete;
    ~Descriptor()
    {
        if (id >= 0) {
            close(id);
        }
    }

    // Reads blocks until read returns 0, so the size need not be known beforehand: 70000 bytes
    // typically arrive as 32768, 32768 and 4464. An empty file gives an empty string, a failed
    // open gives nothing.
    std::optional<std::string> ReadAll() const
    {
        std::string contents;
        char block[32 * 1024];
        while (id >= 0) {
            const ssize_t count = read(id, block, sizeof block);
            if (count == 0) {
                return contents;
            }
            if (count < 0 && errno != EINTR) {
                break;
            }
            // A read interrupted by a signal returns -1; it counts as zero bytes here and the loop
            // tries again.
            contents.append(block, std::max<ssize_t>(count, 0));
        }
        return std::nullopt;
    }

    bool WriteAll(std::string_view contents) const
    {
        // write may take only part of the bytes, so what it took is cut off the front and the rest
        // is offered again. Empty contents skip the loop and succeed if the file is open.
        while (id >= 0 && !contents.empty()) {
            const ssize_t count = write(id, contents.data(), contents.size());
            if (count < 0 && errno != EINTR) {
                return false;
            }
            contents.remove_prefix(std::max<ssize_t>(count, 0));
        }
        return id >= 0;
    }

    bool IsOpen() const { return id >= 0; }

    /// Sends the bytes on their way. Those of a new file would else set out only with its own Sync.
    void StartSync() const { sync_file_range(id, 0, 0, SYNC_FILE_RANGE_WRITE); }

    /// Returns only once the bytes are on the disk.
    bool Sync() const { return fdatasync(id) == 0; }

private:
    int id;
};

enum class Durability { Synced, Unsynced };

// The draft is synced before the rename; otherwise a power cut could leave the new name on bytes
// that never reached the disk. The mode applies because the draft is a new file, whatever mode the
// old one had.
bool Replace(const std::string& path, std::string_view contents, mode_t mode, Durability durability)
{
    static std::atomic<unsigned> serial = 0;
    // The first write of process 4711 to "a.json" uses "a.json.4711-0.tmp". The process number
    // keeps programs apart, the serial keeps threads apart, and the shared folder lets rename work
    // within one file system.
    const std::string draft = fmt::format("{}.{}-{}{}", path, getpid(), serial++, DRAFT_SUFFIX);
    CreateDirectories(DirectoryOf(path));
    const Descriptor file(draft, O_WRONLY | O_CREAT | O_TRUNC, mode);
    const bool isWritten = file.WriteAll(contents) && (durability == Durability::Unsynced || file.Sync());
    if (isWritten && rename(draft.c_str(), path.c_str()) == 0) {
        return true;
    }
    // Logged before the draft is deleted, since unlink may change errno.
    Log::Warning("Cannot write {}: {}", path, std::strerror(errno));
    Delete(draft);
    return false;
}

/// Whether Replace named this file: "name.PROCESS-SERIAL.tmp".
bool IsDraft(std::string_view name)
{
    if (!name.ends_with(DRAFT_SUFFIX)) {
        return false;
    }
    name.remove_suffix(DRAFT_SUFFIX.size());
    // For "a.json.4711-0" this finds the dot before 4711, and the hyphen after it completes the
    // match. "notes" stops at its "s" and is no draft.
    const std::size_t numbers = name.find_last_not_of("0123456789-");
    return numbers != name.npos && name[numbers] == '.' && name.find('-', numbers) != name.npos;
}

// Serves both the flat and the recursive iterator. A missing folder gives an empty list, and an
// error on the way ends the walk with what was found so far. Sorting matters because the system's
// order is arbitrary and Settings lets later files override earlier ones.
template <class Iterator>
std::vector<std::string> ListWith(const std::string& directory)
{
    std::vector<std::string> paths;
    std::error_code error;
    constexpr auto PASS_OVER = fs::directory_options::skip_permission_denied;
    for (Iterator entry(directory, PASS_OVER, error); !error && entry != Iterator(); entry.increment(error)) {
        // Has its own error code, so that an entry that cannot be examined is left out without
        // ending the walk.
        if (std::error_code ignored; entry->is_regular_file(ignored)) {
            paths.push_back(entry->path());
        }
    }
    std::ranges::sort(paths);
    return paths;
}

/// A file that this user may not read would pass for a damaged one. A start with sudo leaves such files behind.
bool MayReadAllIn(const std::string& directory)
{
    // A running game replaces its files all the time, so that one may have gone since it was listed.
    const auto mayRead = [](const std::string& path) { return access(path.c_str(), R_OK) == 0 || errno == ENOENT; };
    return std::ranges::all_of(ListRecursive(directory), mayRead);
}

// With only HOME set, to "/home/player", this gives "/home/player/.local/share/tessarine-vales".
std::string DefaultDataDirectory()
{
    const char* dataHome = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    // A relative one is to be ignored.
    const std::string base = dataHome && *dataHome == '/' ? dataHome : Combine(home ? home : ".", ".local/share");
    return Combine(base, "tessarine-vales");
}

// Hands out a reference to the shared string, so callers must hold dataDirectoryMutex while they
// use it.
std::string& CurrentDataDirectory()
{
    // Never destroyed: saving goes on while the program's statics are being torn down.
    static auto* directory = new std::string(DefaultDataDirectory());
    return *directory;
}

} // namespace

std::optional<std::string> Read(const std::string& path)
{
    return Descriptor(path, O_RDONLY).ReadAll();
}

bool Write(const std::string& path, std::string_view contents)
{
    return Replace(path, contents, READABLE_BY_ALL, Durability::Synced);
}

bool WriteWithoutSync(const std::string& path, std::string_view contents)
{
    return Replace(path, contents, READABLE_BY_ALL, Durability::Unsynced);
}

bool Sync(const std::vector<std::string>& paths)
{
    // The first wait is for all that is on its way by then, so the others find their work done.
    for (const std::string& path : paths) {
        Descriptor(path, O_RDONLY).StartSync();
    }
    // Stops at the first failure, so after a false the later files may not have been waited for.
    return std::ranges::all_of(paths, [](const std::string& path) {
        const Descriptor file(path, O_RDONLY);
        return file.IsOpen() ? file.Sync() : errno == ENOENT;
    });
}

bool WritePrivate(const std::string& path, std::string_view contents)
{
    return Replace(path, contents, OWNER_ONLY, Durability::Synced);
}

// The list is complete before the first deletion. A live process's drafts match too, and losing
// one would make its rename fail.
void DeleteDrafts(const std::string& directory)
{
    for (const std::string& path : ListRecursive(directory)) {
        if (IsDraft(FileName(path))) {
            Delete(path);
        }
    }
}

bool Exists(const std::string& path)
{
    std::error_code error;
    return fs::is_regular_file(path, error);
}

bool DirectoryExists(const std::string& path)
{
    std::error_code error;
    return fs::is_directory(path, error);
}

// Judges by the outcome, because create_directories also returns false for a folder that already
// existed.
bool CreateDirectories(const std::string& path)
{
    std::error_code error;
    fs::create_directories(path, error);
    return DirectoryExists(path);
}

bool Delete(const std::string& path)
{
    return unlink(path.c_str()) == 0 || errno == ENOENT;
}

bool DeleteDirectory(const std::string& path)
{
    std::error_code error;
    fs::remove_all(path, error);
    return !error;
}

// An existing file at the target is replaced. A move to another file system fails.
bool Move(const std::string& from, const std::string& to)
{
    CreateDirectories(DirectoryOf(to));
    return rename(from.c_str(), to.c_str()) == 0;
}

std::vector<std::string> List(const std::string& directory)
{
    return ListWith<fs::directory_iterator>(directory);
}

std::vector<std::string> ListRecursive(const std::string& directory)
{
    return ListWith<fs::recursive_directory_iterator>(directory);
}

// An empty directory returns the name as it is, so that "b" does not become "/b".
std::string Combine(std::string_view directory, std::string_view name)
{
    if (directory.empty()) {
        return std::string(name);
    }
    return Text::TrimEnd(directory, "/") + "/" + Text::TrimStart(name, "/");
}

std::string FileName(std::string_view path)
{
    return fs::path(path).filename();
}

// Only the last extension goes: "a.tar.gz" gives "a.tar", while ".key" stays ".key".
std::string Stem(std::string_view path)
{
    return fs::path(path).stem();
}

std::string DirectoryOf(std::string_view path)
{
    return fs::path(path).parent_path();
}

// Refuses "a/../b" for its ".." step, even though it would end up inside the folder. The cast to
// unsigned keeps the bytes of UTF-8 letters from counting as control characters.
bool IsSafeRelativePath(std::string_view path)
{
    // Each of these means something to a URL or to another system's paths.
    const auto isSpecial = [](char c) { return static_cast<unsigned char>(c) < ' ' || std::strchr("\\:%?#", c); };
    const auto leavesFolder = [](const std::string& step) { return step.empty() || step == "." || step == ".."; };
    return std::ranges::none_of(path, isSpecial) && std::ranges::none_of(Text::Split(path, '/'), leavesFolder);
}

std::string DataDirectory()
{
    const std::lock_guard lock(dataDirectoryMutex);
    return CurrentDataDirectory();
}

// Every check comes before the lock, so a long walk through the folder does not hold up DataPath
// in other threads.
bool SetDataDirectory(const std::string& path)
{
    if (!CreateDirectories(path) || access(path.c_str(), R_OK | W_OK | X_OK) != 0 || !MayReadAllIn(path)) {
        return false;
    }
    std::error_code error;
    const std::lock_guard lock(dataDirectoryMutex);
    // Made absolute so that a later change of the working directory does not move the player's
    // folder.
    CurrentDataDirectory() = fs::absolute(path, error);
    return true;
}

std::string DataPath(std::string_view name)
{
    return Combine(DataDirectory(), name);
}

// Follows Linux's link to the running executable, so the working directory plays no part.
std::string ProgramDirectory()
{
    std::error_code error;
    return fs::read_symlink("/proc/self/exe", error).parent_path();
}

// For a program in "/opt/game/bin" the fallback is "/opt/game/streaming".
std::string StreamingAssetsDirectory()
{
    return Settings::Get("streamingAssets", Combine(DirectoryOf(ProgramDirectory()), "streaming"));
}

} // namespace Engine::Files
