/*
 * Declares the one call that registers the map's types.
 */
#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

void RegisterMapTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
