#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

/// Digests, ciphers and encodings. Every input and result is raw bytes held in a string, unless it says otherwise.
namespace Engine::Crypto {

enum class Digest { Md5, Sha1, Sha256, Sha384, Sha512 };

/// Both pad by PKCS #7. DES takes a key and a vector of 8 bytes; AES a key of 16, 24 or 32 and a vector of 16.
enum class Cipher { DesCbc, AesCbc };

std::string Hash(Digest digest, std::string_view data);
std::string Hmac(Digest digest, std::string_view key, std::string_view data);
std::string Pbkdf2(Digest digest, std::string_view password, std::string_view salt, int iterations, std::size_t length);

/// Throws std::invalid_argument for a key or vector of the wrong size.
std::string Encrypt(Cipher cipher, std::string_view key, std::string_view iv, std::string_view plain);
/// Nothing when the data was not made with this key, as far as its padding tells.
std::optional<std::string> Decrypt(Cipher cipher, std::string_view key, std::string_view iv, std::string_view data);

/// The standard alphabet, with padding.
std::string ToBase64(std::string_view data);
/// Skips white space. Nothing for any other stray character or a wrong length.
std::optional<std::string> FromBase64(std::string_view text);
/// Two lower-case digits a byte.
std::string ToHex(std::string_view data);
std::optional<std::string> FromHex(std::string_view text);

/// Unpredictable, and unaffected by any seed.
std::string RandomBytes(std::size_t count);
/// A random identifier such as "3f2504e0-4f89-41d3-9a0c-0305e82c3301".
std::string NewGuid();

} // namespace Engine::Crypto
