#include "profile/cloud/PersistorState.h"

#include "engine/crypto/Crypto.h"
#include "engine/io/Files.h"
#include "engine/util/Numbers.h"
#include "profile/files/FileTransaction.h"

namespace Varnok {

namespace Files = Engine::Files;

namespace {

constexpr std::size_t MOST_UNANSWERED_SAVES = 256;

std::string FingerprintLine(const std::string& json)
{
    return Engine::Crypto::ToHex(Engine::Crypto::Hash(Engine::Crypto::Digest::Sha256, json)) + '\n';
}

} // namespace

PersistorState::PersistorState(const std::string& folder, std::string_view typeName)
{
    const std::string stem = Files::Combine(folder, typeName);
    changeNumberPath = stem + "changenumber.txt";
    lastSuccessfulSavePath = stem + "lastsave.txt";
    unansweredPath = stem + "unanswered.txt";
}

int PersistorState::ChangeNumber() const
{
    return Engine::Numbers::ParseInt(Files::Read(changeNumberPath).value_or("")).value_or(0);
}

void PersistorState::ForgetChangeNumber()
{
    if (ChangeNumber() != 0) {
        fileWrapper.WriteAllText(changeNumberPath, "0");
    }
}

bool PersistorState::HasLastSave() const
{
    return Files::Exists(lastSuccessfulSavePath);
}

void PersistorState::Agree(int changeNumber, const std::string& json)
{
    for (const std::string& path : {lastSuccessfulSavePath, changeNumberPath, unansweredPath}) {
        Tessarine::Persistence::FileTransaction::KeepOldVersion(path);
    }
    // In this order an interruption costs no more than a conflict in which the service's side has not changed.
    fileWrapper.WriteAllText(lastSuccessfulSavePath, json);
    fileWrapper.WriteAllText(changeNumberPath, std::to_string(changeNumber));
    Files::Delete(unansweredPath);
}

void PersistorState::NoteUnanswered(const std::string& json)
{
    const std::string line = FingerprintLine(json);
    const std::string lines = Files::Read(unansweredPath).value_or("");
    if (lines.find(line) == std::string::npos) {
        fileWrapper.WriteAllText(unansweredPath, (line + lines).substr(0, MOST_UNANSWERED_SAVES * line.size()));
    }
}

bool PersistorState::IsUnanswered(const std::string& json) const
{
    return Files::Read(unansweredPath).value_or("").find(FingerprintLine(json)) != std::string::npos;
}

} // namespace Varnok
