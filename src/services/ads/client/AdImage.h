#pragma once

#include "app/net/PictureDownload.h"

namespace Kestro::FennixClient {

/// The picture of an ad.
class AdImage {
public:
    /// Starts the download, for the caller to wait on.
    std::shared_ptr<const Tessarine::PictureDownload> Load(const std::string& url)
    {
        www = Tessarine::PictureDownload::Start(url);
        return www;
    }

    /// Null until it has come.
    std::shared_ptr<Engine::Texture> GetTexture() const { return www ? www->GetTexture() : nullptr; }
    bool IsLoaded() const { return GetTexture() != nullptr; }
    void Release() { www.reset(); }

private:
    std::shared_ptr<const Tessarine::PictureDownload> www;
};

} // namespace Kestro::FennixClient
