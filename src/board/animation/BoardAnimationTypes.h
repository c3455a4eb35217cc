#pragma once

namespace Engine {
class TypeRegistry;
} // namespace Engine

namespace Tessarine {

void RegisterBoardAnimationTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
