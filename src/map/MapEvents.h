#pragma once

namespace Tessarine {
class LevelDescription;
}

namespace Tessarine::Events {

/// An open level node was tapped.
struct LevelNodeClicked {
    LevelDescription* levelDescription = nullptr;
};

/// One of the HUD's two island buttons was pressed, and is obeyed. A swipe does not send it.
struct IslandMoved {};

} // namespace Tessarine::Events
