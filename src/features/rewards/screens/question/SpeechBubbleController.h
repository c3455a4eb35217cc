#pragma once

#include "engine/ui/Label.h"

namespace Tessarine {

namespace UI {
class UITween;
}

/// Pops a line of speech up, and takes it away again.
class SpeechBubbleController : public Engine::Component {
public:
    static void Describe(Engine::Fields<SpeechBubbleController>& fields);

    /// An empty id says nothing, and a duration of 0 is the default one.
    void ShowSpeechBubble(std::string_view locKey, float duration = 0);

private:
    Engine::Routine Speak(float duration);

    /// Returns the seconds that it takes.
    float PlayTween(bool forward);

    Engine::Handle<Engine::SceneObject> content;
    Engine::Handle<Engine::Label> textField;

    /// A scale tween, which is played in reverse to leave.
    Engine::Handle<UI::UITween> introTween;
    float defaultDuration = 3;

    bool isTweenReversed = false;
};

} // namespace Tessarine
