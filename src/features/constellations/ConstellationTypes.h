/*
 * Declares the constellation types' registration, needing only a forward-declared registry.
 */
#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

void RegisterConstellationTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
