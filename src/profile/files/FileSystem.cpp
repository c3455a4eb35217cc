/*
 * Offers file and folder operations by forwarding to the engine's file layer, std::filesystem and
 * POSIX calls. Engine calls that report success by their result go through Require, which throws
 * with the path in the message; the std::filesystem functions used here throw by themselves.
 * Whole-file reads and writes, text or binary, end in FileIO, so its rules hold for both.
 */
#include "profile/files/FileSystem.h"

#include "engine/io/Files.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

#include <fnmatch.h>
#include <sys/stat.h>

namespace Kestro::Utilities {

namespace Files = Engine::Files;
namespace fs = std::filesystem;

namespace {

void Require(bool succeeded, const std::string& path)
{
    if (!succeeded) {
        throw std::runtime_error("cannot use the file " + path);
    }
}

template <class Stream>
std::unique_ptr<Stream> Open(const std::string& path)
{
    // Opening an ofstream this way empties a file that exists. Only the opening is checked here;
    // later read or write errors show in the stream's own state.
    auto stream = std::make_unique<Stream>(path);
    Require(stream->is_open(), path);
    return stream;
}

} // namespace

std::string FileIO::ReadAll(const std::string& filePath) const
{
    const std::optional<std::string> text = Files::Read(filePath);
    // An empty file passes as an empty text; only a failed read throws.
    Require(text.has_value(), filePath);
    return *text;
}

void FileIO::WriteAll(const std::string& content, const std::string& filePath) const
{
    Require(filePath.empty() || Files::Write(filePath, content), filePath);
}

bool FileSystem::FileExists(const std::string& path) const
{
    return Files::Exists(path);
}

std::vector<std::uint8_t> FileSystem::LoadFileBinary(const std::string& path) const
{
    const std::string bytes = LoadFile(path);
    // Each char is converted to its unsigned byte, so a char of -1 becomes 255.
    return {bytes.begin(), bytes.end()};
}

void FileSystem::SetIsReadOnly(const std::string& path, bool isReadOnly) const
{
    // Touches the owner's write bit alone; the other permissions stay as they are.
    fs::permissions(path, fs::perms::owner_write, isReadOnly ? fs::perm_options::remove : fs::perm_options::add);
}

void FileSystem::WriteAllBytesToFile(const std::string& path, const std::vector<std::uint8_t>& bytes) const
{
    WriteAllTextToFile(path, {bytes.begin(), bytes.end()});
}

void FileSystem::CopyFile(const std::string& from, const std::string& to, bool overwrite) const
{
    // Without `overwrite`, an existing target makes copy_file throw.
    fs::copy_file(from, to, overwrite ? fs::copy_options::overwrite_existing : fs::copy_options::none);
}

void FileSystem::Move(const std::string& from, const std::string& to) const
{
    Require(Files::Move(from, to), from);
}

void FileSystem::DeleteFile(const std::string& path) const
{
    Require(Files::Delete(path), path);
}

bool FileSystem::DirectoryExists(const std::string& path) const
{
    return Files::DirectoryExists(path);
}

void FileSystem::CreateDirectory(const std::string& path) const
{
    Require(Files::CreateDirectories(path), path);
}

std::vector<std::string> FileSystem::EnumerateFiles(const std::string& path) const
{
    return Files::List(path);
}

std::vector<std::string> FileSystem::GetDirectories(const std::string& path) const
{
    std::vector<std::string> directories;
    for (const fs::directory_entry& entry : fs::directory_iterator(path)) {
        if (entry.is_directory()) {
            directories.push_back(entry.path());
        }
    }
    // The iterator gives entries in no set order, so the sort is what makes the listing
    // repeatable.
    std::ranges::sort(directories);
    return directories;
}

std::vector<std::string> FileSystem::GetFiles(const std::string& path, const std::string& pattern,
                                              SearchOption option) const
{
    std::vector<std::string> files =
        option == SearchOption::AllDirectories ? Files::ListRecursive(path) : Files::List(path);
    std::erase_if(files, [&](const std::string& file) {
        // fnmatch answers 0 for a match, so whatever does not match is erased. Only the name is
        // compared: "*.json" keeps /data/sub/a.json and drops /data/a.json.bak.
        return fnmatch(pattern.c_str(), Files::FileName(file).c_str(), 0) != 0;
    });
    return files;
}

std::string FileSystem::GetDirectoryForFile(const std::string& path) const
{
    return Files::DirectoryOf(path);
}

std::unique_ptr<std::istream> FileSystem::CreateFileReader(const std::string& path) const
{
    return Open<std::ifstream>(path);
}

std::unique_ptr<std::ostream> FileSystem::CreateFileWriter(const std::string& path) const
{
    return Open<std::ofstream>(path);
}

Engine::DateTime FileSystem::GetLastAccessTime(const std::string& path) const
{
    struct stat facts {};
    // Uses stat because std::filesystem offers only the time of the last write. The value read
    // below counts whole seconds, so fractions are lost.
    Require(stat(path.c_str(), &facts) == 0, path);
    return Engine::DateTime::FromUnixSeconds(static_cast<double>(facts.st_atime));
}

} // namespace Kestro::Utilities
