#pragma once

namespace Engine {

class AssetLibrary;
class TypeRegistry;

/// Cameras, renderers, materials, world text and particles.
void RegisterRenderTypes(TypeRegistry& types);

/// Lets a library find the sprites in its SVG files.
void AddSpriteImporter(AssetLibrary& library);

} // namespace Engine
