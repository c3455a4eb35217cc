#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

/// The dialogs, the widgets and the back key.
void RegisterUiTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
