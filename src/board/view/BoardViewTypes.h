#pragma once

namespace Engine {
class TypeRegistry;
} // namespace Engine

namespace Tessarine {

void RegisterBoardViewTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
