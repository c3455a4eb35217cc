#include "ui/ScreenFade.h"

#include "engine/scene/Time.h"
#include "engine/ui/Image.h"

namespace Tessarine {

Engine::Routine ScreenFade::Cover(float seconds)
{
    Owner().SetActive(true);
    Owner().SetAsLastSibling();
    co_await Fade(0, 1, seconds);
}

Engine::Routine ScreenFade::Uncover(float seconds)
{
    co_await Fade(1, 0, seconds);
    Owner().SetActive(false);
}

Engine::Routine ScreenFade::Fade(float from, float to, float seconds)
{
    const Engine::Handle<Engine::Image> image = Owner().Find<Engine::Image>();
    float elapsed = 0;
    while (elapsed < seconds) {
        // Real time: a change that starts in a paused level must still cover the screen.
        elapsed += Engine::Time::UnscaledDelta();
        image->SetColor(Engine::Color::Black().WithAlpha(Engine::Lerp(from, to, elapsed / seconds)));
        co_await Engine::NextFrame();
    }
    image->SetColor(Engine::Color::Black().WithAlpha(to));
}

} // namespace Tessarine
