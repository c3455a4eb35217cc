#pragma once

#include "engine/reflect/Fields.h"
#include "engine/time/DateTime.h"
#include "profile/save/PersistableValues.h"

#include <cstdint>
#include <string>

namespace Tessarine {

/// The saved state of one crafting slot, from the start of a craft until it is collected.
struct CraftData {
    static void Describe(Engine::Fields<CraftData>& fields);

    std::int64_t Identity() const { return ID != 0 ? ID : Start; }

    int Slot = 0;
    /// In seconds since 1970, UTC.
    std::int64_t Start = 0;
    std::string RecipeKey;
    std::int64_t DurationTicks = 0;
    bool Complete = false;
    /// Tells one craft from another, whatever time was skipped. Older saves have none.
    std::int64_t ID = 0;
};

using PersistableCraftDataDictionary = Persistence::PersistableDictionary<CraftData>;

} // namespace Tessarine
