#pragma once

#include "sdk/frame/MarshalUtility.h"
#include "sdk/frame/NativeHandle.h"

#include <concepts>

// How each type of the game crosses to an entry of the SDK, and back.
namespace Tessarine::Sdk {

template <class T>
concept Scalar = std::is_arithmetic_v<T> || std::is_pointer_v<T>;

/// Booleans and enumerations cross as 32-bit integers.
template <class T>
concept Numbered = std::same_as<T, bool> || std::is_enum_v<T>;

template <class T>
concept Handled = std::derived_from<T, NativeHandle>;

/// An argument in its C form, `value`, with whatever has to last until the entry returns.
template <class C>
struct Argument {
    C value;
    std::shared_ptr<void> kept = {};
};

template <Scalar T>
requires(!Numbered<T>) Argument<T> ToC(T value)
{
    return {value};
}

template <Numbered T>
Argument<int32_t> ToC(T value)
{
    return {static_cast<int32_t>(value)};
}

template <Handled T>
Argument<void*> ToC(const T& handle)
{
    const std::shared_ptr<void> object = handle.Use(T::PARAMETER_NAME);
    return {object.get(), object};
}

Argument<const char*> ToC(const Text& text);
Argument<const char*> ToC(const OptionalText& text);
Argument<char**> ToC(const TextList& texts);
Argument<CorvelBridge_Map> ToC(const TextMap& dictionary);
Argument<CorvelBridge_Data> ToC(const Bytes& bytes);
Argument<double> ToC(Engine::DateTime date);

/// The C type that an entry returns for a T, and how the game takes it over.
template <class T>
struct Result {
    using C = T;
    static T Take(C value) { return value; }
};

template <Numbered T>
struct Result<T> {
    using C = int32_t;
    static T Take(C value) { return static_cast<T>(value); }
};

template <Handled T>
struct Result<T> {
    using C = void*;
    static T Take(C object) { return T(object); }
};

template <Handled T>
struct Result<std::vector<T>> {
    using C = void**;
    static std::vector<T> Take(C objects) { return MarshalUtility::ConvertPtrToArray<T>(objects, Result<T>::Take); }
};

template <>
struct Result<OptionalText> {
    using C = char*;
    static OptionalText Take(C text);
};

/// A null text reads as an empty one.
template <>
struct Result<Text> {
    using C = char*;
    static Text Take(C text);
};

template <>
struct Result<TextList> {
    using C = char**;
    static TextList Take(C texts);
};

template <>
struct Result<TextMap> {
    using C = CorvelBridge_Map;
    static TextMap Take(C map);
};

template <>
struct Result<std::optional<Bytes>> {
    using C = CorvelBridge_Data;
    static std::optional<Bytes> Take(C data) { return MarshalUtility::ConvertStructToData(data); }
};

/// Copies a text that a callback has only been lent.
Text Borrowed(const char* text);

} // namespace Tessarine::Sdk
