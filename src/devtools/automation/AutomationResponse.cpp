/*
 * Turns answers into the JSON that drivers read. The Describe methods tie each JSON name to a
 * member, and SerializeResponseMessageToJson uses that description to write the whole answer,
 * nested objects included. Renaming a string here changes what drivers see, even if the member
 * keeps its name.
 */
#include "devtools/automation/AutomationResponse.h"

#include "engine/core/Json.h"

namespace Tessarine::Automation {

void AutomationJsonGameObject::Describe(Engine::Fields<AutomationJsonGameObject>& fields)
{
    fields.Add("Name", &AutomationJsonGameObject::Name);
    fields.Add("Text", &AutomationJsonGameObject::Text);
    fields.Add("Visible", &AutomationJsonGameObject::Visible);
    fields.Add("PosX", &AutomationJsonGameObject::PosX);
    fields.Add("PosY", &AutomationJsonGameObject::PosY);
    fields.Add("PosZ", &AutomationJsonGameObject::PosZ);
    fields.Add("Tappable", &AutomationJsonGameObject::Tappable);
    fields.Add("Image", &AutomationJsonGameObject::Image);
    fields.Add("RenderInfo", &AutomationJsonGameObject::RenderInfo);
    // The element type is the described type itself, so a tree of any depth is written through
    // this one description.
    fields.Add("Children", &AutomationJsonGameObject::Children);
}

void AutomationResponseMessage::Describe(Engine::Fields<AutomationResponseMessage>& fields)
{
    fields.Add("ResquestType", &AutomationResponseMessage::ResquestType);
    fields.Add("TextResponseMessage", &AutomationResponseMessage::TextResponseMessage);
    fields.Add("JsonGameObjectList", &AutomationResponseMessage::JsonGameObjectList);
}

// The kind is the enumerator's own name, such as "Tap", so renaming an enumerator changes the
// answers. The object list starts out unset; only the hierarchy request fills it afterwards.
AutomationResponseMessage AutomationResponseMessage::To(AutomationRequestType type, std::optional<std::string> text)
{
    return {Engine::EnumName(type), std::move(text), std::nullopt};
}

std::string AutomationResponseMessage::SerializeResponseMessageToJson() const
{
    Engine::Json container;
    Engine::TypeOf<AutomationResponseMessage>().Write(this, container["ResponseMessage"]);
    return Engine::ToText(container);
}

} // namespace Tessarine::Automation
