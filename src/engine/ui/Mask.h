#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {

class Picture;

/// Shows its object's descendants, and lets them be hit, only inside its rectangle.
class Mask : public Component {
public:
    static void Describe(Fields<Mask>& fields);

    /// Half the side makes a circle.
    float CornerRadius() const { return cornerRadius; }

    /// Whether the object's own graphic is drawn.
    bool ShowsGraphic() const { return showGraphic; }

    /// The areas that descendants show through, in fractions of the rectangle. They are drawn once for each.
    const std::vector<Rect>& Windows();

private:
    float cornerRadius = 0;
    bool showGraphic = true;
    /// Narrows the mask to where the object's image is opaque. Costly unless the shape is simple.
    bool followsImage = false;

    std::vector<Rect> windows;
    std::pair<std::uint64_t, int> tracedPicture;
};

} // namespace Engine
