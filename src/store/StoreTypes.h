#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

/// Offers, purchases and the screens that sell.
void RegisterStoreTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
