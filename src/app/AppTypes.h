#pragma once

namespace Engine {
class TypeRegistry;
} // namespace Engine

namespace Tessarine {

/// The components and assets of start-up, the platform and localisation.
void RegisterAppTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
