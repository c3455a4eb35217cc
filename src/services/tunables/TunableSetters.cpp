/*
 * Writes a tunable into a member whose type is known only at run time, and returns a function that
 * puts the earlier value back. SetAs compares the member's type with the supported ones in turn;
 * on a match, ValueFor reads the tunable, using FromString where the provider has no typed getter.
 * A conversion that throws leaves the member as it was, while an unsupported type is logged and
 * gives an empty Restore.
 */
#include "services/tunables/TunableSetters.h"

#include "content/descriptors/Descriptor.h"
#include "content/items/InventoryItem.h"
#include "content/maps/CommaList.h"
#include "content/meta/ItemCount.h"
#include "engine/core/Log.h"
#include "engine/util/Numbers.h"

#include <deque>
#include <stdexcept>

namespace Tessarine::TunableSetters {
namespace {

// std::string also has push_back and front, so it must be excluded by name to be handled as a
// text.
template <class T>
constexpr bool IS_LIST = requires(T list)
{
    list.push_back(list.front());
}
&&!std::is_same_v<T, std::string>;

/// Unwraps an optional or tests a pointer: a text that stands for nothing must not wipe the member.
template <class Parsed>
Parsed Required(Parsed parsed, std::string_view text)
{
    if (!parsed) {
        throw std::invalid_argument(fmt::format("'{}' is not a value of the member's type", text));
    }
    return parsed;
}

// For int, float and bool this converts list elements only, as ValueFor reads single ones through
// the typed getters.
template <class T>
T FromString(std::string_view text)
{
    if constexpr (std::is_same_v<T, int>) {
        return *Required(Engine::Numbers::ParseInt(text), text);
    } else if constexpr (std::is_same_v<T, float>) {
        return *Required(Engine::Numbers::ParseFloat(text), text);
    } else if constexpr (std::is_same_v<T, bool>) {
        return *Required(Engine::Text::ParseBool(text), text);
    } else if constexpr (std::is_same_v<T, std::string>) {
        // By contract: a tunable may set a text, but never a list of texts.
        throw std::invalid_argument("String lists are not implemented in SSTReflectionUtil");
    } else if constexpr (std::is_pointer_v<T>) {
        // A null result throws, so neither a pointer member nor a list element is set to null.
        return Required(std::remove_pointer_t<T>::FromString(text), text);
    } else {
        return T::FromString(text);
    }
}

template <class T>
T ValueFor(const T& current, const IValueProvider& valueProvider, const std::string& key)
{
    if constexpr (std::is_same_v<T, std::string>) {
        return valueProvider.GetStringProperty(key, current);
    } else if constexpr (std::is_same_v<T, int>) {
        return valueProvider.GetIntProperty(key, current);
    } else if constexpr (std::is_same_v<T, float>) {
        return valueProvider.GetFloatProperty(key, current);
    } else if constexpr (std::is_same_v<T, bool>) {
        return valueProvider.GetBoolProperty(key, current);
    } else if constexpr (IS_LIST<T>) {
        const std::string text = valueProvider.GetStringProperty(key, "");
        // A missing key and an empty text look alike here, and both keep the current list.
        if (text.empty()) {
            return current;
        }
        const auto elements = ParseCommaList(text, FromString<typename T::value_type>);
        return T(elements.begin(), elements.end());
    } else {
        return FromString<T>(valueProvider.GetStringProperty(key, ""));
    }
}

/// Sets the member if it has one of these types.
template <class T, class... Others>
Restore SetAs(Engine::ValueRef member, const IValueProvider& valueProvider, const std::string& key)
{
    if (member.type->Id() == typeid(T)) {
        T& value = *static_cast<T*>(member.data);
        // ValueFor finishes before the exchange starts, so an exception leaves the member
        // unchanged. With a member of 5 and a tunable of 8, the member becomes 8 and `earlier`
        // holds 5.
        T earlier = std::exchange(value, ValueFor(value, valueProvider, key));
        // Captures the old value but not the address: the caller passes the member in again, and
        // one that now has another type is left alone.
        return [earlier = std::move(earlier)](Engine::ValueRef again) {
            if (again.type->Id() == typeid(T)) {
                *static_cast<T*>(again.data) = earlier;
            }
        };
    }
    if constexpr (sizeof...(Others) > 0) {
        return SetAs<Others...>(member, valueProvider, key);
    } else {
        return {};
    }
}

template <class... Types>
Restore SetAsOneOrList(Engine::ValueRef member, const IValueProvider& valueProvider, const std::string& key)
{
    // bool stands apart from Types because its list is a deque; std::vector<bool> packs its
    // elements into bits.
    return SetAs<bool, std::deque<bool>, Types..., std::vector<Types>...>(member, valueProvider, key);
}

void LogNoConverter(const Engine::ValueType& type)
{
    if (const auto* list = type.As<Engine::ListType>()) {
        Engine::Log::Error("Could not construct list of {}", list->ElementType().Name());
    } else {
        Engine::Log::Error("Type {} does not provide a static FromString method, could not convert string value",
                           type.Name());
    }
}

} // namespace

Restore ApplySetterForValue(Engine::ValueRef member, const IValueProvider& valueProvider, const std::string& key)
{
    // The comparison is exact, so pointers to const and to non-const need entries of their own.
    Restore restore = SetAsOneOrList<std::string, int, float, Descriptor*, const Descriptor*, InventoryItem*,
                                     const InventoryItem*, ItemCount>(member, valueProvider, key);
    // Empty only when no type matched, since a failed conversion leaves by exception.
    if (!restore) {
        LogNoConverter(*member.type);
    }
    return restore;
}

} // namespace Tessarine::TunableSetters
