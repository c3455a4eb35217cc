#pragma once

#include <string>
#include <vector>

namespace Tessarine::Bundles {

/// Concepts that are released together.
class AssetGroup {
public:
    virtual ~AssetGroup() = default;

    virtual std::vector<std::string> GetAssetGroupConceptIds() const = 0;
};

} // namespace Tessarine::Bundles
