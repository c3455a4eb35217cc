#pragma once

#include <string>

namespace Tessarine::Legal {

/// The addresses of the legal pages, in the language that suits the device.
class LegalLinkLocator {
public:
    /// The privacy and cookie policy.
    static std::string GetPaCPLink();

    /// The user agreement.
    static std::string GetUALink();

    /// The legal notice that German law asks for.
    static std::string GetImpressumLink();

    /// Shows a page in the browser.
    static void Open(const std::string& link);
};

} // namespace Tessarine::Legal
