#pragma once

namespace Engine {
class TypeRegistry;
} // namespace Engine

namespace Tessarine {

/// Board input, the boosts with their wheel, the HUD's widgets and the automatic player.
void RegisterLevelPlayTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
