#include "shell/startup/CleanupMemory.h"

#include "shell/loading/LoadingScreen.h"

namespace Tessarine {

Engine::Routine CleanupMemory::CleanUpThenLoad()
{
    // What the last scene destroyed on its way out, and the bundles that it let go of, are freed by the next frame.
    co_await Engine::NextFrame();
    LoadingScreen::Instance()->LoadTargetScene();
}

} // namespace Tessarine
