#pragma once

#include "engine/time/DateTime.h"

#include <cstdint>
#include <iosfwd>
#include <memory>
#include <string>
#include <vector>

namespace Kestro::Utilities {

/// Reads and writes whole texts. In this file every failure throws a std::exception.
class FileIO {
public:
    std::string ReadAll(const std::string& filePath) const;
    /// Makes the folder if need be. An empty path does nothing.
    void WriteAll(const std::string& content, const std::string& filePath) const;
};

/// For code that is only to read.
class FileReader {
public:
    std::string ReadFile(const std::string& fileName) const { return FileIO().ReadAll(fileName); }
};

/// The device's files and folders, for tools. Listings hold full paths, sorted.
class FileSystem {
public:
    enum class SearchOption { TopDirectoryOnly, AllDirectories };

    bool FileExists(const std::string& path) const;
    std::string LoadFile(const std::string& path) const { return FileIO().ReadAll(path); }
    std::vector<std::uint8_t> LoadFileBinary(const std::string& path) const;
    void SetIsReadOnly(const std::string& path, bool isReadOnly) const;
    void WriteAllTextToFile(const std::string& path, const std::string& text) const { FileIO().WriteAll(text, path); }
    void WriteAllBytesToFile(const std::string& path, const std::vector<std::uint8_t>& bytes) const;
    void CopyFile(const std::string& from, const std::string& to, bool overwrite) const;
    void Move(const std::string& from, const std::string& to) const;
    void DeleteFile(const std::string& path) const;

    bool DirectoryExists(const std::string& path) const;
    void CreateDirectory(const std::string& path) const;
    std::vector<std::string> EnumerateFiles(const std::string& path) const;
    std::vector<std::string> GetDirectories(const std::string& path) const;
    /// The pattern is for a file's name, with "*" and "?".
    std::vector<std::string> GetFiles(const std::string& path, const std::string& pattern, SearchOption option) const;
    std::string GetDirectoryForFile(const std::string& path) const;

    std::unique_ptr<std::istream> CreateFileReader(const std::string& path) const;
    std::unique_ptr<std::ostream> CreateFileWriter(const std::string& path) const;
    /// In UTC.
    Engine::DateTime GetLastAccessTime(const std::string& path) const;
};

} // namespace Kestro::Utilities
