#pragma once

#include "engine/core/Math.h"

#include <memory>
#include <vector>

// Cairo's, HarfBuzz's and Pango's own names for their types.
struct _cairo;
struct hb_blob_t;
struct _PangoFont;
struct _PangoGlyphString;
struct _PangoLayout;

namespace Engine {

/// A letter that is a picture. Cairo would keep every one that it has ever drawn, at every size, so it draws none.
class Emoji {
public:
    /// Leaves gaps in the layout.
    static std::vector<Emoji> TakeFrom(_PangoLayout* layout);

    void Paint(_cairo* cairo) const;

private:
    static void TakeGlyphs(_PangoGlyphString& glyphs, _PangoFont* font, Vec2 pen, std::vector<Emoji>& taken);

    std::shared_ptr<hb_blob_t> png;
    /// In the layout's pixels, y down.
    Rect area;
};

} // namespace Engine
