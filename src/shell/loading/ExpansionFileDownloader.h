#pragma once

#include <optional>
#include <string>

/// The phone's downloader of the file that the shop delivers beside the application.
namespace Tessarine::ExpansionFileDownloader {

/// Nothing when there is no external storage.
std::optional<std::string> StoragePath();
/// Nothing while the file is not there.
std::optional<std::string> MainFilePath(const std::string& storagePath);
/// Asks the shop for the file, and returns at once.
void Fetch();

} // namespace Tessarine::ExpansionFileDownloader
