#pragma once

#include "engine/core/Handle.h"

namespace Engine {
class SceneObject;
}

namespace Tessarine {
class ConstellationDescription;
}

// Events about the constellations and their panel.
namespace Tessarine::Events {

/// A constellation has all its stars.
struct ConstellationComplete {
    const ConstellationDescription* ConstellationDesc = nullptr;
};

/// A picture has placed the stars that it was given.
struct ConstellationDoneFilling {
    const ConstellationDescription* ConstellationDesc = nullptr;
};

/// The panel starts to show.
struct ConstellationsDialogOpening {};

/// The panel has shown.
struct ConstellationsDialogOpened {};

/// The panel starts to hide.
struct ConstellationsDialogClosing {};

/// The panel has hidden.
struct ConstellationsDialogClosed {};

/// The panel starts to slide, in or out.
struct ConstellationsTabSlidingBegin {
    Engine::Handle<Engine::SceneObject> constellationsObject;
};

/// The panel has stopped sliding.
struct ConstellationsTabSlidingComplete {
    bool isShowing = false;
};

/// Where the player stands on leaving the title screen, for telemetry.
struct ConstellationsMetadata {
    int PendingStars = 0;
    int CurrentConstellationIndex = 0;
    int CurrentSubConstellationIndex = 0;
};

} // namespace Tessarine::Events
