/*
 * Toggles the listener volume between 0 and 1 and redraws the button to match. No flag of its own
 * is kept: the volume itself is the state, read anew on each click and each redraw.
 */
#include "shell/settings/UiButtonMute.h"

#include "engine/scene/SceneObject.h"
#include "engine/sound/EventPlayer.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/Button.h"

namespace Tessarine {
namespace {

bool IsMuted()
{
    return Engine::EventPlayer::Instance().ListenerVolume() <= 0;
}

} // namespace

void UiButtonMute::Describe(Engine::Fields<UiButtonMute>& fields)
{
    fields.Add("soundOn", &UiButtonMute::soundOn);
    fields.Add("soundOff", &UiButtonMute::soundOff);
    fields.Method("OnClick", &UiButtonMute::OnClick);
}

void UiButtonMute::OnClick()
{
    // Unmuting goes to full volume, not back to an earlier level: 0.4 becomes 0, then 1.
    Engine::EventPlayer::Instance().SetListenerVolume(IsMuted() ? 1 : 0);
    ShowState();
}

void UiButtonMute::ShowState()
{
    Owner().Find<Engine::Button>()->SetNormalColor(IsMuted() ? Engine::Color::Black() : Engine::Color::White());
    Owner().Find<Engine::Image>()->SetSprite(IsMuted() ? soundOff : soundOn);
}

} // namespace Tessarine
