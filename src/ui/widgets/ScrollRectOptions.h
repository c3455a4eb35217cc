#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine {

/// Hides the vertical scrollbar of the scroll view beside it, unless every platform is to show it.
class ScrollRectOptions : public Engine::Component {
public:
    static void Describe(Engine::Fields<ScrollRectOptions>& fields);

protected:
    void OnCreate() override;

private:
    bool scrollBarWebGLOnly = true;
};

} // namespace Tessarine
