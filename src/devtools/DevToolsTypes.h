#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

/// Test automation and the testers' overlays.
void RegisterDevToolsTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
