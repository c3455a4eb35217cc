#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

/// The components of the bundle system and of the loading screens.
void RegisterBundleTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
