/*
 * Draws images in one of two ways, after merging the material into the paint that the painter
 * already holds. A sprite with a border is nine-sliced unless its fill is a sweep; all else
 * becomes triangles in a shared mesh, which modifiers on the same object may change before it is
 * drawn. Both ways place the picture with Area and take the straight fills from FilledPart.
 */
#include "engine/ui/Image.h"

#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/ui/EnabledComponents.h"
#include "engine/ui/ImageMesh.h"

namespace Engine {

namespace {

/// One mesh serves all images, so that drawing allocates nothing.
ImageMesh& EmptyMesh()
{
    static ImageMesh mesh;
    // Clearing keeps the vectors' capacity for the next image. It also means that a mesh from an
    // earlier call must no longer be in use.
    mesh.Clear();
    return mesh;
}

} // namespace

void Image::Describe(Fields<Image>& fields)
{
    fields.Base<Graphic>();
    fields.Add("sprite", &Image::sprite);
    fields.Add("material", &Image::material);
    fields.Add("fill", &Image::fill);
    fields.Property("fillAmount", &Image::FillAmount, &Image::SetFillAmount);
    fields.Add("borderScale", &Image::borderScale);
    fields.Add("preserveAspect", &Image::preserveAspect);
    fields.Add("grey", &Image::grey);
    fields.Add("additive", &Image::additive);
}

void Image::SetSprite(std::shared_ptr<Sprite> newSprite)
{
    // The handle is set before the move, which empties newSprite. The old sprite is released only
    // after the handle has left it.
    SetSprite(newSprite.get());
    ownSprite = std::move(newSprite);
}

Material& Image::OwnMaterial()
{
    // A copy is made on the first call, and again if another material has been set since.
    // Otherwise the same copy is returned, with earlier changes intact.
    if (!ownMaterial || ownMaterial.get() != material.Get()) {
        ownMaterial = material ? material->Clone() : std::make_unique<Material>();
        material = ownMaterial.get();
    }
    return *ownMaterial;
}

LayoutSize Image::Measure(Axis axis) const
{
    // A nine-slice is a background: it takes the size of what it is behind.
    return {0, sprite && !sprite->HasBorder() ? sprite->Size()[axis] : 0, -1};
}

Rect Image::Area() const
{
    const Rect room = Owner().LocalRect();
    if (!preserveAspect || !sprite) {
        return room;
    }
    // The smaller ratio makes the sprite fit both ways. A 100 by 50 sprite in a 200 by 200 room
    // has ratios 2 and 4, so it is shown at 200 by 100; a pivot of 0.5 puts 50 of the spare height
    // on each side.
    const Vec2 ratios = room.size / sprite->Size();
    const Vec2 size = sprite->Size() * std::min(ratios.x, ratios.y);
    return {room.min + (room.size - size) * Owner().Pivot(), size};
}

Rect Image::FilledPart() const
{
    switch (fill) {
    case Fill::Rightward:
        return {{0, 0}, {fillAmount, 1}};
    case Fill::Leftward:
        // At a fill of 0.25 this is the strip from 0.75 to 1, so the right edge stays put as the
        // image grows.
        return {{1 - fillAmount, 0}, {fillAmount, 1}};
    case Fill::Upward:
        return {{0, 0}, {1, fillAmount}};
    case Fill::Downward:
        return {{0, 1 - fillAmount}, {1, fillAmount}};
    default:
        return {{0, 0}, {1, 1}};
    }
}

void Image::Draw(Painter& painter) const
{
    const Vec2 size = Owner().Size();
    if (size.x <= 0 || size.y <= 0 || (fill != Fill::Whole && fillAmount <= 0)) {
        return;
    }
    ApplyMaterial(painter);
    if (sprite && sprite->HasBorder() && !IsSweep()) {
        DrawSliced(painter);
    } else {
        DrawMesh(painter);
    }
}

void Image::ApplyMaterial(Painter& painter) const
{
    // Starts from the current paint, so that the tint and grey inherited from the tree are added
    // to, not replaced.
    Paint paint = painter.CurrentPaint();
    if (material) {
        // Modifiers run before the material's colour and flags are read, so their changes show in
        // this same draw.
        ForEachEnabled<IMaterialModifier>(Owner(), [&](auto& modifier) { modifier.ModifyMaterial(*material); });
        paint.tint = paint.tint * material->color;
    }
    paint.grey = paint.grey || grey || (material && material->grey);
    if (additive || (material && material->additive)) {
        paint.blend = BlendMode::Additive;
    }
    painter.SetPaint(paint);
}

void Image::DrawSliced(Painter& painter) const
{
    const Rect area = Area();
    if (fill == Fill::Whole) {
        painter.DrawSliced(*sprite, area, GetColor(), borderScale);
        return;
    }
    // A bar keeps both its rounded ends as it fills; until there is room for them, it is cut off instead.
    const SpriteBorder& border = sprite->Border();
    const Vec2 ends = Vec2(border.left + border.right, border.top + border.bottom) * borderScale;
    const Rect part = FilledPart();
    const Rect filled{area.At(part.min), area.size * part.size};
    const Vec2 size = glm::min(glm::max(filled.size, ends), area.size);
    painter.PushClip(filled);
    // With ends of 40 in an area 200 wide, a leftward fill of 0.1 covers 180 to 200. The slice is
    // kept 40 wide and moved back to start at 160, and the clip cuts off its left half.
    painter.DrawSliced(*sprite, {glm::min(filled.min, area.Max() - size), size}, GetColor(), borderScale);
    painter.PopClip();
}

void Image::DrawMesh(Painter& painter) const
{
    const Rect area = Area();
    ImageMesh& mesh = EmptyMesh();
    if (IsSweep()) {
        mesh.AddSweep(area, fill == Fill::Clockwise, fillAmount, GetColor());
    } else {
        mesh.AddPart(area, FilledPart(), GetColor());
    }
    ForEachEnabled<IMeshModifier>(Owner(), [&](const IMeshModifier& modifier) { modifier.ModifyMesh(mesh, area); });
    painter.DrawTriangles(sprite ? &sprite->Art() : nullptr, mesh.vertices, mesh.indices);
}

void RawImage::Draw(Painter& painter) const
{
    if (texture) {
        painter.DrawPicture(*texture, Owner().LocalRect(), GetColor());
    } else {
        painter.FillRect(Owner().LocalRect(), GetColor());
    }
}

void ImageGradient::Describe(Fields<ImageGradient>& fields)
{
    fields.Add("top", &ImageGradient::top);
    fields.Add("bottom", &ImageGradient::bottom);
}

void ImageGradient::ModifyMesh(ImageMesh& mesh, const Rect& area) const
{
    for (Vertex& vertex : mesh.vertices) {
        // Multiplies the colour that is there, so the image's own colour and alpha still count.
        // The smallest y is the bottom.
        vertex.color = vertex.color * Lerp(bottom, top, InverseLerp(area.min.y, area.Max().y, vertex.position.y));
    }
}

} // namespace Engine
