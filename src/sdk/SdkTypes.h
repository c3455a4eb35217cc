#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

/// Makes the bridge's components known to scenes and templates.
void RegisterSdkTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
