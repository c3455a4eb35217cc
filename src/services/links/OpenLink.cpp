/*
 * Tests the address's scheme first, so the platform is asked about, and then told to open, nothing
 * but web addresses and the game's own schemes.
 */
#include "services/links/OpenLink.h"

#include "app/net/PictureDownload.h"
#include "shell/platform/StaticOrreryPlatform.h"

namespace Tessarine {

bool OpenLink(const std::string& url)
{
    const std::string scheme = url.substr(0, url.find("://"));
    const bool isOwn =
        scheme == INTERNAL_LINK_SCHEME || scheme == EXTERNAL_LINK_SCHEME || scheme == PLATFORM_LINK_SCHEME;
    auto& platform = OrreryPlatform::StaticOrreryPlatform::Get();
    return (isOwn || IsWebAddress(url)) && platform.CanOpenURL(url, false) && platform.OpenURL(url, false);
}

} // namespace Tessarine
