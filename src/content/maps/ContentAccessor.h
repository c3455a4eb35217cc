#pragma once

#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace Tessarine {

class IContentItem;

/// One named accessor of a content map, such as `InventoryItems::Life`.
///
/// Every accessor enters its name in one table. That table is all that text from a server or a link can reach.
/// Entering a name loads nothing.
class ContentAccessor {
public:
    ContentAccessor(const ContentAccessor&) = delete;
    ContentAccessor& operator=(const ContentAccessor&) = delete;

    /// Every accessor of every map.
    static const std::vector<const ContentAccessor*>& All();

    /// Null when the map has no accessor of exactly that name.
    static const ContentAccessor* Find(const std::type_info& map, std::string_view name);

    /// The map of that dotted name, such as "Tessarine.InventoryItems", or null.
    static const std::type_info* FindMap(std::string_view fullName);

    /// A class's name with its namespaces, joined by dots.
    static std::string FullNameOf(const std::type_info& type);

    const std::type_info& Map() const { return map; }
    std::string Name() const;

    /// Null when the map's list lacks the item.
    virtual IContentItem* Item() const = 0;

protected:
    /// The accessor's name is `prefix` followed by `key`; both must be literals.
    ContentAccessor(const std::type_info& map, std::string_view prefix, std::string_view key);
    ~ContentAccessor() = default;

public:
    const std::string_view Key;

private:
    const std::type_info& map;
    const std::string_view prefix;
};

} // namespace Tessarine
