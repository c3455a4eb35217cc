#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace Engine {
class Texture;
}

namespace Tessarine {

/// Whether it begins with "http://" or "https://". An address that came from outside is fetched only then.
bool IsWebAddress(std::string_view url);

/// Fetches a PNG or JPEG picture from an address that came from outside. An address that is not on the web, a slow or
/// huge answer and one that is no picture all end without a texture. The server is told the player's language.
///
///     const auto download = PictureDownload::Start(url);
///     co_await Engine::Until([&] { return download->IsDone(); });
///     image->SetTexture(download->GetTexture());
class PictureDownload {
public:
    using Callback = std::function<void(const std::shared_ptr<Engine::Texture>& textureOrNull)>;

    /// Short, because screens wait for their pictures.
    static constexpr double TIMEOUT_SECONDS = 5;
    static constexpr std::size_t LARGEST_FILE = 8 << 20;

    /// It ends on a later frame, whether or not anyone holds it; so the callback must capture a handle.
    static std::shared_ptr<PictureDownload> Start(const std::string& url, Callback onDone = {});

    bool IsDone() const { return isDone; }
    /// Null until it is done, and after a failure.
    const std::shared_ptr<Engine::Texture>& GetTexture() const { return texture; }

private:
    std::shared_ptr<Engine::Texture> texture;
    bool isDone = false;
};

} // namespace Tessarine
