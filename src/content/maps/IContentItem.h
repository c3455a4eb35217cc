#pragma once

#include <string>

namespace Tessarine {

/// Content that is found by a key, unique within its list.
class IContentItem {
public:
    virtual ~IContentItem() = default;

    virtual const std::string& Key() const = 0;
};

} // namespace Tessarine
