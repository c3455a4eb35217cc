#pragma once

// Cairo's own names for its opaque types.
struct _cairo;
struct _cairo_surface;

namespace Engine {

class Bitmap;

/// Lets Cairo draw into a bitmap for as long as it lives.
class CairoCanvas {
public:
    explicit CairoCanvas(Bitmap& target);
    CairoCanvas(const CairoCanvas&) = delete;
    CairoCanvas& operator=(const CairoCanvas&) = delete;
    ~CairoCanvas();

    _cairo* Context() const { return context; }
    _cairo_surface* Surface() const { return surface; }

private:
    _cairo_surface* surface;
    _cairo* context;
};

} // namespace Engine
