/*
 * Gives the native bridge three functions around one archive file in a storage folder. The folder
 * is made when its path is asked for, and fetch posts the writing of the file, so getMainFilePath
 * can still come back empty right after it.
 */
#include "standins/phone/ExpansionDownloader.h"

#include "engine/bundles/ZipArchive.h"
#include "engine/io/Files.h"
#include "engine/util/MainThread.h"

namespace StandIns {

namespace Files = Engine::Files;

namespace {

std::string OwnStorage()
{
    return Files::DataPath("phone/storage");
}

std::string StoragePath()
{
    const std::string path = OwnStorage();
    // An empty path tells the caller that the folder could not be made.
    return Files::CreateDirectories(path) ? path : "";
}

/// No storage path stands for the phone's own.
std::string MainFileIn(const std::string& storagePath)
{
    return Files::Combine(storagePath.empty() ? OwnStorage() : storagePath, "main.obb");
}

std::string MainFilePath(const std::string& storagePath)
{
    const std::string path = MainFileIn(storagePath);
    return Files::Exists(path) ? path : "";
}

void Fetch()
{
    Engine::MainThread::Post([path = MainFileIn({})] { Files::Write(path, Engine::ZipArchive::Pack({})); });
}

} // namespace

Engine::NativeMethods ExpansionDownloaderMethods()
{
    Engine::NativeMethods methods;
    methods.Add("getStoragePath", StoragePath);
    methods.Add("getMainFilePath", MainFilePath);
    methods.Add("fetch", Fetch);
    return methods;
}

} // namespace StandIns
