/*
 * Declares the one call that registers the charm feature's types.
 */
#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

void RegisterCharmTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
