#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

void RegisterCraftingTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
