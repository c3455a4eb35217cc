/*
 * Builds an ad screen from a template and reports once how it ended. The close button, the back
 * key and the end of the timed routine all go through End, which destroys the object and passes on
 * the ending. Without PlayFor no time runs, and the screen stays until it is closed.
 */
#include "standins/ads/AdScreen.h"

#include "engine/scene/Template.h"
#include "engine/scene/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputCover.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"

namespace StandIns {

Engine::Handle<AdScreen> AdScreen::Open(std::string_view templateName, Callback onEnded)
{
    const Engine::Handle<Engine::SceneObject> object = Engine::Instantiate(Engine::LoadTemplate(templateName));
    object->SetName(std::string(templateName));
    object->KeepAcrossScenes();

    AdScreen* screen = object->Add<AdScreen>().Get();
    screen->onEnded = std::move(onEnded);
    const auto close = [screen] { screen->End(Ending::ClosedByPlayer); };
    object->FindDescendant("CloseButton")->Find<Engine::Button>()->Clicked.Add(screen, close);
    object->Find<Engine::InputCover>()->BackPressed.Add(screen, close);
    return screen;
}

void AdScreen::PlayFor(float seconds)
{
    StartRoutine(Play(seconds));
}

void AdScreen::End(Ending ending)
{
    // Emptying onEnded first makes a second End do nothing.
    if (const Callback callback = std::exchange(onEnded, {})) {
        Engine::Destroy(Owner());
        callback(ending);
    }
}

Engine::Routine AdScreen::Play(float seconds)
{
    const auto progress = Owner().FindDescendant("Progress/Fill")->Find<Engine::Image>();
    const auto countdown = Owner().FindDescendant("Countdown/Text")->Find<Engine::Label>();
    // A paused frame adds 0, so the film goes on where it stopped. At 1.5 of 6 seconds the bar is
    // at 0.25 and the text reads 0:05.
    for (float played = 0; played < seconds; played += isPaused ? 0 : Engine::Time::UnscaledDelta()) {
        progress->SetFillAmount(played / seconds);
        countdown->SetText(fmt::format("0:{:02.0f}", std::ceil(seconds - played)));
        co_await Engine::NextFrame();
    }
    End(Ending::PlayedToEnd);
}

} // namespace StandIns
