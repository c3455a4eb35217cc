#include "standins/social/AccessTokens.h"

#include "engine/crypto/Crypto.h"
#include "engine/io/Settings.h"

namespace StandIns::AccessTokens {

namespace Crypto = Engine::Crypto;

namespace {

constexpr std::size_t NONCE_BYTES = 8;

std::string TokenOf(const std::string& nonce, std::string_view accountId)
{
    const std::string key = Engine::Settings::Get("standIn.socialTokenKey");
    return nonce + Crypto::ToHex(Crypto::Hmac(Crypto::Digest::Sha256, key, nonce + std::string(accountId)));
}

} // namespace

std::string Issue(std::string_view accountId)
{
    return TokenOf(Crypto::ToHex(Crypto::RandomBytes(NONCE_BYTES)), accountId);
}

bool IsValidFor(std::string_view token, std::string_view accountId)
{
    return token == TokenOf(std::string(token.substr(0, 2 * NONCE_BYTES)), accountId);
}

} // namespace StandIns::AccessTokens
