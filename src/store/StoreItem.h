#pragma once

#include <string_view>

#include "engine/reflect/Fields.h"

namespace Tessarine {

class OfferDescription;

/// An entry of the store: an offer and its badge.
struct StoreItem {
    enum class UpsellType { None, BestValue, Popular, Sale };

    static void Describe(Engine::Fields<StoreItem>& fields);

    /// Reads "key,Popular", or a key alone, in which stars do not count. The offer is null when the key names none.
    static StoreItem FromString(std::string_view text);

    OfferDescription* offer = nullptr;
    UpsellType upsellType = UpsellType::None;
};

} // namespace Tessarine
