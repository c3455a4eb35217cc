#pragma once

#include <string_view>

namespace Tessarine {

class IContentItem;

/// Finds the content item that server data or a link names.
class ContentItemParser {
public:
    /// Reads a map's name, a dot and an accessor's name, such as "InventoryItems.Life". Null for anything else.
    static IContentItem* FromString(std::string_view itemText);
};

} // namespace Tessarine
