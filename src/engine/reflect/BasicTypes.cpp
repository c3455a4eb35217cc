// How numbers, texts, times, vectors and colours are written in JSON.

#include <fmt/format.h>

#include <limits>
#include <utility>

#include "engine/core/Json.h"
#include "engine/reflect/TypeOf.h"
#include "engine/time/DateTime.h"

namespace Engine::Detail {
namespace {

// Quotes at most the first 60 bytes of the value, so that a large object does not swamp the
// message.
[[noreturn]] void ThrowNot(std::string_view expected, const Json& json)
{
    constexpr size_t SHOWN_LENGTH = 60;
    throw DataError(fmt::format("expected {}, not {}", expected, ToText(json).substr(0, SHOWN_LENGTH)));
}

// Strict: neither 0 and 1 nor the text "true" will do.
void Decode(const Json& json, bool& value)
{
    if (!json.is_boolean()) {
        ThrowNot("true or false", json);
    }
    value = json.get<bool>();
}

// Compares by mathematical value even when the signs of the types differ: 300 is refused for an
// unsigned char, and -1 for any unsigned type.
template <std::integral Integer, std::integral Wide>
Integer Narrow(Wide number, const Json& json)
{
    if (!std::in_range<Integer>(number)) {
        ThrowNot("a number that fits", json);
    }
    return static_cast<Integer>(number);
}

template <std::integral Integer>
void Decode(const Json& json, Integer& value)
{
    // Must come first, since unsigned numbers also pass is_number_integer(), and one above the
    // signed 64-bit maximum would be misread there. A number written as 1.0 is no integer and is
    // refused.
    if (json.is_number_unsigned()) {
        value = Narrow<Integer>(json.get<std::uint64_t>(), json);
    } else if (json.is_number_integer()) {
        value = Narrow<Integer>(json.get<std::int64_t>(), json);
    } else {
        ThrowNot("a whole number", json);
    }
}

template <std::floating_point Real>
void Decode(const Json& json, Real& value)
{
    // Compared as a double, before narrowing, so 1e39 is refused for a float. Whole numbers are
    // welcome here.
    if (!json.is_number() || std::abs(json.get<double>()) > std::numeric_limits<Real>::max()) {
        ThrowNot("a number", json);
    }
    value = json.get<Real>();
}

void Decode(const Json& json, std::string& value)
{
    if (!json.is_string()) {
        ThrowNot("a text", json);
    }
    value = json.get<std::string>();
}

template <class Time>
void DecodeTime(const Json& json, Time& value)
{
    const std::optional<Time> parsed = json.is_string() ? Time::Parse(json.get<std::string>()) : std::nullopt;
    // Text that does not parse ends up here too, because it is not a whole number either.
    if (!parsed && !json.is_number_integer()) {
        ThrowNot("a time as text or ticks", json);
    }
    value = parsed ? *parsed : Time(json.get<std::int64_t>());
}

void Decode(const Json& json, DateTime& value)
{
    DecodeTime(json, value);
}

void Decode(const Json& json, TimeSpan& value)
{
    DecodeTime(json, value);
}

/// One number stands for all components. A Vec3 may leave out Z, which then stays as it was.
template <int length, class Number>
void Decode(const Json& json, glm::vec<length, Number>& value)
{
    // Only a Vec3 may be one short: a Vec2 needs exactly 2 entries and a Vec4 exactly 4.
    const size_t fewest = length == 3 ? 2 : length;
    if (!json.is_number() && (!json.is_array() || json.size() < fewest || json.size() > length)) {
        ThrowNot(fmt::format("{} numbers", length), json);
    }
    const int count = json.is_number() ? length : static_cast<int>(json.size());
    for (int index = 0; index < count; ++index) {
        // Each component passes the checks for its own type, so an ivec2 refuses 1.5. When a later
        // component fails, the earlier ones have already been changed.
        Decode(json.is_number() ? json : json[index], value[index]);
    }
}

void Decode(const Json& json, Color& value)
{
    // Tested first, so that a lone number is not spread over all four channels. The array needs
    // four entries, alpha included.
    if (json.is_array()) {
        Vec4 channels{};
        Decode(json, channels);
        value = {channels.r, channels.g, channels.b, channels.a};
    } else if (const auto color = json.is_string() ? Color::FromHex(json.get<std::string>()) : std::nullopt) {
        value = *color;
    } else {
        ThrowNot("a colour such as \"#ffb340\"", json);
    }
}

// Position first, then size: [10, 20, 30, 40] has its minimum at (10, 20) and is 30 wide and 40
// high. A single number fills all four.
void Decode(const Json& json, Rect& value)
{
    Vec4 numbers{};
    Decode(json, numbers);
    value = {{numbers.x, numbers.y}, {numbers.z, numbers.w}};
}

void Decode(const Json& json, Json& value)
{
    value = json;
}

// The form of the JSON picks the alternative. Integers are tested before other numbers, as
// is_number() holds for both: 3 becomes an int, 3.0 a float. Arrays and objects fall through to
// the text case, which refuses them.
void Decode(const Json& json, Argument& value)
{
    if (json.is_null()) {
        value = {};
    } else if (json.is_boolean()) {
        Decode(json, value.emplace<bool>());
    } else if (json.is_number_integer()) {
        Decode(json, value.emplace<int>());
    } else if (json.is_number()) {
        Decode(json, value.emplace<float>());
    } else {
        Decode(json, value.emplace<std::string>());
    }
}

// The counterpart of Decode: what it writes, Decode must accept for the same type. A new type with
// a form of its own needs a branch here.
template <class T>
Json Encode(const T& value)
{
    if constexpr (std::is_same_v<T, std::monostate>) {
        return nullptr;
    } else if constexpr (OneOf<T, DateTime, TimeSpan>) {
        // Times are written as ticks, never as text, although Decode takes both.
        return value.Ticks();
    } else if constexpr (std::is_same_v<T, Color>) {
        return {value.r, value.g, value.b, value.a};
    } else if constexpr (std::is_same_v<T, Rect>) {
        return {value.min.x, value.min.y, value.size.x, value.size.y};
    } else if constexpr (std::is_same_v<T, Argument>) {
        // Only the value is written, not which alternative it was; Decode works that out again
        // from the JSON.
        return std::visit([](const auto& alternative) { return Encode(alternative); }, value);
    } else if constexpr (OneOf<T, Vec2, Vec3, Vec4, glm::ivec2>) {
        Json components = Json::array();
        for (int index = 0; index < T::length(); ++index) {
            components.push_back(value[index]);
        }
        return components;
    } else {
        return value;
    }
}

// Vectors, colours, rectangles, Json and Argument are all Other. The times are qualified because
// `using enum` makes their plain names mean the enumerators. bool is tested first, being an
// integral type too.
template <class T>
constexpr ValueType::Kind KindOf()
{
    using enum ValueType::Kind;
    if constexpr (std::is_arithmetic_v<T>) {
        return std::is_same_v<T, bool> ? Bool : std::is_integral_v<T> ? Integer : Real;
    } else if constexpr (OneOf<T, Engine::DateTime, Engine::TimeSpan>) {
        return std::is_same_v<T, Engine::DateTime> ? DateTime : TimeSpan;
    } else {
        return std::is_same_v<T, std::string> ? Text : Other;
    }
}

// Joins the untyped interface to the overloads above; the pointers passed in must point to a T.
// These values mention no assets or objects, so the read context and the clone map go unused, and
// a copy is a plain assignment.
template <class T>
class BasicType : public ValueType {
public:
    BasicType() : ValueType(KindOf<T>(), typeid(T)) {}
    void Read(void* value, const Json& json, ReadContext&) const override { Decode(json, Cast<T>(value)); }
    void Write(const void* value, Json& json) const override { json = Encode(Cast<T>(value)); }
    void Copy(void* target, const void* source, const CloneMap&) const override { Cast<T>(target) = Cast<T>(source); }
};

} // namespace

template <class T>
const ValueType& BasicTypeOf()
{
    // Made on first use and then shared, so there is one table per type. Keep() owns it and never
    // frees it.
    static const ValueType& type = Keep(new BasicType<T>);
    return type;
}

// The template's body is visible only in this source, so others can link only to the types listed
// here. A new basic type needs a line of its own. Both long and long long appear because
// std::int64_t may be either, depending on the platform.
template const ValueType& BasicTypeOf<bool>();
template const ValueType& BasicTypeOf<signed char>();
template const ValueType& BasicTypeOf<unsigned char>();
template const ValueType& BasicTypeOf<short>();
template const ValueType& BasicTypeOf<unsigned short>();
template const ValueType& BasicTypeOf<int>();
template const ValueType& BasicTypeOf<unsigned>();
template const ValueType& BasicTypeOf<long>();
template const ValueType& BasicTypeOf<unsigned long>();
template const ValueType& BasicTypeOf<long long>();
template const ValueType& BasicTypeOf<unsigned long long>();
template const ValueType& BasicTypeOf<float>();
template const ValueType& BasicTypeOf<double>();
template const ValueType& BasicTypeOf<std::string>();
template const ValueType& BasicTypeOf<DateTime>();
template const ValueType& BasicTypeOf<TimeSpan>();
template const ValueType& BasicTypeOf<Vec2>();
template const ValueType& BasicTypeOf<Vec3>();
template const ValueType& BasicTypeOf<Vec4>();
template const ValueType& BasicTypeOf<glm::ivec2>();
template const ValueType& BasicTypeOf<Color>();
template const ValueType& BasicTypeOf<Rect>();
template const ValueType& BasicTypeOf<Json>();
template const ValueType& BasicTypeOf<Argument>();

} // namespace Engine::Detail
