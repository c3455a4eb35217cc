#include "engine/bundles/BundleDownload.h"

#include "engine/bundles/Bundle.h"
#include "engine/core/Log.h"
#include "engine/crypto/Crypto.h"
#include "engine/io/Files.h"

namespace Engine {

namespace {

constexpr std::size_t LARGEST_BUNDLE = 64 << 20;

/// A folder for each address, and in it a file for the version. The host does not count: a server may move.
std::string CacheFileFor(std::string_view url, int version)
{
    const std::size_t host = std::min(url.find("//"), url.size()) + 2;
    const std::string_view path = url.substr(std::min(url.find('/', host), url.size()));
    const std::string folder = Crypto::ToHex(Crypto::Hash(Crypto::Digest::Sha1, path));
    return Files::DataPath(fmt::format("BundleCache/{}/{}", folder, version));
}

void Verify(const ZipArchive& archive)
{
    for (const std::string& path : archive.Paths()) {
        archive.Read(path);
    }
}

/// While newer content is being published, or is withdrawn, the server may hand out an archive of another version than
/// it lists. One that does not say its version counts as the right one.
bool IsOfVersion(const std::string& bytes, int version)
{
    const std::string noted = ZipArchive(bytes).Comment();
    return noted.empty() || noted == std::to_string(version);
}

} // namespace

BundleDownload::BundleDownload(std::string address, int version, std::vector<Bundle*> dependencies)
    : url(std::move(address)), version(version),
      cacheFile(url.starts_with(Http::FILE_SCHEME) ? "" : CacheFileFor(url, version)),
      dependencies(std::move(dependencies))
{
    if (Files::Exists(cacheFile)) {
        request =
            Http::Get(std::string(Http::FILE_SCHEME) + cacheFile, [this](const auto& answer) { OnCacheRead(answer); });
    } else {
        Fetch();
    }
}

void BundleDownload::Fetch()
{
    request = Http::Send({.url = url, .largestBody = LARGEST_BUNDLE},
                         [this](const HttpResponse& response) { OnFetched(response); });
}

void BundleDownload::OnCacheRead(const HttpResponse& response)
{
    Open(response.body);
    if (!result) {
        Log::Warning("The cached copy is dropped. {}", std::exchange(error, {}));
        Files::Delete(cacheFile);
        Fetch();
    }
}

void BundleDownload::OnFetched(const HttpResponse& response)
{
    error = response.error;
    if (response.Ok()) {
        Open(response.body);
    }
    if (result && !cacheFile.empty() && IsOfVersion(response.body, version)) {
        Files::DeleteDirectory(Files::DirectoryOf(cacheFile));
        Files::Write(cacheFile, response.body);
    }
}

void BundleDownload::Open(const std::string& bytes)
{
    try {
        // A packaged bundle is spared the time that unpacking all of it takes: each file is checked as it is read.
        if (!cacheFile.empty()) {
            Verify(ZipArchive(bytes));
        }
        result = &Bundle::Open(bytes, dependencies);
    } catch (const std::exception& failure) {
        error = fmt::format("The bundle {} is unusable: {}", Files::FileName(url), failure.what());
    }
}

} // namespace Engine
