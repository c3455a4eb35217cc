/*
 * Declares the call that registers the tutorial's component types.
 */
#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

void RegisterTutorialTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
