#pragma once

#include "engine/scene/Component.h"

namespace Tessarine {

/// Marks the object that collected halo gems fly to. An animator beside it gets the trigger "Expect" as each sets off.
class CraftingGemTarget : public Engine::Component {
public:
    static void Describe(Engine::Fields<CraftingGemTarget>& /*fields*/) {}
};

} // namespace Tessarine
