#include "engine/bundles/ZipArchive.h"

#include "engine/platform/CPointer.h"

#include <zip.h>

namespace Engine {

namespace {

/// For all of an archive's files together, unpacked.
constexpr zip_uint64_t LARGEST_CONTENTS = 64 << 20;
/// 1 January 1980, the first day that the format can hold.
constexpr zip_uint16_t FIXED_DATE = (1 << 5) | 1;

using Source = CPointer<zip_source_t, zip_source_free>;

void Require(bool holds, std::string_view problem)
{
    if (!holds) {
        throw std::runtime_error(std::string(problem));
    }
}

Source SourceOver(std::string_view bytes)
{
    return Source(zip_source_buffer_create(bytes.data(), bytes.size(), 0, nullptr));
}

/// The archive takes a reference of its own to the source.
zip_t* Open(const Source& source, int flags)
{
    zip_t* archive = source ? zip_open_from_source(source.get(), flags, nullptr) : nullptr;
    Require(archive != nullptr, "it is not a zip archive");
    zip_source_keep(source.get());
    return archive;
}

bool FitsWhenUnpacked(zip_t* archive)
{
    zip_uint64_t room = LARGEST_CONTENTS;
    const auto count = static_cast<zip_uint64_t>(zip_get_num_entries(archive, 0));
    for (zip_uint64_t index = 0; index < count; ++index) {
        zip_stat_t status;
        if (zip_stat_index(archive, index, 0, &status) != 0 || status.size > room) {
            return false;
        }
        room -= status.size;
    }
    return true;
}

void AddEntry(zip_t* archive, const std::string& path, std::string_view contents)
{
    const Source source = SourceOver(contents);
    const zip_int64_t index = zip_file_add(archive, path.c_str(), source.get(), ZIP_FL_ENC_UTF_8);
    Require(index >= 0, path + " cannot be added");
    zip_source_keep(source.get());
    zip_file_set_dostime(archive, static_cast<zip_uint64_t>(index), 0, FIXED_DATE, 0);
}

std::string ReadAll(const Source& source)
{
    zip_stat_t status;
    Require(zip_source_stat(source.get(), &status) == 0 && zip_source_open(source.get()) == 0, "it cannot be read");
    std::string bytes(status.size, '\0');
    zip_source_read(source.get(), bytes.data(), bytes.size());
    zip_source_close(source.get());
    return bytes;
}

} // namespace

std::string ZipArchive::Pack(const Entries& entries, const std::string& comment)
{
    if (entries.empty()) {
        // The library writes nothing at all for these: an empty archive is just the closing record.
        std::string record = "PK\5\6" + std::string(16, '\0');
        record += static_cast<char>(comment.size());
        record += static_cast<char>(comment.size() >> 8);
        return record + comment;
    }
    const Source output = SourceOver({});
    CPointer<zip_t, zip_discard> archive(Open(output, ZIP_TRUNCATE));
    for (const auto& [path, contents] : entries) {
        AddEntry(archive.get(), path, contents);
    }
    zip_set_archive_comment(archive.get(), comment.data(), static_cast<zip_uint16_t>(comment.size()));
    Require(zip_close(archive.get()) == 0, "the archive cannot be written");
    // Closing has freed it.
    static_cast<void>(archive.release());
    return ReadAll(output);
}

ZipArchive::ZipArchive(std::string archiveBytes) : bytes(std::move(archiveBytes))
{
    Require(!bytes.empty(), "it is empty");
    CPointer<zip_t, zip_discard> opened(Open(SourceOver(bytes), ZIP_RDONLY | ZIP_CHECKCONS));
    Require(FitsWhenUnpacked(opened.get()), "it is too large when unpacked");
    archive = opened.release();
}

ZipArchive::~ZipArchive()
{
    zip_discard(archive);
}

std::string ZipArchive::Comment() const
{
    int length = 0;
    const char* comment = zip_get_archive_comment(archive, &length, 0);
    return comment ? std::string(comment, static_cast<std::size_t>(length)) : "";
}

std::vector<std::string> ZipArchive::Paths() const
{
    std::vector<std::string> paths;
    const auto count = static_cast<zip_uint64_t>(zip_get_num_entries(archive, 0));
    for (zip_uint64_t index = 0; index < count; ++index) {
        if (const char* path = zip_get_name(archive, index, 0)) {
            paths.emplace_back(path);
        }
    }
    return paths;
}

std::string ZipArchive::Read(const std::string& path) const
{
    zip_stat_t status;
    Require(zip_stat(archive, path.c_str(), 0, &status) == 0, path + " is not in the archive");
    const CPointer<zip_file_t, zip_fclose> file(zip_fopen(archive, path.c_str(), 0));

    // The checksum is compared only when the end is reached, so one more byte is asked for.
    std::string contents(status.size, '\0');
    char beyond = 0;
    Require(file && zip_fread(file.get(), contents.data(), contents.size()) == std::ssize(contents) &&
                zip_fread(file.get(), &beyond, 1) == 0,
            path + " is damaged");
    return contents;
}

} // namespace Engine
