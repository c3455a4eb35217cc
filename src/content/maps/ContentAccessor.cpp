/*
 * Keeps the table of accessors that their constructors fill, and searches it from front to back by
 * map type and name. Names are built for the comparison, not stored.
 */
#include "content/maps/ContentAccessor.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>

namespace Tessarine {
namespace {

std::vector<const ContentAccessor*>& Table()
{
    // A static inside the function is built on first use, so accessors that are themselves static
    // objects can register whatever the initialisation order.
    static std::vector<const ContentAccessor*> table;
    return table;
}

} // namespace

ContentAccessor::ContentAccessor(const std::type_info& map, std::string_view prefix, std::string_view key)
    : Key(key), map(map), prefix(prefix)
{
    Table().push_back(this);
}

const std::vector<const ContentAccessor*>& ContentAccessor::All()
{
    return Table();
}

const ContentAccessor* ContentAccessor::Find(const std::type_info& map, std::string_view name)
{
    for (const ContentAccessor* accessor : All()) {
        if (accessor->map == map && accessor->Name() == name) {
            return accessor;
        }
    }
    return nullptr;
}

const std::type_info* ContentAccessor::FindMap(std::string_view fullName)
{
    const std::type_info* previous = nullptr;
    for (const ContentAccessor* accessor : All()) {
        // Consecutive accessors of one map share a type, so the full name is built once per run of
        // them.
        if (&accessor->map != previous && FullNameOf(accessor->map) == fullName) {
            return &accessor->map;
        }
        previous = &accessor->map;
    }
    return nullptr;
}

std::string ContentAccessor::FullNameOf(const std::type_info& type)
{
    // The demangler allocates with malloc, hence free; on failure it returns null and the raw type
    // name is used.
    const std::unique_ptr<char, decltype(&std::free)> demangled(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
    std::string name = demangled ? demangled.get() : type.name();
    // "Tessarine::InventoryItems" has its colons at 9 and 10: one is erased, the other becomes the
    // dot.
    for (auto at = name.find("::"); at != std::string::npos; at = name.find("::", at)) {
        name.erase(at, 1);
        name[at] = '.';
    }
    return name;
}

std::string ContentAccessor::Name() const
{
    return std::string(prefix).append(Key);
}

} // namespace Tessarine
