#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine {

/// Reports each press, by whether it began inside a rectangle or outside it, and then its release.
class DetectOutsideClick : public Engine::Component {
public:
    static void Describe(Engine::Fields<DetectOutsideClick>& fields);

    Engine::Event<> OnClickInside;
    Engine::Event<> OnClickOutside;
    Engine::Event<> OnClickDone;
    Engine::Event<> OnClickDoneOutside;

    /// Its own object's rectangle, unless this is given.
    Engine::Handle<Engine::SceneObject> overrideRectTransformToCheck;

private:
    enum class Press { None, Inside, Outside };

    void OnUpdate() override;
    void Begin(Engine::Vec2 point);
    void End();

    Press press = Press::None;
};

} // namespace Tessarine
