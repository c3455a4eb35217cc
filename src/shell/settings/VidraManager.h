#pragma once

#include <string>
#include <string_view>

namespace Tessarine {

/// Opens the help centre, with an enciphered token that tells the support staff about the player and the device.
class VidraManager {
public:
    static void OpenHelp();

    static std::string GetBaseURL();
    static std::string GetPlatformString();

    /// PBES1 of PKCS #5 with MD5 and DES, as the help centre expects it; in Base64.
    static std::string Encrypt(std::string_view json, std::string_view passPhrase);

private:
    static bool IsTablet();
};

} // namespace Tessarine
