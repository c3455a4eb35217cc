#pragma once

#include <optional>
#include <string>
#include <vector>

#include "devtools/automation/AutomationJsonGameObject.h"
#include "devtools/automation/AutomationRequest.h"

namespace Tessarine::Automation {

/// An answer. Its members' names, misspelling included, are those that drivers read.
struct AutomationResponseMessage {
    static void Describe(Engine::Fields<AutomationResponseMessage>& fields);

    /// An answer of that request's kind.
    static AutomationResponseMessage To(AutomationRequestType type, std::optional<std::string> text);

    /// {"ResponseMessage": {...}}, without line breaks.
    std::string SerializeResponseMessageToJson() const;

    std::optional<std::string> ResquestType;
    std::optional<std::string> TextResponseMessage;
    std::optional<std::vector<AutomationJsonGameObject>> JsonGameObjectList;
};

inline constexpr const char* PASS = "Pass";

} // namespace Tessarine::Automation
