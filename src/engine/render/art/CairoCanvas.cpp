/*
 * Wraps a bitmap's own memory as a Cairo surface, without copying, so the bitmap must outlive the
 * canvas.
 */
#include "engine/render/art/CairoCanvas.h"

#include "engine/render/art/Bitmap.h"

#include <cairo.h>

namespace Engine {

CairoCanvas::CairoCanvas(Bitmap& target)
    : surface(cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(target.Pixels().data()),
                                                  CAIRO_FORMAT_ARGB32, target.Width(), target.Height(),
                                                  target.Width() * static_cast<int>(sizeof(std::uint32_t)))),
      context(cairo_create(surface))
{
}

CairoCanvas::~CairoCanvas()
{
    cairo_destroy(context);
    // Finishing completes pending drawing and lets go of the pixels, even if a reference to the
    // surface remains.
    cairo_surface_finish(surface);
    cairo_surface_destroy(surface);
}

} // namespace Engine
