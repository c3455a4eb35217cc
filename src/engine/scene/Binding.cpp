/*
 * Finds who has the method that data names, and sends it the call with either the binding's
 * argument or the caller's.
 */
#include "engine/scene/Binding.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"

namespace Engine {

void Binding::Describe(Fields<Binding>& fields)
{
    fields.Add("target", &Binding::target);
    fields.Add("method", &Binding::method);
    fields.Add("argument", &Binding::argument);
}

Binding Binding::FromJson(const Json& json, ReadContext& context)
{
    Binding binding;
    if (!json.is_null()) {
        // The short form is just the method's name. Null leaves the binding empty, and `Call` then
        // does nothing.
        TypeOf<std::string>().Read(&binding.method, json, context);
    }
    return binding;
}

Handle<SceneObject> Binding::FindReceiver(SceneObject& sender) const
{
    // A given target is the only candidate: the search does not climb from it.
    if (target.WasGiven()) {
        return target && target->Understands(method) ? target : Handle<SceneObject>();
    }
    Handle<SceneObject> receiver = sender;
    while (receiver && !receiver->Understands(method)) {
        receiver = receiver->Parent();
    }
    return receiver;
}

void Binding::Call(SceneObject& sender, const Argument& value) const
{
    // A target that was given but is gone is passed over silently; a method nobody has is logged.
    if (method.empty() || (target.WasGiven() && !target)) {
        return;
    }
    if (const Handle<SceneObject> receiver = FindReceiver(sender)) {
        receiver->Send(method, std::holds_alternative<std::monostate>(argument) ? value : argument);
    } else {
        Log::Error("{} calls \"{}\", which nobody has", sender.Path(), method);
    }
}

} // namespace Engine
