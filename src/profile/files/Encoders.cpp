/*
 * Computes keyed signatures and encrypts texts, both on top of the engine's cryptography. Checking
 * a signature means computing it again with the same key and comparing the results. Encryption
 * stores neither key nor vector with its output: both directions derive them afresh from the pass
 * phrase and salt.
 */
#include "profile/files/Encoders.h"

#include "engine/crypto/Crypto.h"
#include "engine/io/Files.h"

namespace Kestro::Security {

namespace Crypto = Engine::Crypto;

namespace {

struct KeyAndVector {
    std::string key;
    std::string vector;
};

// One derivation yields 48 bytes: the first 32 become the key, the last 16 the vector. The same
// pass phrase and salt give the same pair each time, which Decrypt relies on. Changing the
// iteration count or either length makes texts already written unreadable.
KeyAndVector Derive(std::string_view password, std::string_view salt)
{
    constexpr int ITERATIONS = 1000;
    constexpr std::size_t KEY_BYTES = 32;
    constexpr std::size_t VECTOR_BYTES = 16;
    const std::string bytes =
        Crypto::Pbkdf2(Crypto::Digest::Sha1, password, salt, ITERATIONS, KEY_BYTES + VECTOR_BYTES);
    return {bytes.substr(0, KEY_BYTES), bytes.substr(KEY_BYTES)};
}

} // namespace

std::string HMACEncoder::EncodeString(std::string_view input, std::string_view key, Algorithm algorithm)
{
    auto sign = [&](Crypto::Digest digest) { return Crypto::ToBase64(Crypto::Hmac(digest, key, input)); };
    switch (algorithm) {
    case Algorithm::HMAC_MD5:
        return sign(Crypto::Digest::Md5);
    case Algorithm::HMAC_SHA1:
        return sign(Crypto::Digest::Sha1);
    case Algorithm::HAMC_SHA256:
        return sign(Crypto::Digest::Sha256);
    case Algorithm::HMAC_SHA384:
        return sign(Crypto::Digest::Sha384);
    case Algorithm::HMAC_SHA512:
        return sign(Crypto::Digest::Sha512);
    // Leaves the switch for the plain return below, so this answer is not in Base64.
    case Algorithm::None:
        break;
    }
    return std::string(input);
}

std::optional<std::string> HMACEncoder::EncodeFile(const std::string& path, std::string_view key, Algorithm algorithm)
{
    const std::optional<std::string> bytes = Engine::Files::Read(path);
    return bytes ? std::optional(EncodeString(*bytes, key, algorithm)) : std::nullopt;
}

bool HMACEncoder::VerifySignature(const std::string& input, std::string_view key, std::string_view signature,
                                  Algorithm algorithm, bool asString)
{
    if (asString) {
        return EncodeString(input, key, algorithm) == signature;
    }
    // The refusal comes before the file is read. An unreadable file yields nothing, which equals
    // no signature, so the answer is false.
    return algorithm != Algorithm::None && algorithm != Algorithm::HMAC_MD5 &&
           EncodeFile(input, key, algorithm) == signature;
}

std::string RijndaelManagedEncoder::Encrypt(std::string_view plain, std::string_view password, std::string_view salt)
{
    const KeyAndVector secret = Derive(password, salt);
    return Crypto::ToBase64(Crypto::Encrypt(Crypto::Cipher::AesCbc, secret.key, secret.vector, plain));
}

std::optional<std::string> RijndaelManagedEncoder::Decrypt(std::string_view cipher, std::string_view password,
                                                           std::string_view salt, bool base64)
{
    // With `base64` off the input is taken as raw bytes, whereas Encrypt answers Base64.
    const std::optional<std::string> bytes = base64 ? Crypto::FromBase64(cipher) : std::string(cipher);
    const KeyAndVector secret = Derive(password, salt);
    return bytes ? Crypto::Decrypt(Crypto::Cipher::AesCbc, secret.key, secret.vector, *bytes) : std::nullopt;
}

} // namespace Kestro::Security
