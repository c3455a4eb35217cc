/*
 * Looks up the image beside it on creation, then copies the alpha texture of that image's current
 * sprite into each material passed to ModifyMaterial.
 */
#include "ui/widgets/masks/ImageAlphaSplitTextureSetter.h"

#include "engine/core/Log.h"
#include "engine/render/Material.h"

namespace Tessarine {

void ImageAlphaSplitTextureSetter::OnCreate()
{
    image = Owner().Find<Engine::Image>();
    if (!image) {
        Engine::Log::Info(" -> Object has no image comp ");
        return;
    }
    image->OwnMaterial();
}

void ImageAlphaSplitTextureSetter::ModifyMaterial(Engine::Material& material)
{
    const Engine::Sprite* sprite = image ? image->GetSprite() : nullptr;
    // Without an image, a sprite or a separate alpha texture, the material stays as it came.
    if (sprite && sprite->AlphaTexture()) {
        material.namedFloats["_AlphaSplitEnabled"] = 1;
        material.namedTextures["_AlphaTex"] = sprite->AlphaTexture();
    }
}

} // namespace Tessarine
