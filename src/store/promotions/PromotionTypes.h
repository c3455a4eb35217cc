#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

/// Live events: their criteria, behaviours and displays.
void RegisterPromotionTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
