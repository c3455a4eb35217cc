#pragma once

#include "engine/assets/Asset.h"
#include "engine/core/Math.h"

#include <map>
#include <memory>

namespace Engine {

class Picture;
class Sprite;
class Texture;

/// How a renderer's shapes are coloured, and in which queue they are drawn.
class Material : public Asset {
public:
    static constexpr int DEFAULT_QUEUE = 3000;

    static void Describe(Fields<Material>& fields);

    std::unique_ptr<Material> Clone() const;
    /// What meshes and lines show: the texture, else the sprite, else null for plain colour.
    const Picture* MainPicture() const;

    Color color;
    bool additive = false;
    /// Shows art in black and white.
    bool grey = false;
    /// Brightened by the scene's `Light`.
    bool lit = false;
    /// A higher queue is drawn after a lower one, whatever their sorting layers.
    int renderQueue = DEFAULT_QUEUE;
    Handle<Sprite> sprite;
    std::shared_ptr<const Texture> texture;
    /// Further inputs for a shader, by name. The painter's own drawing needs none.
    std::map<std::string, float> namedFloats;
    std::map<std::string, std::shared_ptr<const Texture>> namedTextures;
};

} // namespace Engine
