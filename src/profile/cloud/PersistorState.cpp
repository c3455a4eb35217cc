#include "profile/cloud/PersistorState.h"

#include "engine/crypto/Crypto.h"
#include "engine/io/Files.h"
#include "engine/util/Numbers.h"
#include "profile/files/FileTransaction.h"

namespace Varnok {

namespace Files = Engine::Files;
using Tessarine::Persistence::FileTransaction;

namespace {

std::string DeviceOf(const std::string& folder)
{
    const std::string path = Files::Combine(folder, "device.txt");
    std::string device = Files::Read(path).value_or("");
    if (device.empty()) {
        device = Engine::Crypto::NewGuid();
        Files::Write(path, device);
    }
    return device;
}

} // namespace

PersistorState::PersistorState(const std::string& folder, std::string_view typeName) : device(DeviceOf(folder))
{
    const std::string stem = Files::Combine(folder, typeName);
    changeNumberPath = stem + "changenumber.txt";
    lastSuccessfulSavePath = stem + "lastsave.txt";
    unansweredPath = stem + "unanswered.txt";
    changeNumber = Engine::Numbers::ParseInt(Files::Read(changeNumberPath).value_or("")).value_or(0);
    unanswered = Files::Read(unansweredPath).value_or("");
    // What a power cut can leave of a note that was not yet on the disk. Its save had not left.
    if (unanswered.find('\0') != unanswered.npos) {
        unanswered.clear();
    }
}

void PersistorState::ForgetChangeNumber()
{
    changeNumber = 0;
    ForgetChangeNumberInNextRun();
}

void PersistorState::ForgetChangeNumberInNextRun() const
{
    // Unlike a write, this works on a full disk.
    Files::Delete(changeNumberPath);
}

std::string PersistorState::LastSave() const
{
    return Files::Read(lastSuccessfulSavePath).value_or("");
}

bool PersistorState::HasLastSave() const
{
    return Files::Exists(lastSuccessfulSavePath);
}

void PersistorState::NoteUnanswered(const std::string& json)
{
    unanswered = json;
    if (!FileTransaction::WriteForGood(unansweredPath, json)) {
        Files::Delete(unansweredPath);
    }
}

void PersistorState::OnTaken(int newChangeNumber)
{
    changeNumber = newChangeNumber;
    // In this order an interruption, or a number that a power cut has damaged, costs no more than a conflict in which
    // the service's side has not changed.
    Files::Move(unansweredPath, lastSuccessfulSavePath);
    Files::WriteWithoutSync(changeNumberPath, std::to_string(changeNumber));
    unanswered.clear();
}

void PersistorState::Agree(int newChangeNumber, const std::string& json)
{
    for (const std::string& path : {lastSuccessfulSavePath, changeNumberPath, unansweredPath}) {
        FileTransaction::KeepOldVersion(path);
    }
    changeNumber = newChangeNumber;
    const bool isWritten = FileTransaction::Write(lastSuccessfulSavePath, json);
    if (!FileTransaction::Write(changeNumberPath, std::to_string(changeNumber)) || !isWritten) {
        FileTransaction::Fail();
    }
    Files::Delete(unansweredPath);
    unanswered.clear();
}

} // namespace Varnok
