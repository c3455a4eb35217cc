#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

/// Start-up, the title, the Hud, and the loading, legal and settings screens.
void RegisterShellTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
