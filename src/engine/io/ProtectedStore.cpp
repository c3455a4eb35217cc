/*
 * Encrypts each secret with AES-CBC under a random key kept beside the secrets, and stores 16
 * vector bytes followed by the ciphertext. Get splits the file at that point; Set draws a new
 * vector for each write.
 */
#include "engine/io/ProtectedStore.h"

#include "engine/crypto/Crypto.h"
#include "engine/io/Files.h"

namespace Engine::ProtectedStore {
namespace {

constexpr size_t KEY_BYTES = 32;
constexpr size_t VECTOR_BYTES = 16;

std::string PathOf(const std::string& name)
{
    return Files::DataPath("protected/" + name);
}

/// Each installation has its own.
std::string Key()
{
    const std::string path = PathOf(".key");
    std::string key = Files::Read(path).value_or("");
    // A missing key or one of another length is replaced, after which secrets written under the
    // former key no longer decrypt to their contents.
    if (key.size() != KEY_BYTES) {
        key = Crypto::RandomBytes(KEY_BYTES);
        Files::WritePrivate(path, key);
    }
    return key;
}

} // namespace

std::optional<std::string> Get(const std::string& name)
{
    const std::string stored = Files::Read(PathOf(name)).value_or("");
    if (stored.size() <= VECTOR_BYTES) {
        return std::nullopt;
    }
    return Crypto::Decrypt(Crypto::Cipher::AesCbc, Key(), stored.substr(0, VECTOR_BYTES), stored.substr(VECTOR_BYTES));
}

void Set(const std::string& name, std::string_view secret)
{
    // An absent secret differs even from an empty one, so that is written too.
    if (Get(name) != secret) {
        const std::string vector = Crypto::RandomBytes(VECTOR_BYTES);
        Files::WritePrivate(PathOf(name), vector + Crypto::Encrypt(Crypto::Cipher::AesCbc, Key(), vector, secret));
    }
}

void Remove(const std::string& name)
{
    Files::Delete(PathOf(name));
}

} // namespace Engine::ProtectedStore
