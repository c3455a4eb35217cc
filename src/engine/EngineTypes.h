#pragma once

namespace Engine {

class TypeRegistry;

/// Registers the engine's components and assets. The registry calls it when it is made.
void RegisterEngineTypes(TypeRegistry& types);

class AssetLibrary;

/// Tells a new library which files hold which assets.
void AddEngineImporters(AssetLibrary& library);

} // namespace Engine
