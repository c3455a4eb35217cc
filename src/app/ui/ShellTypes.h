#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

/// The Hud, its dialogs and the back key.
void RegisterShellTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
