#pragma once

#include <fmt/format.h>
#include <functional>
#include <map>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

// The phone's own classes, reached by name. The game calls through NativeObject and NativeBridge; whoever plays the
// phone lists its methods in NativeMethods. A missing class or method, or an argument or result of the wrong type,
// throws NativeError to the caller. Main thread only.

namespace Engine {

class NativeMethods;
class NativeObject;

using NativeRunnable = std::function<void()>;
using NativeValue = std::variant<std::monostate, bool, int, float, double, std::string, NativeObject, NativeRunnable>;

/// A call that the native side cannot serve.
class NativeError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// An object of the native side, or the static side of one of its classes.
class NativeObject {
public:
    NativeObject() = default;
    explicit NativeObject(std::shared_ptr<const NativeMethods> table) : methods(std::move(table)) {}

    template <class Result = void, class... Args>
    Result Call(std::string_view method, const Args&... arguments) const;

private:
    NativeValue Invoke(std::string_view method, std::span<const NativeValue> arguments) const;

    std::shared_ptr<const NativeMethods> methods;
};

namespace Detail {

template <class T>
const T& NativeCast(const NativeValue& value, std::string_view method)
{
    if (const T* held = std::get_if<T>(&value)) {
        return *held;
    }
    throw NativeError(fmt::format("A value of the wrong type crossed the native bridge in {}", method));
}

} // namespace Detail

template <class Result, class... Args>
Result NativeObject::Call(std::string_view method, const Args&... arguments) const
{
    const NativeValue result = Invoke(method, std::vector<NativeValue>{NativeValue(arguments)...});
    if constexpr (!std::is_void_v<Result>) {
        return Detail::NativeCast<Result>(result, method);
    }
}

/// The methods of one native object, by name.
class NativeMethods {
public:
    /// The parameters and the result of `function` are types that a NativeValue can hold.
    template <class Function>
    void Add(const std::string& name, Function function)
    {
        AddTyped(name, std::function(std::move(function)));
    }

    NativeValue Invoke(std::string_view name, std::span<const NativeValue> arguments) const;

private:
    struct Method {
        std::size_t argumentCount = 0;
        std::function<NativeValue(std::span<const NativeValue>)> call;
    };

    template <class Result, class... Args>
    void AddTyped(const std::string& name, std::function<Result(Args...)> function)
    {
        const auto call = [name, function](std::span<const NativeValue> arguments) {
            return Apply(name, function, arguments, std::index_sequence_for<Args...>());
        };
        methods[name] = {sizeof...(Args), call};
    }

    template <class Result, class... Args, std::size_t... Index>
    static NativeValue Apply([[maybe_unused]] std::string_view name, const std::function<Result(Args...)>& function,
                             [[maybe_unused]] std::span<const NativeValue> arguments, std::index_sequence<Index...>)
    {
        if constexpr (std::is_void_v<Result>) {
            function(Detail::NativeCast<std::decay_t<Args>>(arguments[Index], name)...);
            return {};
        } else {
            return function(Detail::NativeCast<std::decay_t<Args>>(arguments[Index], name)...);
        }
    }

    std::map<std::string, Method, std::less<>> methods;
};

/// Finds the phone's classes by their full names.
class NativeBridge {
public:
    /// The static method through which a class makes its objects.
    static constexpr const char* CONSTRUCTOR = "<new>";

    /// The static side of a class.
    static NativeObject Class(std::string_view className);

    template <class... Args>
    static NativeObject New(std::string_view className, const Args&... arguments)
    {
        return Class(className).Call<NativeObject>(CONSTRUCTOR, arguments...);
    }

    /// The screen of the phone in which the game runs.
    static NativeObject CurrentActivity();

    /// For whoever plays the phone.
    static void Register(const std::string& className, NativeMethods staticMethods);
    static void SetCurrentActivity(NativeMethods methods);
    /// Takes the phone away: calls on objects that the game still holds must not follow.
    static void Clear();
};

} // namespace Engine
