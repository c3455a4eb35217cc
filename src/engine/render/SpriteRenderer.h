#pragma once

#include "engine/render/Renderer.h"

#include <optional>

namespace Engine {

class Sprite;

/// Shows a sprite in the world, with its pivot on the object's position.
class SpriteRenderer : public Renderer {
public:
    static void Describe(Fields<SpriteRenderer>& fields);

    Sprite* GetSprite() const { return sprite.Get(); }
    /// Does not take it over: whoever makes a sprite at run time keeps it.
    void SetSprite(Handle<Sprite> newSprite) { sprite = newSprite; }
    /// In world units, in place of the sprite's own size. A sprite with a border is stretched only in its middle.
    void SetSize(std::optional<Vec2> newSize) { size = newSize; }
    void SetFlipX(bool flips) { flipX = flips; }

    void ListArt(std::vector<const Picture*>& art) const override;

protected:
    void Draw(Painter& painter) override;
    Rect LocalBounds() const override;

private:
    Rect UnflippedArea() const;
    Vec2 Mirror() const { return {flipX ? -1 : 1, flipY ? -1 : 1}; }

    Handle<Sprite> sprite;
    std::optional<Vec2> size;
    bool flipX = false;
    bool flipY = false;
};

} // namespace Engine
