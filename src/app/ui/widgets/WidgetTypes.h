/*
 * Declares the one function that adds the widget component types to a type registry.
 */
#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

void RegisterWidgetTypes(Engine::TypeRegistry& types);

} // namespace Tessarine
