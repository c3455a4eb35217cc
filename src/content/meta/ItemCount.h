#pragma once

#include "engine/assets/Asset.h"

#include <string_view>
#include <vector>

namespace Tessarine {

class InventoryItem;

/// A quantity of one inventory item. Assets write it as "Gold:250", with the name of any item asset.
struct ItemCount {
    static void Describe(Engine::Fields<ItemCount>& fields);
    static ItemCount FromJson(const Engine::Json& json, Engine::ReadContext& context);

    /// Reads a pair such as "Gold: 250". An unknown name gives no item; a missing or malformed count throws.
    static ItemCount FromString(std::string_view text);

    /// Reads pairs separated by commas.
    static std::vector<ItemCount> ArrayFromString(std::string_view text);
    static std::vector<ItemCount> ListFromString(std::string_view text) { return ArrayFromString(text); }

    InventoryItem* item = nullptr;
    int count = 0;
};

} // namespace Tessarine
