/*
 * Handles crash reporting at start-up: one component sets aside the call stack that the last run
 * left and has new crashes recorded, the other creates a reporter object from one of four prefabs.
 * The handle to that object is static, so all instances of the initializer share it.
 */
#include "shell/startup/HockeyAppInitializer.h"

#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/platform/Diagnostics.h"
#include "shell/platform/StaticOrreryPlatform.h"

namespace Tessarine {

void CrashReporter::OnCreate()
{
    const std::string report = Engine::Files::DataPath("crash.txt");
    const std::string kept = Engine::Files::DataPath("last-crash.txt");
    // The old report must be moved before recording starts under the same name, or the two runs
    // could not be told apart.
    if (Engine::Files::Exists(report) && Engine::Files::Move(report, kept)) {
        Engine::Log::Warning("The last run crashed; its call stack is in {}", kept);
    }
    Engine::Diagnostics::RecordCrashesIn(report);
}

void HockeyAppInitializer::Describe(Engine::Fields<HockeyAppInitializer>& fields)
{
    fields.Add("androidAlphaPrefab", &HockeyAppInitializer::androidAlphaPrefab);
    fields.Add("iosAlphaPrefab", &HockeyAppInitializer::iosAlphaPrefab);
    fields.Add("androidStorePrefab", &HockeyAppInitializer::androidStorePrefab);
    fields.Add("iosStorePrefab", &HockeyAppInitializer::iosStorePrefab);
}

void HockeyAppInitializer::Initialize(std::function<void()> onInitialized)
{
    const auto prefab = OrreryPlatform::StaticOrreryPlatform::Get().PickHockeyAppPrefabForPlatform(
        androidAlphaPrefab, iosAlphaPrefab, androidStorePrefab, iosStorePrefab);
    // A repeated call finds the object and makes no second one. Without a prefab nothing is made,
    // but the callback below still runs, so start-up goes on.
    if (!HockeyAppObject && prefab) {
        HockeyAppObject = Engine::Instantiate(prefab);
        HockeyAppObject->KeepAcrossScenes();
    }
    onInitialized();
}

} // namespace Tessarine
