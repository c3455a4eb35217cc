/*
 * Writes failed assertions and their call stack to the engine's log, then lets the program carry
 * on unless the caller asked for a break.
 */
#include "app/debug/D.h"

#include "engine/core/Log.h"
#include "engine/platform/Diagnostics.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine {

void D::Assert(bool condition, std::string_view text, bool pauseOnFail)
{
    if (condition) {
        return;
    }
    Engine::Log::Error("assert failed: {}", text);
    Engine::Log::Info("at : {0}", Engine::Diagnostics::StackTrace());
    if (pauseOnFail) {
        Engine::Diagnostics::BreakIntoDebugger();
    }
}

void D::Assert(bool condition, const std::function<std::string()>& describe, bool pauseOnFail)
{
    // The description is built only on failure, so costly text costs nothing while the condition
    // holds.
    if (!condition) {
        Assert(false, describe(), pauseOnFail);
    }
}

std::string D::GetSceneObjectPath(const Engine::SceneObject& object)
{
    return "/" + object.Path();
}

} // namespace Tessarine
