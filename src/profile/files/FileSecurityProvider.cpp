/*
 * Encrypts and signs text files on writing, and checks and decrypts them on reading. The
 * signatures form a chain: the key-value store vouches for the index, and the index for the files.
 * Initialize has to settle the status first, since a read that checks signatures succeeds only
 * while it is Normal. Writes run as a routine and update the shared map that later reads compare
 * against.
 */
#include "profile/files/FileSecurityProvider.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "engine/core/Json.h"
#include "engine/io/Files.h"
#include "engine/io/Settings.h"
#include "engine/scene/Lasting.h"
#include "profile/files/Encoders.h"

namespace Kestro::Security {

namespace Files = Engine::Files;
using Algorithm = HMACEncoder::Algorithm;
using Tessarine::App;

namespace {

constexpr const char* SigOfSigKey = "SigOfSig";

std::string HmacKey()
{
    return Engine::Settings::Get("fileSecurity.hmacKey");
}

std::string Password()
{
    return Engine::Settings::Get("fileSecurity.password");
}

std::string Salt()
{
    return Engine::Settings::Get("fileSecurity.salt");
}

Engine::Routine PauseIf(bool async)
{
    if (async) {
        co_await Engine::NextFrame();
    }
}

} // namespace

FileSecurityProvider& FileSecurityProvider::Instance()
{
    static Engine::Handle<FileSecurityProvider> instance;
    // Initialize runs before the caller gets the new instance, so the index is already loaded at
    // the first read.
    if (!instance) {
        instance = Engine::CreateLasting<FileSecurityProvider>("_FileSecurityProvider");
        instance->Initialize();
    }
    return *instance;
}

void FileSecurityProvider::Initialize()
{
    fileHashes.clear();
    signatureFilePath = Files::DataPath("signature.enc");
    securityStatus = LoadSignatureFile();
}

FileSecurityProvider::SecurityStatus FileSecurityProvider::LoadSignatureFile()
{
    const std::string signature = App::PlugIns().GetValueFromRegistry(SigOfSigKey, "", false);
    if (!Files::Exists(signatureFilePath)) {
        // With neither index nor stored signature there is nothing to check against. A signature
        // whose index is gone counts as a breach.
        return signature.empty() ? SecurityStatus::Unprotected : SecurityStatus::Breached;
    }
    const std::string text = fileWrapper.ReadAllText(signatureFilePath);
    const std::optional<Engine::Json> index = Engine::TryParseJson(text);
    // The signature covers the exact text of the index, so it is checked before a single entry
    // reaches the map. After a breach the map stays empty, as Initialize left it.
    if (!HMACEncoder::VerifySignature(text, HmacKey(), signature, Algorithm::HMAC_SHA512, true) || !index ||
        !index->is_object()) {
        return SecurityStatus::Breached;
    }
    for (const auto& [name, hash] : index->items()) {
        fileHashes[name] = hash.is_string() ? hash.get<std::string>() : Engine::ToText(hash);
    }
    return SecurityStatus::Normal;
}

std::optional<std::string> FileSecurityProvider::DecryptFileContent(const std::string& filePath, Options options)
{
    const bool checkSignature =
        options.hashSig && options.securityEnabled && securityStatus != SecurityStatus::Unprotected;
    // Unprotected skips the check altogether, while Unknown and Breached refuse the read before
    // the file is opened.
    if ((checkSignature && securityStatus != SecurityStatus::Normal) || !Files::Exists(filePath)) {
        return std::nullopt;
    }
    const std::string text = fileWrapper.ReadAllText(filePath);
    if (checkSignature && IsTamperedWith(filePath, text)) {
        Files::Delete(filePath);
        return std::nullopt;
    }
    // With checking on, a file without an index entry is handed back as it lies on disk, not
    // decrypted. So is one read with `hashSig` while security is off, which fits Write, as that
    // leaves such files unencrypted. Under Unprotected there is no index to ask, so the file goes
    // on to decryption.
    const bool isVouchedFor =
        options.securityEnabled && (!checkSignature || fileHashes.contains(Files::FileName(filePath)));
    // Files from before encryption was switched on are plain JSON.
    const bool looksPlain = text.starts_with('{') || text.starts_with("newjson");
    if (!options.encrypt || looksPlain || (options.hashSig && !isVouchedFor)) {
        return text;
    }
    return RijndaelManagedEncoder::Decrypt(text, Password(), Salt(), true);
}

bool FileSecurityProvider::IsTamperedWith(const std::string& filePath, const std::string& text) const
{
    const std::string* signature = fileHashes.TryGet(Files::FileName(filePath));
    return signature && !HMACEncoder::VerifySignature(text, HmacKey(), *signature, Algorithm::HAMC_SHA256, true);
}

void FileSecurityProvider::EncyptFileContent(std::string plain, std::string filePath, Options options)
{
    // The routine may outlive this call, so it owns its text and path instead of referring to the
    // caller's.
    StartRoutine(Write(std::move(plain), std::move(filePath), options));
}

Engine::Routine FileSecurityProvider::Write(std::string plain, std::string filePath, Options options)
{
    const std::string text =
        options.encrypt && options.securityEnabled ? RijndaelManagedEncoder::Encrypt(plain, Password(), Salt()) : plain;
    co_await PauseIf(options.async);
    if (!options.hashSig) {
        fileWrapper.WriteAllText(filePath, text);
        co_return;
    }
    // Signs what goes to disk, encrypted or not, because reading verifies before it decrypts.
    const std::string signature = HMACEncoder::EncodeString(text, HmacKey(), Algorithm::HAMC_SHA256);
    co_await PauseIf(options.async);

    // The file, the index and the index's signature change within one frame: apart, they look like tampering.
    fileHashes[Files::FileName(filePath)] = signature;
    // A signature that is only remembered still reaches the disk with the next WriteIndex, which
    // writes the whole map.
    if (!options.inMemOnly) {
        fileWrapper.WriteAllText(filePath, text);
        WriteIndex(options.securityEnabled);
    }
}

void FileSecurityProvider::WriteIndex(bool sign)
{
    Engine::Json index = Engine::Json::object();
    for (const auto& [name, hash] : fileHashes) {
        index[name] = hash;
    }
    const std::string text = Engine::ToText(index);
    // The same string is saved and signed, since loading verifies the text exactly as read.
    fileWrapper.WriteAllText(signatureFilePath, text);
    if (sign) {
        App::PlugIns().SaveValueToRegistry(SigOfSigKey,
                                           HMACEncoder::EncodeString(text, HmacKey(), Algorithm::HMAC_SHA512), false);
    }
}

} // namespace Kestro::Security
