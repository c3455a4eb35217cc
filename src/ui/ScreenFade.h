#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine {

/// The black sheet of a simple scene change. Its object carries the image, and is inactive while the screen is clear.
class ScreenFade : public Engine::Component {
public:
    Engine::Routine Cover(float seconds);
    Engine::Routine Uncover(float seconds);

private:
    Engine::Routine Fade(float from, float to, float seconds);
};

} // namespace Tessarine
