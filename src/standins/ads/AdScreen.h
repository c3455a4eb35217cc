#pragma once

#include "engine/scene/SceneObject.h"

#include <functional>

namespace StandIns {

/// The screen on which an ads SDK plays a commercial over the game, in real time. Its close button and the back key
/// end it at any moment.
class AdScreen : public Engine::Component {
public:
    enum class Ending { ClosedByPlayer, PlayedToEnd };
    using Callback = std::function<void(Ending)>;

    /// From a template with a "CloseButton". The callback runs once, unless the game quits first.
    static Engine::Handle<AdScreen> Open(std::string_view templateName, Callback onEnded);

    /// Makes it a film that ends by itself, with its "Progress" and "Countdown" running.
    void PlayFor(float seconds);
    void SetPaused(bool paused) { isPaused = paused; }
    void End(Ending ending);

private:
    Engine::Routine Play(float seconds);

    Callback onEnded;
    bool isPaused = false;
};

} // namespace StandIns
