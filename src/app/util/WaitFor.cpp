/*
 * Waits for an amount of real time or a number of frames. RealSeconds fixes its deadline when its
 * body starts to run; Frames with zero or less ends without waiting.
 */
#include "app/util/WaitFor.h"

#include "engine/scene/Time.h"

namespace Tessarine {

Engine::Routine WaitFor::RealSeconds(float time)
{
    Utils::WaitForRealtimeSeconds wait(time);
    co_await wait;
}

Engine::Routine WaitFor::Frames(int frames)
{
    for (int frame = 0; frame < frames; ++frame) {
        co_await Engine::NextFrame();
    }
}

// The deadline is computed once, here: made at 10 seconds with a time of 2, the wait passes from
// 12 on.
Utils::WaitForRealtimeSeconds::WaitForRealtimeSeconds(float time)
    : Until([waitTime = Engine::Time::UnscaledNow() + time] { return Engine::Time::UnscaledNow() >= waitTime; })
{
}

} // namespace Tessarine
