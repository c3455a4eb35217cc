#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

/// The level's HUD, and the dialogs before, during and after a level.
void RegisterLevelFlowTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
