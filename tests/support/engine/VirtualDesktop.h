#pragma once

#include "engine/core/Math.h"
#include "support/engine/ChildProcess.h"

namespace Testing {

/// A display that nobody sees, with a mouse. Programs that are started while it exists open their windows on it.
/// Points are in pixels from its upper left corner.
class VirtualDesktop {
public:
    /// The usual way to OpenGL, which some servers lack.
    enum class Glx { Present, Missing };

    explicit VirtualDesktop(glm::ivec2 size, Glx glx = Glx::Present);
    ~VirtualDesktop();

    void Click(glm::ivec2 point) const { Drag(point, point); }
    void Drag(glm::ivec2 from, glm::ivec2 to) const;

private:
    ChildProcess server;
};

} // namespace Testing
