/*
 * Downloads a picture and decodes it into a texture. Start returns a shared object at once, and a
 * single finish step later fills it and calls back, for refused addresses as well as for answers.
 */
#include "app/net/PictureDownload.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "engine/net/Http.h"
#include "engine/render/Texture.h"
#include "engine/util/MainThread.h"
#include "engine/util/Text.h"

namespace Tessarine {

bool IsWebAddress(std::string_view url)
{
    const auto hasScheme = [url](std::string_view scheme) {
        return Engine::Text::EqualsIgnoreCase(url.substr(0, scheme.size()), scheme);
    };
    return hasScheme("http://") || hasScheme("https://");
}

std::shared_ptr<PictureDownload> PictureDownload::Start(const std::string& url, Callback onDone)
{
    auto download = std::make_shared<PictureDownload>();
    // Holds a shared pointer to the download, which keeps it alive until the end even if the
    // caller drops it.
    const auto finish = [download, onDone = std::move(onDone)](std::shared_ptr<Engine::Texture> picture) {
        download->texture = std::move(picture);
        // Set before the callback runs, so that the callback already finds the download done.
        download->isDone = true;
        if (onDone) {
            onDone(download->texture);
        }
    };
    if (!IsWebAddress(url)) {
        // Posted instead of called, so that the callback does not run before the caller has the
        // returned object.
        Engine::MainThread::Post([finish] { finish(nullptr); });
        return download;
    }
    const std::string language = App::HasInstance() ? App::PlugIns().GetCurrLanguageCode() : "en";
    Engine::Http::Send({.url = url,
                        .headers = {{"Accept-Language", language}},
                        .timeoutSeconds = TIMEOUT_SECONDS,
                        .largestBody = LARGEST_FILE},
                       [finish](const Engine::HttpResponse& response) {
                           finish(response.Ok() ? Engine::Texture::Decode(response.body) : nullptr);
                       });
    return download;
}

} // namespace Tessarine
