#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// The names of any `enum class`, taken from the compiler, so that no table has to repeat them.
namespace Engine {

/// Enumerators from -1 up to this value have names. Specialise it beside an enum with larger values.
template <class Enum>
inline constexpr int ENUM_LIMIT = 100;

/// The enumerators of one enum, by ascending value.
class EnumTable {
public:
    struct Entry {
        int value;
        std::string name;
    };

    explicit EnumTable(std::string_view signature);

    const std::vector<Entry>& Entries() const { return entries; }

    /// A value without a name gives its number.
    std::string NameOf(long long value) const;
    std::optional<int> ValueOf(std::string_view name) const;

private:
    std::vector<Entry> entries;
};

namespace Detail {

template <auto... values>
const char* SignatureWith()
{
    return __PRETTY_FUNCTION__;
}

template <class Enum, int... indexes>
const char* EnumSignature(std::integer_sequence<int, indexes...>)
{
    return SignatureWith<static_cast<Enum>(indexes - 1)...>();
}

} // namespace Detail

template <class Enum>
const EnumTable& EnumTableOf()
{
    static const EnumTable table(Detail::EnumSignature<Enum>(std::make_integer_sequence<int, ENUM_LIMIT<Enum> + 2>()));
    return table;
}

template <class Enum>
std::string EnumName(Enum value)
{
    return EnumTableOf<Enum>().NameOf(static_cast<long long>(value));
}

template <class Enum>
std::optional<Enum> ParseEnum(std::string_view name)
{
    const std::optional<int> value = EnumTableOf<Enum>().ValueOf(name);
    return value ? std::optional(static_cast<Enum>(*value)) : std::nullopt;
}

template <class Enum>
std::vector<Enum> EnumValues()
{
    std::vector<Enum> values;
    for (const EnumTable::Entry& entry : EnumTableOf<Enum>().Entries()) {
        values.push_back(static_cast<Enum>(entry.value));
    }
    return values;
}

} // namespace Engine
