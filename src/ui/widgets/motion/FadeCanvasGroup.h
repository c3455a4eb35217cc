#pragma once

#include <functional>

#include "engine/animation/Easing.h"
#include "engine/ui/CanvasGroup.h"

namespace Tessarine {

/// Fades a canvas group. A new fade does not stop one that is running; without a group, no callback is ever called.
class FadeCanvasGroup : public Engine::Component {
public:
    static void Describe(Engine::Fields<FadeCanvasGroup>& fields);

    void FadeIn(std::function<void()> onCompleteCallback = {});
    void FadeOut(std::function<void()> onCompleteCallback = {});
    void FadeTo(float toAlpha, std::function<void()> onCompleteCallback = {});
    void FadeCanvas(float fromAlpha, float toAlpha, float time, std::function<void()> onCompleteCallback = {});
    void SetCanvasAlpha(float val);

    Engine::Handle<Engine::CanvasGroup> canvasGroup;
    float fadeToTime = 1;
    float fadeInTime = 1;
    float fadeOutTime = 1;
    Engine::Ease easeType = Engine::Ease::OutQuad;
};

} // namespace Tessarine
