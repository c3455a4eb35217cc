#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Whole-file input and output. Contents are bytes held in a string. Nothing here throws.
namespace Engine::Files {

/// Nothing when the file is missing or unreadable.
std::optional<std::string> Read(const std::string& path);
/// Replaces the file in one step, so that a crash or a full disk leaves the old contents whole. Makes missing
/// folders. On failure it logs a warning with the reason and returns false.
bool Write(const std::string& path, std::string_view contents);
/// Like Write, but does not wait for the disk, which can hold up a frame: after a power cut the file may be damaged.
bool WriteWithoutSync(const std::string& path, std::string_view contents);
/// Makes up for the sync of such files, with little more than one wait for all. Files that are gone count as done.
bool Sync(const std::vector<std::string>& paths);
/// Like Write, for a file that only its owner may read.
bool WritePrivate(const std::string& path, std::string_view contents);

/// Removes what killed runs have left of their writes below a folder, which no other run may be using.
void DeleteDrafts(const std::string& directory);

/// Whether a file, as opposed to a folder, is there.
bool Exists(const std::string& path);
bool DirectoryExists(const std::string& path);
bool CreateDirectories(const std::string& path);
/// True when the file is gone afterwards.
bool Delete(const std::string& path);
/// Deletes a folder with everything in it.
bool DeleteDirectory(const std::string& path);
bool Move(const std::string& from, const std::string& to);

/// The full paths of a folder's files, sorted.
std::vector<std::string> List(const std::string& directory);
std::vector<std::string> ListRecursive(const std::string& directory);

/// Joins two parts with one "/".
std::string Combine(std::string_view directory, std::string_view name);
/// "a/b.txt" has the file name "b.txt", the stem "b" and the directory "a".
std::string FileName(std::string_view path);
std::string Stem(std::string_view path);
std::string DirectoryOf(std::string_view path);
/// Whether a name from outside stays below the folder or address it is joined to.
bool IsSafeRelativePath(std::string_view path);

/// The player's folder: $XDG_DATA_HOME/tessarine-vales until another is set.
std::string DataDirectory();
/// Makes the folder if need be. Returns false, and changes nothing, when it cannot be written to or something in it may
/// not be read.
bool SetDataDirectory(const std::string& path);
/// A name inside the player's folder.
std::string DataPath(std::string_view name);
/// The folder that holds the running program.
std::string ProgramDirectory();
/// The packaged files that are read as they are, such as bundles. The setting "streamingAssets" can name another.
std::string StreamingAssetsDirectory();

} // namespace Engine::Files
