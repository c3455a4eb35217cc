/*
 * Wraps OpenSSL's digests, ciphers, key derivation and random source, and adds base64, hex and
 * identifiers. Small helpers turn strings into the pointers and int lengths that the library
 * wants, and results are written into strings sized beforehand. Encryption and decryption share
 * one routine that differs only by a direction flag. A library failure throws, except in
 * decryption, where it gives an empty result, as malformed text does in the decoders.
 */
#include "engine/crypto/Crypto.h"

#include "engine/platform/CPointer.h"
#include "engine/util/Text.h"

#include <fmt/format.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <charconv>
#include <memory>
#include <stdexcept>

namespace Engine::Crypto {

namespace {

constexpr std::size_t DES_KEY_SIZE = 8;

const unsigned char* Bytes(std::string_view data)
{
    // The library takes a null pointer to mean "no key given", which is not the same as an empty one.
    return reinterpret_cast<const unsigned char*>(data.empty() ? "" : data.data());
}

// The library writes through this pointer and cannot grow the string, so the buffer needs its full
// size beforehand.
unsigned char* Into(std::string& buffer)
{
    return reinterpret_cast<unsigned char*>(buffer.data());
}

int Size(std::string_view data)
{
    return static_cast<int>(data.size());
}

void Require(bool succeeded, const char* what)
{
    if (!succeeded) {
        throw std::runtime_error(fmt::format("The crypto library could not {}", what));
    }
}

const EVP_MD* Algorithm(Digest digest)
{
    switch (digest) {
    case Digest::Md5:
        return EVP_md5();
    case Digest::Sha1:
        return EVP_sha1();
    case Digest::Sha256:
        return EVP_sha256();
    case Digest::Sha384:
        return EVP_sha384();
    case Digest::Sha512:
        return EVP_sha512();
    }
    // Reached only by a value that is not one of the enumerators.
    throw std::invalid_argument("Unknown digest");
}

// Gives null when no cipher fits the key size. A key of 16 bytes looks up "aes-128-cbc"; one of 10
// would ask for "aes-80-cbc", which does not exist.
const EVP_CIPHER* Algorithm(Cipher cipher, std::size_t keySize)
{
    if (cipher == Cipher::DesCbc) {
        return keySize == DES_KEY_SIZE ? EVP_des_ede3_cbc() : nullptr;
    }
    return EVP_get_cipherbyname(fmt::format("aes-{}-cbc", keySize * 8).c_str());
}

enum class Direction { Decrypt, Encrypt };

std::optional<std::string> Run(Cipher cipher, std::string_view key, std::string_view iv, std::string_view input,
                               Direction direction)
{
    const EVP_CIPHER* algorithm = Algorithm(cipher, key.size());
    // Has to come before the library is called: it gets bare pointers to key and vector and reads
    // as many bytes as the algorithm wants. A wrong size is the caller's mistake and throws,
    // unlike data that cannot be processed.
    if (!algorithm || Size(iv) != EVP_CIPHER_get_iv_length(algorithm)) {
        throw std::invalid_argument("The cipher's key or vector has the wrong size");
    }
    // Triple DES with three equal keys is single DES, which the library otherwise keeps in an optional module.
    const std::string fullKey = cipher == Cipher::DesCbc ? fmt::format("{0}{0}{0}", key) : std::string(key);

    const CPointer<EVP_CIPHER_CTX, EVP_CIPHER_CTX_free> context(EVP_CIPHER_CTX_new());
    // Padding makes the result up to one block longer than the input: 16 bytes encrypted with AES
    // become 32. The spare room covers the largest block of any cipher.
    std::string output(input.size() + EVP_MAX_BLOCK_LENGTH, '\0');
    int body = 0;
    int tail = 0;
    // The last step writes behind what the update produced, hence the offset by `body`. When
    // decrypting, it also checks and removes the padding, so a wrong key usually fails there.
    if (!EVP_CipherInit(context.get(), algorithm, Bytes(fullKey), Bytes(iv), direction == Direction::Encrypt) ||
        !EVP_CipherUpdate(context.get(), Into(output), &body, Bytes(input), Size(input)) ||
        !EVP_CipherFinal(context.get(), Into(output) + body, &tail)) {
        return std::nullopt;
    }
    // Drops the spare room. Decrypting one AES block that holds 5 bytes of text gives a body of 0
    // and a tail of 5.
    output.resize(body + tail);
    return output;
}

} // namespace

std::string Hash(Digest digest, std::string_view data)
{
    std::string hash(EVP_MD_get_size(Algorithm(digest)), '\0');
    Require(EVP_Digest(Bytes(data), data.size(), Into(hash), nullptr, Algorithm(digest), nullptr), "hash");
    return hash;
}

std::string Hmac(Digest digest, std::string_view key, std::string_view data)
{
    std::string code(EVP_MD_get_size(Algorithm(digest)), '\0');
    // HMAC returns a pointer that is null on failure, so it converts to the expected bool.
    Require(HMAC(Algorithm(digest), Bytes(key), Size(key), Bytes(data), data.size(), Into(code), nullptr), "sign");
    return code;
}

std::string Pbkdf2(Digest digest, std::string_view password, std::string_view salt, int iterations, std::size_t length)
{
    std::string key(length, '\0');
    Require(PKCS5_PBKDF2_HMAC(password.data(), Size(password), Bytes(salt), Size(salt), iterations, Algorithm(digest),
                              Size(key), Into(key)),
            "derive a key");
    return key;
}

std::string Encrypt(Cipher cipher, std::string_view key, std::string_view iv, std::string_view plain)
{
    std::optional<std::string> data = Run(cipher, key, iv, plain, Direction::Encrypt);
    Require(data.has_value(), "encrypt");
    return std::move(*data);
}

std::optional<std::string> Decrypt(Cipher cipher, std::string_view key, std::string_view iv, std::string_view data)
{
    return Run(cipher, key, iv, data, Direction::Decrypt);
}

std::string ToBase64(std::string_view data)
{
    // Each group of three bytes, even an incomplete one, takes four digits, and the library adds a
    // closing null. For 5 bytes this is 7 / 3 * 4 + 1 = 9; the returned length of 8 then cuts the
    // null off.
    std::string text((data.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(EVP_EncodeBlock(Into(text), Bytes(data), Size(data)));
    return text;
}

std::optional<std::string> FromBase64(std::string_view text)
{
    const std::string packed = Text::Join(Text::SplitAny(text, Text::WHITE_SPACE), "");
    const std::string digits = Text::TrimEnd(packed, "=");
    const std::size_t padding = packed.size() - digits.size();
    // Only trailing equals signs were trimmed, so one that is left stands among the digits. A dash
    // is refused here because OpenSSL's decoder takes it for an end mark.
    if (packed.size() % 4 != 0 || padding > 2 || digits.find_first_of("=-") != std::string::npos) {
        return std::nullopt;
    }
    std::string data(packed.size() / 4 * 3, '\0');
    // The decoder returns three bytes for every four characters, counting padding as zero bytes,
    // or a negative number for bad input. Anything but the full size is therefore a failure.
    if (EVP_DecodeBlock(Into(data), Bytes(packed), Size(packed)) != Size(data)) {
        return std::nullopt;
    }
    // Removes the zero bytes that stand for padding: "TQ==" decodes to 3 bytes, of which 1
    // remains, "M".
    data.resize(data.size() - padding);
    return data;
}

std::string ToHex(std::string_view data)
{
    std::string text;
    for (const char byte : data) {
        text += fmt::format("{:02x}", static_cast<unsigned char>(byte));
    }
    return text;
}

std::optional<std::string> FromHex(std::string_view text)
{
    std::string data;
    for (; text.size() >= 2; text.remove_prefix(2)) {
        unsigned char byte = 0;
        // Both characters must be used up; "4g" stops after the first and is refused.
        if (std::from_chars(text.data(), text.data() + 2, byte, 16).ptr != text.data() + 2) {
            return std::nullopt;
        }
        data += static_cast<char>(byte);
    }
    // A single digit left over means an odd length, which gives nothing. Empty text gives empty
    // data.
    return text.empty() ? std::optional(data) : std::nullopt;
}

std::string RandomBytes(std::size_t count)
{
    std::string bytes(count, '\0');
    // Compared with 1 because the library can also report failure as -1, which would convert to
    // true.
    Require(RAND_bytes(Into(bytes), Size(bytes)) == 1, "make random bytes");
    return bytes;
}

std::string NewGuid()
{
    // Six of the bits say "version 4, standard variant".
    std::string bytes = RandomBytes(16);
    // Keeps the low half of the byte and sets the high half to 4: 0xa7 becomes 0x47.
    bytes[6] = static_cast<char>((bytes[6] & 0x0f) | 0x40);
    // Replaces the top two bits with binary 10: 0xf1 becomes 0xb1.
    bytes[8] = static_cast<char>((bytes[8] & 0x3f) | 0x80);
    std::string text = ToHex(bytes);
    // The positions count the dashes already inserted, so they must go in ascending order. The 32
    // digits end up in groups of 8, 4, 4, 4 and 12.
    for (const std::size_t dash : {8, 13, 18, 23}) {
        text.insert(dash, 1, '-');
    }
    return text;
}

} // namespace Engine::Crypto
