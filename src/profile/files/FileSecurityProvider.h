#pragma once

#include "engine/scene/Component.h"
#include "engine/util/OrderedMap.h"
#include "profile/files/FileWrapper.h"

#include <optional>

namespace Kestro::Security {

/// Encrypts text files and notices when they have been tampered with. The save files do not use it.
///
/// Each file's signature is kept in an index file, and the index's own in the phone's key-value store.
class FileSecurityProvider final : public Engine::Component {
public:
    enum class SecurityStatus { Unknown, Normal, Breached, Unprotected };

    /// How a file is protected.
    struct Options {
        bool encrypt = true;
        bool hashSig = true;
        /// When off, nothing is encrypted on writing and no signature is checked on reading.
        bool securityEnabled = true;
        /// For writing: spreads the work over several frames.
        bool async = false;
        /// For writing: only remembers the signature.
        bool inMemOnly = false;
    };

    static FileSecurityProvider& Instance();

    /// Reads the index and decides whether to trust it. Without any, the status is Unprotected.
    void Initialize();
    SecurityStatus Status() const { return securityStatus; }
    void ResetSecurityFlag() { securityStatus = SecurityStatus::Normal; }

    /// Nothing when the file must not be used. A file that does not match its signature is deleted.
    std::optional<std::string> DecryptFileContent(const std::string& filePath, Options options);
    void EncyptFileContent(std::string plain, std::string filePath, Options options);

private:
    SecurityStatus LoadSignatureFile();
    bool IsTamperedWith(const std::string& filePath, const std::string& text) const;
    Engine::Routine Write(std::string plain, std::string filePath, Options options);
    void WriteIndex(bool sign);

    Varnok::FileWrapper fileWrapper;
    /// By file name, without the folder.
    Engine::OrderedMap<std::string, std::string> fileHashes;
    std::string signatureFilePath;
    SecurityStatus securityStatus = SecurityStatus::Unknown;
};

} // namespace Kestro::Security
