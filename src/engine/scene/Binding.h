#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {

/// A call that data names, such as what a button does.
///
/// "Close" calls that method on the nearest object, from the sender upwards, that has it. The long form is
/// { "target": "Panel", "method": "Select", "argument": 2 }, where target and argument are optional.
class Binding {
public:
    static void Describe(Fields<Binding>& fields);
    static Binding FromJson(const Json& json, ReadContext& context);

    /// `value` is passed unless the binding has an argument of its own. Logs an error if nobody has the method.
    void Call(SceneObject& sender, const Argument& value = {}) const;

    /// False if nobody has the method.
    Handle<SceneObject> FindReceiver(SceneObject& sender) const;

    explicit operator bool() const { return !method.empty(); }

    Handle<SceneObject> target;
    std::string method;
    Argument argument;
};

} // namespace Engine
