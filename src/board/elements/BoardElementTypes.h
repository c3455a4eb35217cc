#pragma once

namespace Engine {
class TypeRegistry;
} // namespace Engine

namespace Tessarine::View {

void RegisterBoardElementTypes(Engine::TypeRegistry& types);

} // namespace Tessarine::View
