/*
 * Searches a list of assets, in order, for the first that has a given type or interface.
 */
#pragma once

#include <vector>

#include "engine/assets/Asset.h"

namespace Tessarine {

/// Null if there is none.
template <class Kind>
const Kind* FirstOfKind(const std::vector<Engine::Asset*>& items)
{
    for (const Engine::Asset* item : items) {
        // A null entry casts to null and is passed over.
        if (const auto* found = dynamic_cast<const Kind*>(item)) {
            return found;
        }
    }
    return nullptr;
}

} // namespace Tessarine
