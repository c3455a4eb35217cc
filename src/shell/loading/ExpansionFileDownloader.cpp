/*
 * Passes the path queries and the fetch request to a native downloader class, looked up anew for
 * each call so that no state is kept here.
 */
#include "shell/loading/ExpansionFileDownloader.h"

#include "engine/native/NativeBridge.h"

namespace Tessarine::ExpansionFileDownloader {

namespace {

Engine::NativeObject Downloader()
{
    return Engine::NativeBridge::Class("com.kestro.TessarineVales.ExpansionDownloader");
}

// The native side reports a missing path as an empty string; callers get an empty optional to test
// instead.
std::optional<std::string> UnlessEmpty(std::string path)
{
    return path.empty() ? std::nullopt : std::optional(std::move(path));
}

} // namespace

std::optional<std::string> StoragePath()
{
    return UnlessEmpty(Downloader().Call<std::string>("getStoragePath"));
}

std::optional<std::string> MainFilePath(const std::string& storagePath)
{
    return UnlessEmpty(Downloader().Call<std::string>("getMainFilePath", storagePath));
}

void Fetch()
{
    Downloader().Call("fetch");
}

} // namespace Tessarine::ExpansionFileDownloader
