#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

/// Lets data name the content descriptions and their lists.
void RegisterContentTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
