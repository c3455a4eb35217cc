/*
 * Keeps one table of native classes and one activity for the whole process, and passes calls by
 * name to the functions registered there. A call on a NativeObject goes to its NativeMethods,
 * which checks the name and the argument count before the stored function checks the types.
 */
#include "engine/native/NativeBridge.h"

#include <fmt/format.h>

namespace Engine {
namespace {

struct Registry {
    std::map<std::string, NativeObject, std::less<>> classes;
    NativeObject activity;
};

Registry& TheRegistry()
{
    static Registry registry;
    return registry;
}

} // namespace

NativeValue NativeObject::Invoke(std::string_view method, std::span<const NativeValue> arguments) const
{
    if (!methods) {
        throw NativeError(fmt::format("{} was called on no native object", method));
    }
    return methods->Invoke(method, arguments);
}

NativeValue NativeMethods::Invoke(std::string_view name, std::span<const NativeValue> arguments) const
{
    const auto found = methods.find(name);
    // A name stands for one method with one argument count, so there are no overloads.
    if (found == methods.end() || found->second.argumentCount != arguments.size()) {
        throw NativeError(fmt::format("There is no native method {} with {} arguments", name, arguments.size()));
    }
    return found->second.call(arguments);
}

NativeObject NativeBridge::Class(std::string_view className)
{
    const auto found = TheRegistry().classes.find(className);
    if (found == TheRegistry().classes.end()) {
        throw NativeError(fmt::format("There is no native class {}", className));
    }
    return found->second;
}

NativeObject NativeBridge::CurrentActivity()
{
    // Does not throw when none is set: the empty object throws at its first call.
    return TheRegistry().activity;
}

void NativeBridge::Register(const std::string& className, NativeMethods staticMethods)
{
    // Registering a class again gives it a new table, while objects handed out earlier keep the
    // old one.
    TheRegistry().classes[className] = NativeObject(std::make_shared<NativeMethods>(std::move(staticMethods)));
}

void NativeBridge::SetCurrentActivity(NativeMethods methods)
{
    TheRegistry().activity = NativeObject(std::make_shared<NativeMethods>(std::move(methods)));
}

void NativeBridge::Clear()
{
    TheRegistry() = {};
}

} // namespace Engine
