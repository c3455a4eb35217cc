/*
 * Lists a material's stored fields, copies materials and picks the picture that they show.
 */
#include "engine/render/Material.h"

#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"

namespace Engine {

void Material::Describe(Fields<Material>& fields)
{
    fields.Add("color", &Material::color);
    fields.Add("additive", &Material::additive);
    fields.Add("grey", &Material::grey);
    fields.Add("lit", &Material::lit);
    fields.Add("renderQueue", &Material::renderQueue);
    fields.Add("sprite", &Material::sprite);
}

std::unique_ptr<Material> Material::Clone() const
{
    // The texture and the named inputs are not among the fields in Describe, so they are copied by
    // hand below. The copy gets its own maps but shares the textures in them.
    auto copy = std::make_unique<Material>();
    RecordTypeOf<Material>().Copy(copy.get(), this, CloneMap());
    copy->SetName(Name());
    copy->texture = texture;
    copy->namedFloats = namedFloats;
    copy->namedTextures = namedTextures;
    return copy;
}

const Picture* Material::MainPicture() const
{
    if (texture) {
        return texture.get();
    }
    return sprite ? &sprite->Art() : nullptr;
}

} // namespace Engine
