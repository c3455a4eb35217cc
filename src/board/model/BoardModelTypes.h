#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

/// Registers the assets that hold the board's rules.
void RegisterBoardModelTypes(Engine::TypeRegistry& registry);

} // namespace Tessarine
