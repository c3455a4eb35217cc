#pragma once

#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"

namespace Engine {

class Material;
class Texture;
struct ImageMesh;

/// A component beside an image that reshapes or recolours its triangles. Nine-sliced images are left as they are.
class IMeshModifier {
public:
    virtual void ModifyMesh(ImageMesh& mesh, const Rect& area) const = 0;

protected:
    ~IMeshModifier() = default;
};

/// A component beside an image that adjusts its material each time it is drawn.
class IMaterialModifier {
public:
    virtual void ModifyMaterial(Material& material) = 0;

protected:
    ~IMaterialModifier() = default;
};

/// Shows a sprite, nine-sliced if it has a border; without a sprite, a rectangle of plain colour.
class Image : public Graphic, public ILayoutSource {
public:
    /// The way in which an image grows with its fill amount. A sweep starts at the top.
    enum class Fill { Whole, Rightward, Leftward, Upward, Downward, Clockwise, Anticlockwise };

    static void Describe(Fields<Image>& fields);

    Sprite* GetSprite() const { return sprite.Get(); }
    void SetSprite(Handle<Sprite> newSprite) { SetAndMark(sprite, newSprite); }

    /// For a sprite made at run time, which the image then keeps alive.
    void SetSprite(std::shared_ptr<Sprite> newSprite);
    void SetSprite(std::nullptr_t) { SetSprite(std::shared_ptr<Sprite>()); }

    /// Null for the plain look.
    Material* GetMaterial() const { return material.Get(); }
    void SetMaterial(Handle<Material> newMaterial) { material = newMaterial; }

    /// Gives the image a copy of its material, which it can change without changing other images.
    Material& OwnMaterial();

    float FillAmount() const { return fillAmount; }
    void SetFillAmount(float amount) { fillAmount = Clamp01(amount); }
    void SetFill(Fill newFill) { fill = newFill; }
    void SetGrey(bool isGrey) { grey = isGrey; }

    LayoutSize Measure(Axis axis) const override;
    void Draw(Painter& painter) const override;

private:
    Rect Area() const;
    Rect FilledPart() const;
    bool IsSweep() const { return fill == Fill::Clockwise || fill == Fill::Anticlockwise; }
    void ApplyMaterial(Painter& painter) const;
    void DrawSliced(Painter& painter) const;
    void DrawMesh(Painter& painter) const;

    Handle<Sprite> sprite;
    Handle<Material> material;
    std::shared_ptr<Sprite> ownSprite;
    std::shared_ptr<Material> ownMaterial;
    Fill fill = Fill::Whole;
    float fillAmount = 1;
    /// Local units per pixel of a nine-slice border.
    float borderScale = 1;
    bool preserveAspect = false;
    bool grey = false;
    bool additive = false;
};

/// Shows a texture that was downloaded or rendered; without one, a rectangle of plain colour.
class RawImage : public Graphic {
public:
    const std::shared_ptr<Texture>& GetTexture() const { return texture; }
    void SetTexture(std::shared_ptr<Texture> newTexture) { texture = std::move(newTexture); }

    void Draw(Painter& painter) const override;

private:
    std::shared_ptr<Texture> texture;
};

/// Shades the image beside it from one colour at the top to another at the bottom.
class ImageGradient : public Component, public IMeshModifier {
public:
    static void Describe(Fields<ImageGradient>& fields);

    void ModifyMesh(ImageMesh& mesh, const Rect& area) const override;

    Color top;
    Color bottom;
};

} // namespace Engine
