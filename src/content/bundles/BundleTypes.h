#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

void RegisterBundleTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
