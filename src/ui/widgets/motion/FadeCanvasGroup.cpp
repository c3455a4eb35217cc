/*
 * The three named fades choose a starting alpha, a final alpha and a duration, and pass them to
 * FadeCanvas. That starts a value tween on the owner, whose steps come back through
 * SetCanvasAlpha.
 */
#include "ui/widgets/motion/FadeCanvasGroup.h"

#include "engine/animation/Tween.h"

namespace Tessarine {

void FadeCanvasGroup::Describe(Engine::Fields<FadeCanvasGroup>& fields)
{
    fields.Add("canvasGroup", &FadeCanvasGroup::canvasGroup);
    fields.Add("fadeToTime", &FadeCanvasGroup::fadeToTime);
    fields.Add("fadeInTime", &FadeCanvasGroup::fadeInTime);
    fields.Add("fadeOutTime", &FadeCanvasGroup::fadeOutTime);
    fields.Add("easeType", &FadeCanvasGroup::easeType);
}

void FadeCanvasGroup::FadeIn(std::function<void()> onCompleteCallback)
{
    FadeCanvas(0, 1, fadeInTime, std::move(onCompleteCallback));
}

// The fade starts at 1 whatever the group's alpha is now, so a group at 0.4 first jumps up. FadeTo
// starts from the present alpha instead.
void FadeCanvasGroup::FadeOut(std::function<void()> onCompleteCallback)
{
    FadeCanvas(1, 0, fadeOutTime, std::move(onCompleteCallback));
}

void FadeCanvasGroup::FadeTo(float toAlpha, std::function<void()> onCompleteCallback)
{
    if (canvasGroup) {
        FadeCanvas(canvasGroup->Alpha(), toAlpha, fadeToTime, std::move(onCompleteCallback));
    }
}

void FadeCanvasGroup::FadeCanvas(float fromAlpha, float toAlpha, float time, std::function<void()> onCompleteCallback)
{
    if (!canvasGroup) {
        return;
    }
    const auto step = [self = Engine::Handle<FadeCanvasGroup>(this)](float alpha) { self->SetCanvasAlpha(alpha); };
    const Engine::Tween fade = Engine::Tween::Value(Owner(), fromAlpha, toAlpha, time, step);
    fade.SetEase(easeType).OnComplete(std::move(onCompleteCallback));
}

void FadeCanvasGroup::SetCanvasAlpha(float val)
{
    // The group is checked at each step, since the public `canvasGroup` can change while a tween
    // runs.
    if (canvasGroup) {
        canvasGroup->SetAlpha(val);
    }
}

} // namespace Tessarine
