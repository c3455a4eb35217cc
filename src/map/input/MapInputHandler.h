#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Tessarine::Map {

class MapUIController;

/// Follows the finger on the map itself: a tap clicks the node under it, a swipe moves to another island.
class MapInputHandler : public Engine::Component {
protected:
    void OnUpdate() override;

private:
    void ProcessInput(MapUIController& screen);
    void DragIsland() const;
    void FinishGesture(MapUIController& screen) const;
    void ClickNodeUnderFinger() const;
    void ForgetGesture();

    bool buttonDown = false;

    // Where the gesture began.
    bool isOnPicture = false;
    bool isOnRow = false;
    Engine::Vec2 buttonDownPosition{};
    Engine::Vec2 lastPosition{};
};

} // namespace Tessarine::Map
