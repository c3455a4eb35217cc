#include "shell/legal/LegalLinkLocator.h"

#include <array>

#include <fmt/format.h>

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "app/platform/os/TessarineLumensOrreryPlatform.h"
#include "engine/io/Settings.h"
#include "shell/platform/StaticOrreryPlatform.h"

namespace Tessarine::Legal {
namespace {

struct LegalLink {
    std::string_view language;
    std::string_view country;

    bool Matches(const std::string& key) const
    {
        return key == language || key == fmt::format("{}-{}", language, country);
    }
};

/// The first is the default.
constexpr std::array<LegalLink, 6> LEGAL_LINKS{
    {{"en", "US"}, {"fr", "FR"}, {"it", "IT"}, {"de", "DE"}, {"pt", "BR"}, {"es", "ES"}}};

const LegalLink& LocateLink()
{
    for (const std::string& key : {App::PlugIns().GetCurrLocaleCode(true), App::PlugIns().GetCurrLanguageCode()}) {
        const auto found = std::ranges::find_if(LEGAL_LINKS, [&](const LegalLink& link) { return link.Matches(key); });
        if (found != LEGAL_LINKS.end()) {
            return *found;
        }
    }
    return LEGAL_LINKS.front();
}

std::string AddressOf(std::string_view document)
{
    const LegalLink& link = LocateLink();
    return fmt::format("{}/legal/{}/{}/{}/", Engine::Settings::Get("legal.documentsHost"), document, link.country,
                       link.language);
}

} // namespace

std::string LegalLinkLocator::GetPaCPLink()
{
    return AddressOf("privacy");
}

std::string LegalLinkLocator::GetUALink()
{
    return AddressOf("terms");
}

std::string LegalLinkLocator::GetImpressumLink()
{
    return Engine::Settings::Get("legal.makerHost") + "/legal/impressum/DE/de/";
}

void LegalLinkLocator::Open(const std::string& link)
{
    OrreryPlatform::StaticOrreryPlatform::Get().OpenURL(link, false);
}

} // namespace Tessarine::Legal
