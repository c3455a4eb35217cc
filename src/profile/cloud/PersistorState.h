#pragma once

#include "profile/files/FileWrapper.h"

#include <string>
#include <string_view>

namespace Varnok {

/// What a persistor remembers between runs, in files named after its type. Writing throws when it fails.
class PersistorState {
public:
    PersistorState(const std::string& folder, std::string_view typeName);

    /// The service's number for the last save that this device has seen; 0 when there is none.
    int ChangeNumber() const;
    /// Makes the service answer the next save with its own copy.
    void ForgetChangeNumber();

    /// The JSON of what the service is known to hold; empty when nothing is known.
    std::string LastSave() const { return fileWrapper.ReadAllText(lastSuccessfulSavePath); }
    bool HasLastSave() const;

    /// The service has answered: it holds `json` under `changeNumber`.
    void Agree(int changeNumber, const std::string& json);

    /// A save whose answer is lost may have been taken all the same, and then comes back as a conflict. Knowing it
    /// for our own keeps the merge from applying its changes twice.
    void NoteUnanswered(const std::string& json);
    bool IsUnanswered(const std::string& json) const;

private:
    FileWrapper fileWrapper;
    std::string changeNumberPath;
    std::string lastSuccessfulSavePath;
    std::string unansweredPath;
};

} // namespace Varnok
