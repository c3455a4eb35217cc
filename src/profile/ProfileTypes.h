#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

/// Registers the components of the player's profile.
void RegisterProfileTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
