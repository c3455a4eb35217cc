#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace Engine {
class SceneObject;
} // namespace Engine

namespace Tessarine {

/// Developers' diagnostics. This build compiles them away, except the assertions that take a pause flag.
class D {
public:
    static void Log(const auto&...) {}
    static void Warn(const auto&...) {}
    static void Error(const auto&...) {}
    static void LogAction(const auto&...) {}
    static void LogTransition(const auto&...) {}
    static void LogCommand(const auto&...) {}
    static void Assert(bool /*condition*/) {}
    static void Assert(bool /*condition*/, const auto& /*text*/) {}

    /// Logs a failed condition with the call stack; `pauseOnFail` also breaks into an attached debugger.
    static void Assert(bool condition, std::string_view text, bool pauseOnFail);
    static void Assert(bool condition, const std::function<std::string()>& describe, bool pauseOnFail);

    /// The names from the scene's root down to the object, as in "/Hud/Dialogs".
    static std::string GetSceneObjectPath(const Engine::SceneObject& object);
};

} // namespace Tessarine
