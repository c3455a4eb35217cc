/*
 * Declares the call that registers the UI components.
 */
#pragma once

namespace Engine {

class TypeRegistry;

void RegisterUiTypes(TypeRegistry& types);

} // namespace Engine
