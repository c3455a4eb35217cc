#pragma once

#include "engine/render/art/Bitmap.h"
#include "engine/render/art/Picture.h"

#include <memory>
#include <string>
#include <string_view>

namespace Engine {

class DrawList;

/// A picture made or downloaded at run time. Sampled smoothly and clamped at its edges; row 0 is the bottom row.
class Texture : public Picture {
public:
    /// Starts out opaque light grey.
    Texture(int width, int height);
    explicit Texture(Bitmap pixels);

    /// From the bytes of a PNG or JPEG file; null when they are not a picture.
    static std::shared_ptr<Texture> Decode(std::string_view bytes);

    const std::string& Name() const { return name; }
    void SetName(std::string newName) { name = std::move(newName); }
    int Width() const { return size.x; }
    int Height() const { return size.y; }

    Color GetPixel(int x, int y) const;
    /// Shows from the next frame on. Positions outside the texture are clamped to it.
    void SetPixel(int x, int y, Color color);

    Kind PictureKind() const override { return Kind::Pixels; }
    Vec2 Size() const override { return size; }
    Bitmap Rasterise(int width, int height) const override;

protected:
    /// For a texture whose pixels only the graphics device has.
    explicit Texture(glm::ivec2 size);

private:
    std::string name;
    glm::ivec2 size;
    Bitmap bitmap;
};

/// A texture that a camera draws into. It keeps its picture until the camera draws again.
///
/// What it keeps is the camera's draw list, which becomes pixels when the texture is first shown, and again every now
/// and then, since a graphics driver may lose them. So it costs nothing in a run without a window.
class RenderTexture : public Texture {
public:
    RenderTexture(int width, int height);

    /// Whether it holds a picture: false until a camera has drawn into it, and again after `Release`.
    bool IsCreated() const { return drawing != nullptr; }
    void Release() { SetDrawing(nullptr); }

    const DrawList* Drawing() const { return drawing.get(); }
    void SetDrawing(std::shared_ptr<const DrawList> newDrawing);

    Kind PictureKind() const override { return Kind::Target; }

private:
    std::shared_ptr<const DrawList> drawing;
};

} // namespace Engine
