#pragma once

#include <memory>
#include <string>

namespace Tessarine {

/// Whole text files. A failure throws std::runtime_error.
class IFile {
public:
    virtual ~IFile() = default;

    /// Empty when there is no such file.
    virtual std::string ReadAllText(const std::string& path) = 0;
    /// A write that fails or is interrupted leaves the old file whole.
    virtual void WriteAllText(const std::string& path, const std::string& text) = 0;
};

/// The files of the device.
class StreamedFileHandle final : public IFile {
public:
    std::string ReadAllText(const std::string& path) override;
    void WriteAllText(const std::string& path, const std::string& text) override;
};

} // namespace Tessarine

namespace Varnok {

/// Reaches files through the handle that the platform supplies.
class FileWrapper {
public:
    FileWrapper();

    std::string ReadAllText(const std::string& path) const { return fileHandle->ReadAllText(path); }
    void WriteAllText(const std::string& path, const std::string& text) const { fileHandle->WriteAllText(path, text); }

private:
    std::unique_ptr<Tessarine::IFile> fileHandle;
};

} // namespace Varnok
