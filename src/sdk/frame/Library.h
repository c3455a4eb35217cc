#pragma once

#include "sdk/frame/CForms.h"

#include <atomic>
#include <functional>
#include <stdexcept>

namespace Tessarine::Sdk {

/// The library or the entry is not on this device.
class NotSupportedError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// A text literal as a template argument.
template <size_t size>
struct Name {
    consteval Name(const char (&literal)[size]) { std::copy_n(literal, size, text); }

    char text[size];
};

/// The entry's address: from `cache`, or else looked up and stored there. Throws NotSupportedError.
void* BindEntry(std::atomic<void*>& cache, const char* library, const char* entry);

/// One of the SDK's shared libraries, loaded when its first entry is called.
template <const char* libraryName>
class Library {
public:
    /// Calls a C entry. Its signature follows from the types of the arguments and the result; see CForms.h.
    template <Name entry, class R = void, class... Args>
    static R Call(const Args&... arguments)
    {
        static std::atomic<void*> cache;
        void* address = BindEntry(cache, libraryName, entry.text);
        return Invoke<R>(address, ToC(arguments).value...);
    }

private:
    template <class R, class... Values>
    static R Invoke(void* address, Values... values)
    {
        if constexpr (std::is_void_v<R>) {
            reinterpret_cast<void (*)(Values...)>(address)(values...);
        } else {
            return Result<R>::Take(reinterpret_cast<typename Result<R>::C (*)(Values...)>(address)(values...));
        }
    }
};

using Core = Library<MarshalUtility::CINTERFACE_LIB_NAME>;
using Base2 = Library<MarshalUtility::BASE2_LIB_NAME>;
using Tracking2 = Library<MarshalUtility::TRACKING_LIB_NAME>;
using SocialConnector = Library<MarshalUtility::SOCIALCONNECTOR_LIB_NAME>;

/// Lets the wrappers write the bridge's types without their namespace.
struct Vocabulary {
    using Text = Sdk::Text;
    using OptionalText = Sdk::OptionalText;
    using TextList = Sdk::TextList;
    using TextMap = Sdk::TextMap;
    using Bytes = Sdk::Bytes;
    using Core = Sdk::Core;
};

/// The base of an area's wrapper. Wrappers hold no state, so any one is as good as another.
template <class Area>
struct Wrapper : Vocabulary {
    static Area GetComponent() { return {}; }
};

/// The base of a handle class whose objects are released through that entry.
template <Name disposeEntry>
class Owned : public NativeHandle, public Vocabulary {
public:
    static constexpr const char* PARAMETER_NAME = "wrapper";

    /// No handle at all: using it throws.
    Owned() = default;

    /// Takes the object over.
    explicit Owned(void* object) : NativeHandle(object, [](void* released) { Core::Call<disposeEntry>(released); }) {}
};

/// Stands for a callback or listener of the game while the SDK holds it; see CorvelBridge_CallbackHelper.
using CallbackData = void*;

} // namespace Tessarine::Sdk
