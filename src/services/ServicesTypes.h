#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

/// Lets data name the components of the online services.
void RegisterServicesTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
