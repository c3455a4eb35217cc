#pragma once

#include <string>
#include <string_view>

namespace Varnok {

/// What a persistor remembers between runs, in files named after its type. What the disk does not take counts for this
/// run all the same.
class PersistorState {
public:
    PersistorState(const std::string& folder, std::string_view typeName);

    /// A random name that this folder's saves go by.
    const std::string& Device() const { return device; }

    /// The service's number for the last save that this device has seen; 0 when there is none.
    int ChangeNumber() const { return changeNumber; }
    /// Makes the service answer the next save with its own copy.
    void ForgetChangeNumber();
    /// The same for the first save of the next run.
    void ForgetChangeNumberInNextRun() const;

    /// The JSON of what the service is known to hold; empty when nothing is known.
    std::string LastSave() const;
    bool HasLastSave() const;

    /// A save whose answer is lost may have been taken all the same.
    void NoteUnanswered(const std::string& json);
    /// The JSON of that save; empty when every save was answered.
    const std::string& Unanswered() const { return unanswered; }

    /// The service has taken the unanswered save, under this number.
    void OnTaken(int newChangeNumber);
    /// The service has told what it holds.
    void Agree(int newChangeNumber, const std::string& json);

private:
    std::string changeNumberPath;
    std::string lastSuccessfulSavePath;
    std::string unansweredPath;
    std::string device;
    std::string unanswered;
    int changeNumber = 0;
};

} // namespace Varnok
