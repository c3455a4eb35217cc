/*
 * Ties the shared EventPlayer to a component's life: it is initialized on creation and terminated
 * on destruction. Rendering, callbacks and pauses are passed on only after RunPlayerUnattended;
 * without it those hooks do nothing.
 */
#include "engine/sound/SoundHost.h"

#include "engine/sound/EventPlayer.h"

namespace Engine {

void SoundHost::RunPlayerUnattended()
{
    isUnattended = true;
    EventPlayer::Instance().Banks().LoadAll();
}

void SoundHost::OnCreate()
{
    EventPlayer::Instance().Initialize();
}

void SoundHost::OnLateUpdate()
{
    if (isUnattended) {
        EventPlayer::Instance().RenderFrame();
        EventPlayer::Instance().DeliverCallbacks();
    }
}

void SoundHost::OnApplicationPause(bool paused)
{
    if (isUnattended) {
        EventPlayer::Instance().SetSuspended(paused);
    }
}

void SoundHost::OnDestroy()
{
    EventPlayer::Instance().Terminate();
}

} // namespace Engine
