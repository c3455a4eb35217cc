/*
 * Checks digests, ciphers, Base64 and identifiers against known results and damaged input.
 */
#include "engine/crypto/Crypto.h"

#include <gmock/gmock.h>

using namespace Engine::Crypto;

TEST(Crypto, MatchesPublishedVectors)
{
    EXPECT_EQ(ToHex(Hash(Digest::Md5, "abc")), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(ToHex(Hmac(Digest::Md5, "Jefe", "what do ya want for nothing?")), "750c783e6ab0b503eaa86e310a5db738");
    EXPECT_EQ(ToHex(Hmac(Digest::Sha1, {}, {})), "fbdb1d1b18aa6c08324b7d64b71fb76370690e1d");
    EXPECT_EQ(ToHex(Pbkdf2(Digest::Sha1, "password", "salt", 2, 20)), "ea600e44311f192490414fa62d3027f05da0c066");
    // The text fills one block of eight bytes, and only that block is compared, whatever follows
    // it.
    EXPECT_THAT(ToHex(Encrypt(Cipher::DesCbc, *FromHex("0123456789abcdef"), *FromHex("1234567890abcdef"), "Now is t")),
                testing::StartsWith("e5c7cdde872bf27c"));
}

TEST(Crypto, DecryptsOnlyWhatItEncrypted)
{
    const std::string key(32, 'k');
    const std::string iv(16, 'v');
    const std::string data = Encrypt(Cipher::AesCbc, key, iv, "sixteen letters.");
    EXPECT_EQ(Decrypt(Cipher::AesCbc, key, iv, data), "sixteen letters.");
    // One byte short, the data is no longer a whole number of blocks. Bad data gives an empty
    // result, whereas a key of the wrong length throws.
    EXPECT_FALSE(Decrypt(Cipher::AesCbc, key, iv, data.substr(1)));
    EXPECT_THROW(Encrypt(Cipher::AesCbc, "short", iv, ""), std::invalid_argument);
}

TEST(Crypto, Base64RoundTripsAndRejectsDamage)
{
    for (const auto& [data, text] : {std::pair("", ""), {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}}) {
        EXPECT_EQ(ToBase64(data), text);
        EXPECT_EQ(FromBase64(text), data);
    }
    // Missing padding, padding in the middle, a foreign character and nothing but padding.
    for (const char* text : {"Zg", "Z=g=", "Zm9*", "===="}) {
        EXPECT_FALSE(FromBase64(text)) << text;
    }
}

TEST(Crypto, MakesVersionFourIdentifiers)
{
    // The fixed 4 marks the version, and the digit from 8 to b carries the variant in its two top
    // bits.
    EXPECT_THAT(NewGuid(),
                testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
}
