/*
 * Turns the engine's file results into exceptions, and sends writes through FileTransaction so
 * that a file whose old version is kept shares the transaction's one wait for the disk.
 */
#include "profile/files/FileWrapper.h"

#include "engine/io/Files.h"
#include "profile/files/FileTransaction.h"
#include "shell/platform/StaticOrreryPlatform.h"

#include <stdexcept>

namespace Tessarine {

std::string StreamedFileHandle::ReadAllText(const std::string& path)
{
    if (!Engine::Files::Exists(path)) {
        return {};
    }
    std::optional<std::string> text = Engine::Files::Read(path);
    if (!text) {
        // Thrown rather than returned as empty text, which would pass for a missing file.
        throw std::runtime_error("cannot read " + path);
    }
    return std::move(*text);
}

void StreamedFileHandle::WriteAllText(const std::string& path, const std::string& text)
{
    if (!Persistence::FileTransaction::Write(path, text)) {
        throw std::runtime_error("cannot write " + path);
    }
}

} // namespace Tessarine

namespace Varnok {

FileWrapper::FileWrapper() : fileHandle(OrreryPlatform::StaticOrreryPlatform::Get().GetFileHandle()) {}

} // namespace Varnok
