/*
 * Names the render types to the type registry and teaches the asset library to find sprites in SVG
 * files.
 */
#include "engine/render/RenderTypes.h"

#include "engine/assets/AssetLibrary.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"

namespace Engine {

void RegisterRenderTypes(TypeRegistry& types)
{
    types.Add<Camera, Light, LineRenderer, Material, MeshRenderer, ParticleSystem, SpriteRenderer, TextRenderer>();
}

void AddSpriteImporter(AssetLibrary& library)
{
    library.AddImporter(".svg", [](const AssetFile& file, AssetLibrary& target) {
        // A file may hold several sprites, and each is declared under its own name.
        for (const SvgSprite& sprite : ReadSvgSprites(file.path, file.read())) {
            // The inner function captures its own copy of `sprite`, so it still works when the
            // list from ReadSvgSprites is gone.
            target.Declare({sprite.name, [sprite] { return std::make_unique<Sprite>(sprite.picture, sprite.shape); }});
        }
    });
}

} // namespace Engine
