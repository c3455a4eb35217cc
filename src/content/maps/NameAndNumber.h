#pragma once

#include "engine/reflect/ReadContext.h"

#include <string>
#include <string_view>

namespace Tessarine {

/// A pair written as one text, such as "Gold: 250".
struct NameAndNumber {
    /// Throws unless an integer follows the first colon. Whatever follows a second colon is ignored.
    static NameAndNumber Parse(std::string_view text);
    static NameAndNumber Read(const Engine::Json& json);

    /// A record of the asset with this name, and the number.
    template <class Record, class AssetType>
    Record To(Engine::ReadContext& context) const
    {
        return {&dynamic_cast<AssetType&>(context.FindAsset(name, Engine::IsA<AssetType>)), number};
    }

    std::string name;
    int number = 0;
};

} // namespace Tessarine
