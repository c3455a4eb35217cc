#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Kestro::Security {

/// Signs texts and files. Signatures are in Base64.
class HMACEncoder {
public:
    enum class Algorithm { None, HMAC_MD5, HMAC_SHA1, HAMC_SHA256, HMAC_SHA384, HMAC_SHA512 };

    /// `None` answers the input itself.
    static std::string EncodeString(std::string_view input, std::string_view key, Algorithm algorithm);
    /// Nothing when the file cannot be read.
    static std::optional<std::string> EncodeFile(const std::string& path, std::string_view key, Algorithm algorithm);

    /// `input` is the text itself, or else the path of a file, which only the SHA algorithms can vouch for.
    static bool VerifySignature(const std::string& input, std::string_view key, std::string_view signature,
                                Algorithm algorithm, bool asString);
};

/// AES-256 in CBC mode, with the key and the vector derived from a pass phrase.
class RijndaelManagedEncoder {
public:
    /// Answers Base64.
    static std::string Encrypt(std::string_view plain, std::string_view password, std::string_view salt);
    /// Nothing for a text that was not made with this pass phrase and salt.
    static std::optional<std::string> Decrypt(std::string_view cipher, std::string_view password, std::string_view salt,
                                              bool base64);
};

} // namespace Kestro::Security
