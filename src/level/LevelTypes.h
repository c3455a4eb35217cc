#pragma once

namespace Engine {
class TypeRegistry;
} // namespace Engine

namespace Tessarine {

/// Board input, the boosts, the HUD, the dialogs around a level and the automatic player.
void RegisterLevelTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
