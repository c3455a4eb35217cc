#pragma once

#include <optional>
#include <string>
#include <vector>

#include "devtools/automation/AutomationRequest.h"

namespace Tessarine::Automation {

/// What a driver is told about one scene object.
struct AutomationJsonGameObject {
    static void Describe(Engine::Fields<AutomationJsonGameObject>& fields);

    std::string Name;
    std::string Text;

    /// Whether any UI at all is hit at its place.
    bool Visible = false;
    float PosX = 0;
    float PosY = 0;
    float PosZ = 0;

    /// False only for a disabled button.
    bool Tappable = false;
    std::string Image;
    std::string RenderInfo;
    std::vector<AutomationJsonGameObject> Children;
};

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
