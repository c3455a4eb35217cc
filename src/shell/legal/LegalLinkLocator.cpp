/*
 * Builds the addresses of the legal pages from configured hosts and opens them through the
 * platform. The privacy and terms pages follow the current language, while the Impressum has a
 * fixed address.
 */
#include "shell/legal/LegalLinkLocator.h"

#include <fmt/format.h>

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "app/localization/Language.h"
#include "app/platform/os/TessarineLumensOrreryPlatform.h"
#include "engine/io/Settings.h"
#include "shell/platform/StaticOrreryPlatform.h"

namespace Tessarine::Legal {
namespace {

/// Ends in the country and the language, such as "/BR/pt/".
std::string AddressOf(std::string_view document)
{
    const Language& language = App::Localizer().CurrentLanguage();
    // "pt-BR" has its hyphen at 2, so the country is "BR". Without a hyphen, npos + 1 wraps round
    // to 0 and the whole locale is used.
    const std::string country = language.locale.substr(language.locale.find('-') + 1);
    return fmt::format("{}/legal/{}/{}/{}/", Engine::Settings::Get("legal.documentsHost"), document, country,
                       language.languageCode);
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
    // Uses its own host setting and the German page, whatever the current language is.
    return Engine::Settings::Get("legal.makerHost") + "/legal/impressum/DE/de/";
}

void LegalLinkLocator::Open(const std::string& link)
{
    OrreryPlatform::StaticOrreryPlatform::Get().OpenURL(link, false);
}

} // namespace Tessarine::Legal
