#pragma once

#include "engine/util/OrderedMap.h"

#include <string>
#include <vector>

namespace Tessarine::Serialization {

/// The items of one content map that a level needs.
struct ContentItemReferenceType {
    std::string mapName;
    std::string itemTypeName;
    /// As the map's accessors are named, each once.
    std::vector<std::string> itemNames;
};

/// By the name of the item type.
using ContentItemReferences = Engine::OrderedMap<std::string, ContentItemReferenceType>;

/// Lists the spawn sequences and descriptors that a level file names, without building it. Throws for a faulty file.
ContentItemReferences ExtractContentItemReferencesFromLevel(const std::string& levelJSON);

} // namespace Tessarine::Serialization
