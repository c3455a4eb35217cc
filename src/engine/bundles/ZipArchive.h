#pragma once

#include <string>
#include <utility>
#include <vector>

struct zip;

namespace Engine {

/// A zip file in memory. Every failure throws std::runtime_error.
class ZipArchive {
public:
    /// Paths and contents.
    using Entries = std::vector<std::pair<std::string, std::string>>;

    /// The bytes of an archive. The same entries and comment always give the same bytes.
    static std::string Pack(const Entries& entries, const std::string& comment = {});

    explicit ZipArchive(std::string archiveBytes);
    ZipArchive(const ZipArchive&) = delete;
    ZipArchive& operator=(const ZipArchive&) = delete;
    ~ZipArchive();

    /// What was noted with the archive as a whole.
    std::string Comment() const;
    std::vector<std::string> Paths() const;
    /// Unpacks one file and compares it with its checksum.
    std::string Read(const std::string& path) const;

private:
    std::string bytes;
    zip* archive = nullptr;
};

} // namespace Engine
